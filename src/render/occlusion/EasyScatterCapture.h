#pragma once

#include <memory>

#include "engine/core/life/Ref.h"
#include "engine/math/Vector.h"

class Camera;
class RenderTexture;

/// Tells the colour of the ground under a point, for tools that strew things over it.
class EasyScatterCapture {
public:
    static EasyScatterCapture& GetInstance();

    void Init();
    /// Black before `Init`.
    Color GetTerrainColor(Vector3 position);
    void Release();

    Vector3 Offset{0, 3, 0};  // from where it looks down

private:
    Ref<Camera> m_Camera;
    std::shared_ptr<RenderTexture> m_RenderTexture;
};
