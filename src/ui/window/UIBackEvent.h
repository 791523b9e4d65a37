#pragma once

#include "engine/core/Component.h"

/// Lets the device's back key press a button: `"back": true`. Of all that are shown, the one that came last.
class UIBackEvent : public Component {
public:
    /// False when there is nothing to press.
    static bool Invoke();

    /// On top of the others.
    void Add();
    void Remove();
    /// Clicks the button on its node.
    void OnClilk();

protected:
    void Enabled() override { Add(); }
    void Disabled() override { Remove(); }
};
