/*
 * Shows the presents for what was bought in all and lets the player take those within reach. The
 * page gives its list only the indexes of the tiers; `ShowTier` looks each one up in
 * `DepositactiveData` and hands it to an `IngameshopAccuItem`. A tap on the button sends a request
 * and changes nothing yet. The goods fly when the window passes the taken key to `ShowFlyObject`.
 */
#include "shop/store/pages/UIIngameshop_AccuPayment.h"

#include <ranges>
#include <utility>

#include "common/StringHelper.h"
#include "data/GameDataManager.h"
#include "data/StringReader.h"
#include "data/rows/ItemsRows.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Text.h"
#include "events/ShopEvents.h"
#include "events/ZOREvent.h"
#include "player/PlayerData.h"
#include "shop/store/DepositactiveData.h"
#include "shop/store/StoreRequests.h"
#include "shop/store/StoreRewards.h"

COMPONENT(IngameshopAccuItem);
COMPONENT(UIIngameshop_AccuPayment);

using Status = eIngameShopRewardStatus;

// One present

void IngameshopAccuItem::Bind(Binder& bind) {
    BIND_FIELDS(bind, AccuName, GoPayMentObj, GetRewardBtn, Rewards);
    BIND_HANDLERS(bind, BtnClick_GoCashPayMent, BtnClick_GetReward);
}

void IngameshopAccuItem::UpdateAccuItem(const IngameShopRewardItem& tier) {
    // Kept even when the row is missing; the texts and buttons then stay as they were.
    _keepPKey = tier.IngameShopPKey;
    const auto row = GameDataManager::GetData<IngameshopList>(_keepPKey, Key::Full);
    if (!row) return;
    AccuName->SetText(StringReader::GetString(row->NameId));
    Rewards->Show(row->RewardNumber);
    const bool canGet = tier.RewardStatus == Status::CanGet;
    // `NoGet` shows the way to the diamonds, `CanGet` a button that works, and `AlreadyGot` the
    // same button, but not usable.
    GoPayMentObj->SetActive(tier.RewardStatus == Status::NoGet);
    GetRewardBtn->object->SetActive(canGet || tier.RewardStatus == Status::AlreadyGot);
    GetRewardBtn->SetUsable(canGet);
}

void IngameshopAccuItem::BtnClick_GoCashPayMent() {
    // With key 0 and `true`, the window finds the first tab of `BuyCash`, scrolls to it and
    // switches it on.
    ZOREvent::Raise(OnChangeInGameShopPage{0, eInGameShopType::BuyCash, true});
}
void IngameshopAccuItem::BtnClick_GetReward() {
    ZORProtocol::Request_Q_GetIngameshopReward(_keepPKey);
}

void IngameshopAccuItem::ShowFlyObjectInChild() const {
    const auto row = GameDataManager::GetData<IngameshopList>(_keepPKey, Key::Full);
    if (!row) return;
    // Done at once, so the button is off before the list is next filled.
    GetRewardBtn->SetUsable(false);
    FlyRewardsFrom(*GetRewardBtn->object, row->RewardNumber);
}

// The page

void UIIngameshop_AccuPayment::Bind(Binder& bind) {
    BIND_FIELDS(bind, PropagandaTitle, Content, AccuScroll, DefaultAccuItemObj);
}

void UIIngameshop_AccuPayment::UpdateAccuPayment() {
    const auto& store = PlayerData::Of<DepositactiveData>();
    if (const auto* page = store.GetInGameShopInfo(eInGameShopType::AccuPayment, 0)) {
        PropagandaTitle->SetText(StringHelper::Format(page->PropagandaTextMain, store.AccuPayTotal));
        Content->SetText(page->PropagandaTextSub);
    }
    // Set up once, before the first `Show`, though this method runs again with new answers.
    if (!std::exchange(_isInited, true))
        AccuScroll.SetUp(this, DefaultAccuItemObj, &UIIngameshop_AccuPayment::ShowTier);
    // Three tiers give 0, 1 and 2.
    const auto all = std::views::iota(0, store.GetAccuPaymentCount());
    AccuScroll.Show({all.begin(), all.end()});
}

void UIIngameshop_AccuPayment::ShowTier(IngameshopAccuItem& item, const int& index) {
    if (const auto* tier = PlayerData::Of<DepositactiveData>().GetAccuPaymentData(index))
        item.UpdateAccuItem(*tier);
}

void UIIngameshop_AccuPayment::ShowFlyObject(std::int32_t ingameShopListPKey) const {
    for (const auto* item : object->GetAllBelow<IngameshopAccuItem>())
        if (item->GetIngameshopListPKey() == ingameShopListPKey) return item->ShowFlyObjectInChild();
}
