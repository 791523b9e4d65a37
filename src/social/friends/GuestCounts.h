#pragma once

#include <map>

#include "protocol/records/social/FriendshipRecords.h"

/// How often the player has helped in others' villages today, by kind: `PlayerData::Of<GuestCounts>()`.
class GuestCounts {
public:
    std::uint32_t GetGuestCount(Protocol::eHelpActionType type) const {
        const auto found = guestCount.find(type);
        return found == guestCount.end() ? 0 : found->second;
    }
    void SetGuestCount(Protocol::eHelpActionType type, std::uint32_t count) { guestCount[type] = count; }
    void ResetGuestCount() {
        for (auto& [type, count] : guestCount)
            count = 0;
    }

private:
    std::map<Protocol::eHelpActionType, std::uint32_t> guestCount;
};
