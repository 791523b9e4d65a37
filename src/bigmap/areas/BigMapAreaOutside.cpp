/*
 * Shows a tile of cover and resets its fog to the tile's place when it is shown. The fog is part
 * of the loaded model, so it is found on load and dropped on unload.
 */
#include "bigmap/areas/BigMapAreaOutside.h"

#include "bigmap/areas/BigMapFoggy.h"
#include "engine/motion/Animator.h"

COMPONENT(BigMapAreaOutside);

void BigMapAreaOutside::Attached() {
    actionLoad.Add({this, [this](ObjectEntity&) {
                        if (animator) animator->SetOn(false);
                        foggy = entityObj ? entityObj->GetBelow<BigMapFoggy>(true) : nullptr;
                        // Applied again because an earlier SetShow had no fog to reset.
                        SetShow(show());
                    }});
    actionUnload.Add({this, [this](ObjectEntity&) { foggy = nullptr; }});
}

void BigMapAreaOutside::SetShow(bool show) {
    ObjectEntity::SetShow(show);
    if (!show || !foggy) return;
    const Vector3 place = object->transform.Position();
    foggy->Reset(place.x, place.z);
}
