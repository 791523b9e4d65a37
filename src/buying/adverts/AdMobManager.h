#pragma once

#include <map>
#include <memory>
#include <optional>

#include "buying/adverts/PlayerAds.h"
#include "common/Singleton.h"
#include "engine/core/life/Tracked.h"
#include "ui/dialog/ScreenLock.h"

class RewardedAd;

/// What follows when the player has watched an advert of a type to its end. For most types the server is
/// asked for the reward; a feature enters its own:
///
///     const AdReward seeds(eAdType::SeedSupply, &AskForSeeds);
///
/// `begins` is called as the advert begins, for what may be another when it has ended.
struct AdReward {
    using Action = void (*)();
    AdReward(eAdType type, Action earned, Action begins = nullptr);
};

/// Keeps an advert of each type loaded and shows it:
///
///     if (PlayerData::Of<PlayerAds>().CheckAdMobAllCondition(eAdType::NpcReward))
///         AdMobManager::Instance().ShowRewardedAd(eAdType::NpcReward);
class AdMobManager : public Singleton<AdMobManager>, public Tracked {
public:
    /// Loads one of each type that the player may still watch. While one is on show this waits for its end.
    void Reset();
    /// Tells the player when there is none for them.
    void ShowRewardedAd(eAdType useAdMobType);
    bool AdMobIsLoaded(eAdType type) const;
    /// The server has answered whether there is a reward.
    void HandleRewardAnswer() { _asking.reset(); }

private:
    std::shared_ptr<RewardedAd> CreateAndLoad(eAdType type);
    void HandleRewardedAdClosedEvent();
    void AskForReward(eAdType type);
    void EndShow();

    std::map<eAdType, std::shared_ptr<RewardedAd>> rewardedAdDict;
    eAdType _keepAdMobType = eAdType::None;  // the one that was shown last
    bool _canGetRewardFlag = false;          // it was watched to its end
    bool _isShowing = false;
    bool _isResetDue = false;  // the server has told new numbers meanwhile
    std::optional<ScreenLock> _asking;
};

namespace ZORProtocol {
void Request_Q_AdReward(eAdType type);
/// For the seeds of a crop: a `FarmProductList` key.
void Request_Q_ADBuySeed(std::int32_t PKeyPlant);
}  // namespace ZORProtocol
