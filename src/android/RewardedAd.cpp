#include "android/RewardedAd.h"

#include "engine/core/time/Arrivals.h"

void RewardedAd::Load() {
    if (_unitId.empty()) return TellLater(&RewardedAd::failedToLoad);
    const Callback<void()> load(this, [this] {
        _isLoaded = true;
        loaded();
    });
    Arrivals::Post([=] { load(); });
}

void RewardedAd::Show() {
    if (!_isLoaded) return TellLater(&RewardedAd::failedToShow);
    _isLoaded = false;
    for (const auto notice : {&RewardedAd::opening, &RewardedAd::earnedReward, &RewardedAd::closed})
        TellLater(notice);
}

void RewardedAd::TellLater(Signal<> RewardedAd::*notice) {
    const Callback<void()> tell(this, [=, this] { (this->*notice)(); });
    Arrivals::Post([=] { tell(); });
}
