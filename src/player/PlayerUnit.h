#pragma once

#include "protocol/records/bigmap/BigMapRecords.h"

/// Where the player's village lies on the big map: `PlayerData::Of<PlayerUnit>()`.
class PlayerUnit {
public:
    std::uint32_t MapId = 0;  // its region; 0 while it has none
    Protocol::Data::sDynUnitData Unit;
};

namespace ZORProtocol {

/// Asks for it, and how much news and how many teleports are left today (`PlayerTrade`).
void Q_QuerySelf();

}  // namespace ZORProtocol
