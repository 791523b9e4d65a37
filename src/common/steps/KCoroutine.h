#pragma once

#include <coroutine>
#include <exception>
#include <memory>
#include <type_traits>
#include <utility>

/// Something that a `KRoutine` waits for.
struct ICoroutineInstruction {
    virtual ~ICoroutineInstruction() = default;
    virtual bool IsCompleted() = 0;
};

/// A function that yields what it waits for:
///
///     KRoutine Walk(int steps) {
///         co_yield nullptr;                             // one update
///         co_yield std::make_shared<WaitForDoor>();     // an ICoroutineInstruction
///         co_yield KCoroutine::StartCoroutine(Run());   // another routine
///     }
///
/// It begins when it is started. Copies name the same routine. For work that belongs to an object, and for
/// waits in seconds, use the engine's `Routine`.
class KRoutine {
public:
    struct promise_type;

    KRoutine() = default;
    explicit operator bool() const { return _running != nullptr; }
    friend bool operator==(const KRoutine&, const KRoutine&) = default;

private:
    friend struct KCoroutine;
    struct Running;
    explicit KRoutine(std::shared_ptr<Running> running) : _running(std::move(running)) {}

    /// Goes on to the next wait; false when the routine has ended.
    bool Step() const;
    bool IsWaitOver() const;

    std::shared_ptr<Running> _running;
};

/// Runs such routines, a step each whenever it is told to.
struct KCoroutine {
    /// Runs the routine to its first wait. Gives the routine, also when that was all of it.
    static KRoutine StartCoroutine(KRoutine Iters);
    static void StopCoroutine(const KRoutine& iter);
    /// Whether it is stepped from here: neither ended nor stopped, nor taken over by one that waits for it.
    static bool IsExist(const KRoutine& iter);
    /// Steps every routine whose wait is over. One that is started meanwhile waits for the next update.
    static void Update();
};

struct KRoutine::promise_type {
    promise_type() {}  // else the routine's own parameters would fill the fields
    KRoutine get_return_object();
    std::suspend_always initial_suspend() const { return {}; }
    std::suspend_always final_suspend() const noexcept { return {}; }
    std::suspend_always yield_value(std::nullptr_t);
    std::suspend_always yield_value(const KRoutine& routine);
    std::suspend_always yield_value(const std::shared_ptr<ICoroutineInstruction>& instruction);
    void return_void() const {}
    void unhandled_exception() { exception = std::current_exception(); }

    // What it waits for; neither of them: one update.
    KRoutine inner;
    std::shared_ptr<ICoroutineInstruction> instruction;
    std::exception_ptr exception;
};

template <class... Taken>
struct std::coroutine_traits<KRoutine, Taken...> {
    static_assert((!std::is_reference_v<Taken> && ...), "a routine takes its parameters by value");
    using promise_type = KRoutine::promise_type;
};
