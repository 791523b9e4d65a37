#pragma once

#include "engine/core/Component.h"
#include "engine/input/Pointer.h"

class UIDragManager;

/// Holds the copy that is being dragged and keeps it under the pointer.
class UIDropZone : public Component {
public:
    bool IsDraging() const { return dropObj; }

    /// Begins a drag with this copy.
    void AddNewDropItem(UIDragManager& manager, Object& copy, int index, Vector2 pointer);
    void Follow(Vector2 pointer);
    /// Where a point of the screen lies in here.
    Vector3 getItemPos(Vector2 screenPoint) const;
    /// Ends the running drag, if there is one; null when the release never came.
    void OnDrop(PointerEvent* event);

protected:
    void Update() override;

private:
    Ref<Object> dropObj;
    Ref<UIDragManager> DGManager;
    int passIdx = -1;
};
