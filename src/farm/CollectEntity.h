#pragma once

#include <optional>
#include <vector>

#include "data/rows/ProductionRows.h"
#include "player/records/PlayerRecords.h"
#include "world/entities/BlockEntity.h"

/// A place where the player gathers things. No village has any yet.
class CollectEntity : public BlockEntity {
public:
    // Which place it is to the server: of a land area, a kind, and one of that kind's places
    std::int32_t PKeyDomain = 0;
    std::int32_t PKeyCollectPoint = 0;
    std::uint8_t CollectPointIndex = 0;

    /// What is to be had there.
    std::optional<CollectionList> CollectData;
    /// Where the player stands to gather.
    Vector3 GuidePoint{0, 0, 0};
    /// There is something left.
    bool IsCollect = false;

    // The player has gathered here

    /// What there was flies to the bag.
    void DisplayFlyObject(const std::vector<ItemData>& items);
    /// `isSpirt`: with a bonus.
    void CollectSuccess(bool isSpirt);
    /// Shows what is left now; `isSuccess` when the player has just gathered.
    void ReFreshInfo(bool isSuccess);
    /// Shows on its button what the player gathers with. There are no buttons yet.
    void RefreshIcon() {}
};
