#pragma once

#include "native/NativeSingleton.h"
#include "native/TNativeCacheFunction.h"

/// Takes the player's quests and quest flags from the game library.
class NativeQuestManager : public NativeSingleton<NativeQuestManager> {
public:
    /// Gives the number of flags.
    struct GetQuestFlagListSize
        : TNativeCacheFunction<NativeQuestManager, GetQuestFlagListSize, std::uint64_t> {};
};
