#pragma once

#include <functional>
#include <string_view>

#include <fmt/core.h>

class Object;

/// The program's log. May be written from any thread.
namespace Log {

enum class Level { Log, Warning, Error, Exception };

using Handler = std::function<void(Level, std::string_view text, const Object* about)>;

/// One line to the current handler. `about` is the scene object concerned, if there is one.
void Write(Level level, std::string_view text, const Object* about = nullptr);

/// Puts another handler in place and gives back the one before, so that the new one can pass lines on.
Handler SetHandler(Handler handler);

template <class... Args>
void Info(fmt::format_string<Args...> format, Args&&... args) {
    Write(Level::Log, fmt::format(format, std::forward<Args>(args)...));
}
template <class... Args>
void Warning(fmt::format_string<Args...> format, Args&&... args) {
    Write(Level::Warning, fmt::format(format, std::forward<Args>(args)...));
}
template <class... Args>
void Error(fmt::format_string<Args...> format, Args&&... args) {
    Write(Level::Error, fmt::format(format, std::forward<Args>(args)...));
}

}  // namespace Log
