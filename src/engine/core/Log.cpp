#include "engine/core/Log.h"

#include <cstdio>
#include <deque>
#include <mutex>

#include "engine/core/LogLines.h"
#include "engine/core/Object.h"

namespace Log {
namespace {

// Other threads may still write at the very end: nothing here is ever destroyed.

std::recursive_mutex mutex;

struct Printed {
    std::deque<Line> lines;
    std::uint64_t count = 0;
};
Printed& AllPrinted() {
    static Printed& printed = *new Printed;
    return printed;
}

void Print(Level level, std::string_view text, const Object* about) {
    constexpr std::size_t mostLines = 500;
    static constexpr const char* names[] = {"", "warning: ", "error: ", "exception: "};
    std::string line = about ? about->Path() + ": " : "";
    line += text;
    fmt::print(stderr, "{}{}\n", names[static_cast<int>(level)], line);
    Printed& printed = AllPrinted();
    printed.lines.push_back({level, std::move(line)});
    if (printed.lines.size() > mostLines) printed.lines.pop_front();
    ++printed.count;
}

Handler& Current() {
    static Handler& handler = *new Handler(Print);
    return handler;
}

}  // namespace

void Write(Level level, std::string_view text, const Object* about) {
    const std::lock_guard lock(mutex);
    try {
        const Handler handler = Current();  // it may put another one in its place
        handler(level, text, about);
    } catch (...) {
        // The writer may be the game library, or code that handles an exception: none gets out of here.
        std::fprintf(stderr, "the log's handler failed at: %.*s\n", static_cast<int>(text.size()),
                     text.data());
    }
}

Handler SetHandler(Handler handler) {
    const std::lock_guard lock(mutex);
    return std::exchange(Current(), std::move(handler));
}

std::vector<Line> LastLines() {
    const std::lock_guard lock(mutex);
    return {AllPrinted().lines.begin(), AllPrinted().lines.end()};
}

std::uint64_t LineCount() {
    const std::lock_guard lock(mutex);
    return AllPrinted().count;
}

}  // namespace Log
