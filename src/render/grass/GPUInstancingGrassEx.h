#pragma once

#include <memory>

#include "engine/core/Object.h"
#include "render/GrassReaper.h"
#include "render/grass/GrassField.h"

/// The grass of one land block. Its manager keeps it for another one when the land block goes.
class GPUInstancingGrassEx : public GrassField {
public:
    /// Without data it stays asleep. The grass stands where the land block is now.
    void Init(std::shared_ptr<const GrassData> data, const Object& block);
    /// It is nobody's any more.
    void Hibernate();

    /// Each frame.
    void Update() {
        if (IsActive()) Render();
    }
    void Render();
    void DrawMeshes(int type) { Draw(type, options); }

    /// Hides the cells that something stands on, at any height.
    void Kill(const GrassBoundingSphere& slot);
    /// Of all cells: whether they may be seen.
    void SetCoverState(bool canBeSeen);

    void UpdateCullingCamera() { Follow({CullingDistance}); }
    bool IsActive() const { return _data != nullptr; }

    // The number of its land block

    static constexpr int nobody = 0;
    void SetID(int id) { m_ProxyID = id; }
    bool Equal(int id) const { return m_ProxyID == id; }

private:
    static constexpr float CullingDistance = 200;
    static constexpr Options options{.interval = 15, .longest = 1023};

    int m_ProxyID = nobody;
    std::shared_ptr<const GrassData> _data;
};
