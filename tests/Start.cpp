/*
 * Runs the client and the play program as child processes through a shell and checks their exit
 * codes and what they print.
 */
#include <cstdio>
#include <memory>
#include <string>

#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <sys/wait.h>

#include "engine/system/Paths.h"

namespace {

struct Ended {
    std::string said;
    // Stays -1 when the shell can't be started, which no test expects.
    int code = -1;
};

/// Started from a menu, so to speak: without a terminal, and here without a display.
Ended StartClient(const std::string& command) {
    // The emptied environment names no display. After 60 seconds timeout ends a client that hangs
    // and exits with 124, which fails the test.
    const std::string line = "env -i PATH=/usr/bin:/bin timeout 60 " + command + " 2>&1 </dev/null";
    Ended ended;
    FILE* output = popen(line.c_str(), "r");
    if (!output) return ended;
    // An int, as a char couldn't tell EOF from a letter.
    for (int letter; (letter = std::fgetc(output)) != EOF;)
        ended.said += static_cast<char>(letter);
    ended.code = WEXITSTATUS(pclose(output));
    return ended;
}

const std::string client = "SDL_VIDEODRIVER=offscreen '" + (Paths::Build() / "client").string() + "' ";

TEST(Start, SaysWhyTheGameCantBePlayed) {
    const std::string data = "--data '" + (Paths::Data() / "start").string() + "' ";
    const std::vector<std::pair<std::string, std::string>> cases{
        {data, "the game can't be shown: no display was found"},
        {"--data /dev/null/saved", "nothing can be saved in /dev/null/saved: Not a directory"},
        {"--data ''", "--data wants the name of a folder"},
        {"--sise 800x600", "unknown option --sise"},
    };
    for (const auto& [options, why] : cases) {
        // timeout takes a program, not a variable assignment, hence the inner env.
        const Ended ended = StartClient("env " + client + options);
        EXPECT_EQ(ended.code, 1) << options;
        EXPECT_THAT(ended.said, testing::HasSubstr(why));
    }
}

TEST(Start, HelpNeedsNothingBuilt) {
    const Ended help =
        StartClient("'" + (Paths::Assets().parent_path() / "play").string() + "' --size 1x1 --help");
    EXPECT_EQ(help.code, 0);
    EXPECT_THAT(help.said, testing::HasSubstr("--data FOLDER"));
    // Both have to print the same help, letter for letter.
    EXPECT_EQ(help.said, StartClient("env " + client + "--help").said);
}

}  // namespace
