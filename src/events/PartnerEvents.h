#pragma once

#include "protocol/records/PartnerRecords.h"

// Answers to what the player does with rides. Failures come here, too.

struct OnEquiped {
    bool success = false;
};
struct OnUnEquiped {
    bool success = false;
};
struct OnUnRided {
    bool success = false;
};

/// The server's notice of a partner that came, changed or went, as it came. The player's partners have
/// changed already.
struct OnPlayerPartnerRefresh {
    Protocol::Data::PartnerData PartnerData;
};
