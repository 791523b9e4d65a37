/*
 * Keeps the lists of what is left to gather, one for each land area, and answers questions about
 * them. A full list replaces the one with the same `PKeyDomain`; a later update changes a single
 * count in it and refreshes the matching entity. A count is found by area, kind of point and index
 * together. Separately, the item table is split into groups by level, and `GetLevelCollectItem`
 * finds nothing until `SortCollectItemGroups` has run.
 */
#include "farm/gathering/VillageCollects.h"

#include <algorithm>

#include "data/GameDataManager.h"
#include "farm/gathering/CollectEntity.h"
#include "player/CacheLoginData.h"
#include "player/PlayerPart.h"
#include "player/PlayerProfile.h"
#include "session/TimeComponent.h"
#include "world/entities/Inhabitants.h"

PLAYER_PART(VillageCollects);

std::uint64_t VillageCollects::GetCollectRefreshTime() const {
    const auto own = static_cast<std::int32_t>(PlayerData::Of<PlayerProfile>().village.VillageId);
    const bool isHome = CacheLoginData::village_id() == own;
    const std::uint64_t due = isHome ? HomeVillageRefreshTime : GuestVillageRefreshTime;
    const std::uint64_t now = TimeComponent::GetServerTime();
    // The times are unsigned, so a plain difference would wrap to a huge number once the time is
    // past. Due at 5000 and now 3000 gives 2000; due at 3000 and now 5000 gives 0.
    return due > now ? due - now : 0;
}

void VillageCollects::AddVillageDomainCollectData(const VillageCollectInfo& data) {
    // Removing the old list first keeps one entry for each area, which the searches rely on, as
    // they stop at the first match.
    std::erase_if(m_villageCollectData, [&](const auto& old) { return old.PKeyDomain == data.PKeyDomain; });
    m_villageCollectData.push_back(data);
}

// The pointer leads into `m_villageCollectData`, so don't keep it across a call that adds or
// clears lists.
const VillageCollects::VillageCollectInfo* VillageCollects::CheckAndGetVillageDomainCollectData(
    std::int32_t pKeyDomain) const {
    const auto found = std::ranges::find(m_villageCollectData, pKeyDomain, &VillageCollectInfo::PKeyDomain);
    return found == m_villageCollectData.end() ? nullptr : &*found;
}

/// The place of which there is news, if the village shows it.
static CollectEntity* FindPlace(const VillageCollects::CollectUpdate& update) {
    CollectEntity* found = nullptr;
    Inhabitants::Each<CollectEntity>([&](CollectEntity& place) {
        if (place.PKeyDomain == update.PKeyDomainBlock && place.PKeyCollectPoint == update.PKeyCollect &&
            place.CollectPointIndex == update.CollectIndex)
            found = &place;
    });
    return found;
}

// Changes only what is already listed: an unknown area, kind or index is dropped. With two counts,
// index 2 is out of range. The count is stored before the place is refreshed, so a refresh that
// asks for it gets the new one.
void VillageCollects::UpdateVillageCollectData(const CollectUpdate& update) {
    const auto area =
        std::ranges::find(m_villageCollectData, update.PKeyDomainBlock, &VillageCollectInfo::PKeyDomain);
    if (area == m_villageCollectData.end()) return;
    for (auto& point : area->CollectPointDatas) {
        if (point.PKeyCollect != update.PKeyCollect) continue;
        if (update.CollectIndex >= point.AllCollectsCount.size()) return;
        point.AllCollectsCount[update.CollectIndex] = update.RemainTimes;
        if (CollectEntity* place = FindPlace(update)) place->ReFreshInfo(false);
        return;
    }
}

std::uint8_t VillageCollects::GetCollectRemainTimes(std::int32_t pKeyDomain, std::int32_t pkeyCollect,
                                                    std::uint8_t collectIndex) const {
    const auto* area = CheckAndGetVillageDomainCollectData(pKeyDomain);
    if (!area) return 0;
    for (const auto& point : area->CollectPointDatas)
        if (point.PKeyCollect == pkeyCollect)
            return collectIndex < point.AllCollectsCount.size() ? point.AllCollectsCount[collectIndex] : 0;
    return 0;
}

std::vector<CollectionItem> VillageCollects::GetLevelCollectItem(std::int32_t level) const {
    std::vector<CollectionItem> items;
    for (const ItemGroup& group : m_collectItemGroup)
        if (group.level >= level) items.insert(items.end(), group.items.begin(), group.items.end());
    return items;
}

// Clearing first keeps a second call from doubling the items. Groups stand in the order in which
// their levels first occur, not by size: levels 2, 1, 2 in the table give group 2 with two items,
// then group 1 with one.
void VillageCollects::SortCollectItemGroups() {
    m_collectItemGroup.clear();
    GameDataManager::LoopTable<CollectionItem>([this](const CollectionItem& item) {
        auto group = std::ranges::find(m_collectItemGroup, item.ItemLevel, &ItemGroup::level);
        if (group == m_collectItemGroup.end())
            group = m_collectItemGroup.insert(m_collectItemGroup.end(), {item.ItemLevel, {}});
        group->items.push_back(item);
    });
}
