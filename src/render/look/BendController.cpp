/*
 * Hands the origin and strength of the curvature to all shaders, at the start and again in each
 * `LateUpdate`. A camera serves as origin only if no object was bound, and when there is neither,
 * the last known position stays in use. `Disabled` sets the shared origin and scale to zero but
 * leaves the fields alone.
 */
#include "render/look/BendController.h"

#include "engine/render/Camera.h"
#include "engine/render/Material.h"

COMPONENT(BendController);

void BendController::Bind(Binder& bind) {
    BIND_FIELDS(bind, m_curvatureScale, m_xCurvature, m_zCurvature, m_curveOrigin);
}

void BendController::Start() {
    SetCurveOrigin();
    SetParameters();
}

void BendController::SetCurveOrigin() {
    const Camera* camera = Camera::Main();
    if (!m_curveOrigin && camera) m_curveOrigin = camera->object;
}

void BendController::SetParameters() {
    if (m_curveOrigin) m_position = m_curveOrigin->transform.Position();
    ShaderValues& all = ShaderValues::ForAll();
    all.Set("_CurveOrigin", Vector4(m_position, 0));
    all.Set("_CurvatureScale", m_curvatureScale);
    all.Set("_XCurvature", m_xCurvature);
    all.Set("_ZCurvature", m_zCurvature);
}

void BendController::Disabled() {
    ShaderValues::ForAll().Set("_CurveOrigin", Vector4(0));
    ShaderValues::ForAll().Set("_CurvatureScale", 0.0f);
}

bool BendController::Check() {
    return std::exchange(m_prevPosition, m_position) != m_position;
}

Vector3 BendController::Conform(Vector3 pos) {
    if (!Check()) return pos;
    const Vector3 away = pos - m_position;
    // With scale and curvatures at 1, a point 100 away along x rises by 100 * 100 * 0.00001 = 0.1.
    pos.y += m_curvatureScale * (away.x * away.x * m_xCurvature + away.z * away.z * m_zCurvature) * 0.00001f;
    return pos;
}
