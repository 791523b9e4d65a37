/*
 * Runs the store's window: a list of tabs, and one look shown for the chosen kind of page. `Open`
 * notes the wanted page and builds the tabs; while a page is chosen, `OnInitIngameshopUI` only
 * fills it again. `_nowPageIndex` tells the two cases apart, with -1 for tabs still to be built. A
 * change of page arrives as `OnChangeInGameShopPage`, and `OpenSubUI` switches the looks. Once
 * something is paid for or taken, the handlers pass the news to the page concerned, which lets the
 * goods fly.
 */
#include "shop/store/UIIngameshop.h"

#include <algorithm>

#include "data/GameDataManager.h"
#include "data/rows/ItemsRows.h"
#include "engine/core/Log.h"
#include "engine/ui/Interface.h"
#include "engine/ui/UIRect.h"
#include "engine/ui/controls/ScrollView.h"
#include "engine/ui/controls/Toggle.h"
#include "events/ServiceEvents.h"
#include "events/ShopEvents.h"
#include "player/PlayerData.h"
#include "shop/store/DepositactiveData.h"
#include "shop/store/IngameshopPageItem.h"
#include "shop/store/pages/UIIngameshop_AccuPayment.h"
#include "shop/store/pages/UIIngameshop_BuyCurrency.h"
#include "shop/store/pages/UIIngameshop_CycleGiftPack.h"
#include "shop/store/pages/UIIngameshop_DaySupply.h"
#include "shop/store/pages/UIIngameshop_FirstBuy.h"
#include "shop/store/pages/UIIngameshop_GiftPack.h"
#include "shop/store/pages/UIIngameshop_GrowthFund.h"
#include "shop/store/pages/UIIngameshop_MainGiftPack.h"
#include "ui/look/ClearList.h"
#include "ui/widgets/UIShopPlayerCurrencyValueItem.h"

COMPONENT(UIIngameshop);

using enum eInGameShopType;

static DepositactiveData& Store() {
    return PlayerData::Of<DepositactiveData>();
}

void UIIngameshop::Bind(Binder& bind) {
    UIBase::Bind(bind);
    BIND_FIELDS(bind, CurrencyList, PageScrollRect, PageDefaultItem, FirstBuyUI, GiftPackUI, BuyCurrencyUI,
                MainGiftPackUI, DaySupplyUI, GrowthFundUI, AccuPaymentUI, CycleGiftPackUI);
    BIND_HANDLERS(bind, BtnClick_OpenProblemReport);
}

void UIIngameshop::Init() {
    GiftPackUI->InitGiftPack();
    // The layout has to give at least two entries, coins first.
    CurrencyList[0]->setData(Protocol::eCurrencyType::Coin);
    CurrencyList[1]->setData(Protocol::eCurrencyType::Cash);
}

void UIIngameshop::RegisterEvent() {
    // These two handlers take no argument, so the event must be named; for the others it follows
    // from the parameter.
    Listen<OnInitIngameshopUI>(&UIIngameshop::HandleInitIngameshopUI);
    Listen<OnGotFirstBuyReward>(&UIIngameshop::HandleGotFirstBuyReward);
    Listen(&UIIngameshop::HandleChangeInGameShopPage);
    Listen(&UIIngameshop::HandlePaymentSuccess);
    Listen(&UIIngameshop::HandleIngameshopRewardSuccess);
}

bool UIIngameshop::Show(bool show, const Opening& open) {
    // Showing without an opening is refused before the base class does anything; hiding needs
    // none.
    if (show && !open) return false;
    return UIBase::Show(show, open);
}

void UIIngameshop::Open(eInGameShopType type, std::int32_t ingameShopInfoPKey) {
    // Has to be reset before `initIngameshopUI`: with an index left from the last opening, the
    // tabs wouldn't be built for the new page.
    _nowPageIndex = -1;
    _nowShopUIType = type;
    _nowIngameShopInfoPKey = ingameShopInfoPKey;
    initIngameshopUI();
}

// Pages

/// After each answer: a page that is shown stays, with its new goods.
void UIIngameshop::initIngameshopUI() {
    if (_nowPageIndex != -1) return OpenSubUI(_nowShopUIType, false);
    if (_nowShopUIType == None) {
        _nowShopUIType = Store().GetFirstShowIngameType();
    } else if (const auto row =
                   GameDataManager::GetData<IngameshopInfo>(_nowIngameShopInfoPKey, Key::Full, false);
               row && eInGameShopType{row->ShopIndex} != _nowShopUIType) {
        Log::Error("error IngameshopInfo PKEY : {}  Use Shop Type is Wrong!!", _nowIngameShopInfoPKey);
        // The key is of a page of another kind. The kind wins, and the window opens as if `Open`
        // had been called with key 0.
        _nowIngameShopInfoPKey = 0;
    }
    initShopPageToggle(_nowShopUIType, _nowIngameShopInfoPKey);
}

/// The page opens also when it has no tab.
void UIIngameshop::initShopPageToggle(eInGameShopType type, std::int32_t ingameShopInfoPKey) {
    Object& list = *PageDefaultItem->object->Parent();
    ClearList(list, {PageDefaultItem->object});
    _pageList.clear();
    const int chosen = Store().GetShopInfoIndex(type, ingameShopInfoPKey);
    // A page without a tab gives a negative `chosen`. Index 0 still marks the tabs as built, so
    // the next answer doesn't build them again.
    _nowPageIndex = std::max(chosen, 0);
    for (const InGameShopInfo& page : Store().GetAllShopInfo()) {
        // Compared before the new tab is added, so the size is this page's index: for `chosen` 2
        // it is the third page, when the list holds two.
        const bool isChosen = std::ssize(_pageList) == chosen;
        _pageList.push_back(PageDefaultItem->object->Clone(&list)->Get<IngameshopPageItem>());
        _pageList.back()->UpdatePageInfo(page, isChosen);
        // Key 0 becomes the key of the page really chosen. `OpenSubUI` reads the field, so this
        // has to happen before it.
        if (isChosen) _nowIngameShopInfoPKey = page.ShopPKey;
    }
    ScrollToTab(_nowPageIndex);
    OpenSubUI(type, true);
}

/// From the top, as far as it takes to see the tab.
void UIIngameshop::ScrollToTab(int index) {
    Interface::LayoutNow(*object);  // the list has its size from here on
    const float all = PageScrollRect->Content()->Size().y;
    const float hidden = all - PageScrollRect->object->Rect()->Size().y;
    // What lies under the tab's lower edge, for tabs of equal height. Take ten tabs in a height of
    // 1000 with 400 visible, so 600 hidden: index 7 has 200 below it, which gives a place of 0.33,
    // with the tab at the lower edge. Index 2 has 700 below it, more than is hidden, so the list
    // stays at the top, 1. A list that fits has nothing hidden and takes 1 too, without a division
    // by 0.
    const float below = all * (1 - static_cast<float>(index + 1) / static_cast<float>(_pageList.size()));
    PageScrollRect->SetPlace({0, below < hidden ? below / hidden : 1});
}

int UIIngameshop::FindTab(eInGameShopType type, std::int32_t ingameShopInfoPKey) const {
    // Key 0 fits each page of the kind, so its first tab is taken; -1 if there is none.
    const auto found = std::ranges::find_if(_pageList, [=](const Ref<IngameshopPageItem>& tab) {
        return tab->GetKeepType() == type &&
               (ingameShopInfoPKey == 0 || tab->GetKeepShopPKey() == ingameShopInfoPKey);
    });
    return found == _pageList.end() ? -1 : static_cast<int>(found - _pageList.begin());
}

void UIIngameshop::HandleChangeInGameShopPage(const OnChangeInGameShopPage& change) {
    // With `ToggleUpdate` the tab is looked up by kind alone, brought into view and switched on.
    // This branch itself neither changes the fields of the chosen page nor opens one; that is done
    // below, for an event without the flag.
    if (change.ToggleUpdate) {
        const int tab = FindTab(change.ShopType, 0);
        if (tab < 0) return;
        ScrollToTab(tab);
        return _pageList[tab]->PageToggle->SetValue(true);
    }
    _nowPageIndex = FindTab(change.ShopType, change.ShopInfoPKey);
    if (_nowPageIndex < 0) return;
    // Compared before the fields are overwritten, so an event for the page already open doesn't
    // fill it a second time.
    const bool isSame = change.ShopInfoPKey == _nowIngameShopInfoPKey && change.ShopType == _nowShopUIType;
    _nowShopUIType = change.ShopType;
    _nowIngameShopInfoPKey = change.ShopInfoPKey;
    if (!isSame) OpenSubUI(change.ShopType, true);
}

/// Kinds that belong to another page, or to the window of VIP, show nothing.
void UIIngameshop::OpenSubUI(eInGameShopType type, bool needInit) {
    // Switches a look on or off and hands the answer back, so only the page that is shown gets
    // filled. Each line below has to run, or the look of the previous page would stay visible.
    const auto show = [](const auto& page, bool isShown) {
        page->object->SetActive(isShown);
        return isShown;
    };
    if (show(FirstBuyUI, type == FirstBuy)) FirstBuyUI->UpdateFirstBuyUI();
    if (show(GiftPackUI, type == GiftPack)) GiftPackUI->ShowGiftPack(needInit);
    if (show(BuyCurrencyUI, type == BuyCash || type == BuyCoin)) BuyCurrencyUI->UpdateBuyCurrencyUI(type);
    if (show(MainGiftPackUI, type == MainGiftPack || type == TriggerPack))
        MainGiftPackUI->SetSinglePackUIData(_nowIngameShopInfoPKey, type);
    if (show(DaySupplyUI, type == DaySupply)) DaySupplyUI->UpdateDaySupply();
    if (show(GrowthFundUI, type == GrowthFund)) GrowthFundUI->UpdateGrowthFund();
    if (show(AccuPaymentUI, type == AccuPayment)) AccuPaymentUI->UpdateAccuPayment();
    if (show(CycleGiftPackUI, type == CycleGiftPack))
        CycleGiftPackUI->UpdateCycleGiftPack(_nowIngameShopInfoPKey);
}

// What the player gets

void UIIngameshop::HandleGotFirstBuyReward() {
    FirstBuyUI->GotRewardShowFlyObject();
}

void UIIngameshop::HandlePaymentSuccess(const OnPaymentSuccess& paid) {
    const std::int32_t key = paid.IngameshopPKey;
    const auto row = GameDataManager::GetData<IngameshopList>(key, Key::Full);
    // Goods fly only on the page that is open; a payment for another kind ends here.
    if (!row || eInGameShopType{row->InGameShopType} != _nowShopUIType) return;
    switch (_nowShopUIType) {
        case BuyCash:
        case BuyCoin:
            return BuyCurrencyUI->ShowFlyObject(key);
        case MainGiftPack:
            return MainGiftPackUI->ShowFlyObject();
        case CycleGiftPack:
            return CycleGiftPackUI->ShowFlyObject(key);
        case GiftPack:
            return GiftPackUI->ShowFlyObject(key);
        case DaySupply:
            // `true` marks a payment; a reward taken on the same page comes with `false` below.
            return DaySupplyUI->ShowFlyObject(key, true);
        case TriggerPack:
            MainGiftPackUI->ShowFlyObject();
            // The store gets the key of the page, from the row, and not the key that was paid for.
            return Store().BuyTriggerPackSuccess(row->InGameShopInfopkey);
        default:
            return;
    }
}

void UIIngameshop::HandleIngameshopRewardSuccess(const OnIngameshopRewardSuccess& taken) {
    const std::int32_t key = taken.IngameshopPKey;
    const auto row = GameDataManager::GetData<IngameshopList>(key, Key::Full);
    if (!row) return;
    const eInGameShopType type{row->InGameShopType};
    // `CycleFree` has no look of its own in `OpenSubUI`; its goods belong to the page of
    // `CycleGiftPack`. So this has to come before the kinds are compared.
    if (type == CycleFree && _nowShopUIType == CycleGiftPack) CycleGiftPackUI->ShowFlyObjectForFree(key);
    if (type != _nowShopUIType) return;
    if (type == AccuPayment) AccuPaymentUI->ShowFlyObject(key);
    if (type == GrowthFund) GrowthFundUI->ShowFlyObject(key);
    if (type == DaySupply) DaySupplyUI->ShowFlyObject(key, false);
}

void UIIngameshop::BtnClick_OpenProblemReport() {
    ZOREvent::Raise(RequestTicket{TicketType::PAYMENT_TICKET});
}
