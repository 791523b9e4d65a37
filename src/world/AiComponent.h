#pragma once

#include "native/TNativeCacheFunction.h"

class BlockEntity;

/// What a creature does by itself. The game library decides it from the commands of the creature's AI group.
class AiComponent : public NativeComponent {
public:
    /// The creature.
    Ref<BlockEntity> entity;

    /// Whether it lets the player talk to it now. It stays until the talk is over.
    bool AnimalInteract() { return false; }
    /// The talk is over.
    void FinishlInteract() {}

    std::int32_t Load(std::int32_t pkey) { return LoadC::Ask(this, pkey); }

    /// Key of the AI group, 0: gives a result that nobody needs.
    struct LoadC : TNativeCacheFunction<AiComponent, LoadC, std::int32_t, std::int32_t> {};
};
