#pragma once

#include <optional>

#include "data/rows/ProductionRows.h"
#include "world/entities/BlockEntity.h"

/// A place where the player gathers things. There are none yet.
class CollectEntity : public BlockEntity {
public:
    /// What is to be had there.
    std::optional<CollectionList> CollectData;
    /// Where the player stands to gather.
    Vector3 GuidePoint{0, 0, 0};
    /// There is something left.
    bool IsCollect = false;
};
