#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace JUX {

/// The game's stored settings, by exact key, in the forms that earlier versions wrote.
struct LocalStorage {
    static std::string ReadString(std::string_view key);
    static void WriteString(std::string_view key, std::string_view text);

    static int ReadInt(std::string_view key);
    static void WriteInt(std::string_view key, int value);

    /// Kept as decimal text; anything else reads as 0.
    static std::int64_t ReadLong(std::string_view key);
    static void WriteLong(std::string_view key, std::int64_t value);

    /// Kept as 1 or 0.
    static bool ReadBoolean(std::string_view key);
    static void WriteBoolean(std::string_view key, bool value);
};

}  // namespace JUX
