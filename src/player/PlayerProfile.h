#pragma once

#include <optional>

#include "protocol/records/PlayerRecords.h"

/// Who the player is, how they look and where they are: `PlayerData::Of<PlayerProfile>()`.
class PlayerProfile {
public:
    Protocol::Data::PlayerData data;
    Protocol::Data::PlayerLocate locate;
    Protocol::Data::PlayerLooks looks;
    Protocol::Data::PlayerResume resume;
    Protocol::Data::PlayerVillage village;

    std::uint32_t PlayerId() const { return data.PlayerId; }
    /// The highest level that there is.
    std::uint32_t PlayerMaxLevel = 0;
    /// How much of the present level is done, for its bar: 0 to 1. None for a level that the tables haven't.
    std::optional<float> LevelProgress() const;

    void Init();
};

/// The player's own number; 0 before the login.
std::uint32_t OwnId();
/// The player's own level, as the tables count them.
std::int32_t OwnLevel();
