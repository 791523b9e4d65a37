#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>

#include "engine/core/Log.h"

/// All lines of the log pass here: those of levels that are switched off end here, the others go into the
/// day's file, if there is one, and then to whoever took them before.
class SysDebugLogHandler {
public:
    /// Takes the lines from now on. The log keeps it for as long as it is its handler.
    static std::shared_ptr<SysDebugLogHandler> Install();

    /// The filter's bits. The engine itself never logs an assert.
    enum Bit : std::uint32_t { Error = 1, Assert = 2, Warning = 4, Plain = 8, Exception = 16 };
    static constexpr Bit BitOf(Log::Level level) {
        constexpr Bit bits[] = {Plain, Warning, Error, Exception};
        return bits[static_cast<int>(level)];
    }

    std::uint32_t logFilter = 0xffffffff;
    /// Counts the lines, but for exceptions. The file's have no numbers.
    bool showLogNumber = false;
    std::uint32_t logNumber = 0;

    void LogFormat(Log::Level level, const Object* context, std::string_view text);
    void LogException(std::string_view exception, const Object* context);

    /// Adds to that file from now on. One that can't be opened leaves the log without a file.
    void SetLogPath(const std::string& path);
    /// One line, which is in the file before the call returns.
    void LogToFile(std::string_view text);

private:
    struct Writer;

    static const Log::Handler& m_DefaultLogHandler();

    std::shared_ptr<Writer> sw;
};
