#pragma once

#include "engine/core/Component.h"
#include "engine/input/Pointer.h"

class UIDragManager;

/// Holds the copy that is being dragged and keeps it under the pointer.
class UIDropZone : public Component {
public:
    bool IsDraging() const { return dropObj; }
    /// Another finger than this one does.
    bool IsDragedByOther(int pointerId) const { return dropObj && _pointerId != pointerId; }
    /// Where the finger is that drags.
    Vector2 Pointer() const;

    /// Begins a drag with this copy.
    void AddNewDropItem(UIDragManager& manager, Object& copy, int index, const PointerEvent& event);
    void Follow(Vector2 pointer);
    /// Where a point of the screen lies in here.
    Vector3 getItemPos(Vector2 screenPoint) const;
    /// Ends the running drag, if there is one; null when the release never came.
    void OnDrop(PointerEvent* event);

protected:
    void Update() override;

private:
    /// The finger that drags is still down, whatever others do.
    bool IsHeld() const;

    Ref<Object> dropObj;
    Ref<UIDragManager> DGManager;
    int passIdx = -1;
    int _pointerId = 0;
};
