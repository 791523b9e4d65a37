#pragma once

#include <vector>

#include "engine/core/Component.h"
#include "engine/core/life/Signal.h"

/// A box that tells when another one enters or leaves it. Nothing is stopped by it, and rays pass through.
class TriggerBox : public Component {
public:
    Vector3 center{0}, size{1};

    /// In the frame's trigger step.
    Signal<TriggerBox&> entered;
    /// Also when the other is hidden or destroyed, then inside that call or at that frame's end. The box and
    /// its object can still be looked at, though handles to them may read as none.
    Signal<TriggerBox&> exited;

    void Bind(Binder& bind) override;

private:
    friend struct TriggerPairs;

    void Enabled() override;
    void Disabled() override;

    std::vector<TriggerBox*> _inside;
};
