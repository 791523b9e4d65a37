/*
 * Hands out malloc'd buffers and lists each in one pool, so that `End` can free them together.
 * Blocks keep their address, so none may be packed after `End`.
 */
#include "native/UnmanagePtrManager.h"

#include <cstdlib>
#include <new>
#include <utility>
#include <vector>

namespace UnmanagePtrManager {
namespace {
std::vector<void*>& Pool() {
    // Allocated and never destroyed, so the pool can still be used while other statics are torn
    // down.
    static auto& pool = *new std::vector<void*>;
    return pool;
}
}  // namespace

void* CreatePtr(std::size_t size) {
    void* buffer = std::malloc(size);
    if (!buffer) throw std::bad_alloc();
    Pool().push_back(buffer);
    return buffer;
}

void End() {
    for (void* buffer : std::exchange(Pool(), {}))
        std::free(buffer);
}

}  // namespace UnmanagePtrManager
