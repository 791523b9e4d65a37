/*
 * Shows a single time-limited pack in the layout its table row asks for, or a notice when there is
 * none. The page hides all layouts, picks one and fills it. From then on the item keeps only the
 * shop type and page key, and looks the offer up in the store data whenever it counts down, sets
 * its button or buys. An offer that ends elsewhere is therefore noticed at the next tick.
 */
#include "shop/store/pages/UIIngameshop_MainGiftPack.h"

#include "data/GameDataManager.h"
#include "data/StringReader.h"
#include "data/rows/ItemsRows.h"
#include "engine/core/time/Timers.h"
#include "engine/math/Color.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Picture.h"
#include "engine/ui/graphics/Text.h"
#include "player/PlayerData.h"
#include "shop/store/DepositactiveData.h"
#include "shop/store/StorePurchase.h"
#include "shop/store/StoreRewards.h"
#include "ui/look/IconManager.h"

COMPONENT(IngameshopMainGiftPackItem);
COMPONENT(UIIngameshop_MainGiftPack);

// Other types give null, which the callers treat like an offer that is gone.
static const SingleGiftPackData* OfferOf(eInGameShopType type, std::int32_t page) {
    const auto& store = PlayerData::Of<DepositactiveData>();
    if (type == eInGameShopType::TriggerPack) return store.GetTriggerGiftPack(page);
    return type == eInGameShopType::MainGiftPack ? store.GetMainGiftPack(page) : nullptr;
}

// The pack

void IngameshopMainGiftPackItem::Bind(Binder& bind) {
    BIND_FIELDS(bind, PropagandaTitle, Content, Rewards, CountDownTimeText, BtnText, RemainBuyCountText,
                BuyMainGiftBtn);
    BIND_HANDLERS(bind, BtnClick_BuyPayment);
}

// Looked up on each use and not kept as a pointer, so the item never holds on to an offer that the
// store data has dropped.
const SingleGiftPackData* IngameshopMainGiftPackItem::Offer() const {
    return OfferOf(_keepShopType, _ingameShopInfoPKey);
}

void IngameshopMainGiftPackItem::UpdateChildItemInfo(eInGameShopType type, const InGameShopInfo& page,
                                                     const SingleGiftPackData& offer,
                                                     const IngameshopInfo& row) {
    constexpr std::int32_t left = 1811209;
    const PaymentItem& entry = offer.PackPaymentItem;
    // Both keys must be set before countDownTime and SetBuyBtnStatus, which find the offer through
    // them. Otherwise they would work on the pack shown before, or on none.
    _keepShopType = type;
    _ingameShopInfoPKey = page.ShopPKey;
    PropagandaTitle->SetText(page.PropagandaTextMain);
    const auto top = ParseColor(row.ColorCodes1._String()), bottom = ParseColor(row.ColorCodes2._String());
    // Both colours must parse; with one of them unreadable the title keeps the colours it has.
    if (top && bottom) PropagandaTitle->SetColors(*top, *bottom);
    Content->SetText(page.PropagandaTextSub);
    Rewards->Show(entry.RewardPKey, entry.GetCash);
    countDownTime();
    SetBuyBtnStatus();
    BtnText->SetText(entry.Price);
    RemainBuyCountText->SetText(StringReader::GetString(left, entry.CanBuyNum));
}

void IngameshopMainGiftPackItem::SetBuyBtnStatus() {
    const auto* offer = Offer();
    BuyMainGiftBtn->SetUsable(offer && offer->IsStart && !offer->IsEnd &&
                              offer->PackPaymentItem.CanBuyNum > 0);
}

void IngameshopMainGiftPackItem::Shown() {
    CallEvery({WhileShown(), [this] { countDownTime(); }}, 0.5f);
}

/// The main screen may have ended it already.
void IngameshopMainGiftPackItem::countDownTime() {
    constexpr std::int32_t endsIn = 1811208, over = 1811230;
    const auto* offer = Offer();
    // Before the start the countdown text is left as it is, and SetBuyBtnStatus keeps the button
    // off.
    if (!offer || !offer->IsStart) return;
    const bool isOver = offer->IsOver();
    CountDownTimeText->SetText(isOver ? StringReader::GetString(over)
                                      : TextWithTimeLeft(endsIn, offer->EndTimeSeconds));
    if (!isOver) return;
    // The store data is told first, because SetBuyBtnStatus reads the offer back from it. No flag
    // stops this after the first time, so it runs again at each tick while the item still finds a
    // started offer that is over; SetGiftPackTimeOver has to bear repeated calls.
    PlayerData::Of<DepositactiveData>().SetGiftPackTimeOver(_keepShopType, _ingameShopInfoPKey);
    SetBuyBtnStatus();
}

void IngameshopMainGiftPackItem::BtnClick_BuyPayment() {
    if (const auto* offer = Offer())
        StorePurchase::Buy(offer->PackPaymentItem.InagmeShopItemPKey, offer->PackPaymentItem.NeedVIPLevel);
}

void IngameshopMainGiftPackItem::ShowFlyObjectChild() const {
    if (const auto* offer = Offer()) FlyFrom(*BuyMainGiftBtn->object, offer->PackPaymentItem.GetItemList());
}

// The page

void UIIngameshop_MainGiftPack::Bind(Binder& bind) {
    BIND_FIELDS(bind, MainBGImg, NoGiftObj, GiftPackItems);
}

void UIIngameshop_MainGiftPack::SetSinglePackUIData(std::int32_t ingameShopInfoPKey, eInGameShopType type) {
    for (const auto& item : GiftPackItems)
        item->object->SetActive(false);
    const auto* offer = OfferOf(type, ingameShopInfoPKey);
    const auto row = GameDataManager::GetData<IngameshopInfo>(ingameShopInfoPKey, Key::Full, false);
    // The size of the list stands for no layout. With two items, a LayoutType of 1 picks the
    // second, while 2 falls outside and shows the notice just like a missing offer or row.
    _nowType = offer && row ? static_cast<std::size_t>(row->LayoutType) : GiftPackItems.size();
    const bool isThere = _nowType < GiftPackItems.size();
    IconManager::GetRawImageIcon(MainBGImg, isThere ? row->Background._String() : "");
    NoGiftObj->SetActive(!isThere);
    if (!isThere) return;
    // The page listed in the store data is preferred; one built from the table row stands in when
    // the offer is not listed there.
    const auto* listed = PlayerData::Of<DepositactiveData>().GetInGameShopInfo(type, ingameShopInfoPKey);
    InGameShopInfo page;
    page.UpdateGameShopInfo(*row);
    GiftPackItems[_nowType]->object->SetActive(true);
    GiftPackItems[_nowType]->UpdateChildItemInfo(type, listed ? *listed : page, *offer, *row);
}

void UIIngameshop_MainGiftPack::ShowFlyObject() const {
    // Before the first SetSinglePackUIData the index is 0, but that item's type is still None, so
    // it finds no offer and nothing flies.
    if (_nowType < GiftPackItems.size()) GiftPackItems[_nowType]->ShowFlyObjectChild();
}
