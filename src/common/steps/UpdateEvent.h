#pragma once

#include "engine/core/Component.h"
#include "engine/core/life/Signal.h"

/// Per-frame work that is given to an object from outside.
class UpdateEvent : public Component {
public:
    /// The object's only per-frame action from now on; none stops the calls.
    static void Set(const Ref<Object>& obj, Callback<void()> onUpdate);
    /// One more action beside those that are there.
    static Callback<void()> Add(const Ref<Object>& obj, Callback<void()> onUpdate);
    /// A lambda ends with the object.
    template <std::invocable Function>
    static void Set(const Ref<Object>& obj, Function onUpdate) {
        Set(obj, Callback<void()>(&*obj, std::move(onUpdate)));
    }
    template <std::invocable Function>
    static Callback<void()> Add(const Ref<Object>& obj, Function onUpdate) {
        return Add(obj, Callback<void()>(&*obj, std::move(onUpdate)));
    }

    /// The object's own, added when missing.
    static UpdateEvent* Get(const Ref<Object>& obj) { return obj->GetOrAdd<UpdateEvent>(); }

protected:
    void Update() override { _onUpdate(); }

private:
    Signal<> _onUpdate;
};
