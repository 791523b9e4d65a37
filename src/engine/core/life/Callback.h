#pragma once

#include <array>
#include <concepts>
#include <cstddef>
#include <cstring>
#include <type_traits>
#include <utility>

#include "engine/core/life/Tracked.h"

/// A lambda that the copies of one callback share. Counted without locks: the frame thread only.
class Closure {
public:
    Closure() = default;
    template <class Function>
    explicit Closure(Function function) : _held(new Held<Function>(std::move(function))) {}
    Closure(const Closure& other) : _held(other._held) {
        if (_held) ++_held->holders;
    }
    Closure(Closure&& other) noexcept : _held(std::exchange(other._held, nullptr)) {}
    Closure& operator=(Closure other) noexcept {
        std::swap(_held, other._held);
        return *this;
    }
    ~Closure() {
        if (_held && --_held->holders == 0) delete _held;
    }

    template <class Function>
    Function& As() const {
        return static_cast<Held<Function>*>(_held)->function;
    }

private:
    struct Counted {
        int holders = 1;
        virtual ~Counted() = default;
    };
    template <class Function>
    struct Held final : Counted {
        explicit Held(Function&& taken) : function(std::move(taken)) {}
        Function function;
    };
    Counted* _held = nullptr;
};

/// A lambda, a callback or another thing that is called as it is.
template <class Function, class... Args>
concept CalledWith = std::invocable<Function&, Args...> && !std::is_member_pointer_v<Function>;

template <class Signature>
class Callback;

/// What callbacks of all signatures share, so that a list of them needs to know none.
class AnyCallback {
public:
    // Compiled once, in place of wherever a callback is made.
    AnyCallback(const AnyCallback&);
    AnyCallback(AnyCallback&&) noexcept;
    AnyCallback& operator=(const AnyCallback&);
    AnyCallback& operator=(AnyCallback&&) noexcept;
    ~AnyCallback();

    /// Whether a call would reach anything.
    explicit operator bool() const { return _call && (_free || _life.Alive()); }
    /// False for a callback that was never given a function; whoever owned it doesn't matter.
    bool IsSet() const { return _call; }

    /// `Args` are those of the callback's own signature.
    template <class... Args>
    void Call(Args... args) const {
        if (*this) reinterpret_cast<Caller<Args...>>(_call)(*this, std::forward<Args>(args)...);
    }

    friend bool operator==(const AnyCallback& a, const AnyCallback& b) {
        // A new owner may lie where one lay that has gone.
        return a._call == b._call && a._target == b._target && a._operation == b._operation &&
               a._life.Alive() == b._life.Alive();
    }

private:
    template <class Signature>
    friend class Callback;
    template <class... Args>
    using Caller = void (*)(const AnyCallback&, Args...);

    AnyCallback() = default;
    AnyCallback(Closure closure, Life owner) : _closure(std::move(closure)), _life(std::move(owner)) {}
    /// None has no life, so that its callback never comes.
    static Life LifeOf(const Tracked* owner);

    void (*_call)() = nullptr;  // a `Caller`
    void* _target = nullptr;
    std::array<std::byte, 16> _operation{};
    Closure _closure;
    Life _life;
    bool _free = false;
};

/// A function with an owner. When the owner has gone, or was none from the start, calling it does nothing.
///
///     Callback<void(int)> changed(this, &UIShop::HandleChange);
///     Callback<void(int)> counted(this, [=, this](int count) { ... });
///     Callback<void(int)> printed(&PrintNumber);   // a free function needs no owner
///
/// Two callbacks are equal when they have the same owner and the same operation; a lambda equals only its
/// copies.
template <class... Args>
class Callback<void(Args...)> : public AnyCallback {
public:
    Callback() = default;
    Callback(std::nullptr_t) {}

    template <class Owner, class Class, class... Taken>
    requires std::derived_from<Owner, Class> && std::invocable<void (Class::*)(Taken...), Class*, Args...>
    Callback(Owner* owner, void (Class::*operation)(Taken...)) : AnyCallback({}, LifeOf(owner)) {
        using Operation = void (Class::*)(Taken...);
        static_assert(sizeof(Operation) <= sizeof(_operation));
        _target = static_cast<Class*>(owner);
        std::memcpy(_operation.data(), &operation, sizeof operation);
        SetCaller([](const AnyCallback& self, Args... args) {
            Operation called;
            std::memcpy(&called, self._operation.data(), sizeof called);
            (static_cast<Class*>(self._target)->*called)(std::forward<Args>(args)...);
        });
    }

    template <CalledWith<Args...> Function>
    Callback(const Tracked* owner, Function function) : Callback(LifeOf(owner), std::move(function)) {}

    /// For an owner that isn't at hand itself but whose life is known.
    template <CalledWith<Args...> Function>
    Callback(Life owner, Function function) : AnyCallback(Closure(std::move(function)), std::move(owner)) {
        _target = &_closure.As<Function>();
        SetCaller([](const AnyCallback& self, Args... args) {
            const Closure keep = self._closure;  // the call may replace the callback that it came from
            keep.As<Function>()(std::forward<Args>(args)...);
        });
    }

    /// A null function is none: `isOver ? &Leave : nullptr`.
    Callback(void (*function)(Args...)) {
        if (!function) return;
        _free = true;
        std::memcpy(_operation.data(), &function, sizeof function);
        SetCaller([](const AnyCallback& self, Args... args) {
            void (*called)(Args...);
            std::memcpy(&called, self._operation.data(), sizeof called);
            called(std::forward<Args>(args)...);
        });
    }

    void operator()(Args... args) const { Call<Args...>(std::forward<Args>(args)...); }

private:
    void SetCaller(Caller<Args...> caller) { _call = reinterpret_cast<void (*)()>(caller); }
};
