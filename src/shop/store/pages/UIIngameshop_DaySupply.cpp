/*
 * Shows the packs that pay out daily, with one item for each pack in a scrolling list. The page
 * hands the list bare indexes, and ShowPack fetches the pack for an index from the store data when
 * an item is filled. An item keeps only the key, the end time and the status. Twice a second it
 * compares the server time with these and moves itself between buying, waiting and taking, writing
 * each such change back to the store data. The buttons only send requests; the page is told of the
 * outcome through ShowFlyObject.
 */
#include "shop/store/pages/UIIngameshop_DaySupply.h"

#include <ranges>
#include <utility>

#include "data/GameDataManager.h"
#include "data/StringReader.h"
#include "data/resources/Reward.h"
#include "data/rows/ItemsRows.h"
#include "engine/core/time/Timers.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Picture.h"
#include "engine/ui/graphics/Text.h"
#include "player/PlayerData.h"
#include "session/TimeComponent.h"
#include "shop/store/DepositactiveData.h"
#include "shop/store/StorePurchase.h"
#include "shop/store/StoreRequests.h"
#include "shop/store/StoreRewards.h"
#include "ui/look/IconManager.h"

COMPONENT(IngameshopDaySupplyItem);
COMPONENT(UIIngameshop_DaySupply);

using Status = eIngameShopRewardStatus;

static DepositactiveData& Supplies() {
    return PlayerData::Of<DepositactiveData>();
}

// One pack

void IngameshopDaySupplyItem::Bind(Binder& bind) {
    BIND_FIELDS(bind, SupplyIcon, NextGetTimeObj, NextGetTimeText, SupplyTitle, RewardText, Content,
                BuyBtnObj, GetBtnObj, BtnText, TimeInfo);
    BIND_HANDLERS(bind, BtnClick_BuyDaySupply, BtnClick_GetDaySupplyReward);
}

// The key and end time are kept before the last two calls, because changeStatusAndUpdateUI finds
// the price by the key and updateCountTimeProcess compares the clock with the end time. That last
// call also corrects a status that has gone stale since the pack was stored.
void IngameshopDaySupplyItem::UpdateDaySupplyItem(const DaySupplyData& pack) {
    constexpr std::int32_t diamonds = 1811228;
    const PaymentItem& entry = pack.PaymentInfo;
    _keepPKey = entry.InagmeShopItemPKey;
    _resetTime = entry.ResetTime;
    IconManager::GetRawImageIcon(SupplyIcon, entry.IconName);
    SupplyTitle->SetText(entry.PaymentName);
    RewardText->SetText(StringReader::GetString(diamonds, entry.GetCash));
    Content->SetText(entry.Description);
    changeStatusAndUpdateUI(pack.RewardStatus);
    updateCountTimeProcess();
}

// Sets the item alone and leaves the store data as it is. The buy button also stays visible under
// AlreadyGot, but cannot be pressed then.
void IngameshopDaySupplyItem::changeStatusAndUpdateUI(Status status) {
    constexpr std::int32_t forDays = 1811304, take = 1810815, taken = 1811260, secondsOfDay = 86400;
    _nowStatus = status;
    BuyBtnObj->object->SetActive(status != Status::CanGet);
    BuyBtnObj->SetUsable(status == Status::CanBuy);
    GetBtnObj->SetActive(status == Status::CanGet);
    NextGetTimeObj->SetActive(status == Status::AlreadyGot);
    if (status == Status::CanGet) BtnText->SetText(StringReader::GetString(take));
    if (status == Status::AlreadyGot) BtnText->SetText(StringReader::GetString(taken));
    if (status != Status::CanBuy) return;
    if (const auto* pack = Supplies().GetDaySupplyDataByPKey(_keepPKey))
        BtnText->SetText(pack->PaymentInfo.Price);
    // In the table ResetTime is a length in seconds, unlike the end time kept in the item, which
    // is a moment in milliseconds. A row with 2592000 gives 2592000 / 86400 = 30 days, and the
    // division drops any part of a day.
    const auto row = GameDataManager::GetData<IngameshopList>(_keepPKey, Key::Full, false);
    TimeInfo->SetText(row ? StringReader::GetString(forDays, row->ResetTime / secondsOfDay) : "");
}

void IngameshopDaySupplyItem::Shown() {
    CallEvery({WhileShown(), [this] { updateCountTimeProcess(); }}, 0.5f);
}

void IngameshopDaySupplyItem::updateCountTimeProcess() {
    constexpr std::int32_t next = 1811281, runsFor = 1811261;
    const auto* pack = Supplies().GetDaySupplyDataByPKey(_keepPKey);
    if (!pack) return;
    // Comparing first keeps the half-second timer from writing the same status to the store data
    // and redrawing the item at every tick.
    const auto change = [this](Status status) {
        if (_nowStatus == status) return;
        Supplies().UpdateDaySupplyItemStatus(_keepPKey, status);
        changeStatusAndUpdateUI(status);
    };
    const std::uint64_t now = TimeComponent::GetServerTime();
    // The end of the whole pack outranks the daily wait, so it is tested first and leaves at once.
    // A reward not taken by then gives way to the buy button, from the very millisecond of
    // _resetTime on.
    if (now >= _resetTime) return change(Status::CanBuy);
    // With NextTime at 5000, a tick at 4999 still shows the countdown and one at 5000 turns the
    // item to CanGet.
    if (_nowStatus == Status::AlreadyGot) {
        if (now < pack->NextTime)
            NextGetTimeText->SetText(TextWithTimeLeft(next, pack->NextTime));
        else
            change(Status::CanGet);
    }
    // Reads the status again after a possible change above. Under CanBuy the text is left alone,
    // since changeStatusAndUpdateUI has put the length in days there.
    if (_nowStatus != Status::CanBuy) TimeInfo->SetText(TextWithTimeLeft(runsFor, _resetTime));
}

void IngameshopDaySupplyItem::BtnClick_BuyDaySupply() {
    StorePurchase::Buy(_keepPKey);
}
void IngameshopDaySupplyItem::BtnClick_GetDaySupplyReward() {
    ZORProtocol::Request_Q_GetIngameshopReward(_keepPKey);
}

void IngameshopDaySupplyItem::ShowFlyObjectInChild(bool isAfterPurchase) {
    const auto row = GameDataManager::GetData<IngameshopList>(_keepPKey, Key::Full);
    if (!row) return;
    if (isAfterPurchase)
        return FlyFrom(*BuyBtnObj->object,
                       {{Reward::DIAMOND_ITEM_PKEY, static_cast<std::uint16_t>(row->GetCash)}});
    // Puts the item into the waiting state without asking the store data for its status. The call
    // after it fills in the countdown at once instead of at the next tick, and may turn the item
    // to CanGet if NextTime has already passed.
    changeStatusAndUpdateUI(Status::AlreadyGot);
    updateCountTimeProcess();
    FlyRewardsFrom(*GetBtnObj, row->RewardNumber);
}

// The page

void UIIngameshop_DaySupply::Bind(Binder& bind) {
    BIND_FIELDS(bind, PropagandaTitle, Content, DaySupplyScroll, DefaultDaySupplyItemObj);
}

void UIIngameshop_DaySupply::UpdateDaySupply() {
    if (const auto* page = Supplies().GetInGameShopInfo(eInGameShopType::DaySupply, 0)) {
        PropagandaTitle->SetText(page->ShopTitle);
        Content->SetText(page->PropagandaTextMain);
    }
    // The list is set up on the first call only; later calls just show the indexes again.
    if (!std::exchange(_isInited, true))
        DaySupplyScroll.SetUp(this, DefaultDaySupplyItemObj, &UIIngameshop_DaySupply::ShowPack);
    const auto all = std::views::iota(0, Supplies().GetDaySupplyCount());
    DaySupplyScroll.Show({all.begin(), all.end()});
}

// An index that no longer has a pack leaves the item as it was.
void UIIngameshop_DaySupply::ShowPack(IngameshopDaySupplyItem& item, const int& index) {
    if (const auto* pack = Supplies().GetDaySupplyData(index)) item.UpdateDaySupplyItem(*pack);
}

// Stops at the first item with that key. If none of the items has it, nothing flies.
void UIIngameshop_DaySupply::ShowFlyObject(std::int32_t ingameShopListPKey, bool isAfterPurchase) const {
    for (auto* item : object->GetAllBelow<IngameshopDaySupplyItem>())
        if (item->GetIngameshopListPKey() == ingameShopListPKey)
            return item->ShowFlyObjectInChild(isAfterPurchase);
}
