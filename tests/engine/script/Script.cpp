/*
 * Runs the built client in a shell and checks its exit code and its printed words. Play writes a
 * script into a folder of the test's own and passes it to Run, which starts the command there and
 * gathers the output until it ends.
 */
#include <array>
#include <cstdio>
#include <filesystem>
#include <fstream>

#include <gtest/gtest.h>
#include <sys/wait.h>
#include <unistd.h>

#include "engine/system/Paths.h"

namespace {

namespace fs = std::filesystem;

/// Plays a script with the real client, without a window.
class Scripts : public testing::Test {
protected:
    Scripts() { fs::create_directories(_folder); }
    ~Scripts() override { fs::remove_all(_folder); }

    /// The exit code, and everything that was printed.
    std::pair<int, std::string> Play(const std::string& script) {
        // The stream lives for this statement only, so the file is closed and complete before the
        // client opens it.
        std::ofstream(_folder / "test.txt") << script;
        return Run(_client + "test.txt");
    }

    std::pair<int, std::string> Run(const std::string& line) {
        // Inside the folder the script and the data can be named without a path. Errors join the
        // usual output, where the tests look for them.
        const std::string command = "cd '" + _folder.string() + "' && " + line + " 2>&1";
        FILE* output = popen(command.c_str(), "r");
        std::string printed;
        std::array<char, 4096> buffer;
        // Reads to the end before closing, so the client can't be held up by a full pipe.
        while (const std::size_t count = std::fread(buffer.data(), 1, buffer.size(), output))
            printed.append(buffer.data(), count);
        return {WEXITSTATUS(pclose(output)), printed};
    }

    const std::string _client =
        "'" + (Paths::Build() / "client").string() + "' --headless --fast --data data --script ";

private:
    // The process number keeps test programs that run side by side out of each other's folders.
    fs::path _folder = fs::temp_directory_path() / ("script" + std::to_string(getpid()));
};

TEST_F(Scripts, WhatCantBeDoneEndsWithTheLineAndTheReason) {
    const struct {
        std::string script, says;
    } failing[] = {
        {"wait 0.1\ntap UINowhere/yes\nquit",
         "test.txt:2: tap UINowhere/yes: no node 'UINowhere/yes' is shown"},
        {"until text=no such words 0.5  # a remark\n",
         "'text=no such words' didn't come true in 0.5 seconds"},
        {"type hello\n", "no text field takes it"},
        {"wait long\n", "a number is missing"},
        {"dance\n", "no such command"},
        {"play nowhere.txt\n", "test.txt:1: play nowhere.txt: can't read it"},
    };
    // It isn't enough to fail: the output must also name the reason, and for some the line.
    for (const auto& [script, says] : failing) {
        const auto [code, printed] = Play(script);
        EXPECT_EQ(code, 1) << script;
        EXPECT_NE(printed.find(says), std::string::npos) << printed;
    }
}

TEST_F(Scripts, WhoeverMistypesAtATerminalTriesAgain) {
    const std::string typed = "printf 'dance\\nstate\\nquit\\n' | ";
    // The tool script gives the client a terminal to read from, though the lines come from printf.
    // Its option e hands on the client's exit code, which would otherwise be lost.
    const auto [code, printed] = Run(typed + "script -qec \"" + _client + "-\" /dev/null");
    EXPECT_EQ(code, 0) << printed;
    EXPECT_NE(printed.find("standard input:1: dance: no such command"), std::string::npos) << printed;
    // The same lines through a plain pipe end at the first mistake.
    EXPECT_EQ(Run(typed + _client + "-").first, 1) << "nobody types into a pipe";
}

TEST_F(Scripts, TheEndOfAScriptEndsTheClientWell) {
    EXPECT_EQ(Play("quit").first, 0) << "while the first window is still loading";
    // The first script simply runs out. The second has nonsense after its quit, which would give 1
    // if it were still carried out.
    for (const std::string end : {"", "quit\nwait nonsense\n"}) {
        const auto [code, printed] =
            Play("# a remark\r\n\nwait 0.1 # another\npicture now.png\nstate\n" + end);
        EXPECT_EQ(code, 0) << printed;
    }
}

}  // namespace
