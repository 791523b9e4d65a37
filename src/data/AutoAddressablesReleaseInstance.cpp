/*
 * Keeps one count per address of the objects made from it: Setup adds the object, Release takes it
 * away again.
 */
#include "data/AutoAddressablesReleaseInstance.h"

#include <unordered_map>
#include <utility>

namespace {
auto& _refCounters = *new std::unordered_map<std::string, int>;  // by address
}

int AutoAddressablesReleaseInstance::GetRefCount(const std::string& path) {
    const auto found = _refCounters.find(path);
    return found == _refCounters.end() ? 0 : found->second;
}

void AutoAddressablesReleaseInstance::Setup(const std::string& path) {
    Release();
    // The pointer stays good because unordered_map doesn't move its elements when it grows, and no
    // entry is erased here.
    _refCounter = &_refCounters[path];
    ++*_refCounter;
}

void AutoAddressablesReleaseInstance::Release() {
    // Clearing the pointer first lets Release run again, as in the destructor, without counting
    // down twice.
    if (int* counter = std::exchange(_refCounter, nullptr)) --*counter;
}
