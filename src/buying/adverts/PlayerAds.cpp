/*
 * Counts how often the player has used each type of advert and compares that with the daily number
 * in its AdSettingList row. The fixed event for adverts rebuilds the entries with counts of zero
 * and asks the server, whose list then fills in the real counts. A successful A_Ad answer has
 * AdMobManager load adverts by these counts. Later notices and the end of the day change the
 * counts but keep the entries.
 */
#include "buying/adverts/PlayerAds.h"

#include "buying/adverts/AdMobManager.h"
#include "data/GameDataManager.h"
#include "data/resources/Reward.h"
#include "data/rows/SystemRows.h"
#include "engine/core/Log.h"
#include "events/PlayerEvents.h"
#include "events/RegEvent.h"
#include "events/SessionEvents.h"
#include "events/ShopEvents.h"
#include "player/PlayerPart.h"
#include "player/reward/UIQuantityReward.h"
#include "protocol/PacketIds.h"
#include "session/MessageTable.h"
#include "session/SysPluginNet.h"
#include "session/ZORProtocol.h"
#include "ui/TutorialManager2.h"

// Names the list that the include below turns into code, so it has to be defined before it.
#define ENUM_LIST "buying/adverts/AdTypes.inc"
#include "common/enums/EnumValues.inc"

PLAYER_PART(PlayerAds);

// What the player may watch

const AdMobData* PlayerAds::GetAdMobData(eAdType type) const {
    const auto found = _adMobDataDict.find(type);
    return found == _adMobDataDict.end() ? nullptr : &found->second;
}

// Takes null, so the result of GetAdMobData can be passed on unchecked.
static std::optional<AdSettingList> RowOf(const AdMobData* advert) {
    if (!advert) return std::nullopt;
    return GameDataManager::GetData<AdSettingList>(advert->AdTablePKey, Key::Full);
}

// 0 means either that there is no row or that the row sets no daily limit. CheckAdMobHaveCount
// tells the two apart: false for the first, true for the second.
std::int32_t PlayerAds::GetAdMobMaxCount(eAdType type) const {
    const auto row = RowOf(GetAdMobData(type));
    return row ? row->DailyCount : 0;
}

// Includes whether an advert is loaded, so it can turn true later without any change of the
// counts.
bool PlayerAds::CheckAdMobAllCondition(eAdType type) const {
    return CheckAdMobIsReady(type) && CheckAdMobTeachFlag() && CheckAdMobHaveCount(type) && AdMobShowFlag;
}

bool PlayerAds::CheckAdMobIsReady(eAdType type) {
    return AdMobManager::Instance().AdMobIsLoaded(type);
}

bool PlayerAds::CheckAdMobTeachFlag() {
    return TutorialManager2::checkSystemPassTeachLock(TutorialSystemLockType::AD);
}

bool PlayerAds::CheckAdMobHaveCount(eAdType type) const {
    const AdMobData* advert = GetAdMobData(type);
    const auto row = RowOf(advert);
    if (!row) return false;
    // With a DailyCount of 5, a UseCount of 4 still passes and 5 doesn't. A DailyCount of 0 sets
    // no limit. The wider signed type keeps the comparison from mixing signed and unsigned
    // numbers.
    return row->DailyCount == 0 || std::int64_t{advert->UseCount} < row->DailyCount;
}

bool PlayerAds::CheckAdMobCanInit(eAdType type) const {
    using enum eAdType;
    // These three types never get an advert from Reset, whatever their count.
    return type != None && type != OrderDouble && type != DailyQuest && CheckAdMobHaveCount(type);
}

void PlayerAds::ShowAdMobReward(eAdType rewardAdType) const {
    if (const auto row = RowOf(GetAdMobData(rewardAdType)))
        UIQuantityReward::ShowRewards(RewardService::GetRewards(row->RewardId, true, false));
}

// What the server says

void PlayerAds::ResetAdMob() {
    _adMobDataDict.clear();
    GameDataManager::LoopTable<AdSettingList>([this](const AdSettingList& row) {
        // Half of the row's key is the advert type; LoginAdMobData goes the other way and makes
        // the full key from the type.
        _adMobDataDict[static_cast<eAdType>(GameDataManager::HalfKey(row.Pkey))] = {row.Pkey, 0};
    });
}

void PlayerAds::LoginAdMobData(const std::vector<AdData>& serverDatas) {
    for (const AdData& data : serverDatas) {
        const std::int32_t key = TableTool<AdSettingList>::MakeFullID(static_cast<std::int32_t>(data.Type));
        // Sets the count of an entry that exists, or adds one for a type that the table didn't
        // bring. Types that the server doesn't name keep their count.
        _adMobDataDict.try_emplace(data.Type, AdMobData{key, 0}).first->second.UseCount = data.Count;
    }
}

void PlayerAds::ReSetAdMobCount() {
    for (auto& [type, advert] : _adMobDataDict)
        advert.UseCount = 0;
}

// Unlike LoginAdMobData, this ignores a type without an entry.
void PlayerAds::UpdateTargetAdModCount(eAdType targetType, std::uint32_t newCount) {
    const auto found = _adMobDataDict.find(targetType);
    if (found != _adMobDataDict.end()) found->second.UseCount = newCount;
}

void ZORProtocol::Request_Q_Ad() {
    Log::Info("Request_Q_Ad");
    Send(Protocol::Outer::Information::ePacketId::Q_Ad);
}

namespace {

using Protocol::eErrorId;
using InformationId = Protocol::Outer::Information::ePacketId;
using CommonId = Protocol::Outer::Common::ePacketId;

void BeginDay(const OnFixedEvent& begun) {
    if (begun.Type != Protocol::eFixedEvent::Ad) return;
    // Comes before the request, so that the server's counts are entered into fresh entries and not
    // wiped afterwards.
    PlayerData::Of<PlayerAds>().ResetAdMob();
    ZORProtocol::Request_Q_Ad();
}
void ForgetCounts(const OnDayOver&) {
    // Only the counts go back to 0; adverts that are loaded stay as they are.
    PlayerData::Of<PlayerAds>().ReSetAdMobCount();
}
const RegEvent listeners[] = {&BeginDay, &ForgetCounts};

struct A_AdList_Result {
    Protocol::PktVariableHeader Data;  // as many `AdData`
};
void Response_A_AdList(const A_AdList_Result&, const std::vector<AdData>& adverts) {
    PlayerData::Of<PlayerAds>().LoginAdMobData(adverts);
}

void Response_A_Ad(eErrorId result) {
    // Reset picks the types to load by the counts known at this moment. If an advert is on show,
    // it waits for its end.
    if (SysPluginNet::CheckSuccess(result)) return AdMobManager::Instance().Reset();
    Log::Error("A_Ad Has Error : {}", Protocol::NameOf(result));
}

void Response_A_AdReward(eErrorId result, eAdType type) {
    // Comes before the check of the result, so that a refusal unlocks the screen as well.
    AdMobManager::Instance().HandleRewardAnswer();
    if (!SysPluginNet::CheckSuccess(result))
        return Log::Error("Response_A_AdReward Has Error : {}", Protocol::NameOf(result));
    PlayerData::Of<PlayerAds>().ShowAdMobReward(type);
    // Only adverts for orders have listeners told, and only after the reward is on show.
    if (type == eAdType::Order) ZOREvent::Raise(OnAdOrderComplete{});
}

struct N_RefreshAd_Result {
    Bool8 Reset;  // all counts begin anew; the rest means nothing then
    eAdType Type{};
    std::uint32_t Count = 0;
};
// One byte for Reset and four each for Type and Count: 1 + 4 + 4 = 9, with no padding between
// them.
static_assert(PackedSize<N_RefreshAd_Result> == 9);
void Response_N_RefreshAd(const N_RefreshAd_Result& ad) {
    auto& adverts = PlayerData::Of<PlayerAds>();
    ad.Reset ? adverts.ReSetAdMobCount() : adverts.UpdateTargetAdModCount(ad.Type, ad.Count);
    // Raised after either change, so that listeners read the new counts.
    ZOREvent::Raise(OnAdvertsCounted{});
}

const RegProtocol handlers[] = {
    {Protocol::Outer::Refresh::ePacketId::N_RefreshAd, &Response_N_RefreshAd},
    {InformationId::A_AdList, &Response_A_AdList},
    {InformationId::A_Ad, &Response_A_Ad},
    {CommonId::A_AdReward, &Response_A_AdReward},
};

}  // namespace
