#pragma once

#include <vector>

#include "engine/core/Binder.h"
#include "engine/input/Pointer.h"

class TouchArea;
class UIDragItem;
class UIDropZone;

/// Catches touches and draws nothing.
using UIEmptyRaycast = TouchArea;

using DragEvent = Callback<void(int index)>;
/// Without an event when the release never came; the target is what lies under the pointer, or null.
using DropEvent = Callback<void(int index, PointerEvent* event, Object* target)>;

/// Drags copies of tools, foods and cards over the window, one at a time. The items lie below it:
///
///     tools->Init({this, &UIFarm::Begin}, {this, &UIFarm::Over},
///                 {this, &UIFarm::Drop}, {this, &UIFarm::Tap});
class UIDragManager : public Component {
public:
    /// A drag has begun; it goes on, each frame; it has ended; an item was tapped.
    void Init(DragEvent begin, DragEvent draging, DropEvent end, DragEvent click);

    void AddDragItem(UIDragItem& item);
    void RemoveDragItem(const UIDragItem& item);
    bool IsMember(const UIDragItem& item) const;

    const DragEvent& BeginDrag() const { return _BeginDrag; }
    const DragEvent& OnDraging() const { return _OnDraging; }
    const DropEvent& EndDrag() const { return _EndDrag; }
    const DragEvent& OnClick() const { return _OnClick; }

    /// Where the copies lie: one that the file has beside it or below, else its own.
    UIDropZone& DropZone();
    /// Ends the drag; unless forced, only when the pointer is over the drop zone or over nothing.
    void CheckDrop(PointerEvent& event, bool force);
    /// While something is dragged, all of the window takes touches.
    void DropDetect(bool detect);

    void Bind(Binder& bind) override;

protected:
    void Start() override;

private:
    std::vector<Ref<UIDragItem>> DragEntity;
    Ref<UIDropZone> _dropZone;
    Ref<UIEmptyRaycast> dropImage;
    DragEvent _BeginDrag, _OnDraging, _OnClick;
    DropEvent _EndDrag;
};
