#pragma once

#include "native/NativeSingleton.h"
#include "native/TNativeCacheFunction.h"

/// The game library's door to the windows: it shows messages and locks the screen through here. And windows
/// ask it for the codes by which players name a guild.
class UIManagerC : public NativeSingleton<UIManagerC> {
public:
    static std::string GetGuildStringByID(std::uint64_t id);
    /// 0 for a text that is no guild's code.
    static std::uint64_t GetGuildIDByString(const std::string& code);

    struct ChangeGuildIDToString
        : TNativeCacheFunction<UIManagerC, ChangeGuildIDToString, std::uint64_t, NString> {};
    struct ChangeGuildStringToID
        : TNativeCacheFunction<UIManagerC, ChangeGuildStringToID, NString, std::uint64_t> {};
};
