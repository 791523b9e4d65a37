#pragma once

#include "engine/core/Component.h"
#include "engine/core/life/Signal.h"

/// Work for the moment when an object is next hidden or destroyed.
class OnDisableEvent : public Component {
public:
    /// Runs the action once; nothing for an object that is hidden already.
    static void Set(const Ref<Object>& obj, Callback<void()> onDisable);
    /// A lambda also runs when the object has been destroyed: let it hold handles, not pointers.
    template <std::invocable Function>
    static void Set(const Ref<Object>& obj, Function onDisable) {
        Set(obj, Callback<void()>(Life::Begin(), std::move(onDisable)));
    }

protected:
    void Disabled() override;

private:
    Signal<> _onDisable;
};
