#pragma once

#include "player/PlayerRecords.h"

/// The player whom the library keeps: one for each account, in its file. Somebody is always there; an account
/// without a file has a ready player.
struct Profile {
    Protocol::Data::PlayerData data;
    Protocol::Data::PlayerLocate locate;
    Protocol::Data::PlayerCurrency money;
    Protocol::Data::PlayerLooks looks;
    Protocol::Data::PlayerResume resume;
    Protocol::Data::PlayerVillage village;
    bool hasRole = true, hasVillage = true;  // a new player makes both first
};

/// Say `state::Changed()` after a change.
Profile& TheProfile();
