/*
 * Filters log lines by one threshold that the whole program shares, and passes the rest to the
 * engine's log under the matching kind.
 */
#pragma once

#include <string_view>

#include "common/StringHelper.h"
#include "engine/core/Log.h"

namespace JUX {

/// The game's log lines about the SDK, from a level on. A text with values has {0} for the first.
class JUXLog {
public:
    // The order of the numbers counts, since Write compares them. With the threshold at WARNING
    // (2), DEBUG (1) is dropped and ERROR (3) passes; NONE (99) as the threshold silences all
    // three.
    enum class LEVEL { DEBUG = 1, WARNING = 2, ERROR = 3, NONE = 99 };

    static void SetLevel(LEVEL level) { sLevel = level; }

    template <class... T>
    static void Debug(std::string_view format, const T&... values) {
        Write(LEVEL::DEBUG, Log::Level::Log, format, values...);
    }
    template <class... T>
    static void Warning(std::string_view format, const T&... values) {
        Write(LEVEL::WARNING, Log::Level::Warning, format, values...);
    }
    template <class... T>
    static void Error(std::string_view format, const T&... values) {
        Write(LEVEL::ERROR, Log::Level::Error, format, values...);
    }

private:
    template <class... T>
    static void Write(LEVEL level, Log::Level kind, std::string_view format, const T&... values) {
        if (sLevel > level) return;
        // Formatting comes after the level check, so a dropped line costs none.
        if constexpr (sizeof...(values) == 0)
            Log::Write(kind, format);
        else
            Log::Write(kind, ::StringHelper::Format(format, values...));
    }

    inline static LEVEL sLevel = LEVEL::DEBUG;
};

}  // namespace JUX
