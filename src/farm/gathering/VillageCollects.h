#pragma once

#include <vector>

#include "data/rows/ProductionRows.h"
#include "engine/core/life/Ref.h"
#include "protocol/records/farm/CollectRecords.h"

class CollectEntity;

/// What is left to gather in the village that was listed last: `PlayerData::Of<VillageCollects>()`.
class VillageCollects {
public:
    using VillageCollectInfo = Protocol::Outer::VillageCollect::VillageCollectInfo;
    using CollectUpdate = Protocol::Outer::VillageCollect::N_CollectUpdate;

    void Init() { SortCollectItemGroups(); }

    /// Where the places to gather lie follows from it.
    std::int32_t RandomSeed = 0;
    void SetCollectRandomSeed(std::int32_t seed) { RandomSeed = seed; }

    // Server time in milliseconds at which things have grown again

    std::uint64_t HomeVillageRefreshTime = 0;
    std::uint64_t GuestVillageRefreshTime = 0;
    /// Milliseconds until then in the village on show; 0 when it is over.
    std::uint64_t GetCollectRefreshTime() const;

    // By land area: the newest list of each

    void AddVillageDomainCollectData(const VillageCollectInfo& data);
    /// None for an area without a list.
    const VillageCollectInfo* CheckAndGetVillageDomainCollectData(std::int32_t pKeyDomain) const;
    void ClearVillageDomainCollectData() { m_villageCollectData.clear(); }
    void UpdateVillageCollectData(const CollectUpdate& update);
    /// How often one can still gather there; 0 for a place that isn't listed.
    std::uint8_t GetCollectRemainTimes(std::int32_t pKeyDomain, std::int32_t pkeyCollect,
                                       std::uint8_t collectIndex) const;

    /// Where the player has begun to gather last: the answers are for it.
    Ref<CollectEntity> m_nowCollectEntity;

    /// The things of that level and above, level after level as the table names them.
    std::vector<CollectionItem> GetLevelCollectItem(std::int32_t level) const;
    void SortCollectItemGroups();

private:
    struct ItemGroup {
        std::int32_t level;
        std::vector<CollectionItem> items;
    };

    std::vector<VillageCollectInfo> m_villageCollectData;
    std::vector<ItemGroup> m_collectItemGroup;
};
