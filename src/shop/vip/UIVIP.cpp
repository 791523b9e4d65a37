/*
 * Shows the player's VIP standing and sends off what they take or buy there. The standing is read
 * from PlayerVip; changes to it reach the window as events that lead to forceUpdateUI, and
 * RefreshVipMain then redraws the points, the page of one level and the effects, in that order.
 * nowShowVip picks the page, which infoBase draws and whose taps come back as DailyFreeGift and
 * BuyGiftPack. Those two remember what was asked for until an event says that it has come, and the
 * reward then flies from the page's box.
 */
#include "shop/vip/UIVIP.h"

#include <algorithm>
#include <utility>

#include "buying/BuyItemUtility.h"
#include "data/GameDataManager.h"
#include "data/StringReader.h"
#include "data/resources/ItemPrices.h"
#include "data/rows/ItemsRows.h"
#include "engine/core/time/Timers.h"
#include "engine/motion/Animator.h"
#include "engine/ui/controls/Slider.h"
#include "engine/ui/graphics/Text.h"
#include "events/PlayerEvents.h"
#include "events/SessionEvents.h"
#include "events/ShopEvents.h"
#include "player/PlayerData.h"
#include "shop/store/StorePurchase.h"
#include "shop/store/StoreRewards.h"
#include "shop/vip/PlayerVip.h"
#include "shop/vip/VipInfo.h"
#include "shop/vip/VipRequests.h"
#include "ui/UIManager.h"
#include "ui/confirm/UIConfirmBox.h"
#include "ui/confirm/UIConfirmBoxPage.h"
#include "ui/dialog/UIPromptMessage.h"
#include "ui/look/AutoRawImage.h"
#include "ui/widgets/UIGray.h"

COMPONENT(UIVIP);
COMPONENT(VipPointItem);

static const PlayerVip& Vip() {
    return PlayerData::Of<PlayerVip>();
}

/// 0 below the highest level, else what the player reads there.
static std::int32_t WhyNoMorePoints() {
    constexpr std::int32_t highestReached = 1811331;
    return Vip().CheckVipCanAddPoint() ? 0 : highestReached;
}

// Something that brings points

void VipPointItem::Bind(Binder& bind) {
    BIND_FIELDS(bind, icon, ItemName, ItemDes, Sell);
    BIND_HANDLERS(bind, Click_Buy);
}

// An item that can't be found leaves the entry and its pkey as they were. A missing price isn't an
// error: the label is then empty.
void VipPointItem::Show(std::int32_t shopListPKey) {
    const auto goods = GameDataManager::GetData<ShopList>(shopListPKey, Key::Full);
    const auto item = GameDataManager::GetLinked<Itemlist>(goods, &ShopList::ItemId);
    if (!item) return;
    const auto price = GameDataManager::GetData<ItemPrice>(item->ItemBuyPriceId, Key::Full, false);
    pkey = goods->Pkey;
    icon->Reload(item->ItemIcon._String());
    ItemName->SetText(StringReader::GetString(item->ItemName));
    ItemDes->SetText(StringReader::GetString(item->ItemDesc));
    Sell->SetText(price ? std::to_string(price->ItemCashBuyPrice) : "");
}

void VipPointItem::Click_Buy() {
    if (auto* window = UIManager::GetUI<UIVIP>()) window->BuyVipPoint(pkey);
}

// The window

void UIVIP::Bind(Binder& bind) {
    UIBase::Bind(bind);
    BIND_FIELDS(bind, VipLV, vipLvObj, VipPointToday, VipLoginDays, VipPointToday2, VipLoginDays2,
                VipPointTomorrow, VipExpSlider, VipExp, VipExpFx, BuyVipObj, FreePointImgFX, FreePointCD,
                FreePointmg, FreePointCDText, LeftPageBtn, RightPageBtn, infoBase, VipBuyPanel,
                VipDailyGetPanel, VipPointItem);
    BIND_HANDLERS(bind, click_Left, click_Right, click_FreeGift, click_BuyVipPoint, click_CloseBuyVipPoint,
                  click_CloseGetVipPoint);
}

// Goods are kept under the same lookups that Show makes, so a row whose item is missing gets no
// entry at all instead of a blank one.
void UIVIP::Init() {
    std::vector<std::int32_t> sold;
    GameDataManager::LoopTable<VipShop>([&](const VipShop& row) {
        const auto goods = GameDataManager::GetData<ShopList>(row.ItemId, Key::Full);
        if (GameDataManager::GetLinked<Itemlist>(goods, &ShopList::ItemId)) sold.push_back(goods->Pkey);
    });
    // The member VipPointItem hides the class of that name in here, hence the leading colons.
    VipPointItem.fill(sold, [](::VipPointItem& item, std::int32_t goods) { item.Show(goods); });
}

void UIVIP::RegisterEvent() {
    ZOREvent::Register<OnVipChanged, OnBuffsChanged>(WhileShown(), [this] { forceUpdateUI(true); });
    // The bars are redrawn first, so that the effect plays over the new points.
    ZOREvent::Register<OnVipPointChanged>(WhileShown(), [this] {
        forceUpdateUI(true);
        ShowExpAddFx();
    });
    // The streak and its points are the server's to count, so a new day asks for them instead of
    // redrawing what is held.
    ZOREvent::Register<OnNewDay>(WhileShown(), [] { PlayerVip::VipInfoUpdate(); });
    Listen<OnVipPointsOfDay>(&UIVIP::ShowGetTodayPoint);
    Listen<OnVipDailyReward>(&UIVIP::ShowFreeGiftFly);
    Listen<OnVipPackBought>(&UIVIP::ShowBuyGiftFly);
    // The page must be chosen before RefreshVipMain, which draws whichever level nowShowVip names.
    nowShowVip = Vip().VIP();
    RefreshVipMain();
    ShowPanels(false, false);
    CallEvery({WhileShown(), [this] { CountDown(); }}, 0.5f);
}

// With false the player stays on the page they have turned to; VipInfo::CountDown relies on that.
void UIVIP::forceUpdateUI(bool showNowVip) {
    if (showNowVip) nowShowVip = Vip().VIP();
    RefreshVipMain();
}

/// The points that a day of the login streak brings; the last number holds for all longer ones.
static std::int32_t PointsOf(std::uint32_t day) {
    const auto points = GameDataManager::GetVariableIntegerArray(17);
    if (!points || points->empty()) return 0;
    // Day 0 counts as day 1, and raising it before the subtraction keeps the unsigned number from
    // wrapping. With three numbers in the list, days 0 and 1 read index 0, day 3 reads index 2,
    // and so does day 9.
    return (*points)[std::min<std::size_t>(std::max(day, 1u) - 1, points->size() - 1)];
}

void UIVIP::RefreshVipMain() {
    constexpr std::int32_t daysInARow = 1811322, pointsToday = 1811323;
    const std::uint32_t days = Vip().VipInfo().contLoginDay;
    for (const auto& text : VipLV)
        text->SetText(std::to_string(Vip().VIP()));
    VipPointToday->SetText(StringReader::GetString(pointsToday, PointsOf(days)));
    VipLoginDays->SetText(StringReader::GetString(daysInARow, days));
    VipPointToday2->SetText(std::to_string(PointsOf(days)));
    VipLoginDays2->SetText(std::to_string(days));
    // A streak of 0 is taken as 1 here too, so tomorrow is day 2; after a streak of 3 it is day 4.
    VipPointTomorrow->SetText(std::to_string(PointsOf(std::max(days, 1u) + 1)));
    RefreshPoints();
    RefreshVipInfo();
    // Last, because the page's effects depend on its row and on the boxes that RefreshVipInfo has
    // just shown or hidden.
    UpdateFX();
}

void UIVIP::RefreshPoints() {
    constexpr std::int32_t pointsOfLevel = 1061006, highest = 1800039;
    const std::uint32_t points = Vip().VipInfo().vipPoint;
    const bool canAdd = Vip().CheckVipCanAddPoint();
    const VipList* level = Vip().FindLevel(Vip().VIP());
    // Stays 0 at the highest level or without a row for the level. The bar is then full and
    // nothing is divided by 0. Otherwise 150 points of 600 give 0.25, and 700 of 600 are cut to 1.
    const std::int32_t needed = canAdd && level ? level->VipExp : 0;
    const float share = needed > 0 ? static_cast<float>(points) / static_cast<float>(needed) : 1;
    for (const auto& slider : VipExpSlider)
        slider->SetValue(std::min(share, 1.0f));
    for (const auto& text : VipExp)
        text->SetText(canAdd ? StringReader::GetString(pointsOfLevel, points, needed)
                             : StringReader::GetString(highest));
    BuyVipObj->SetActive(canAdd);

    // One of three states: at the highest level there is neither gift nor countdown, below it the
    // points can either be taken or are waited for.
    const bool canTake = canAdd && Vip().CanRewardVipPoint();
    isDailyPointUpdating = canAdd && !canTake;
    UIGray::SetUIGray(FreePointmg, true, !canTake);
    FreePointCD->SetActive(isDailyPointUpdating);
    // Fills in the time at once instead of leaving an old text until the next tick.
    CountDown();
}

// Runs on the timer and from RefreshPoints. When the wait is over it asks the server anew and
// redraws. That redraw comes back here through RefreshPoints, but with points to take the flag is
// false and the first line ends it.
void UIVIP::CountDown() {
    if (!isDailyPointUpdating) return;
    FreePointCDText->SetText(TimeLeft(Vip().VipInfo().canRewardVipPointTime * 1000));
    if (!Vip().CanRewardVipPoint()) return;
    isDailyPointUpdating = false;
    PlayerVip::VipInfoUpdate();
    RefreshVipMain();
}

// Turning stops at 0 and at maxVip, where the arrow on that side is hidden. A level without a row
// leaves the page's contents unchanged.
void UIVIP::RefreshVipInfo() {
    LeftPageBtn->SetActive(nowShowVip != 0);
    RightPageBtn->SetActive(nowShowVip < Vip().maxVip);
    if (const VipList* level = Vip().FindLevel(nowShowVip)) infoBase->Setup(level->Pkey);
}

// Reads whether the panels are shown, so it has to run after they are switched.
void UIVIP::UpdateFX() {
    const bool isPanelOpen = VipBuyPanel->IsShownItself() || VipDailyGetPanel->IsShownItself();
    FreePointImgFX->SetActive(!isPanelOpen && Vip().CheckVipCanAddPoint() && Vip().CanRewardVipPoint());
    infoBase->UpdateFX(isPanelOpen);
}

void UIVIP::click_Left() {
    // nowShowVip is unsigned: going below 0 would wrap to a huge level.
    if (nowShowVip > 0) --nowShowVip;
    RefreshVipInfo();
    UpdateFX();
}
void UIVIP::click_Right() {
    if (nowShowVip < Vip().maxVip) ++nowShowVip;
    RefreshVipInfo();
    UpdateFX();
}

// The two panels that lie over it

void UIVIP::ShowPanels(bool buysPoints, bool showsToday) {
    constexpr Color bright{1, 1, 1, 1}, dim{115 / 255.f, 115 / 255.f, 115 / 255.f, 100 / 255.f};
    VipBuyPanel->SetActive(buysPoints);
    VipDailyGetPanel->SetActive(showsToday);
    vipLvObj->SetActive(!buysPoints);
    // The first of VipLV is the window's own number, which is dimmed behind the panel of today's
    // points; the list must not be empty.
    VipLV.front()->SetColor(showsToday ? dim : bright);
    UpdateFX();
}

void UIVIP::click_BuyVipPoint() {
    if (!UIPromptMessage::Refuse(WhyNoMorePoints())) ShowPanels(true, false);
}
void UIVIP::click_CloseBuyVipPoint() {
    ShowPanels(false, false);
}
void UIVIP::click_CloseGetVipPoint() {
    ShowPanels(false, false);
}
// VIP_N_Information raises the event before it stores the new standing, so the panel opens first
// and its numbers are filled in by the next RefreshVipMain.
void UIVIP::ShowGetTodayPoint() {
    ShowPanels(false, true);
}

// What the player takes and buys

void UIVIP::click_FreeGift() {
    // The highest level is answered with a message, while a tap before the time is up does
    // nothing.
    if (!UIPromptMessage::Refuse(WhyNoMorePoints()) && Vip().CanRewardVipPoint())
        ZORProtocol::Vip_Q_RewardVipPoint();
}

void UIVIP::DailyFreeGift(std::int32_t rewardID) {
    // The answer to the request carries no reward, so ShowFreeGiftFly takes it from here.
    _tempDailyFreeRewardID = rewardID;
    if (Vip().CanRewardDaily()) ZORProtocol::Vip_Q_RewardDaily();
}

void UIVIP::BuyGiftPack(std::int32_t ingameShopListPKey) {
    const auto pack = GameDataManager::GetData<IngameshopList>(ingameShopListPKey, Key::Full, false);
    if (!pack) return;
    // Kept before the purchase starts, for OnVipPackBought doesn't say which pack it was.
    _tempInGameShopPkey = ingameShopListPKey;
    StorePurchase::Buy(ingameShopListPKey, pack->NeedVipLevel);
}

void UIVIP::BuyVipPoint(std::int32_t pkey) {
    constexpr std::int32_t title = 1811332, question = 1811333;
    if (UIPromptMessage::Refuse(WhyNoMorePoints())) return;
    const auto goods = GameDataManager::GetData<ShopList>(pkey, Key::Full);
    // Checked before the cast below, so that a number outside the range from 0 to WhiteGem never
    // becomes a currency.
    if (!goods || goods->MoneyType < 0 ||
        goods->MoneyType > static_cast<std::int32_t>(Protocol::eCurrencyType::WhiteGem))
        return;
    const auto currency = static_cast<Protocol::eCurrencyType>(goods->MoneyType);
    const std::int32_t price = BuyItemUtility::GetItemBuyPrice(goods->ItemId, currency);
    // Takes the key by value, since it runs after this method has returned. One piece is bought
    // for each confirmation.
    const auto buy = [pkey](UIConfirmBoxPage& page) {
        BuyItemUtility::CheckAndDirectBuyItem(true, pkey, 1, false, {});
        page.closePage();
    };
    UIConfirmBox::Show_CheckBuyItemsByDiamond(
        title, question, {ConfirmBoxUI::IconItemData::Create_Item(goods->ItemId, "")},
        static_cast<std::uint32_t>(std::max(price, 0)), true, {this, buy});
}

// It has come

void UIVIP::ShowFreeGiftFly() {
    // Emptied as it is read: a second event finds 0 and lets nothing fly.
    if (const std::int32_t reward = std::exchange(_tempDailyFreeRewardID, 0))
        FlyRewardsFrom(*infoBase->VipRankFreeGiftGroup, reward, false);
}

// The pack flies from a box that is hidden once the pack counts as bought, so this must run before
// the page is redrawn.
void UIVIP::ShowBuyGiftFly() {
    const auto pack =
        GameDataManager::GetData<IngameshopList>(std::exchange(_tempInGameShopPkey, 0), Key::Full, false);
    if (pack) FlyRewardsFrom(*infoBase->VipRankBuyGiftGroup, pack->RewardNumber, false);
}

void UIVIP::ShowExpAddFx() {
    for (const auto& effect : VipExpFx)
        effect->Play("FX_UIVIP_EXP");
}
