/*
 * Shifts the node from its starting position whenever the orientation changes; shifts don't add
 * up, as each starts from _orgPos.
 */
#include "ui/window/UIReAnchor.h"

#include "engine/ui/UIRect.h"

COMPONENT(UIReAnchor);

void UIReAnchor::Start() {
    _orgPos = object->Rect()->AnchoredPosition();
}

void UIReAnchor::Update() {
    const auto now = Device::ScreenOrientation();
    if (now == _oldOrientation) return;
    _oldOrientation = now;
    if (now == Device::Orientation::Unknown) return;
    const bool isLeft = now == Device::Orientation::LandscapeLeft;
    // With an offset of 40, a left node moves by 40 in LandscapeLeft, and a right node by -40 in
    // any other known orientation.
    const float moved = isLeft == isOnRight ? 0 : isLeft ? offset : -offset;
    object->Rect()->SetAnchoredPosition(_orgPos + Vector2(moved, 0));
}
