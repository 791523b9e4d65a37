#pragma once

#include <array>
#include <limits>
#include <span>

#include "engine/input/Handlers.h"

/// Base of every touch area over the world and over maps. It follows up to two pointers and makes one amount
/// of their motion: how far one has gone, or how much two have moved apart.
class UITouchMove : public Component,
                    public TakesPointerDown,
                    public TakesPointerUp,
                    public TakesBeginDrag,
                    public TakesDrag,
                    public TakesEndDrag {
public:
    struct PointInfo {
        int pointerId = noPointer;
        Vector2 positionDown{0, 0};  // where its drag began, or another joined it
        Vector2 positionCurrent{0, 0};
    };
    /// Marks a free slot.
    static constexpr int noPointer = std::numeric_limits<int>::min();

    /// In picture pixels. An axis stays 0 until it has once reached the least distance.
    Vector2 touchMove{0, 0};
    bool isTouchMoveX = false, isTouchMoveY = false;  // that axis has reached it in this gesture
    bool isDrag = false;                              // one of them has
    /// The last tap went to what lies behind: not for this area.
    bool skip = false;
    /// Hands taps to what lies behind.
    bool checkOtherClick = false;

    std::array<PointInfo, 2> touchPos;
    /// Null when nobody has that id; `noPointer` finds a free slot.
    PointInfo* FindPointInfo(int pointerId);
    bool HasFreeSlot() { return FindPointInfo(noPointer); }

    /// The object right behind this one, of all that lie under a pointer, front to back. Null when there is
    /// none.
    Object* GetRaycastTarget(std::span<Object* const> results) const;
    /// Runs a handler of what lies right behind, or of the nearest object above that which has one:
    /// `ExecuteHierarchy(&TakesClick::Click, event)`. Gives what lies there, also when the handler has
    /// destroyed it.
    template <class Takes>
    Object* ExecuteHierarchy(void (Takes::*handler)(PointerEvent&), PointerEvent& event) const {
        Object* behind = Behind(event.position);
        Handlers::RunNearest(behind, handler, event);
        return behind;
    }

    void PointerDown(PointerEvent& event) override;
    void PointerUp(PointerEvent& event) override;
    void BeginDrag(PointerEvent& event) override;
    void Drag(PointerEvent& event) override;
    /// Any pointer's end is the end for both.
    void EndDrag(PointerEvent& event) override;

    void Bind(Binder& bind) override;

protected:
    void Disabled() override { ForgetPointers(); }
    void ForgetPointers();

    /// The least distances.
    float checkMinMoveDistanceX = 16, checkMinMoveDistanceY = 16;

private:
    Object* Behind(Vector2 position) const;
};
