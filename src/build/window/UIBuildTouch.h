#pragma once

#include "world/control/UITouchMove.h"

/// The touch area of the build window, over the whole village: drags the building that the player holds, or
/// else the camera; a tap moves the building there, or takes up another one.
class UIBuildTouch : public UITouchMove, public TakesClick, public TakesWheel {
public:
    struct ScreenToWorldResult {
        Vector3 point{0};
        bool ok = false;
        std::uint64_t buildingID = 0;  // 0: none stands there
    };
    /// What lies at a place of the screen; what the player holds doesn't count.
    static ScreenToWorldResult ScreenToWorld(Vector2 screenPoint);

    void SetTouchPosition(Vector2 screenPoint, bool click);
    /// Onto the building that the player holds, or onto where they stand; and back.
    void LockCamera(bool lock);
    /// Nearer, or further away.
    void Zoom(float delta);
    /// The camera goes along with the next piece of a row: its buttons stay below the finger.
    void GoAlong(Vector3 way);

    void PointerDown(PointerEvent& event) override;
    void PointerUp(PointerEvent& event) override;
    void BeginDrag(PointerEvent& event) override;
    void Click(PointerEvent& event) override;
    void Wheel(PointerEvent& event) override;

    void Bind(Binder& bind) override;

protected:
    void Update() override;

private:
    /// Another finger than this one does; it goes on with that.
    bool IsDragedByOther(const PointerEvent& event) const;
    bool SwitchBuilding(std::uint64_t id);
    bool ScrollAtEdge(Vector2 pointer);
    void Follow(Vector2 pointer);
    void Pan(Vector2 pointer);

    float lockTime = 0.3f;
    bool _draging = false, _dragingBuilding = false;
    int _finger = noPointer;  // the one that drags, or else the last that has come down: others don't tap
    Vector3 _touchWorldPos{0};
    static inline Vector3 _lockCameraPos{0};
    static inline float _zoom = 0;
};
