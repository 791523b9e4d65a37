#pragma once

#include <map>

#include "protocol/records/FriendshipRecords.h"

/// How often the player has helped in others' villages today, by kind: `PlayerData::Of<GuestCounts>()`.
class GuestCounts {
public:
    std::map<Protocol::eHelpActionType, std::uint32_t> guestCount;

    void SetGuestCount(Protocol::eHelpActionType type, std::uint32_t count) { guestCount[type] = count; }
    void ResetGuestCount() {
        for (auto& [type, count] : guestCount)
            count = 0;
    }
};
