/*
 * Holds one land block's grass while it is awake, and hides the cells under buildings. `Init`
 * builds it at the block's present place, `Kill` only adds cover, and `SetCoverState` can lift it
 * before a new round of cuts.
 */
#include "render/grass/GPUInstancingGrassEx.h"

void GPUInstancingGrassEx::Init(std::shared_ptr<const GrassData> data, const Object& block) {
    Hibernate();
    if (!data) return;
    _data = std::move(data);
    Build(*_data, block.transform.ToWorld(), false);
    constexpr float half = GpuInstancingGrassDef::edgeLen / 2;
    for (const GridNode& node : _data->grids)
        if (!node.typeIndexes.empty())
            AddSphere(std::make_shared<GrassSphere::MarkedGridNode>(&node),
                      block.transform.PointToWorld(node.center) + Vector3(0, half, 0), half);
    Watch();
    UpdateCullingCamera();
}

void GPUInstancingGrassEx::Hibernate() {
    // The spheres point at cells within `_data`, so this comes before the data is let go.
    Forget();
    _data = nullptr;
    m_ProxyID = nobody;
}

void GPUInstancingGrassEx::Render() {
    for (int type = 0; type < TypeCount(); ++type)
        DrawMeshes(type);
}

void GPUInstancingGrassEx::Kill(const GrassBoundingSphere& slot) {
    for (Cell& cell : _cells) {
        const Vector3 away = cell.sphere.position - slot.Position;
        const float reach = slot.Radius + cell.sphere.radius;
        // Compares squares, without height: radii 3 and 2 reach 5, so a cell 3 away along x and 4
        // along z is just covered.
        if (away.x * away.x + away.z * away.z <= reach * reach) cell.isCovered = true;
    }
    Changed();
}

void GPUInstancingGrassEx::SetCoverState(bool canBeSeen) {
    for (Cell& cell : _cells)
        cell.isCovered = !canBeSeen;
    Changed();
}
