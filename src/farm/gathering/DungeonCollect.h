#pragma once

#include "engine/core/Component.h"
#include "farm/gathering/CollectGroups.h"

/// Lets things lie about in a dungeon, as the list says that came with the way in. Later ones change nothing
/// here.
class DungeonCollect : public Component {
public:
    void SetCollectPoint();
    std::vector<Ref<CollectPoint>> GetPoints(std::int32_t pKey, std::size_t num, std::int32_t seed) const {
        return m_collectGroups.GetPoints(pKey, num, seed);
    }

protected:
    void Start() override;

private:
    CollectGroups m_collectGroups;
};
