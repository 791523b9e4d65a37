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
    /// An owner that goes when the panel is hidden, for callbacks, delayed calls and routines. None while it
    /// is hidden: what is begun then never comes.
    const Tracked* WhileShown() const { return _whileShown ? &*_whileShown : nullptr; }

    void Enabled() final {
        _whileShown.emplace();
        Shown();
    }
    void Disabled() final { _whileShown.reset(); }

private:
    std::optional<Tracked> _whileShown;
};
