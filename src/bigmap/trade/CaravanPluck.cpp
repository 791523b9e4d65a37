// What the player sees of a caravan that has been unloaded, wherever they are.

#include "buying/adverts/AdMobManager.h"
#include "data/GameDataManager.h"
#include "data/resources/ResData.h"
#include "data/rows/SystemRows.h"
#include "engine/core/Log.h"
#include "events/BigMapEvents.h"
#include "events/RegEvent.h"
#include "player/PlayerData.h"
#include "player/reward/UIQuantityReward.h"
#include "protocol/TradeRules.h"
#include "ui/UIManager.h"
#include "ui/confirm/UIConfirmBox.h"
#include "ui/confirm/UIConfirmBoxPage.h"

namespace {

using ConfirmBoxUI::BtnData_Text;
using ConfirmBoxUI::BtnData_WatchAD;
using ConfirmBoxUI::IconItemData;
using ConfirmBoxUI::Mes;
using Protocol::eErrorId;

constexpr std::int32_t caravan = 1810343, couldntTrade = 1810344;

/// With the prices that the market has promised.
void ShowReward(std::int32_t reward, std::uint32_t prices) {
    // `Swing` gives the difference and not the new count, hence the addition. Prices of 0 count as
    // none promised, and the things stay as the reward row has them.
    auto things = ResData::NewRewardList(reward);
    for (ResData& thing : things)
        if (prices != 0) thing.count += TradeRules::Swing(thing.count, prices);
    UIQuantityReward::ShowRewards(std::move(things));
}

void TellFailure() {
    UIConfirmBox::Show_Text_Text_1Btn(caravan, false, couldntTrade, BtnData_Text::OkBtnWithCloseFunc());
}

/// An advert makes up for bad luck.
void OfferAdvert(const AdSettingList& row) {
    constexpr std::int32_t lostItsWay = 1800338, watch = 1800350, ofAll = 1800113;
    const AdMobData* data = PlayerData::Of<PlayerAds>().GetAdMobData(eAdType::TradeInsurance);
    // Without a record of this advert none has been used. With a `DailyCount` of 5 and a
    // `UseCount` of 2, the button tells of 3 left out of 5.
    const std::int64_t left = row.DailyCount - std::int64_t{data ? data->UseCount : 0};
    const auto show = [](UIConfirmBoxPage& page) {
        AdMobManager::Instance().ShowRewardedAd(eAdType::TradeInsurance);
        page.closePage();
    };
    UIConfirmBox::Show_Text_TextItems_TextBtnAndAdBtn(
        caravan, lostItsWay, IconItemData::Create_ResDatas(ResData::NewRewardList(row.RewardId)),
        BtnData_WatchAD::Create(watch, Mes(ofAll, left, row.DailyCount), {UIManager::instance(), show}),
        BtnData_Text::OkBtnWithCloseFunc());
}

// The order of the tests matters. Success with a reward below 1 passes the first one and all the
// errors, and so ends at the advert like any failure that isn't named here.
void ShowWhatCameOfIt(const OnCaravanPlucked& event) {
    const auto& [result, reward, prices] = event.Answer;
    if (result == eErrorId::Success && reward >= 1) return ShowReward(reward, prices);
    if (result == eErrorId::BigMap_CaravanPluckFail_CantReturn) return;  // its goods wait until there is room
    // These three get the plain message and no advert, so no reward can be had for them.
    if (result == eErrorId::BigMap_CaravanPluckFail_NoPlayer ||
        result == eErrorId::BigMap_CaravanPluckFail_CaravanIdx ||
        result == eErrorId::BigMap_CaravanPluckFail_State) {
        Log::Error("資料錯誤特殊處理！只有重複領取或 try api 會發生，但應該不可能發生... {}",
                   Protocol::NameOf(result));
        return TellFailure();
    }
    // The advert needs both its settings row and the consent of `PlayerAds`. If either is missing,
    // the player still gets the failure box, so the loss never goes by in silence.
    const auto row = GameDataManager::GetData<AdSettingList>(
        static_cast<std::int32_t>(eAdType::TradeInsurance), Key::Row, false);
    if (row && PlayerData::Of<PlayerAds>().CheckAdMobAllCondition(eAdType::TradeInsurance))
        OfferAdvert(*row);
    else
        TellFailure();
}
const RegEvent listener = &ShowWhatCameOfIt;

}  // namespace
