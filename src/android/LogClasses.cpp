/*
 * Prints the client's log lines to the error stream: errors at once, the other levels only after
 * `ShowAll`.
 */
#include <atomic>
#include <cstdio>

#include "android/Classes.h"
#include "android/SystemLog.h"

namespace {
std::atomic<bool> showsAll = false;  // lines may come from any thread
}

void SystemLog::ShowAll() {
    showsAll = true;
}

std::vector<Java::Class> Java::LogClasses() {
    const auto print = [](const char* level, bool isError) {
        return [=](const Object&, const Arguments& arguments) {
            // Decided before the arguments are read, so a hidden line costs no text building and
            // can't throw for missing ones.
            if (!isError && !showsAll) return Value();
            const std::string line = level + At(arguments, 0).Text() + ": " + At(arguments, 1).Text() + '\n';
            // Level, tag and text go out in one write, such as "[info] Shop: open", which keeps
            // lines of several threads whole.
            std::fwrite(line.data(), 1, line.size(), stderr);
            return Value();
        };
    };
    return {{"com.jux.util.LogUtils",
             {{"init", [](const Object&, const Arguments&) { return Value(); }},
              {"i", print("[info] ", false)},
              {"w", print("[warning] ", false)},
              {"e", print("[error] ", true)}}}};
}
