#pragma once

#include <memory>
#include <vector>

#include "engine/core/Binder.h"
#include "engine/math/Vector.h"
#include "render/grass/GpuInstancingGrass.h"

class ModelRenderer;

/// Tells the grass where somebody walks, so that it bends away, and may have a field of its own.
class MaterialGearGrass : public Component {
public:
    static MaterialGearGrass* instance() { return _instance; }
    /// Of its own field; none takes it away.
    void SetGrassLevel(GrassLevel level);

    void Bind(Binder& bind) override;

protected:
    void Created() override { _instance = this; }
    void Enabled() override;
    void Start() override;
    void LateUpdate() override;
    void Disabled() override;

private:
    Vector4 WayPoint() const;

    static inline Ref<MaterialGearGrass> _instance;

    Ref<Object> trailer;
    float strength = 2, strengthMax = 6, ratio = 1;
    Vector3 offset{0, -0.38f, 0};
    bool castShadow = true, drawCallOptimize = true;
    std::vector<float> cullingDistance{60};
    std::shared_ptr<const GrassData> grassData;
    std::vector<Ref<ModelRenderer>> rd;  // of the trailer
    std::unique_ptr<GpuInstancingGrass> gpuInstancingGrass;
};
