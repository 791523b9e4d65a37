/*
 * Fills the page for the first-purchase reward and switches it between sending the player to the
 * cash page and handing out the reward. Texts and rewards come from the tables by the key in the
 * store data, while the buttons follow FirstPaymentStatus there. That status has to be up to date
 * before GotRewardShowFlyObject runs, as it sets the buttons from it again.
 */
#include "shop/store/pages/UIIngameshop_FirstBuy.h"

#include "data/GameDataManager.h"
#include "data/StringReader.h"
#include "data/rows/ItemsRows.h"
#include "engine/core/Log.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Text.h"
#include "events/ShopEvents.h"
#include "events/ZOREvent.h"
#include "player/PlayerData.h"
#include "shop/store/DepositactiveData.h"
#include "shop/store/StoreRequests.h"
#include "shop/store/StoreRewards.h"

COMPONENT(UIIngameshop_FirstBuy);

void UIIngameshop_FirstBuy::Bind(Binder& bind) {
    BIND_FIELDS(bind, PropagandaTitle, TitleName, Content, Rewards, BtnBuyCashObj, BtnTakeReward);
    BIND_HANDLERS(bind, BtnClick_OpenBuyCash, BtnClick_TakeReward);
}

void UIIngameshop_FirstBuy::UpdateFirstBuyUI() {
    const std::int32_t key = PlayerData::Of<DepositactiveData>().FirstBuyPKey;
    const auto row = GameDataManager::GetData<IngameshopList>(key, Key::Full, false);
    if (!row) return Log::Error("IngameshopList no this data PKey : {}", key);
    TitleName->SetText(StringReader::GetString(row->NameId));
    InGameShopInfo page;
    // The table is searched by shop type, not by key. The loop does not stop at a match, so a
    // later matching row is applied over an earlier one.
    GameDataManager::LoopTable<IngameshopInfo>([&](const IngameshopInfo& info) {
        if (info.ShopIndex == row->InGameShopType) page.UpdateGameShopInfo(info);
    });
    // Without a matching page the texts and _rewardID stay as they were, but the buttons are still
    // updated.
    if (page.ShopPKey != 0) {
        PropagandaTitle->SetText(page.PropagandaTextMain);
        Content->SetText(page.PropagandaTextSub);
        _rewardID = row->RewardNumber;
        Rewards->Show(_rewardID);
    }
    UpdateFirstBuyBtnText();
}

void UIIngameshop_FirstBuy::UpdateFirstBuyBtnText() {
    const eFirstPaymentStatus status = PlayerData::Of<DepositactiveData>().FirstPaymentStatus;
    BtnBuyCashObj->SetActive(status == eFirstPaymentStatus::NoStored);
    // The take button stays visible once the reward is taken, but only Stored_NoGet lets it be
    // pressed.
    BtnTakeReward->object->SetActive(status != eFirstPaymentStatus::NoStored);
    BtnTakeReward->SetUsable(status == eFirstPaymentStatus::Stored_NoGet);
}

void UIIngameshop_FirstBuy::BtnClick_OpenBuyCash() {
    ZOREvent::Raise(OnChangeInGameShopPage{0, eInGameShopType::BuyCash, true});
}

void UIIngameshop_FirstBuy::BtnClick_TakeReward() {
    const auto& store = PlayerData::Of<DepositactiveData>();
    if (store.FirstPaymentStatus == eFirstPaymentStatus::Stored_NoGet)
        ZORProtocol::Request_Q_GetIngameshopReward(store.FirstBuyPKey);
}

void UIIngameshop_FirstBuy::GotRewardShowFlyObject() {
    UpdateFirstBuyBtnText();
    FlyRewardsFrom(*BtnTakeReward->object, _rewardID);
}
