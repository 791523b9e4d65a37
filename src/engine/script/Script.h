#pragma once

#include <functional>
#include <string>
#include <vector>

/// Plays the client like a person, one command a line. A command that can't be carried out ends the program
/// with exit code 1 and says which line and why. Typed at a terminal it only says so.
///
///     wait 2                       # seconds of game time
///     until window=UIHint 10       # also state=NAME, text=WORDS, node=NAME; fails after that time
///     until no window=UIHint 10
///     play talk.txt                # the lines of a file beside this one, which several scripts share
///     tap UIHint/typeYes           # a node by name or path; waits up to 5 seconds until it can be touched
///     tap text=Hello               # where a text has this word in it
///     tap 640 360                  # at once, in picture pixels from the top left
///     drag 100 100 400 100 0.5     # from, to, seconds
///     hold 700 580                 # the finger goes there and stays
///     release
///     pinch 640 360 100 400 0.5    # two fingers about a place: so far apart at first, then so far; seconds
///     wheel 640 360 -3             # the mouse's wheel over a point, in notches
///     key back
///     type hello
///     picture hint.png
///     measure the map              # prints what a frame costs, with these words
///     longest the map              # the client's own part of the longest frame since the last such line
///     windows                      # prints every window shown, with its visible texts
///     state                        # prints the game state
///     file groups.json {"pk1": {}} # the file of the assets reads so; none: it is missing
///     file Table/Bad.csv Pkey\n1,2 # \n begins a new line
///     files                        # all files are as they were
///     storage 300                  # so many megabytes are free
///     quit
///
/// A file `begin.txt` beside the script, or in a folder above it, holds lines that come first. Other folders
/// add commands of their own: look for `AddCommand`.
namespace Script {

/// Begins with the next frame. `-` reads from standard input, as the lines come.
void Start(const std::string& file);
/// The last line has been carried out, or there was no script.
bool IsOver();
/// The next frame has to be drawn, also when others aren't.
bool WantsPicture();

/// Adds a command, for scripts and for the console that developers type into. It gets the rest of its line.
/// What it throws is the command's failure. Several may have one name: all of them run, the first one first.
void AddCommand(std::string name, std::function<void(const std::string& rest)> run);
/// One that gets the line's words, its own name first. Each blank ends a word, so two of them make an empty
/// one.
using Words = std::vector<std::string>;
void AddCommand(std::string name, std::function<void(Words words)> run);
/// Runs the added commands that the line names, in whatever letters. False when there is none.
bool RunCommand(const std::string& line);
/// How to ask for the name of the game state.
void SetStateName(std::function<std::string()> name);

}  // namespace Script
