/*
 * Turns its object with the camera each frame, after Start has picked the camera and noted the
 * local place. The rig's zoom blends letter size and place where these are switched on; without a
 * rig it counts as 0.
 */
#include "world/labels/CameraFacingBillboard.h"

#include <cmath>

#include "engine/math/Blend.h"
#include "engine/render/Camera.h"
#include "engine/ui/graphics/Text.h"
#include "world/control/UIBasicControlCamera.h"

COMPONENT(CameraFacingBillboard);

void CameraFacingBillboard::Bind(Binder& bind) {
    BIND_FIELDS(bind, useZoom, m_textMin, m_textMax, useYAxial, YAxial);
}

void CameraFacingBillboard::Start() {
    Camera* own = UIBasicControlCamera::main();
    m_Camera = own ? own : Camera::Main();
    original = object->transform.LocalPosition();
}

void CameraFacingBillboard::LateUpdate() {
    if (m_Camera) object->transform.SetRotation(m_Camera->object->transform.Rotation());
    const UIBasicControlCamera* rig = UIBasicControlCamera::instance();
    const float zoom = rig ? rig->zoom() : 0;
    Text* text = useZoom ? object->GetBelow<Text>() : nullptr;
    // Whole sizes only: from 30 to 100, zoom 0.25 gives 47.5 and so 47.
    if (text) text->SetFontSize(std::trunc(Lerp(m_textMin, m_textMax, zoom)));
    if (useYAxial) object->transform.SetLocalPosition(Lerp(YAxial, original, zoom));
}
