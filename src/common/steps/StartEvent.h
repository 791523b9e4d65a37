#pragma once

#include "engine/core/Component.h"
#include "engine/core/life/Signal.h"

/// Work for an object's next start steps: the next frame, or the frame that shows it.
class StartEvent : public Component {
public:
    /// Runs the action once. Several run in the order given.
    static void Set(const Ref<Object>& obj, Callback<void()> onStart);
    /// A lambda ends with the object.
    template <std::invocable Function>
    static void Set(const Ref<Object>& obj, Function onStart) {
        Set(obj, Callback<void()>(&*obj, std::move(onStart)));
    }

protected:
    void Start() override;

private:
    Signal<> _onStart;
};
