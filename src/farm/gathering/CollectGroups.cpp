/*
 * Sorts the gather points below an object by kind and hands the server's counts out to them. Take
 * fills the groups, and must come before Grow, which skips any kind that has no group. Grow draws
 * places with GetPoints and pushes index, count and land block into each drawn point, which passes
 * them to its entity. Places that aren't drawn stay untouched, so a caller that replaces an older
 * list needs Clear first.
 */
#include "farm/gathering/CollectGroups.h"

#include <algorithm>
#include <cmath>

#include "common/random/SeededRandom.h"
#include "engine/core/Log.h"
#include "farm/gathering/CollectEntity.h"
#include "farm/gathering/CollectPoint.h"
#include "world/PathFindComponent.h"
#include "world/entities/players/PlayerEntity.h"

void CollectGroups::Take(const Object& top, eCollectEntityType type) {
    _type = type;
    for (CollectPoint* point : top.GetAllBelow<CollectPoint>()) {
        // Points keep the order in which they are found; GetPoints draws by position in it, so
        // another order would give other places for the same seed.
        m_collectGroups[point->PKeyCollectPoint].emplace_back(point);
        point->InstantiateCollectObj(type);
    }
}

void CollectGroups::Clear() const {
    for (const auto& [kind, points] : m_collectGroups)
        for (const Ref<CollectPoint>& point : points)
            if (point) point->ClearCollectEntityData();
}

void CollectGroups::Grow(std::span<const Protocol::Outer::VillageCollect::CollectPointData> list,
                         std::int32_t seed, std::int32_t pKeyDomain, const Ref<CollectPoint>& wanted) const {
    for (const auto& [kind, counts] : list) {
        if (!m_collectGroups.contains(kind)) {
            if (_type == eCollectEntityType::Village)
                Log::Error("場景({})上沒有種採集點({})位置", pKeyDomain, kind);
            else
                Log::Info("Collect point = {} error", kind);
            continue;
        }
        // Zeros take no place: counts of 2, 0, 3 ask for two places, which get the indexes 0 and
        // 2.
        const auto growing = counts.size() - static_cast<std::size_t>(std::ranges::count(counts, 0));
        auto places = GetPoints(kind, growing, seed);
        const bool isOfKind = wanted && wanted->PKeyCollectPoint == kind && !places.empty();
        // The wanted place pushes out the last one drawn, so the number of places stays the same.
        if (isOfKind && std::ranges::find(places, wanted) == places.end()) places.back() = wanted;
        auto place = places.begin();
        // The index runs over the zeros too, since it is the position in the server's list. With
        // fewer places than counts, the rest of the counts are dropped.
        for (std::size_t index = 0; index < counts.size() && place != places.end(); ++index) {
            if (counts[index] == 0) continue;
            CollectPoint& point = **place++;
            point.CollectPointIndex = static_cast<std::uint8_t>(index);
            point.MaxCollectCount = counts[index];
            point.PKeyDomain = pKeyDomain;
            point.SetCollectEntityData();
        }
    }
}

// Compares the end of the player's path with the guide points on the ground plane, leaving out
// height. Used-up places don't count, so ask before Clear.
CollectPoint* CollectGroups::Wanted() const {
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

std::vector<Ref<CollectPoint>> CollectGroups::GetPoints(std::int32_t pKey, std::size_t num,
                                                        std::int32_t seed) const {
    const auto group = m_collectGroups.find(pKey);
    if (group == m_collectGroups.end()) return {};
    const auto& all = group->second;
    if (num >= all.size()) return all;
    SeededRandom random(seed);
    std::vector<Ref<CollectPoint>> chosen;
    // A place drawn twice is skipped. The loop ends because fewer places are wanted here than the
    // group has.
    while (chosen.size() < num) {
        const auto& drawn = all[static_cast<std::size_t>(random.Next(static_cast<std::int32_t>(all.size())))];
        if (std::ranges::find(chosen, drawn) == chosen.end()) chosen.push_back(drawn);
    }
    return chosen;
}
