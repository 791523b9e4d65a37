#pragma once

#include <optional>

#include "engine/core/Component.h"

/// A component that does something as long as it is shown:
///
///     void UIMiniMap::Shown() {
///         CallEvery({WhileShown(), [this] { Refresh(); }}, 0.5f);
///     }
class Panel : public Component {
protected:
    /// Whenever it starts to be active.
    virtual void Shown() = 0;
    /// An owner that goes when the panel is hidden, for callbacks, delayed calls and routines. What is begun
    /// while it is hidden never comes.
    const Tracked* WhileShown() const {
        static const Gone& gone = *new Gone;
        return _whileShown ? &*_whileShown : &gone;
    }

    void Enabled() final {
        _whileShown.emplace();
        Shown();
    }
    void Disabled() final { _whileShown.reset(); }

private:
    struct Gone : Tracked {
        Gone() { EndLife(); }
    };

    std::optional<Tracked> _whileShown;
};
