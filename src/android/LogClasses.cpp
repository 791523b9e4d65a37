#include <cstdio>

#include "android/Classes.h"

// The system's own log, which the game's log handler doesn't see. Lines may come from any thread.
std::vector<Java::Class> Java::LogClasses() {
    const auto print = [](const char* level) {
        return [level](const Object&, const Arguments& arguments) {
            const std::string line = level + At(arguments, 0).Text() + ": " + At(arguments, 1).Text() + '\n';
            std::fwrite(line.data(), 1, line.size(), stderr);
            return Value();
        };
    };
    return {{"com.jux.util.LogUtils",
             {{"init", [](const Object&, const Arguments&) { return Value(); }},
              {"i", print("[info] ")},
              {"w", print("[warning] ")},
              {"e", print("[error] ")}}}};
}
