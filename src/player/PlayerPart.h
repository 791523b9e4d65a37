#pragma once

#include <concepts>

#include "player/PlayerData.h"

/// Makes the one object of a class that is read as `PlayerData::Of<Class>()`, in the class's source file
/// alone: all that it holds would be compiled anew wherever somebody reads it.
#define PLAYER_PART(Class) template Class& PlayerData::Of<Class>()

template <class T>
struct PlayerData::Part final : PartBase {
    void Forget() override { state = T(); }
    void Init() override {
        if constexpr (requires { state.Init(); }) state.Init();
    }
    T state;
};

template <class T>
T& PlayerData::Of() {
    static_assert(std::copyable<T>);
    static Part<T>& part = *new Part<T>;
    part.Begin();
    return part.state;
}
