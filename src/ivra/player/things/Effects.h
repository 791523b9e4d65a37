#pragma once

#include <cstdint>
#include <functional>
#include <type_traits>

#include "protocol/ErrorId.h"
#include "protocol/enums/PlayerEnums.h"

/// What comes of using an item or of an unlock, by its kind. A feature adds its own:
///
///     static const Effect clothes(eTransformType::Wardrobe, [](std::int32_t cloth, std::int32_t) { ... });
struct Effect {
    /// Gets both variables of the row.
    using Run = std::function<Protocol::eErrorId(std::int32_t variable1, std::int32_t variable2)>;

    /// It tells the client of all that it changes. One that may fail returns a code, and has changed nothing
    /// then.
    template <class Body>
    Effect(Protocol::eTransformType type, Body body) {
        if constexpr (std::is_void_v<std::invoke_result_t<Body, std::int32_t, std::int32_t>>)
            Enter(type, [body](std::int32_t variable1, std::int32_t variable2) {
                body(variable1, variable2);
                return Protocol::eErrorId::Success;
            });
        else
            Enter(type, body);
    }

    /// `PlayerItem_Unusable` for a kind without an effect.
    static Protocol::eErrorId Do(std::int32_t transformType, std::int32_t variable1, std::int32_t variable2);

private:
    static void Enter(Protocol::eTransformType type, Run run);
};
