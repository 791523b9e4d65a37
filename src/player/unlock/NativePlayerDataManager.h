#pragma once

#include "native/NativeSingleton.h"
#include "native/TNativeCacheFunction.h"
#include "session/MessageTable.h"

/// Takes the player's unlock flags from the game library, which hands them over in one or several parts
/// before the server's answer arrives.
class NativePlayerDataManager : public NativeSingleton<NativePlayerDataManager> {
public:
    struct UnlockFlagFromC {
        NArray Flags;  // 64-bit words, the lowest bit first
        std::int32_t FInish = 0;
    };
    static_assert(PackedSize<UnlockFlagFromC> == 20);

    /// Called by the library.
    void GetUnlockFlags(const UnlockFlagFromC& part);
    /// All are there: the player has them from now on.
    void SetUnlockFlagsToPlayerData();
    /// Those that have come so far won't be finished.
    void ForgetUnlockFlags() { m_unlockFlags.Take(); }

    /// Gives the number of flags.
    struct GetUnlockListSize
        : TNativeCacheFunction<NativePlayerDataManager, GetUnlockListSize, std::uint64_t> {};

private:
    MessageList<std::uint64_t> m_unlockFlags;
};
