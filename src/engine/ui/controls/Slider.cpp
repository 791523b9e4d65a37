/*
 * Keeps a number within a range and shows it by moving the anchors of a knob and a filled part. A
 * pointer's position becomes a share of the width in Follow, then a value, and Put, which all
 * setters end in, rounds, limits, shows and tells it.
 */
#include "engine/ui/controls/Slider.h"

#include <algorithm>
#include <cmath>

#include "engine/ui/UIRect.h"

COMPONENT(Slider);

void Slider::SetRange(float min, float max) {
    _min = min;
    // A maximum below the minimum is raised to it, since std::clamp needs its ends in order.
    _max = std::max(min, max);
    Put(_value, false);
}

void Slider::Put(float value, bool tell) {
    if (whole) value = std::round(value);
    value = std::clamp(value, _min, _max);
    const bool changed = value != _value;
    _value = value;
    // An empty range would divide by zero, so its knob stands at the left.
    const float share = _max > _min ? (value - _min) / (_max - _min) : 0;
    if (knob) knob->SetAnchors({share, 0.5f}, {share, 0.5f});
    if (filled) filled->SetAnchors({0, filled->AnchorMin().y}, {share, filled->AnchorMax().y});
    // Raised last, when value and parts already agree.
    if (changed && tell) change(value);
}

void Slider::PointerDown(PointerEvent& event) {
    Control::PointerDown(event);
    Follow(event.position);
}

void Slider::Drag(PointerEvent& event) {
    Follow(event.position);
}

void Slider::Follow(Vector2 pointer) {
    const Rect area = object->Rect()->LocalRect();
    if (!IsUsable() || area.width <= 0) return;
    const float share = (object->Rect()->ScreenToLocal(pointer).x - area.x) / area.width;
    // On a range of 0 to 10, a share of 0.37 gives 3.7. If whole is set, Put makes it 4 and the
    // knob snaps to 0.4.
    SetValue(std::lerp(_min, _max, std::clamp(share, 0.0f, 1.0f)));
}

void Slider::Bind(Binder& bind) {
    Control::Bind(bind);
    bind.AddField("min", _min);
    bind.AddField("max", _max);
    bind.AddField("value", _value);
    BIND_FIELDS(bind, whole, change, knob, filled);
}
