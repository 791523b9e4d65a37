#pragma once

#include <map>

#include "events/SessionEvents.h"
#include "events/ZOREvent.h"
#include "protocol/records/MeishiRecords.h"

/// Keeps the name cards that have come: `MeishiManager::Instance()`.
class MeishiManager {
public:
    using MeishiGeneric = Protocol::Outer::Meishi::MeishiGeneric;

    static MeishiManager& Instance() {
        static MeishiManager manager;
        return manager;
    }

    /// An empty card for a player whose card hasn't come.
    MeishiGeneric GetMeishiInCache(std::uint32_t playerID) const {
        const auto found = _cache.find(playerID);
        return found == _cache.end() ? MeishiGeneric() : found->second;
    }
    void SetMeishiCache(const MeishiGeneric& card) { _cache[card.PlayerId] = card; }
    void UpdateMeishiCacheProfile(std::uint32_t playerID, std::int32_t profile) {
        const auto found = _cache.find(playerID);
        if (found != _cache.end()) found->second.PKeyProfile = profile;
    }
    /// Forgets all cards. So does each launch of the game.
    void Reset() { _cache.clear(); }

private:
    MeishiManager() {
        ZOREvent::Register<OnLaunch>(+[](const OnLaunch&) { Instance().Reset(); });
    }

    std::map<std::uint32_t, MeishiGeneric> _cache;
};
