#pragma once

#include "native/NativeSingleton.h"
#include "native/TNativeCacheFunction.h"

/// Takes the player's unlock flags from the game library.
class NativePlayerDataManager : public NativeSingleton<NativePlayerDataManager> {
public:
    /// Gives the number of flags.
    struct GetUnlockListSize
        : TNativeCacheFunction<NativePlayerDataManager, GetUnlockListSize, std::uint64_t> {};
};
