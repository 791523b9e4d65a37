/*
 * Owns the live twins: Make builds one with its class's factory and appends it, and the pointer it
 * returns holds until Remove destroys the twin.
 */
#include "ivra/core/Twins.h"

namespace twins {
namespace {
std::vector<std::unique_ptr<Twin>> live;
}  // namespace

const std::vector<std::unique_ptr<Twin>>& Live() {
    return live;
}

Twin* Make(const char* className) {
    const TwinClass* kind = TwinClass::Find(className);
    if (!kind) return nullptr;
    live.push_back(kind->make());
    live.back()->kind = kind;
    return live.back().get();
}

void Remove(Twin* twin) {
    std::erase_if(live, [&](const auto& one) { return one.get() == twin; });
}

}  // namespace twins
