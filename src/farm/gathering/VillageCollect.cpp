#include "farm/gathering/VillageCollect.h"

#include <algorithm>
#include <cmath>

#include "common/SeededRandom.h"
#include "engine/core/Binder.h"
#include "engine/core/Log.h"
#include "events/WorldEvents.h"
#include "events/ZOREvent.h"
#include "farm/gathering/CollectEntity.h"
#include "farm/gathering/CollectPoint.h"
#include "farm/gathering/VillageCollects.h"
#include "player/PlayerData.h"
#include "session/StateManager.h"
#include "world/PathFindComponent.h"
#include "world/entities/players/PlayerEntity.h"

COMPONENT(VillageCollect);

void VillageCollect::Bind(Binder& bind) {
    BIND_FIELDS(bind, m_pKeyDomain);
}

void VillageCollect::Start() {
    if (StateManager::IsState<StateGuideFarm>()) return object->Destroy(0.5f);
    for (CollectPoint* point : object->GetAllBelow<CollectPoint>()) {
        m_collectGroups[point->PKeyCollectPoint].emplace_back(point);
        point->InstantiateCollectObj(eCollectEntityType::Village);
    }
    SetCollectPoint();
    ZOREvent::Register<OnVillageCollectRefreshed>(this, &VillageCollect::HandleVillageCollectRefreshed);
}

void VillageCollect::HandleVillageCollectRefreshed(const OnVillageCollectRefreshed& refreshed) {
    if (refreshed.PKeyDomainBlock == 0 || refreshed.PKeyDomainBlock == m_pKeyDomain) SetCollectPoint();
}

void VillageCollect::SetCollectPoint() {
    const auto& collects = PlayerData::Of<VillageCollects>();
    const auto* list = collects.CheckAndGetVillageDomainCollectData(m_pKeyDomain);
    if (!list) return;
    const Ref<CollectPoint> wanted = Wanted();
    // The seed of the day before chose others, also of kinds that grow no more.
    for (const auto& [kind, points] : m_collectGroups)
        for (const Ref<CollectPoint>& point : points)
            if (point) point->ClearCollectEntityData();
    for (const auto& [kind, counts] : list->Points()) {
        const auto group = m_collectGroups.find(kind);
        if (group == m_collectGroups.end()) {
            Log::Error("場景({0})上沒有種採集點({1})位置", m_pKeyDomain, kind);
            continue;
        }
        const auto growing = counts.size() - static_cast<std::size_t>(std::ranges::count(counts, 0));
        auto places = GetPoints(kind, growing, collects.RandomSeed);
        const bool isOfKind = wanted && wanted->PKeyCollectPoint == kind && !places.empty();
        if (isOfKind && std::ranges::find(places, wanted) == places.end()) places.back() = wanted;
        auto place = places.begin();
        for (std::size_t index = 0; index < counts.size() && place != places.end(); ++index) {
            if (counts[index] == 0) continue;
            CollectPoint& point = **place++;
            point.CollectPointIndex = static_cast<std::uint8_t>(index);
            point.MaxCollectCount = counts[index];
            point.PKeyDomain = m_pKeyDomain;
            point.SetCollectEntityData();
        }
    }
}

CollectPoint* VillageCollect::Wanted() const {
    constexpr float there = 0.1f;
    PlayerEntity* player = PlayerEntity::mainPlayer();
    if (!player) return nullptr;
    const Vector3 goal = player->pathFind()->movePathPos;
    for (const auto& [kind, points] : m_collectGroups)
        for (CollectPoint* point : points) {
            const CollectEntity* place = point ? point->Entity() : nullptr;
            if (!place || !place->IsCollect()) continue;
            const Vector3 away = place->GuidePoint - goal;
            if (std::hypot(away.x, away.z) < there) return point;
        }
    return nullptr;
}

std::vector<Ref<CollectPoint>> VillageCollect::GetPoints(std::int32_t pKey, std::size_t num,
                                                         std::int32_t seed) const {
    const auto group = m_collectGroups.find(pKey);
    if (group == m_collectGroups.end()) return {};
    const auto& all = group->second;
    if (num >= all.size()) return all;
    SeededRandom random(seed);
    std::vector<Ref<CollectPoint>> chosen;
    while (chosen.size() < num) {
        const auto& drawn = all[static_cast<std::size_t>(random.Next(static_cast<std::int32_t>(all.size())))];
        if (std::ranges::find(chosen, drawn) == chosen.end()) chosen.push_back(drawn);
    }
    return chosen;
}
