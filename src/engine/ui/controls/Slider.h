#pragma once

#include "engine/ui/controls/Control.h"

class UIRect;

/// A number between two ends, set by pressing or pulling: `"slider": [0, 10], "whole": true`.
class Slider : public Control, public TakesDrag {
public:
    float Value() const { return _value; }
    /// Kept within the range. Tells when it changes.
    void SetValue(float value) { Put(value, true); }
    void SetValueQuietly(float value) { Put(value, false); }
    Event<float> change;

    float Min() const { return _min; }
    float Max() const { return _max; }
    /// Tells nobody, also when the value has to move.
    void SetRange(float min, float max);
    /// Whole steps only.
    bool whole = false;

    /// The part that follows the value, and the one that is filled up to it.
    Ref<UIRect> knob, filled;

    void PointerDown(PointerEvent& event) override;
    void Drag(PointerEvent& event) override;
    void Bind(Binder& bind) override;

protected:
    void Created() override { Put(_value, false); }

private:
    void Put(float value, bool tell);
    void Follow(Vector2 pointer);

    float _min = 0, _max = 1, _value = 0;
};
