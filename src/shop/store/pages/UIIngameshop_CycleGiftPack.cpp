/*
 * Shows up to three packs for sale beside a free one that comes back after a time.
 * `UpdateCycleGiftPack` keeps the page's key and the key of the free pack, then fills the packs
 * from `DepositactiveData`. While the page is shown, a timer refreshes the free pack's button and
 * countdown from the same store. A paid pack goes through `StorePurchase` and flies from its own
 * item; the free one is requested directly and flies from `FreeBtn`.
 */
#include "shop/store/pages/UIIngameshop_CycleGiftPack.h"

#include <span>

#include "data/GameDataManager.h"
#include "data/StringReader.h"
#include "data/rows/ItemsRows.h"
#include "engine/core/time/Timers.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Picture.h"
#include "engine/ui/graphics/Text.h"
#include "player/PlayerData.h"
#include "shop/store/DepositactiveData.h"
#include "shop/store/StorePurchase.h"
#include "shop/store/StoreRequests.h"
#include "shop/store/StoreRewards.h"
#include "ui/look/IconManager.h"

COMPONENT(IngameshopCycleGiftPackItem);
COMPONENT(UIIngameshop_CycleGiftPack);

// One pack

void IngameshopCycleGiftPackItem::Bind(Binder& bind) {
    BIND_FIELDS(bind, PackTitle, GetCashText, Content, BtnText, PackIcon, CyclePackBtn, Rewards);
    BIND_HANDLERS(bind, BtnClick_PackView, BtnClick_BuyCyclePack);
}

/// A picture of a closed parcel has a twin of an open one.
static std::string OpenIconOf(std::string icon) {
    constexpr std::string_view closed = "Close";
    // Replaces each "Close", going on from the place of the last one: "Box_Close_1" becomes
    // "Box_Open_1". A name without the word comes back unchanged.
    for (std::size_t at = 0; (at = icon.find(closed, at)) != std::string::npos;)
        icon.replace(at, closed.size(), "Open");
    return icon;
}

void IngameshopCycleGiftPackItem::UpdateCycleGiftPackItem(const PaymentItem& entry) {
    constexpr std::int32_t diamonds = 1811228;
    _keepData = entry;
    // With nothing left to buy, the parcel is drawn open and the button can't be used.
    const bool canBuy = entry.CanBuyNum > 0;
    PackTitle->SetText(entry.PaymentName);
    IconManager::GetRawImageIcon(PackIcon, canBuy ? entry.IconName : OpenIconOf(entry.IconName));
    GetCashText->SetText(StringReader::GetString(diamonds, entry.GetCash));
    Content->SetText(entry.Description);
    CyclePackBtn->SetUsable(canBuy);
    BtnText->SetText(entry.Price);
    // The player's choice outlasts an update, so a list of contents that was opened stays open. It
    // is filled below even while hidden, because `BtnClick_PackView` only switches it on or off.
    Rewards->object->SetActive(_isShowPack);
    Rewards->Show(entry.RewardPKey);
}

void IngameshopCycleGiftPackItem::BtnClick_PackView() {
    _isShowPack = !_isShowPack;
    Rewards->object->SetActive(_isShowPack);
}

void IngameshopCycleGiftPackItem::BtnClick_BuyCyclePack() {
    // Key 0 means there is no offer to buy.
    if (_keepData.InagmeShopItemPKey != 0)
        StorePurchase::Buy(_keepData.InagmeShopItemPKey, _keepData.NeedVIPLevel);
}

void IngameshopCycleGiftPackItem::ShowFlyObjectInChild() const {
    FlyFrom(*CyclePackBtn->object, _keepData.GetItemList());
}

// The page

void UIIngameshop_CycleGiftPack::Bind(Binder& bind) {
    BIND_FIELDS(bind, PropagandaTitle, Content, FreeNextTimeText, FreeBtn, DefaultCycleGiftPackItemObj);
    BIND_HANDLERS(bind, BtnClick_GetFreeReward);
}

void UIIngameshop_CycleGiftPack::UpdateCycleGiftPack(std::int32_t ingameShopInfoPKey) {
    constexpr std::size_t mostPacks = 3;
    const auto& store = PlayerData::Of<DepositactiveData>();
    // Has to be set before `updateFreeCycleCountTime`, which looks up the free pack by this field.
    _ingameShopInfoPKey = ingameShopInfoPKey;
    if (const auto* page = store.GetInGameShopInfo(eInGameShopType::CycleGiftPack, ingameShopInfoPKey)) {
        PropagandaTitle->SetText(page->PropagandaTextMain);
        Content->SetText(page->PropagandaTextSub);
    }
    const auto* free = store.GetFreeCycleGiftPack(ingameShopInfoPKey);
    // 0 when the page has no free pack; `updateFreeCycleCountTime` then makes the button unusable,
    // so this key isn't sent by a tap.
    _freeCycleListPKey = free ? free->IngameShopPKey : 0;
    updateFreeCycleCountTime();

    const auto* packs = store.GetGiftPackItems(eInGameShopType::CycleGiftPack, ingameShopInfoPKey);
    std::span<const PaymentItem> shown;
    // Only a view of the store's list, used up by the `fill` below. Five packs show the first
    // three, two show both, and no list leaves the view empty.
    if (packs) shown = std::span(*packs).first(std::min(packs->size(), mostPacks));
    DefaultCycleGiftPackItemObj.fill(shown, [](IngameshopCycleGiftPackItem& item, const PaymentItem& entry) {
        item.UpdateCycleGiftPackItem(entry);
    });
}

void UIIngameshop_CycleGiftPack::Shown() {
    // Twice a second, so the countdown keeps up with its seconds; bound to `WhileShown`.
    CallEvery({WhileShown(), [this] { updateFreeCycleCountTime(); }}, 0.5f);
}

void UIIngameshop_CycleGiftPack::updateFreeCycleCountTime() {
    constexpr std::int32_t next = 1811281;
    const auto& store = PlayerData::Of<DepositactiveData>();
    const auto* free = store.GetFreeCycleGiftPack(_ingameShopInfoPKey);
    // Here `NoGet` is the state in which the pack may be taken, unlike the presents of
    // `IngameshopAccuItem`, where `CanGet` is.
    FreeBtn->SetUsable(free && free->RewardStatus == eIngameShopRewardStatus::NoGet);
    const std::uint64_t nextTime = store.GetFreeCycleNextTime(_ingameShopInfoPKey);
    // 0 means there is no time to wait for, and the text is cleared. For a time already past,
    // `TimeLeft` stops at 0.
    FreeNextTimeText->SetText(nextTime != 0 ? TextWithTimeLeft(next, nextTime) : "");
}

void UIIngameshop_CycleGiftPack::BtnClick_GetFreeReward() {
    ZORProtocol::Request_Q_GetIngameshopReward(_freeCycleListPKey);
}

void UIIngameshop_CycleGiftPack::ShowFlyObjectForFree(std::int32_t ingameShopListPKey) {
    const auto row = GameDataManager::GetData<IngameshopList>(ingameShopListPKey, Key::Full);
    // The free pack of another page ends here, since its key isn't the one kept for this page.
    if (!row || ingameShopListPKey != _freeCycleListPKey) return;
    // Brings button and countdown up to date now instead of at the timer's next turn.
    updateFreeCycleCountTime();
    FlyRewardsFrom(*FreeBtn->object, row->RewardNumber);
}

void UIIngameshop_CycleGiftPack::ShowFlyObject(std::int32_t ingameShopListPKey) const {
    // Items are matched by the key of the entry they keep; without a match nothing flies.
    for (const auto* item : object->GetAllBelow<IngameshopCycleGiftPackItem>())
        if (item->GetKeepDataPKey() == ingameShopListPKey) return item->ShowFlyObjectInChild();
}
