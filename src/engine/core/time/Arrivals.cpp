/*
 * Collects work from any thread under a lock and runs it in the order of posting.
 */
#include "engine/core/time/Arrivals.h"

#include <mutex>
#include <utility>
#include <vector>

#include "engine/core/life/Guarded.h"

namespace Arrivals {
namespace {
std::mutex mutex;
std::vector<std::function<void()>>& posted = *new std::vector<std::function<void()>>;
}  // namespace

void Post(std::function<void()> work) {
    const std::lock_guard lock(mutex);
    posted.push_back(std::move(work));
}

void Run() {
    std::unique_lock lock(mutex);
    const auto arrived = std::exchange(posted, {});
    // The work runs unlocked, so it may itself post without a deadlock; that work waits for the
    // next `Run()`.
    lock.unlock();
    for (const auto& work : arrived)
        Guarded("arrival", nullptr, work);
}

}  // namespace Arrivals
