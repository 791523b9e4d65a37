/*
 * Keeps name cards by player number, each with the second at which it may go. A repeating sweep
 * drops the old ones; reading doesn't look at the age, so a card can be had until the first sweep
 * after its time.
 */
#include "player/cards/MeishiManager.h"

#include "engine/core/time/Timers.h"
#include "events/RegEvent.h"
#include "events/SessionEvents.h"
#include "session/TimeComponent.h"

static std::int64_t Now() {
    return static_cast<std::int64_t>(TimeComponent::GetUTCTimestamp());
}

MeishiManager& MeishiManager::Instance() {
    constexpr float REFRESH_TIME = 60;
    // Made at first use and never destroyed, so the sweep and late callers can't meet a dead
    // manager.
    static MeishiManager& manager = *new MeishiManager;
    [[maybe_unused]] static const DelayedCall sweeps = CallEvery(
        +[] { manager.DropOld(); }, REFRESH_TIME);
    return manager;
}

MeishiManager::MeishiGeneric MeishiManager::GetMeishiInCache(std::uint32_t playerID) const {
    const auto found = _cacheMeishiDict.find(playerID);
    return found == _cacheMeishiDict.end() ? MeishiGeneric() : found->second._meishi;
}

void MeishiManager::SetMeishiCache(const MeishiGeneric& card) {
    // A newer card starts its time anew: one stored at second 1000 may go from 1180 on.
    _cacheMeishiDict.insert_or_assign(card.PlayerId, MeishiCache{card, Now() + MeishiCache::KEEP_SECONDS});
}

void MeishiManager::UpdateMeishiCacheProfile(std::uint32_t playerID, std::int32_t profile) {
    const auto found = _cacheMeishiDict.find(playerID);
    if (found != _cacheMeishiDict.end()) found->second._meishi.PKeyProfile = profile;
}

void MeishiManager::DropOld() {
    if (_cacheMeishiDict.empty()) return;
    std::erase_if(_cacheMeishiDict,
                  [now = Now()](const auto& entry) { return entry.second._delTimeTotalSeconds <= now; });
}

static const RegEvent listeners[] = {+[](const OnLaunch&) { MeishiManager::Instance().Reset(); }};
