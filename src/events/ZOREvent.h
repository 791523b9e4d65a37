#pragma once

#include <type_traits>

#include "engine/core/life/Ref.h"
#include "engine/core/life/Signal.h"

/// How the rooms of the client tell each other what happened, and ask for small services. An event is a plain
/// struct and its type is the channel:
///
///     ZOREvent::Register<OnJoinGuild>(this, &UIGuild_Create::HandleJoinGuild);
///     ZOREvent::Raise(OnJoinGuild{});
///     ZOREvent::Unregister<OnJoinGuild>(this, &UIGuild_Create::HandleJoinGuild);
///
/// A handler that needs to know no more than that it happened takes nothing, and can hear of several events:
///
///     ZOREvent::Register<OnLevelChanged, OnBuffsChanged>(this, &UIAnimalHouse::UpdateUI);
///
/// Events named On... report what has happened, after the state they tell of was written; events named
/// Request... ask the one service that listens to act.
///
/// A handler ends with its owner. A lambda is equal only to itself: whoever wants to take one off keeps it as
/// a `Handler`.
class ZOREvent {
    /// An event with `using Shared = void;` in it is one object that all handlers may change. Any other is a
    /// value that stays as it was raised.
    template <class T>
    static constexpr bool IsShared = requires {
        typename T::Shared;
    };
    template <class T>
    using Payload = std::conditional_t<IsShared<T>, T&, const T&>;

public:
    template <class T>
    using Handler = Callback<void(Payload<T>)>;

    /// Appends the handler. Registered twice, it is called twice.
    template <class T>
    static void Register(Handler<T> handler) {
        Channel<T>().Add(handler.IsSet() ? std::move(handler) : Handler<T>(&Missing<T>));
    }
    template <class T, class... Others, class Owner, class Operation>
    static void Register(Owner* owner, Operation operation) {
        Register<T>(HandlerOf<T>(owner, operation));
        (Register<Others>(HandlerOf<Others>(owner, operation)), ...);
    }

    /// Takes off the first registration that equals this one.
    template <class T>
    static void Unregister(const Handler<T>& handler) {
        Channel<T>().Remove(handler.IsSet() ? handler : Handler<T>(&Missing<T>));
    }
    template <class T, class Owner, class Operation>
    static void Unregister(Owner* owner, Operation operation) {
        Unregister<T>(Handler<T>(owner, std::move(operation)));
    }

    /// Calls every handler that is registered now, in the order of their coming; what they add or take off
    /// counts from the next raise on. An exception ends the raise and goes to the caller.
    template <class T>
    requires(!IsShared<T>) static void Raise(T event) { Channel<T>()(event); }
    template <class T>
    requires IsShared<std::remove_reference_t<T>>
    static void Raise(T&& event) { Channel<std::remove_reference_t<T>>()(event); }

private:
    template <class T, class Owner, class Operation>
    static Handler<T> HandlerOf(Owner* owner, Operation operation) {
        if constexpr (std::is_constructible_v<Handler<T>, Owner*, Operation>)
            return Handler<T>(owner, std::move(operation));
        else if constexpr (std::is_member_pointer_v<Operation>)
            return Handler<T>(owner, [owner, operation](Payload<T>) { (owner->*operation)(); });
        else
            return Handler<T>(owner, [operation = std::move(operation)](Payload<T>) { operation(); });
    }
    template <class T>
    static Signal<Payload<T>>& Channel() {
        static auto& channel = *new Signal<Payload<T>>;  // outlives every static object that listens
        return channel;
    }
    /// Stands for a handler without a function: the raise that reaches it fails.
    template <class T>
    static void Missing(Payload<T>) {
        throw MissingObject();
    }
};
