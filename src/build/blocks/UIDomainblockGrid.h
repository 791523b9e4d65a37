#pragma once

#include "engine/core/Binder.h"
#include "engine/input/Pointer.h"

class UIDomainblockGridItem;

/// A slot of the grid: what has its corner there lies below it.
class UIDomainblockGridSlot : public Component {
public:
    int _X = 0, _Y = 0;
};

/// The slots for land in the editor. Those further down the picture lie on top.
class UIDomainblockGrid : public Component {
public:
    struct RectSize {
        Vector2 start, end;
    };

    /// Makes the slots, unless they are there.
    void Setup();
    void UpdatePos();
    void SortByY();

    int Count() const { return _GridCountX * _GridCountY; }
    /// Around the corners of one slot, or of all.
    RectSize GetRectSize(bool fullSize) const;
    Vector2 GetSlotPos(int x, int y) const {
        return static_cast<float>(x) * _axisX + static_cast<float>(y) * _axisY;
    }

    /// Null outside of the grid.
    UIDomainblockGridSlot* GetSlot(int x, int y) const;
    UIDomainblockGridSlot* GetSlot(int index) const {
        return GetSlot(index % _GridCountX, index / _GridCountX);
    }
    void ClearSlot() { object->DestroyChildren(); }
    /// In place of what is in the slot. False when there is no such slot, here and below.
    bool SetItem(int x, int y, Object& child, Object::Keep keep);
    /// Beside what is there.
    bool AddItem(int x, int y, Object& child);

    void Bind(Binder& bind) override;

private:
    int _GridCountX = 4, _GridCountY = 4;
    Vector2 _axisX{50, 0}, _axisY{0, 50};  // from one slot to the next
};

/// Lies over the picture of the grid: gives each cell of the layout below it the number of its slot.
class UIDomainblockRaycast : public Component {
protected:
    void Start() override;
};

/// Where a slot can be touched. A press or a drag moves the block that is being edited there.
class UIDomainblockRaycastItem : public Component,
                                 public TakesPointerDown,
                                 public TakesBeginDrag,
                                 public TakesDrag,
                                 public TakesClick {
public:
    int _Index = 0;
    /// The slot that the running press or drag has dealt with; -1 for none.
    static inline int _PreIndex = -1;

    /// The slot under the pointer, or -1.
    static int Raycast(const PointerEvent& event);
    static UIDomainblockRaycastItem* RaycastObj(const PointerEvent& event);

    void PointerDown(PointerEvent& event) override;
    void BeginDrag(PointerEvent&) override {}
    void Drag(PointerEvent& event) override;
    void Click(PointerEvent&) override {}
};
