#pragma once

#include <exception>
#include <string_view>

class Object;

/// Logs the exception that is being handled.
void LogException(std::string_view doing, const Object* about = nullptr);

/// Runs one step or callback. An exception ends it and is logged; the caller goes on with the next.
template <class Function>
void Guarded(std::string_view doing, const Object* about, Function&& function) {
    try {
        function();
    } catch (...) {
        LogException(doing, about);
    }
}
