#pragma once

#include <vector>

#include "engine/physics/Physics.h"
#include "world/control/UITouchMove.h"

class BlockEntity;
class IObjectPointCLick;

/// What the pointers on the world are doing.
enum class controlType { release, press, longPress, drag, zoom };

/// The touch area over the world. A tap or a long press goes to what lies there, and the player walks where
/// nothing takes the tap. One finger that drags turns the camera, two or a mouse's wheel zoom.
class ControlByRaycastV3 : public UITouchMove, public TakesWheel {
public:
    controlType PointerState() const { return _pointerState; }
    /// That pointer rests on the world: its end may be a tap.
    bool IsPressedBy(int pointerId) const;

    /// Who walks.
    Ref<BlockEntity> objEntity;
    /// Puts that one, and the camera with it, on ground where one can stand.
    void ResetData();

    // Set in the window's file; 0 switches off

    float speedTranslate = 0;              // walks by taps
    float speedRotate = 0;                 // degrees a screen's width
    float speedScale = 0;                  // of the zoom's range, a screen's width
    float minRotateX = 0, maxRotateX = 0;  // degrees that the camera looks down
    float _smoothTime = 0;                 // seconds behind the finger
    float baseRange = 10, RaycastLong = 150;
    bool isSendMsg = true;  // walks are told to the server

    /// Seconds until a press is a long one.
    static float _longPressMax();

    // Picking, for anybody. Points are the screen's.

    /// Who takes a tap there, or null. Distances count in bands of `baseRange`: the nearest band wins, within
    /// it the highest kind, then the nearest.
    static IObjectPointCLick* clickProcess(Vector2 screenPoint, float raycastLong, float baseRange);
    /// All that can be tapped there, and the ground. Fingers reach through a house that the camera hides.
    static std::vector<RayHit> raycastGetObj(Vector2 screenPoint, float raycastLong);

    void PointerDown(PointerEvent& event) override;
    void PointerUp(PointerEvent& event) override;
    void BeginDrag(PointerEvent& event) override;
    void Drag(PointerEvent& event) override;
    void EndDrag(PointerEvent& event) override;
    void Wheel(PointerEvent& event) override;
    void Bind(Binder& bind) override;

protected:
    void Update() override;
    void Disabled() override;

private:
    IObjectPointCLick* Pick(Vector2 point) const { return clickProcess(point, RaycastLong, baseRange); }
    void DoDown(const PointerEvent& event);
    void ClickAt(Vector2 point);
    Vector3 NearestTo(Vector3 target) const;
    void longPressProcess();
    void UpdateTranslateRay(Vector3 target);
    void UpdateRotate();
    void UpdateScale();

    controlType _pointerState = controlType::release;
    int _pressId = noPointer;
    float pointerDownTime = 0;
    Vector2 cameraRotate{0, 0};  // degrees down and about, when the drag began
    float cameraZoom = 0;
};
