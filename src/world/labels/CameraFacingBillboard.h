#pragma once

#include "engine/core/Binder.h"

class Camera;

/// A label in the world, with a `WorldCanvas` above its text, that always faces the camera. Its letters and
/// its height may go with the zoom:
///
///     "CameraFacingBillboard": { "useZoom": true, "m_textMin": 30, "m_textMax": 100 }
class CameraFacingBillboard : public Component {
public:
    void Bind(Binder& bind) override;

protected:
    void Start() override;
    void LateUpdate() override;

private:
    Ref<Camera> m_Camera;
    bool useZoom = false;
    float m_textMin = 30, m_textMax = 100;  // at zoom 0 and 1
    bool useYAxial = false;
    Vector3 YAxial{0};    // where it is at zoom 0
    Vector3 original{0};  // and at zoom 1
};
