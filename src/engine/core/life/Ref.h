#pragma once

#include <concepts>
#include <stdexcept>

#include "engine/core/life/Tracked.h"

/// Thrown by `->` on an empty handle. It ends the handler or step that needed the object, and is logged
/// there.
class MissingObject : public std::runtime_error {
public:
    MissingObject() : std::runtime_error("the object is missing or has been destroyed") {}
};

/// A handle that reads as none from the call that destroys its object on. Fields and captures that outlast a
/// frame or a callback hold one of these, never a raw pointer.
template <class T>
class Ref {
public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    Ref(T* target) : _target(target) {
        if (target) _life = target->GetLife();
    }
    template <std::derived_from<T> U>
    Ref(const Ref<U>& other) : Ref(other.Get()) {}

    /// The object, or null when it has gone.
    T* Get() const { return _life.Alive() ? _target : nullptr; }
    /// Whether it was ever set, also when the object has gone since.
    bool WasSet() const { return static_cast<bool>(_life); }
    operator T*() const { return Get(); }
    T* operator->() const { return &**this; }
    T& operator*() const {
        if (T* target = Get()) return *target;
        throw MissingObject();
    }

private:
    T* _target = nullptr;
    Life _life;
};
