#include "engine/ui/controls/Control.h"

#include <algorithm>

#include "engine/ui/Graphic.h"
#include "engine/ui/UIRect.h"

namespace {
constexpr Color plain{1, 1, 1, 1}, pressed{0.82f, 0.82f, 0.82f, 1}, unusable{0.9f, 0.9f, 0.92f, 0.5f};

/// Two pixels less on each side: a press near the edge must still be released over the control.
float PressedScale(const Object& object) {
    const Vector2 size = object.Rect() ? object.Rect()->Size() : Vector2(0, 0);
    return 1 - 4 / std::max({size.x, size.y, 40.0f});
}

Color operator*(const Color& a, const Color& b) {
    return {a.r * b.r, a.g * b.g, a.b * b.b, a.a * b.a};
}
}  // namespace

Signal<const Control&>& Control::Tapped() {
    static auto& tapped = *new Signal<const Control&>;
    return tapped;
}

void Control::SetUsable(bool usable) {
    _usable = usable;
    ShowState();
}

void Control::PointerDown(PointerEvent&) {
    _pressed = true;
    ShowState();
}

void Control::PointerUp(PointerEvent&) {
    _pressed = false;
    ShowState();
}

void Control::Disabled() {
    _pressed = false;
    ShowState();
}

void Control::ShowState() {
    const float scale = _pressed && _usable ? PressedScale(*object) : 1;
    if (scale != _scale) {
        object->transform.SetLocalScale(object->transform.LocalScale() / _scale * scale);
        _scale = scale;
    }
    auto* graphic = object->Get<Graphic>();
    if (!graphic) return;
    // A colour that the game has set meanwhile is the new plain one.
    if (graphic->GetColor() != _shownColor) _plainColor = graphic->GetColor();
    _shownColor = _plainColor * (!_usable ? unusable : _pressed ? pressed : plain);
    graphic->SetColor(_shownColor);
}

void Control::Bind(Binder& bind) {
    bind.AddField("usable", _usable);
    // A copy of a pressed or tinted control finds its way back.
    bind.AddField("pressedScale", _scale);
    bind.AddField("plainColor", _plainColor);
    bind.AddField("shownColor", _shownColor);
}
