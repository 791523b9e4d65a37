#pragma once

#include <string>

#include "engine/core/life/Signal.h"
#include "engine/core/life/Tracked.h"

/// An advert that rewards whoever watches it. The stand-in is always there and watched at once; an advert
/// without a unit id can't be loaded. Notices come in later frames.
class RewardedAd : public Tracked {
public:
    explicit RewardedAd(std::string unitId) : _unitId(std::move(unitId)) {}

    Signal<> loaded;
    Signal<> failedToLoad;
    Signal<> opening;
    Signal<> failedToShow;
    Signal<> earnedReward;
    Signal<> closed;

    void Load();
    bool IsLoaded() const { return _isLoaded; }
    /// Each load serves for one show.
    void Show();

private:
    void TellLater(Signal<> RewardedAd::*notice);

    std::string _unitId;
    bool _isLoaded = false;
};
