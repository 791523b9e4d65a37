#pragma once

#include "engine/core/Component.h"
#include "farm/gathering/CollectGroups.h"

struct OnVillageCollectRefreshed;

/// Lets things to gather grow on a land block.
class VillageCollect : public Component {
public:
    /// The land block. Set in its file.
    std::int32_t m_pKeyDomain = 0;

    /// Lets grow what the list for this block holds. Without one all stays as it is.
    void SetCollectPoint();
    std::vector<Ref<CollectPoint>> GetPoints(std::int32_t pKey, std::size_t num, std::int32_t seed) const {
        return m_collectGroups.GetPoints(pKey, num, seed);
    }

    void Bind(Binder& bind) override;

protected:
    void Start() override;

private:
    void HandleVillageCollectRefreshed(const OnVillageCollectRefreshed& refreshed);

    CollectGroups m_collectGroups;
};
