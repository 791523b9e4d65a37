#pragma once

#include <functional>

/// Work that other threads hand to the frame thread. The only queue with a lock.
namespace Arrivals {

/// Runs the work in the arrivals step of a later frame. From any thread; the work must not copy or drop a
/// `Ref`, `Callback` or `Life` outside the frame thread: keep those in a table and hand over their number.
void Post(std::function<void()> work);

/// Runs what had been posted when it was called.
void Run();

}  // namespace Arrivals
