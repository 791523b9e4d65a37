#pragma once

#include "engine/core/Binder.h"

/// Curves the world: everything rises or sinks with the square of its distance from an object, or else from
/// the camera.
class BendController : public Component {
public:
    static BendController* GetInstance() { return m_Instance; }

    void SetCurveOrigin();
    void SetParameters();
    /// Whether the origin has moved since this was last asked.
    bool Check();
    /// Where the shaders put a point; only right after the origin has moved, else where it is.
    Vector3 Conform(Vector3 pos);

    void Bind(Binder& bind) override;

protected:
    void Created() override { m_Instance = this; }
    void Start() override;
    void LateUpdate() override { SetParameters(); }
    void Disabled() override;

private:
    static inline Ref<BendController> m_Instance;

    float m_curvatureScale = 1, m_xCurvature = 1, m_zCurvature = 1;
    Ref<Object> m_curveOrigin;
    Vector3 m_position{0}, m_prevPosition{0};
};
