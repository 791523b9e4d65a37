/*
 * Sends the place and reach of the trailer to all shaders each frame, and draws a field of grass
 * if it has data for one and the device can. Start makes the field, Disabled and Enabled empty and
 * refill it, and the level can do the same in between.
 */
#include "render/water/MaterialGearGrass.h"

#include <algorithm>

#include "engine/assets/AssetField.h"
#include "engine/core/Log.h"
#include "engine/render/Camera.h"
#include "engine/render/Material.h"
#include "engine/render/renderers/SkinnedRenderer.h"
#include "render/water/MaterialGearRenderBackEnd.h"

COMPONENT(MaterialGearGrass);

void MaterialGearGrass::Bind(Binder& bind) {
    BIND_FIELDS(bind, trailer, strength, strengthMax, ratio, offset, castShadow, drawCallOptimize,
                cullingDistance, grassData);
}

void MaterialGearGrass::Start() {
    if (trailer && rd.empty())
        for (ModelRenderer* renderer : trailer->GetAllBelow<ModelRenderer>(true))
            rd.emplace_back(renderer);
    if (!MaterialGearRenderBackEnd::supportGpuInstance() || !grassData) return;
    gpuInstancingGrass = std::make_unique<GpuInstancingGrass>();
    gpuInstancingGrass->Init(grassData);
}

// Before Start has made the field there is nothing to fill; later this undoes what Disabled did.
void MaterialGearGrass::Enabled() {
    if (!MaterialGearRenderBackEnd::supportGpuInstance())
        Log::Warning("Device do not support GpuInstance!");
    else if (gpuInstancingGrass)
        gpuInstancingGrass->Init(grassData);
}
void MaterialGearGrass::Disabled() {
    if (gpuInstancingGrass) gpuInstancingGrass->Dispose();
}

/// A ball around what of the trailer bends: its middle, and how far it reaches.
Vector4 MaterialGearGrass::WayPoint() const {
    if (!trailer) return Vector4(0);
    const Vector3 at = trailer->transform.Position();
    // Starting from a single point gives a reach of 0 when no skinned renderer is found.
    Bounds bounds{at, at};
    for (const auto& renderer : rd)
        if (renderer && dynamic_cast<const SkinnedRenderer*>(renderer.Get()))
            bounds.Add(renderer->GetBounds());
    // Half the diagonal of the box: sides of 2, 2 and 1 give 1.5, which strength 2 makes 3. The
    // limit applies before the ratio, so a ratio of 2 can double strengthMax.
    const float reach = glm::length(bounds.max - bounds.min) / 2;
    return {bounds.Center() + offset, std::min(reach * strength, strengthMax) * ratio};
}

void MaterialGearGrass::LateUpdate() {
    const Camera* main = Camera::Main();
    if (!main || !main->object->IsShown()) return;
    // Set even without a field of its own, as the value is there for every shader.
    ShaderValues::ForAll().Set("_BufferWave", WayPoint());
    if (gpuInstancingGrass) gpuInstancingGrass->Render(cullingDistance, true, drawCallOptimize, castShadow);
}

void MaterialGearGrass::SetGrassLevel(GrassLevel level) {
    if (!MaterialGearRenderBackEnd::supportGpuInstance() || !gpuInstancingGrass ||
        gpuInstancingGrass->grassLevel == level)
        return;
    gpuInstancingGrass->grassLevel = level;
    // None only empties the field; the object stays, so a later level can fill it again.
    level == GrassLevel::None ? gpuInstancingGrass->Dispose() : gpuInstancingGrass->Init(grassData);
}
