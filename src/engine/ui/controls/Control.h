#pragma once

#include "engine/core/Binder.h"
#include "engine/input/Pointer.h"

/// Something that is pressed: usable or not, and it looks like it.
class Control : public Component, public TakesPointerDown, public TakesPointerUp {
public:
    /// One that isn't usable still keeps its touches from what lies behind.
    bool IsUsable() const { return _usable; }
    void SetUsable(bool usable);

    /// Any of them has taken a tap, before it does what it is for.
    static Signal<const Control&>& Tapped();

    void PointerDown(PointerEvent& event) override;
    void PointerUp(PointerEvent& event) override;
    void Bind(Binder& bind) override;

protected:
    void Enabled() override { ShowState(); }
    void Disabled() override;

private:
    void ShowState();

    bool _usable = true;
    bool _pressed = false;
    float _scale = 1;                // what the press has made of the object's own
    Color _plainColor, _shownColor;  // of the object's own graphic, with and without the state's tint
};
