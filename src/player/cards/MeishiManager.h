#pragma once

#include <map>

#include "protocol/records/social/MeishiRecords.h"

/// Keeps the name cards that have come, some minutes long: `MeishiManager::Instance()`.
class MeishiManager {
public:
    using MeishiGeneric = Protocol::Outer::Meishi::MeishiGeneric;

    static MeishiManager& Instance();

    /// An empty card for a player whose card hasn't come, or has gone.
    MeishiGeneric GetMeishiInCache(std::uint32_t playerID) const;
    /// In place of an older one.
    void SetMeishiCache(const MeishiGeneric& card);
    /// Of a card that is there; that doesn't make it last longer.
    void UpdateMeishiCacheProfile(std::uint32_t playerID, std::int32_t profile);
    /// Forgets all cards. So does each launch of the game.
    void Reset() { _cacheMeishiDict.clear(); }

private:
    struct MeishiCache {
        static constexpr std::int64_t KEEP_SECONDS = 180;
        MeishiGeneric _meishi;
        std::int64_t _delTimeTotalSeconds;  // by the clock of the whole world
    };

    MeishiManager() = default;
    void DropOld();

    std::map<std::uint32_t, MeishiCache> _cacheMeishiDict;
};
