#pragma once

#include "ui/touch/InteractionEvent.h"

/// A place on the screen that nobody sees and that lets every touch through. Three taps on it within five
/// seconds open the debug panel.
class UIOpenDebugBtn : public InteractionEvent {
public:
    void PointerUp(PointerEvent& event) override;
    void Click(PointerEvent& event) override;
    void BeginDrag(PointerEvent& event) override;
    void Wheel(PointerEvent& event) override;
    void Bind(Binder&) override {}  // it has no mask

protected:
    void DownEvent(PointerEvent& event) override;

private:
    void Count();

    double _clickTime = 0;  // when the counting began
    int _clickCount = 0;    // presses and clicks since
};
