#pragma once

#include "world/control/UITouchMove.h"

class BlockEntity;
class ControlByRaycastV3;
class Image;

/// A joystick that comes to the finger: the player walks in the direction in which it is pulled, as the
/// camera sees it. Taps and the wheel go on to the world behind.
class UIJoyStickTouch : public UITouchMove, public TakesWheel {
public:
    /// Who walks. Without anybody the camera itself goes.
    Ref<BlockEntity> objEntity;
    float speedTranslate = 0;  // 0: nobody walks
    bool isSendMsg = true;     // walks are told to the server

    /// Ends the pull. The finger has to begin anew.
    void resetJoyStick();

    void PointerDown(PointerEvent& event) override;
    void PointerUp(PointerEvent& event) override;
    void BeginDrag(PointerEvent& event) override;
    void Drag(PointerEvent& event) override;
    void EndDrag(PointerEvent& event) override;
    void Wheel(PointerEvent& event) override;
    void Bind(Binder& bind) override;

protected:
    void Created() override;
    void Enabled() override { Hide(); }
    void Update() override;

private:
    void Hide();
    /// From the lower left of the whole area.
    Vector2 InArea(Vector2 position) const;
    void SetAlpha(float alpha);
    /// Held within the base.
    void PlaceKnob(Vector2 position);
    void UpdateTranslate();
    void MoveCamera(Vector3 way);

    Ref<ControlByRaycastV3> targetRaycast;  // the world behind
    Ref<Image> StickBaseImg, StickTopImg;   // the stick as a whole, and its knob
    Ref<UIRect> StickBaseRect;              // what the knob stays in
    Vector2 _travel{0, 0};                  // of the knob, from its lower left
};
