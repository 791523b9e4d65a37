#include "engine/core/Log.h"

#include <cstdio>
#include <mutex>

#include "engine/core/Object.h"

namespace Log {
namespace {

std::recursive_mutex mutex;

void Print(Level level, std::string_view text, const Object* about) {
    static constexpr const char* names[] = {"", "warning: ", "error: ", "exception: "};
    std::string line = names[static_cast<int>(level)];
    if (about) line += about->Path() + ": ";
    line.append(text).push_back('\n');
    std::fwrite(line.data(), 1, line.size(), stderr);
}

Handler& Current() {
    static Handler& handler = *new Handler(Print);  // other threads may still write at the very end
    return handler;
}

}  // namespace

void Write(Level level, std::string_view text, const Object* about) {
    const std::lock_guard lock(mutex);
    try {
        const Handler handler = Current();  // it may put another one in its place
        handler(level, text, about);
    } catch (...) {
        // Who writes may be the game library, or code that handles an exception: none gets out of here.
        std::fprintf(stderr, "the log's handler failed at: %.*s\n", static_cast<int>(text.size()),
                     text.data());
    }
}

Handler SetHandler(Handler handler) {
    const std::lock_guard lock(mutex);
    return std::exchange(Current(), std::move(handler));
}

}  // namespace Log
