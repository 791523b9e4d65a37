#pragma once

#include "player/PlayerRecords.h"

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

    void Init();
};
