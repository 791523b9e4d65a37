#pragma once

#include "player/PlayerRecords.h"

/// Who the player is. Whoever writes into the record tells the client what it has to know, and calls
/// `state::Changed()`.
namespace player {

struct Profile {
    Protocol::Data::PlayerData data;
    Protocol::Data::PlayerLocate locate;
    Protocol::Data::PlayerLooks looks;
    Protocol::Data::PlayerResume resume;
    Protocol::Data::PlayerVillage village;
};
Profile& Self();

/// Experience, and the levels that come with it.
void AddExp(std::uint32_t amount);

}  // namespace player
