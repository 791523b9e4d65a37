#pragma once

#include <cstdint>

/// What a tip tells.
enum class TipType : std::int32_t {
    None,
    Text_ItemPKey,      // an item's name and description
    Text_ItemHasCount,  // the same, and how many the player has
    Text,               // a title and a content
    Text_OnlyTitle,
    Text_OnlyContent,
    Reward  // the lines of a reward list, and a message
};
