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

/// A partner was stroked, or has eaten one of a thing.
struct OnResponse_A_Stroke {
    std::int32_t PartnerId = 0;
};
struct OnResponse_A_Gift {
    std::int32_t PartnerId = 0;
    std::int32_t ItemPKey = 0;
};

/// The server's notice of a partner that came, changed or went, as it came. The player's partners have
/// changed already.
struct OnPlayerPartnerRefresh {
    Protocol::Data::PartnerData PartnerData;
};
