#pragma once

#include <cstdint>
#include <map>
#include <span>
#include <vector>

#include "engine/core/life/Ref.h"
#include "protocol/records/farm/CollectRecords.h"

class CollectPoint;
class Object;
enum class eCollectEntityType;

/// Places to gather, by what may grow there. There are more of them than the server lists; which it takes
/// follows from the list's seed, so that every player sees the same.
class CollectGroups {
public:
    /// All below the object. Each loads its model.
    void Take(const Object& top, eCollectEntityType type);
    /// Nothing grows anywhere.
    void Clear() const;
    /// What the list holds grows, on that land block; something of its kind also at the wanted place.
    void Grow(std::span<const Protocol::Outer::VillageCollect::CollectPointData> list, std::int32_t seed,
              std::int32_t pKeyDomain, const Ref<CollectPoint>& wanted = {}) const;
    /// Where the player is on the way to, or went last; null when nothing grows there.
    CollectPoint* Wanted() const;

    /// So many places for things of that kind: all when there are no more, none when there are none for it.
    std::vector<Ref<CollectPoint>> GetPoints(std::int32_t pKey, std::size_t num, std::int32_t seed) const;

private:
    std::map<std::int32_t, std::vector<Ref<CollectPoint>>> m_collectGroups;
    eCollectEntityType _type{};
};
