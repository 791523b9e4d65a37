#pragma once

#include <vector>

#include "world/control/UITouchMove.h"

struct Ray;

/// The touch area over the big map. One finger moves the map, two or a mouse's wheel zoom, and a tap opens
/// what stands there, or tells about an empty cell of the player's own region.
class UIBigMapTouch : public UITouchMove, public TakesWheel {
public:
    /// Closes the windows that tell about a place, all of which it names, and takes the marks off the ground.
    /// True when one was open.
    static bool CloseUI();
    /// The same for those alone that stand beside the place: the camera leaves it.
    static bool LeavePlace();
    /// The same for the window of an empty cell alone.
    static void ClosePlaceInforUI();
    /// The player may do nothing there: it is outside of all lands, or the land is closed.
    static bool IsLock(float x, float z);

    // Set in the window's file

    /// Cells for each pixel that the finger moves, at the zooms 0, 0.25, 0.5, 0.75 and 1.
    std::vector<float> speedTranslate;
    /// Of the zoom's range, for a screen's width that two fingers spread.
    float speedScale = 1;

    void PointerDown(PointerEvent& event) override;
    void PointerUp(PointerEvent& event) override;
    void BeginDrag(PointerEvent& event) override;
    void Drag(PointerEvent& event) override;
    void EndDrag(PointerEvent& event) override;
    void Wheel(PointerEvent& event) override;
    void Bind(Binder& bind) override;

protected:
    void Update() override;

private:
    /// Hands an event of a drag to what lies behind, too.
    template <class Takes>
    void PassOn(void (Takes::*handler)(PointerEvent&), PointerEvent& event);
    void UpdateTranslate();
    void UpdateScale();
    static bool OpenUnit(const Ray& ray);
    static void ChooseCell(const Ray& ray);

    Vector3 cameraPosition{0};  // of the camera's pivot, when one finger began to drag
    float cameraZoom = 0;       // when the second one came
    Ref<Object> dropObj;        // has taken the drag from behind
    bool isDirty = true;        // the camera has moved since the map last followed it
    bool closedOne = false;     // this touch has closed a window: it chooses no cell
};
