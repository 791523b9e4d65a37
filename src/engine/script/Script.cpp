/*
 * Plays a script as one routine. Start opens the lines and starts Play, which takes a line and
 * lets Carry finish it before it takes the next. Carry first tries commands from AddCommand, then
 * the table `knownCommands`, whose entries return routines that may last many frames. For `play`
 * it calls PlayFile, which hands each line of another file back to Carry. Failures are exceptions
 * that climb to Play, which prints them and quits, or goes on if somebody types. The one Player
 * holds the state they share.
 */
#include "engine/script/Script.h"

#include <algorithm>
#include <cctype>
#include <ctime>
#include <filesystem>
#include <fstream>
#include <map>
#include <optional>
#include <sstream>
#include <stdexcept>

#include <fmt/format.h>

#include "engine/Frame.h"
#include "engine/assets/Assets.h"
#include "engine/core/Object.h"
#include "engine/core/time/Clock.h"
#include "engine/core/time/Routine.h"
#include "engine/render/Screen.h"
#include "engine/script/Gestures.h"
#include "engine/script/Lines.h"
#include "engine/script/Seen.h"
#include "engine/system/Device.h"
#include "engine/system/NumberIn.h"

namespace Script {
namespace {

/// Owner of the script's routine.
struct Player : Tracked {
    Lines lines;
    bool running = false;
    bool wantsPicture = false;
    // The names are in small letters. One name may have several functions, which run in the order
    // they were added.
    std::map<std::string, std::vector<std::function<void(const std::string& line)>>> commands;
    // Gives an answer even before SetStateName has been called.
    std::function<std::string()> stateName = [] { return std::string("none"); };
};

/// Other rooms add their commands before `main`.
Player& ThePlayer() {
    static Player& player = *new Player;
    return player;
}

/// One command: its words, the command itself first, and all that follows it as it stands in the line.
struct Command {
    std::vector<std::string> words;
    std::string rest;

    explicit Command(const std::string& line) {
        std::istringstream stream(line);
        // A word that begins with '#' ends the words, but `rest` keeps it: "tap 10 20 # menu" has
        // three words and the rest "10 20 # menu".
        for (std::string word; stream >> word && !word.starts_with('#');)
            words.push_back(word);
        if (words.empty()) return;
        const auto space = line.find(words[0]) + words[0].size();
        // Skips just one character after the command, so further blanks stay in the text.
        if (line.size() > space) rest = line.substr(space + 1);
    }

    float Number(std::size_t index) const {
        // A missing word and one that isn't a number fail alike.
        const auto number = index < words.size() ? NumberIn<float>(words[index]) : std::nullopt;
        if (!number) throw std::runtime_error("a number is missing");
        return *number;
    }

    /// Two numbers that count from the top left of the picture.
    Vector2 Point(std::size_t index) const { return {Number(index), Screen::Size().y - Number(index + 1)}; }

    /// What stands between the command and its last word, with the blanks inside it.
    std::string AllButLast() const {
        // Needs at least three words. For "until text=New game 5 # slow" the search for "5" starts
        // at " #" and goes backwards, so the remark can't match; the blanks before it are cut and
        // "text=New game" is left. Without a remark the search starts at the end.
        const auto begin = rest.find(words[1]);
        const auto last = rest.rfind(words.back(), rest.find(" #"));
        return rest.substr(begin, rest.find_last_not_of(" \t", last - 1) + 1 - begin);
    }
};

bool Holds(const std::string& condition) {
    // Calls itself for what follows, so the opposite of each kind of condition works, too.
    if (condition.starts_with("no ")) return !Holds(condition.substr(3));
    // Only the first '=' divides, so the value may hold others. Without one the value is empty.
    const auto equals = condition.find('=');
    const std::string what = condition.substr(0, equals);
    const std::string value = equals == std::string::npos ? "" : condition.substr(equals + 1);
    if (what == "state") return ThePlayer().stateName() == value;
    if (what == "window") return Seen::HasWindow(value);
    if (what == "text") return Seen::HasText(value);
    if (what == "node") return Object::FindShown(value);
    throw std::runtime_error("'until' knows state=, window=, text= and node=");
}

Routine Wait(float seconds) {
    // Wraps the pause in a Routine, which is what the table of commands has to return.
    co_await Seconds(seconds);
}

Routine TakePicture(std::string file) {
    ThePlayer().wantsPicture = true;
    Screen::KeepPictures(true);
    co_await NextFrame();
    co_await NextFrame();  // names in the world are painted after the interface has been
    co_await EndOfFrame();
    // Both are reset before the file is written, so that a failure there doesn't leave them on.
    ThePlayer().wantsPicture = false;
    Screen::KeepPictures(false);
    if (!Screen::WritePicture(file)) throw std::runtime_error("can't write " + file);
}

Routine WaitUntil(std::string condition, float seconds) {
    const double end = Clock::Now() + seconds;
    // The condition is tested before the time, so one that already holds succeeds even with 0
    // seconds.
    while (!Holds(condition)) {
        if (Clock::Now() > end)
            throw std::runtime_error(fmt::format("'{}' didn't come true in {} seconds", condition, seconds));
        co_await NextFrame();
    }
}

/// A person waits, too, until a button is there and no lock, window or list in motion lies over it.
Routine TapNode(std::string path) {
    constexpr double patience = 5;
    const double end = Clock::Now() + patience;
    std::optional<Vector2> point;
    while (!point) {
        try {
            point = Seen::TouchPoint(path);
        } catch (const std::runtime_error&) {
            // Until the patience is over, a failure only means another try in the next frame;
            // after that the last one is passed on.
            if (Clock::Now() > end) throw;
        }
        // Stands outside the handler because C++ doesn't allow `co_await` inside a `catch`.
        if (!point) co_await NextFrame();
    }
    co_await Tap(*point);
}

/// How long all of the processor's cores work for a frame, the drawing included.
Routine Measure(std::string what) {
    constexpr int frames = 30;
    ThePlayer().wantsPicture = true;
    // A few frames go by uncounted, so that the work of getting started doesn't weigh on the
    // result.
    for (int i = 0; i < 5; ++i)
        co_await NextFrame();
    // Waits for drawing that is still under way, so that it isn't counted; the second call makes
    // sure that the measured frames' own drawing is.
    Screen::Finish();
    const std::clock_t start = std::clock();
    for (int i = 0; i < frames; ++i)
        co_await NextFrame();
    Screen::Finish();
    // `std::clock` adds up the processor time of all threads, so it can exceed the time that
    // passed. 0.24 seconds over 30 frames print as 8.0 ms.
    const double seconds = static_cast<double>(std::clock() - start) / CLOCKS_PER_SEC;
    ThePlayer().wantsPicture = false;
    fmt::print("{}: {:.1f} ms a frame\n", what, seconds * 1000 / frames);
}

/// What a person feels as a stutter. Lines without words begin anew.
void PrintLongest(const Command& command) {
    const double longest = Frame::TakeLongest();
    if (command.words.size() > 1) fmt::print("{}: {:.1f} ms at most\n", command.rest, longest * 1000);
}

Routine Quit() {
    Frame::Quit();
    co_await NextFrame();
}

void PretendFile(const Command& command) {
    const auto begin = command.rest.find_first_not_of(' ', command.words[1].size());
    // A name alone passes no text at all, which differs from an empty one.
    if (begin == command.rest.npos) return Assets::Pretend(command.words[1], std::nullopt);
    std::string text = command.rest.substr(begin);
    // A backslash and an "n" in the script become a real line break, so one line can describe a
    // file of several.
    for (auto end = text.find("\\n"); end != text.npos; end = text.find("\\n", end))
        text.replace(end, 2, "\n");
    Assets::Pretend(command.words[1], text);
}

/// For what takes no time.
template <auto act>
Routine AtOnce(Command command) {
    // Runs within a routine, so that what it throws reaches Play the same way as failures of
    // longer commands.
    act(command);
    co_return;
}

/// What each command does. The numbers count its words, itself included.
struct KnownCommand {
    std::string_view name;
    std::size_t leastWords, mostWords;
    // A plain function pointer, so the lambdas can't capture anything. The routines take their
    // values as copies, because the command is gone when the lambda returns.
    Routine (*run)(Command command);
};
// Becomes the largest number there is, so no count of words exceeds it.
constexpr std::size_t any = -1;
// The first entry whose name and number of words both fit is taken: "tap menu" goes to TapNode,
// "tap 10 20" to Tap. These names must match exactly, unlike those from AddCommand.
const KnownCommand knownCommands[] = {
    {"wait", 2, any, [](Command command) { return Wait(command.Number(1)); }},
    {"until", 3, any,
     [](Command command) {
         return WaitUntil(command.AllButLast(), command.Number(command.words.size() - 1));
     }},
    {"tap", 2, 2, [](Command command) { return TapNode(command.words[1]); }},
    {"tap", 3, 3, [](Command command) { return Tap(command.Point(1)); }},
    {"drag", 6, 6,
     [](Command command) { return Drag(command.Point(1), command.Point(3), command.Number(5)); }},
    {"hold", 3, 3, [](Command command) { return Hold(command.Point(1)); }},
    {"release", 1, 1, [](Command) { return Release(); }},
    {"pinch", 6, 6,
     [](Command command) {
         return Pinch(command.Point(1), command.Number(3), command.Number(4), command.Number(5));
     }},
    {"wheel", 4, 4, [](Command command) { return Wheel(command.Point(1), command.Number(3)); }},
    {"key", 2, 2,
     [](Command command) { return PressKey(command.words[1] == "back" ? "escape" : command.words[1]); }},
    {"type", 1, any, [](Command command) { return Type(command.rest); }},
    {"measure", 2, any, [](Command command) { return Measure(command.rest); }},
    {"longest", 1, any, AtOnce<&PrintLongest>},
    {"picture", 2, 2, [](Command command) { return TakePicture(command.words[1]); }},
    {"windows", 1, any, AtOnce<[](const Command&) { fmt::print("{}", Seen::DescribeWindows()); }>},
    {"state", 1, any, AtOnce<[](const Command&) { fmt::print("{}\n", ThePlayer().stateName()); }>},
    {"file", 2, any, AtOnce<&PretendFile>},
    {"files", 1, any, AtOnce<[](const Command&) { Assets::StopPretending(); }>},
    {"storage", 2, any,
     AtOnce<[](const Command& command) { Device::PretendFreeStorage(static_cast<int>(command.Number(1))); }>},
    {"quit", 1, any, [](Command) { return Quit(); }},
};

Routine Carry(std::string line);

/// All lines of a file, which is looked for beside the script.
Routine PlayFile(std::string name) {
    // Always starts from the main script's folder, even when a played file plays another. With
    // standard input the name has no folder, so the working directory counts.
    std::ifstream file(std::filesystem::path(ThePlayer().lines.name).parent_path() / name);
    if (!file) throw std::runtime_error("can't read it");
    int number = 0;
    for (std::string line; std::getline(file, line);) {
        ++number;
        try {
            co_await Carry(line);
        } catch (const std::exception& failure) {
            throw std::runtime_error(fmt::format("line {}, {}: {}", number, line, failure.what()));
        }
    }
}

Routine Carry(std::string line) {
    const Command command(line);
    if (command.words.empty()) co_return;
    const std::string& name = command.words[0];
    if (name == "play") {
        // A missing name makes `at` throw, which is reported like any other failure. As `play` is
        // tested first, no added command can replace it.
        co_await PlayFile(command.words.at(1));
        co_return;
    }
    // Blanks before the name are cut off, because RunCommand takes everything up to the first
    // blank as the name. A remark at the end is passed along.
    if (RunCommand(line.substr(line.find(name)))) {
        co_await NextFrame();
    } else {
        const auto known =
            std::find_if(std::begin(knownCommands), std::end(knownCommands), [&](const KnownCommand& one) {
                const std::size_t words = command.words.size();
                return one.name == name && words >= one.leastWords && words <= one.mostWords;
            });
        if (known == std::end(knownCommands))
            throw std::runtime_error("no such command, or its words are off");
        co_await known->run(command);
    }
    // Output that goes to a file or a pipe is buffered, and would otherwise appear long after its
    // command.
    std::fflush(stdout);
}

Routine Play() {
    co_await NextFrame();
    while (!ThePlayer().lines.IsOver()) {
        auto line = ThePlayer().lines.Take();
        // On standard input there may be no whole line yet, so the game goes on for a frame before
        // the next look.
        if (!line) {
            co_await NextFrame();
            continue;
        }
        std::string failure;
        try {
            co_await Carry(*line);
        } catch (const std::exception& exception) {
            failure = exception.what();
        }
        if (!failure.empty()) {
            // Whatever the log lets through
            fmt::print(stderr, "{}:{}: {}: {}\n", ThePlayer().lines.name, ThePlayer().lines.number, *line,
                       failure);
            if (ThePlayer().lines.IsTyped()) continue;  // whoever mistyped tries again
            // The exit code tells whoever started the program that the script failed. Leaving the
            // loop still clears `running`.
            Frame::Quit(1);
            break;
        }
    }
    ThePlayer().running = false;
}

}  // namespace

void Start(const std::string& file) {
    ThePlayer().lines.Open(file);
    // Set before the routine starts, so IsOver is false from here on. If Open throws, nothing has
    // been started.
    ThePlayer().running = true;
    StartRoutine(&ThePlayer(), Play());
}

bool IsOver() {
    return !ThePlayer().running;
}
bool WantsPicture() {
    return ThePlayer().wantsPicture;
}

static std::string InSmallLetters(std::string name) {
    // `std::tolower` is undefined for negative values, hence the letters are taken as unsigned.
    std::ranges::transform(name, name.begin(),
                           [](unsigned char letter) { return static_cast<char>(std::tolower(letter)); });
    return name;
}

void AddCommand(std::string name, std::function<void(const std::string&)> run) {
    ThePlayer().commands[InSmallLetters(std::move(name))].push_back([run](const std::string& line) {
        // This kind gets the text after the first blank in one piece, or an empty one if there is
        // no blank.
        const auto space = line.find(' ');
        run(space == line.npos ? "" : line.substr(space + 1));
    });
}

void AddCommand(std::string name, std::function<void(Words)> run) {
    ThePlayer().commands[InSmallLetters(std::move(name))].push_back([run](const std::string& line) {
        // Starts with one empty word, so the list always has a first, the command's name. Each
        // blank begins another: "give  5" with two blanks gives "give", "" and "5".
        Words words(1);
        for (const char letter : line) {
            if (letter == ' ')
                words.emplace_back();
            else
                words.back() += letter;
        }
        run(std::move(words));
    });
}

bool RunCommand(const std::string& line) {
    // Capital letters in the name don't matter. The functions get the line as it was written.
    const auto found = ThePlayer().commands.find(InSmallLetters(line.substr(0, line.find(' '))));
    if (found == ThePlayer().commands.end()) return false;
    const auto all = found->second;  // what runs may add others
    for (const auto& run : all)
        run(line);
    return true;
}

void SetStateName(std::function<std::string()> name) {
    ThePlayer().stateName = std::move(name);
}

}  // namespace Script
