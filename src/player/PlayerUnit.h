#pragma once

#include "protocol/records/bigmap/BigMapRecords.h"

/// Where the player's village lies on the big map: `PlayerData::Of<PlayerUnit>()`.
class PlayerUnit {
public:
    std::uint32_t MapId = 0;  // its region; 0 while it has none
    Protocol::Data::sDynUnitData Unit;

    /// The text that says from when the player may look at the map; 0 once the village lies there.
    std::int32_t WhyNoMap() const {
        constexpr std::int32_t isStillRolledUp = 1754303;
        return MapId == 0 ? isStillRolledUp : 0;
    }
};

namespace ZORProtocol {

/// Asks for it, and how much news and how many teleports are left today (`PlayerTrade`).
void Q_QuerySelf();

}  // namespace ZORProtocol
