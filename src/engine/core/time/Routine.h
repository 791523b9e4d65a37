#pragma once

#include <coroutine>
#include <cstdint>
#include <exception>
#include <functional>
#include <type_traits>
#include <utility>

#include "engine/core/life/Tracked.h"

/// A function that goes on over several frames:
///
///     Routine UILaunch::Wait(int seconds) {
///         while (seconds-- > 0) {
///             co_await Seconds(1);
///             if (HasKey()) co_return Enter();
///         }
///     }
///
/// Its parameters are values: references would dangle after the first wait. It may await another routine.
class Routine {
public:
    struct promise_type;
    using Handle = std::coroutine_handle<promise_type>;

    Routine(Routine&& other) noexcept : _handle(std::exchange(other._handle, nullptr)) {}
    Routine& operator=(Routine&& other) noexcept {
        std::swap(_handle, other._handle);
        return *this;
    }
    ~Routine() {
        if (_handle) _handle.destroy();
    }

    bool await_ready() const { return !_handle || _handle.done(); }
    std::coroutine_handle<> await_suspend(Handle outer);
    void await_resume() const;

private:
    friend struct Routines;
    explicit Routine(Handle handle) : _handle(handle) {}
    Handle _handle;
};

/// Names a started routine.
struct RoutineHandle {
    bool IsRunning() const;
    /// Ends it, also from inside itself.
    void Stop() const;

    std::uint64_t number = 0;
};

/// Runs the first part at once. The routine ends with its owner; nothing runs for one that has gone.
RoutineHandle StartRoutine(const Tracked* owner, Routine routine);
/// Ends all routines of this owner.
void StopRoutines(const Tracked* owner);

struct Routines {
    /// Goes on with those whose `NextFrame` or `Seconds` is over.
    static void RunWaited();
    /// Goes on with those after `EndOfFrame`, and tests every waiting `Until`.
    static void RunEndOfFrame();
    /// Frees those whose owner has gone.
    static void DropEnded();

    struct Run;
    static void Resume(Run& run);
    static Routine::Handle Take(Routine& routine) { return std::exchange(routine._handle, nullptr); }
};

/// What a routine waits for.
struct RoutineWait {
    enum class Kind { Frame, EndOfFrame, Seconds, Until } kind = Kind::Frame;
    float seconds = 0;
    std::function<bool()> isOver;

    bool await_ready() const { return false; }
    /// False when there is nothing to wait for. A routine that was stopped from inside ends here.
    bool await_suspend(Routine::Handle waiting);
    void await_resume() const {}
};

inline RoutineWait NextFrame() {
    return {RoutineWait::Kind::Frame};
}
inline RoutineWait EndOfFrame() {
    return {RoutineWait::Kind::EndOfFrame};
}
inline RoutineWait Seconds(float seconds) {
    return {RoutineWait::Kind::Seconds, seconds};
}

/// Goes on when the condition holds: tested at once, then at each frame's end.
template <class Condition>
RoutineWait Until(Condition&& condition) {
    // This compiler destroys the captures of a temporary lambda twice inside `co_await`.
    static_assert(std::is_lvalue_reference_v<Condition> || std::is_trivially_destructible_v<Condition>,
                  "capture by [&], or give the condition a name first");
    return {RoutineWait::Kind::Until, 0, std::forward<Condition>(condition)};
}

struct Routine::promise_type {
    Routine get_return_object() { return Routine(Handle::from_promise(*this)); }
    std::suspend_always initial_suspend() const { return {}; }
    struct BackToOuter {
        bool await_ready() const noexcept { return false; }
        std::coroutine_handle<> await_suspend(Handle ended) const noexcept {
            const Handle outer = ended.promise().outer;
            return outer ? std::coroutine_handle<>(outer) : std::noop_coroutine();
        }
        void await_resume() const noexcept {}
    };
    BackToOuter final_suspend() const noexcept { return {}; }
    void return_void() const {}
    void unhandled_exception() { exception = std::current_exception(); }

    Routines::Run* run = nullptr;
    Handle outer;
    std::exception_ptr exception;
};

template <class... Taken>
struct std::coroutine_traits<Routine, Taken...> {
private:
    template <class T>
    static constexpr bool Safe =
        !std::is_reference_v<T> || std::is_base_of_v<Tracked, std::remove_cvref_t<T>> ||  // the owner itself
        std::is_empty_v<std::remove_cvref_t<T>>;  // a lambda without captures
    static_assert((Safe<Taken> && ...), "a routine takes its parameters by value, and no lambda's captures");

public:
    using promise_type = Routine::promise_type;
};
