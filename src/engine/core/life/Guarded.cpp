/*
 * Logs the exception in flight, with its message if it is a standard one.
 */
#include "engine/core/life/Guarded.h"

#include "engine/core/Log.h"

void LogException(std::string_view doing, const Object* about) {
    try {
        // Throws it again to learn its type; outside a `catch` this would end the program.
        throw;
    } catch (const std::exception& exception) {
        Log::Write(Log::Level::Exception, fmt::format("{}: {}", doing, exception.what()), about);
    } catch (...) {
        Log::Write(Log::Level::Exception, fmt::format("{}: unknown exception", doing), about);
    }
}
