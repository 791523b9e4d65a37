/*
 * Keeps a list of running routines and resumes them from `Update`. Each `co_yield` stores in the
 * promise what to wait for, and `Step` reads it after the routine suspends. A routine that waits
 * for another takes it off the list and steps it itself, so that it isn't stepped twice in one
 * update.
 */
#include "common/steps/KCoroutine.h"

#include <algorithm>
#include <vector>

#include "engine/core/life/Guarded.h"

// Owns the coroutine's frame: it is destroyed with the last copy of the `KRoutine`.
struct KRoutine::Running {
    std::coroutine_handle<promise_type> handle;
    ~Running() { handle.destroy(); }
};

// Never freed, so routines left at exit aren't destroyed along with the statics.
static std::vector<KRoutine>& list = *new std::vector<KRoutine>;

KRoutine KRoutine::promise_type::get_return_object() {
    return KRoutine(std::make_shared<Running>(std::coroutine_handle<promise_type>::from_promise(*this)));
}

std::suspend_always KRoutine::promise_type::yield_value(std::nullptr_t) {
    inner = {};
    instruction = nullptr;
    return {};
}

std::suspend_always KRoutine::promise_type::yield_value(const KRoutine& routine) {
    // An empty routine leaves both fields unset, which counts as a wait of one update.
    inner = routine;
    instruction = nullptr;
    return {};
}

std::suspend_always KRoutine::promise_type::yield_value(
    const std::shared_ptr<ICoroutineInstruction>& awaited) {
    inner = {};
    instruction = awaited;
    return {};
}

bool KRoutine::Step() const {
    const auto handle = _running->handle;
    if (handle.done()) return false;
    promise_type& wait = handle.promise();
    // While the inner routine goes on, the outer one stays suspended; once it ends, the outer one
    // resumes in the same update.
    if (wait.inner && wait.inner.Step()) return true;
    for (;;) {
        handle.resume();
        if (wait.exception) std::rethrow_exception(std::exchange(wait.exception, nullptr));
        if (handle.done()) return false;
        if (wait.inner) {
            if (!KCoroutine::IsExist(wait.inner)) continue;  // it has ended already
            KCoroutine::StopCoroutine(wait.inner);           // stepped from here from now on
            return true;
        }
        // An instruction that is complete already costs no update: the loop resumes the routine at
        // once.
        if (!wait.instruction || !wait.instruction->IsCompleted()) return true;
    }
}

bool KRoutine::IsWaitOver() const {
    const promise_type& wait = _running->handle.promise();
    // Asks down the chain, so the innermost wait decides.
    if (wait.inner) return wait.inner.IsWaitOver();
    return !wait.instruction || wait.instruction->IsCompleted();
}

KRoutine KCoroutine::StartCoroutine(KRoutine Iters) {
    // Listed only after the first step, so a routine that ends without waiting never enters the
    // list.
    if (Iters && Iters.Step()) list.push_back(Iters);
    return Iters;
}

void KCoroutine::StopCoroutine(const KRoutine& iter) {
    const auto found = std::find(list.begin(), list.end(), iter);
    if (found == list.end()) return;
    const KRoutine stopped = *found;  // its locals may come back here as they go
    list.erase(found);
}

bool KCoroutine::IsExist(const KRoutine& iter) {
    return std::find(list.begin(), list.end(), iter) != list.end();
}

void KCoroutine::Update() {
    // A copy, because steps may start or stop routines and so change the list.
    const auto listTraversal = list;
    for (const KRoutine& routine : listTraversal) {
        // An earlier one may have stopped it, or waits for it now and steps it itself.
        if (!IsExist(routine)) continue;
        bool waits = false;
        Guarded("routine", nullptr, [&] { waits = !routine.IsWaitOver() || routine.Step(); });
        if (!waits) StopCoroutine(routine);
    }
}
