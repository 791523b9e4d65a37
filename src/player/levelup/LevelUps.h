#pragma once

#include <cstdint>
#include <deque>
#include <vector>

#include "engine/core/life/Callback.h"
#include "protocol/enums/PlayerEnums.h"

/// The levels that the player has reached and not been told of yet: `PlayerData::Of<LevelUps>()`. `UILevelUP`
/// announces them one after the other.
class LevelUps {
public:
    /// A new level of the player's own; professions aren't announced.
    void OnLevelUp(Protocol::eProfessionType type, std::int32_t lv);
    /// The next one, or all that waits for the last.
    void DoNextStep();

    /// Holds a callback, once, until the player has seen the last new level. With `addEventWhenUiShowing`
    /// only while one is being announced: else it gives false, and the caller goes on at once.
    bool OnTurnOnFeatureFlagChange(const Callback<void()>& callback, bool addEventWhenUiShowing);

    std::deque<std::int32_t> waitLevelListKeys;  // full keys, oldest first
    std::vector<Callback<void()>> waitConfirmCallback;
};
