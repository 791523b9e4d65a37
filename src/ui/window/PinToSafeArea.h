#pragma once

#include <string_view>

#include "engine/core/Component.h"
#include "engine/math/Vector.h"

/// Keeps its node, which fills the window, inside of the part of the screen that nothing covers: neither a
/// notch nor a rounded corner. Files say `"style": "safe"`.
class PinToSafeArea : public Component {
public:
    /// What the device reports, put right by the table of devices and by the size of the notch.
    static Rect newSafeArea();
    /// What the table takes off for a device: x and y from the lower left, width and height in all. A row
    /// holds for all models whose name has its text in it; the last such row wins.
    static Rect GetShift(std::string_view deviceModel);

    void ApplySafeArea();

protected:
    void Update() override { ApplySafeArea(); }

private:
    Rect _lastSafeArea{0, 0, 0, 0};
};
