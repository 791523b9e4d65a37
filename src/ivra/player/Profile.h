#pragma once

#include <array>
#include <optional>

#include "protocol/records/PlayerRecords.h"

/// Who the player is: one for each account, in its file. Somebody is always there; an account without a file
/// has a ready player.
struct Profile {
    Protocol::Data::PlayerData data;
    Protocol::Data::PlayerLocate locate;
    Protocol::Data::PlayerLooks looks;
    Protocol::Data::PlayerResume resume;
    Protocol::Data::PlayerVillage village;
    bool hasRole = true, hasVillage = true;  // a new player makes both first
    /// Where the player stood last in the own village: the world's x and z. Nothing before the first step.
    std::optional<std::array<float, 2>> place;
};

/// Whoever changes something tells the client what it has to know, and says `state::Changed()`.
Profile& TheProfile();

/// Experience, and the levels that come with it. The client is told.
void AddPlayerExp(std::uint32_t amount);
/// Fun points, for what is done with others. The client is told.
void AddPlayPoints(std::uint32_t amount);
