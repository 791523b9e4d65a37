/*
 * Carries the one copy being dragged, from AddNewDropItem until OnDrop. Update moves it each frame
 * and reports to the manager, and a set dropObj is what marks a drag as running. OnDrop destroys
 * the copy and tells the window how it ended.
 */
#include "ui/touch/UIDropZone.h"

#include <algorithm>
#include <utility>

#include "engine/input/Input.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/UIRect.h"
#include "ui/touch/UIDragManager.h"

COMPONENT(UIDropZone);

void UIDropZone::AddNewDropItem(UIDragManager& manager, Object& copy, int index, const PointerEvent& event) {
    DGManager = &manager;
    _pointerId = event.id;
    dropObj = &copy;
    passIdx = index;
    copy.Rect()->SetFree(true);
    for (Graphic* graphic : copy.GetAllBelow<Graphic>(true))
        graphic->touchable = false;  // what lies below is the target
    manager.DropDetect(true);
    auto* grow = copy.Add<TweenScale>();
    grow->from = Vector3(0.8f);
    grow->to = Vector3(1.2f);
    grow->seconds = 0.1f;
    grow->ToBeginning();
    grow->PlayForward();
    // Placed under the pointer before the window hears of the drag, so its callback finds the copy
    // in position.
    Follow(event.position);
    manager.BeginDrag()(index);
}

/// Others may hold the joystick, or just rest on the screen.
Vector2 UIDropZone::Pointer() const {
    const auto touches = Input::Touches();
    // Looks for the finger that began the drag: with fingers 0 and 1 down and _pointerId 1, the
    // position of 1 is used. The general pointer position serves when no touch has that id, as
    // with the mouse.
    const auto own = std::ranges::find(touches, _pointerId, &Input::Touch::id);
    return own == touches.end() ? Input::PointerPosition() : own->position;
}

bool UIDropZone::IsHeld() const {
    constexpr int mouse = -1;
    return _pointerId == mouse ? Input::IsPressed()
                               : std::ranges::count(Input::Touches(), _pointerId, &Input::Touch::id) > 0;
}

Vector3 UIDropZone::getItemPos(Vector2 screenPoint) const {
    return {object->Rect()->ScreenToLocal(screenPoint), 0};
}

void UIDropZone::Follow(Vector2 pointer) {
    if (dropObj) dropObj->transform.SetLocalPosition(getItemPos(pointer));
}

void UIDropZone::Update() {
    if (!dropObj) return;
    // The release may never reach an item that was hidden meanwhile.
    if (!IsHeld() || !DGManager) return OnDrop(nullptr);
    try {
        Follow(Pointer());  // the item itself hears nothing once it is hidden
        DGManager->OnDraging()(passIdx);
    } catch (...) {
        // Ends the drag before passing the error on; otherwise the copy would stay and the
        // callback would run again next frame.
        OnDrop(nullptr);
        throw;
    }
}

void UIDropZone::OnDrop(PointerEvent* event) {
    // Release and Update may both end a drag; the second finds no copy, so the window is told
    // once.
    if (!dropObj) return;
    std::exchange(dropObj, nullptr)->Destroy();
    if (!DGManager) return;
    DGManager->DropDetect(false);
    // The index is reset before the callback runs, so a drag begun inside it keeps its own index.
    DGManager->EndDrag()(std::exchange(passIdx, -1), event, event ? event->under.Get() : nullptr);
}
