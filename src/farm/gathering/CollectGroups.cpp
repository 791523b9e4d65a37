#include "farm/gathering/CollectGroups.h"

#include <algorithm>

#include "common/SeededRandom.h"
#include "engine/core/Log.h"
#include "farm/gathering/CollectPoint.h"

void CollectGroups::Take(const Object& top, eCollectEntityType type) {
    for (CollectPoint* point : top.GetAllBelow<CollectPoint>()) {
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
                         std::int32_t seed, std::int32_t pKeyDomain) const {
    for (const auto& [kind, counts] : list) {
        if (!m_collectGroups.contains(kind)) {
            Log::Info("Collect point = {} error: there is no place for it ({})", kind, pKeyDomain);
            continue;
        }
        const auto growing = counts.size() - static_cast<std::size_t>(std::ranges::count(counts, 0));
        const auto places = GetPoints(kind, growing, seed);
        auto place = places.begin();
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

std::vector<Ref<CollectPoint>> CollectGroups::GetPoints(std::int32_t pKey, std::size_t num,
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
