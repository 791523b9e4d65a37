#pragma once

#include <array>
#include <concepts>
#include <map>

#include "world/entities/BlockEntityManager.h"

/// Who is in the village or dungeon, by id. The place's state makes these registries; outside there are none.
struct Inhabitants {
    static inline Ref<BlockEntityManager> players;  // and villagers, below 0
    static inline Ref<BlockEntityManager> animals, partners, collects;

    static std::array<BlockEntityManager*, 4> Registries() { return {players, animals, partners, collects}; }

    /// Visits all of a kind: `Inhabitants::Each<NpcEntity>([](NpcEntity& villager) { ... })`.
    template <std::derived_from<BlockEntity> T, class Visit>
    static void Each(const Visit& visit) {
        for (const BlockEntityManager* registry : Registries()) {
            if (!registry) continue;
            for (const auto& [id, entity] : std::map(registry->entities()))  // the visit may remove some
                if (auto* one = dynamic_cast<T*>(entity.Get())) visit(*one);
        }
    }
};
