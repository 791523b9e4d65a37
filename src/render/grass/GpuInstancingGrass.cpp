/*
 * Builds a scene's grass once from its data and draws it in one of two ways. `Init` gives each
 * filled cell one or two spheres for culling; `Render` updates the culling and then draws each
 * kind, either what is in view or cell by cell. `Dispose` must come before another `Init` can take
 * effect.
 */
#include "render/grass/GpuInstancingGrass.h"

#include "engine/core/Layers.h"
#include "engine/render/Environment.h"
#include "engine/system/Device.h"

GrassField::Options GpuInstancingGrass::OptionsWith(bool castShadow) {
    return {.interval = 4,
            .longest = 200,
            .castsShadow = castShadow,
            .layer = Layers::Find(GpuInstancingGrassDef::targetLayerName)};
}

void GpuInstancingGrass::Init(std::shared_ptr<const GrassData> data) {
    if (IsBuilt() || !data || data->grids.empty() || grassLevel == GrassLevel::None ||
        Device::GraphicsName().find("PowerVR") != std::string::npos)
        return;
    _data = std::move(data);
    Build(*_data, Matrix(1), true);
    // This is 2.8, close to half the diagonal of a cell (2.83).
    constexpr float radius = GpuInstancingGrassDef::edgeLen * 0.7f;
    for (const GridNode& node : _data->grids) {
        if (node.typeIndexes.empty()) continue;
        // The second of a tuft's five floats is its height: for tuft 3 that is float 16.
        const auto heightOf = [&](std::size_t k) {
            const auto& tufts = _data->transArray[node.typeIndexes[k]].transforms;
            return tufts[std::size_t{TransArray::floats} * node.transformIndexes[k] + 1];
        };
        float lowest = heightOf(0), highest = lowest;
        for (std::size_t k = 1; k < node.typeIndexes.size(); ++k) {
            lowest = std::min(lowest, heightOf(k));
            highest = std::max(highest, heightOf(k));
        }
        const auto marked = std::make_shared<GrassSphere::MarkedGridNode>(&node);
        const auto add = [&](float height) {
            AddSphere(marked, {node.center.x, height, node.center.z}, radius);
        };
        // Heights 1 and 5 differ by more than 2.8 and get a sphere each; 1 and 3 share one at 2.
        // Two spheres carry the same mark, so that the cell needn't be gathered twice.
        if (highest - lowest > radius) {
            add(lowest);
            add(highest);
        } else {
            add((lowest + highest) / 2);
        }
    }
    Watch();
}

void GpuInstancingGrass::Dispose() {
    Forget();
    _data = nullptr;
}

void GpuInstancingGrass::Render(const std::vector<float>& cullingDistances, bool /*drawAllCameras*/,
                                bool drawCallOptimize, bool castShadow) {
    if (Environment::Quality("grass") == 0) return;
    UpdateCulling(cullingDistances);
    for (int type = 0; type < TypeCount(); ++type)
        DrawPlant(type, drawCallOptimize, castShadow);
}

void GpuInstancingGrass::DrawPlant_DCOptimize(int type, bool castShadow) {
    Draw(type, OptionsWith(castShadow));
}

// Reads `_data` directly, so it needs an `Init` that took effect and no `Dispose` since.
void GpuInstancingGrass::DrawPlant_OneGridOneDC(int type, bool castShadow) {
    for (const GridNode& node : _data->grids)
        DrawCell(node, type, OptionsWith(castShadow));
}
