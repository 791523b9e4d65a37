/*
 * Turns a slider's position into amounts for its bones, and into a byte and back.
 */
#include "render/shape/ShapeItem.h"

#include <algorithm>
#include <cmath>

void ShapeBoneItem::Bind(Binder& bind) {
    BIND_FIELDS(bind, bone, boneID, type, axial, leftVal, rightVal);
}

Vector3 ShapeBoneItem::ChangeAt(float process) const {
    // A `leftVal` of -30 at -0.5 gives -30 * 0.5 * 0.01 = -0.15.
    const float amount = (process < 0 ? leftVal * -process : rightVal * process) * 0.01f;
    return {axial & X ? amount : 0, axial & Y ? amount : 0, axial & Z ? amount : 0};
}

void ShapeItem::Bind(Binder& bind) {
    BIND_FIELDS(bind, name, process, boneItems);
}

std::int32_t ShapeItem::Value() const {
    // The middle gives 127.5, which rounds to the even 128; SetValue(128) gives about 0.0039,
    // which comes back as 128.
    return static_cast<std::int32_t>(std::nearbyint((process + 1) * 127.5f));
}

void ShapeItem::SetValue(std::int32_t value) {
    process = static_cast<float>(std::clamp(value, 0, 255)) * 0.007843137f - 1;
}
