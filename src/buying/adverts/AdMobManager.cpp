/*
 * Loads rewarded advertisements, shows them one at a time and turns a watched one into its reward.
 * After ShowRewardedAd the advert's own notices drive the rest: earning only sets a flag, and
 * closing reads that flag, pays out, loads a replacement and ends the show. The type on show and
 * the flag are shared by these steps, so a Reset that comes during a show is put off until the
 * end.
 */
#include "buying/adverts/AdMobManager.h"

#include "android/RewardedAd.h"
#include "data/GameDataManager.h"
#include "data/rows/SystemRows.h"
#include "engine/core/Log.h"
#include "events/ShopEvents.h"
#include "events/ZOREvent.h"
#include "player/PlayerData.h"
#include "protocol/PacketIds.h"
#include "session/TimeComponent.h"
#include "session/ZORProtocol.h"
#include "ui/confirm/UIConfirmBox.h"

namespace {

struct ShownAd {
    AdReward::Action earned, begins;
};
// Made on first use, so an AdReward that is a global in another source file can enter itself
// whatever the order of initialization. It is never destroyed, so it also outlasts other globals.
auto& Rewards() {
    static auto& rewards = *new std::map<eAdType, ShownAd>;
    return rewards;
}

void TellNoAdvert() {
    constexpr std::int32_t noAdvert = 1800334;
    UIConfirmBox::Show_Yes({}, noAdvert);
}

// Gives a placeholder word if the type has no data or no row, so the caller has a text in either
// case.
std::string UnitOf(eAdType type) {
    const AdMobData* data = PlayerData::Of<PlayerAds>().GetAdMobData(type);
    if (!data) return "unused";
    const auto row = GameDataManager::GetData<AdSettingList>(data->AdTablePKey, Key::Full);
    return row ? row->AndId._String() : "unexpected_platform";
}

}  // namespace

AdReward::AdReward(eAdType type, Action earned, Action begins) {
    // A second entry for the same type replaces the first.
    Rewards()[type] = {earned, begins};
}

// Loading

void AdMobManager::Reset() {
    // Remembers a call that comes during a show; EndShow makes up for it. A call at any other time
    // clears the mark.
    _isResetDue = _isShowing;
    if (_isShowing) return;
    rewardedAdDict.clear();
    // Types that may not be watched get no entry, and AdMobIsLoaded is then false for them.
    for (const auto& [type, name] : EnumList(eAdType()))
        if (PlayerData::Of<PlayerAds>().CheckAdMobCanInit(type)) rewardedAdDict[type] = CreateAndLoad(type);
    _canGetRewardFlag = false;
    _keepAdMobType = eAdType::None;
    Log::Info("Initialization complete");
}

bool AdMobManager::AdMobIsLoaded(eAdType type) const {
    const auto found = rewardedAdDict.find(type);
    return found != rewardedAdDict.end() && found->second->IsLoaded();
}

/// Its notices come on the frame thread.
std::shared_ptr<RewardedAd> AdMobManager::CreateAndLoad(eAdType type) {
    auto advert = std::make_shared<RewardedAd>(UnitOf(type));
    advert->loaded.Add({this, [] {
                            Log::Info("HandleRewardedAdLoadedEvent");
                            ZOREvent::Raise(OnAdvertLoaded{});
                        }});
    advert->failedToLoad.Add({this, [] { Log::Info("HandleRewardedAdFailedToLoadEvent"); }});
    advert->opening.Add({this, [] { Log::Info("HandleRewardedAdOpeningEvent"); }});
    // No reward is due here, but the show must still end, or _isShowing would hold back every
    // later Reset.
    advert->failedToShow.Add({this, [this] {
                                  Log::Info("HandleRewardedAdFailedToShowEvent");
                                  TellNoAdvert();
                                  EndShow();
                              }});
    advert->earnedReward.Add({this, [this] {
                                  Log::Info("HandleRewardedUserEarnedRewardEvent finish Time : {}",
                                            TimeComponent::GetServerTime());
                                  // Only noted here; the reward follows when the advert is closed.
                                  _canGetRewardFlag = true;
                              }});
    advert->closed.Add({this, &AdMobManager::HandleRewardedAdClosedEvent});
    // Comes after the handlers are added, so that no notice is missed.
    advert->Load();
    return advert;
}

// Showing

void AdMobManager::ShowRewardedAd(eAdType useAdMobType) {
    const auto& adverts = PlayerData::Of<PlayerAds>();
    if (!PlayerAds::AdMobShowFlag) {
        Log::Error("JUX Close AdMob");
        return TellNoAdvert();
    }
    if (!PlayerAds::CheckAdMobTeachFlag()) {
        Log::Error("Target AdMob Teach Flag not ON");
        return TellNoAdvert();
    }
    if (!adverts.CheckAdMobHaveCount(useAdMobType)) {
        Log::Error("Target AdMob Use Count already Exhausted : {}", TextOf(useAdMobType));
        return TellNoAdvert();
    }
    // Clears what an earlier advert may have left, so that closing this one early earns nothing.
    _canGetRewardFlag = false;
    if (!AdMobIsLoaded(useAdMobType))
        return Log::Error("Rewarded ad is not ready yet. adType : {}", TextOf(useAdMobType));
    constexpr std::uint32_t quietFor = 180;  // the advert covers the game
    ZORProtocol::Send(Protocol::Outer::Common::ePacketId::Q_Heartbeat, quietFor);
    // Set before Show, because the notices that follow rely on the type and on _isShowing.
    _keepAdMobType = useAdMobType;
    _isShowing = true;
    if (const auto own = Rewards().find(useAdMobType); own != Rewards().end() && own->second.begins)
        own->second.begins();
    rewardedAdDict[useAdMobType]->Show();
}

void AdMobManager::HandleRewardedAdClosedEvent() {
    Log::Info("HandleRewardedAdClosedEvent : {} time : {}", TextOf(_keepAdMobType),
              TimeComponent::GetServerTime());
    if (_canGetRewardFlag) {
        const auto own = Rewards().find(_keepAdMobType);
        // A feature's own action takes the place of the request to the server, so the two never
        // both run.
        own != Rewards().end() ? own->second.earned() : AskForReward(_keepAdMobType);
    }
    // The replacement is loaded even if the day's count is used up; ShowRewardedAd checks the
    // count before it shows one.
    if (const auto shown = rewardedAdDict.find(_keepAdMobType); shown != rewardedAdDict.end())
        shown->second = CreateAndLoad(_keepAdMobType);
    // Has to come last: a Reset that is due clears the type and the flag used above, and the
    // reward would be lost.
    EndShow();
}

/// Nobody watches the next one before this one has counted.
void AdMobManager::AskForReward(eAdType type) {
    using enum eAdType;
    // Other types without an action of their own end here, with no request and no lock.
    if (type != Order && type != NpcReward && type != TradeInsurance) return;
    // Held until HandleRewardAnswer, which runs for a refusal too.
    _asking.emplace();
    ZORProtocol::Request_Q_AdReward(type);
}

void AdMobManager::EndShow() {
    // Cleared first, or Reset would only mark itself as due again.
    _isShowing = false;
    if (_isResetDue) Reset();
}

// Response_A_AdReward takes the answer, lifts the lock and shows the reward.
void ZORProtocol::Request_Q_AdReward(eAdType type) {
    Send(Protocol::Outer::Common::ePacketId::Q_AdReward, type);
}

void ZORProtocol::Request_Q_ADBuySeed(std::int32_t PKeyPlant) {
    Send(Protocol::Outer::Shop::ePacketId::Q_ADBuySeed, PKeyPlant);
}
