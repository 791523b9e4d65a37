#pragma once

#include <cstdint>

/// What the player has some of.
enum class Owned {
    Currency,  // by eCurrencyType
    Item,      // by the item's full key
    Exp,
    Level,
    ActionPt,   // brought up to date
    ToolLevel,  // by the tool's full key
    Quest       // 1 when it is done, by `QuestList.QuestFlag`
};

/// How much the player has. The player state puts its own function here when it is made; until then the
/// player has nothing but tools of level 1.
inline std::uint32_t (*PlayerHas)(Owned what, std::int32_t key) = [](Owned what, std::int32_t) {
    return what == Owned::ToolLevel ? 1u : 0u;
};
