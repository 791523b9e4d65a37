#pragma once

#include <memory>
#include <vector>

#include "engine/core/Component.h"

class Material;

/// Fits shadows and materials of the big map to how far one sees. It sits in the map's scene.
class BigMapManager : public Component {
public:
    void Bind(Binder& bind) override;

protected:
    void Enabled() override;
    void Disabled() override;
    void LateUpdate() override { setMat(); }

private:
    void setMat();

    /// They get the value "_LODTex": 0 from nearby, 0.4 from the farthest, where small patterns would
    /// flicker.
    std::vector<std::shared_ptr<const Material>> m_MatList;
    float m_SetMatLod = -1;
};
