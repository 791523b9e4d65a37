#pragma once

#include <map>
#include <vector>

#include "engine/core/Component.h"

class CollectPoint;
struct OnVillageCollectRefreshed;

/// Lets things to gather grow on a land block. The block has more places for them than the server lists;
/// which of them it takes follows from the list's seed, so that every player sees the same.
class VillageCollect : public Component {
public:
    /// The land block. Set in its file.
    std::int32_t m_pKeyDomain = 0;

    /// Lets grow what the list for this block holds. Without one all stays as it is.
    void SetCollectPoint();
    /// So many places for things of that kind: all when there are no more, none when there are none for it.
    std::vector<Ref<CollectPoint>> GetPoints(std::int32_t pKey, std::size_t num, std::int32_t seed) const;

    void Bind(Binder& bind) override;

protected:
    void Start() override;

private:
    /// Where the player is on the way to, or went last: it grows on when a new day finds it elsewhere.
    CollectPoint* Wanted() const;
    void HandleVillageCollectRefreshed(const OnVillageCollectRefreshed& refreshed);

    std::map<std::int32_t, std::vector<Ref<CollectPoint>>> m_collectGroups;  // by what may grow there
};
