#pragma once

#include <cstdint>
#include <span>
#include <string>

#include "data/LangList.h"

// What the invented players say.

namespace chat {

/// Some lines only fit a season, a weather, a time of the day, or what the player has done today.
enum class When : std::uint8_t {
    Always,
    Spring,
    Summer,
    Fall,
    Winter,
    Rain,
    Snow,
    Morning,
    Night,
    // The player has
    Reaped,
    Fished,
    Delivered,
    Built,
    Baked,
    Gathered,
    Traded,
    Grown,
    Count
};
/// Whether it is so now.
bool IsNow(When when);

/// In the three languages. {} is the name of whoever spoke before; with "<" in front it is said by whoever
/// was spoken to. "=104" is a sticker.
struct Line {
    const char *english, *traditional, *simplified;
    When when = When::Always;

    const char* In(LangList language) const {
        return language == LangList::Cht ? traditional : language == LangList::Chs ? simplified : english;
    }
    /// It speaks to whoever spoke before.
    bool IsAnswer() const { return std::string_view(english).find("{}") != std::string_view::npos; }
    /// It only makes sense after the one before.
    bool Follows() const { return IsAnswer() || english[0] == '<'; }
};

/// Lines for an occasion, one after the other.
enum class Topic : std::uint8_t {
    ToAll,
    ToGuild,
    // To the player: whoever comes by, an owner to the guest, and both when they go
    ComesBy,
    HasGuest,
    Leaves,
    // To the player who greets, asks something, or names somebody
    Greeted,
    Asked,
    Named,
    ForAll,  // on everybody's screen
    Count
};
std::span<const Line> LinesOf(Topic topic);

// The system: who has joined the guild, and who has gone; what a village's channel begins with

inline constexpr Line isMember{"{} is one of us now.", "{}加入了公會。", "{}加入了公会。"};
inline constexpr Line hasLeft{"{} has left the guild.", "{}離開了公會。", "{}离开了公会。"};
inline constexpr Line isHome{"Whoever comes by can read what you write here.",
                             "來你村莊的人，都看得到這裡的話。", "来你村庄的人，都看得到这里的话。"};
inline constexpr Line isVisit{"{} lives here, and reads along.", "這裡是{}的家，說的話主人都看得到。",
                              "这里是{}的家，说的话主人都看得到。"};

/// What a village is called where a place of the map is shared.
inline constexpr Line villageOf{"{}'s village", "{}的村莊", "{}的村庄"};

}  // namespace chat
