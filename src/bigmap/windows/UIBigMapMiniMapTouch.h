#pragma once

#include "engine/core/Component.h"
#include "engine/input/Pointer.h"

/// The small map of a region: the camera flies to where it is touched.
class UIBigMapMiniMapTouch : public Component, public TakesPointerDown, public TakesDrag {
public:
    void PointerDown(PointerEvent& event) override;
    void Drag(PointerEvent& event) override { FlyTo(event.position); }

private:
    void FlyTo(Vector2 point) const;
};
