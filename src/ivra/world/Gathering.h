#pragma once

#include <vector>

#include "protocol/ErrorId.h"
#include "protocol/records/PlayerRecords.h"
#include "protocol/records/farm/CollectRecords.h"

struct CollectionList;

/// How things are gathered with a tool, wherever they are.
namespace gathering {

/// `CollectionList.PlaceType`; what the place is then stands in `PlaceVariable`.
enum PlaceType : std::int32_t { onLand, inDungeon };

/// All of its places, untouched.
Protocol::Outer::VillageCollect::CollectPointData Fresh(const CollectionList& kind);

/// Once, at a place where something is left: there is one less then, and the player has the things and has
/// paid for them. Else it says why not.
Protocol::eErrorId Gather(const CollectionList& kind, std::int32_t tool, std::int32_t item, bool isLucky,
                          std::uint8_t& left, std::vector<ItemData>& things);

}  // namespace gathering
