/*
 * Lists the shops as tabs and keeps which one is marked and which was before it. A tap goes from
 * the toggle through onClickTab to the window's switchTab, whose result decides which tab gets the
 * mark. Indices count in the sorted copy made by onShowPanel, so they fit shops() and not the
 * order of the list handed in. Cells are reused while scrolling and take their mark from
 * selectTabIndex when they are filled.
 */
#include "shop/window/UIShopPanel_Tab.h"

#include <algorithm>

#include "engine/ui/UIRect.h"
#include "engine/ui/controls/Toggle.h"
#include "shop/UIShopNew.h"
#include "ui/lists/InfiniteScrollBase.h"
#include "ui/look/AutoRawImage.h"

COMPONENT(UIShopPanel_Tab);
COMPONENT(UIShopView_Tab);

// A tab

void UIShopView_Tab::Bind(Binder& bind) {
    BIND_FIELDS(bind, _iconRawImage, _bgRawImage, _toggle);
    BIND_HANDLERS(bind, OnToggle);
}

void UIShopView_Tab::setData(int index, const NewShopInfo* shop) {
    tabIndex = shop ? index : -1;
    object->SetActive(shop);
    if (!shop) return;
    _iconRawImage->Reload(shop->ShopInfoData.ShopIcon._String());
    _bgRawImage->Reload(shop->ShopInfoData.ShopSelectIcon._String());
}

void UIShopView_Tab::setToggle(bool isOn) {
    // Quietly, because a normal change would end in OnToggle and open the shop as if it had been
    // tapped.
    _toggle->SetValueQuietly(isOn);
}

/// The tabs aren't a group: that keeps one of them on, while the chosen one may have been scrolled away.
void UIShopView_Tab::OnToggle(bool isOn) {
    // A tap on the marked tab switches its toggle off; that is undone here and the page stays.
    isOn ? _onClickFunc(tabIndex) : setToggle(true);
}

// All of them

void UIShopPanel_Tab::Bind(Binder& bind) {
    BIND_FIELDS(bind, _scrollShopInfo, _shopInfoDefault);
}

void UIShopPanel_Tab::initPanel(UIShopNew& window) {
    UIShopPanel_Abstract::initPanel(window);
    _scrollShopInfo->Initial({this, &UIShopPanel_Tab::OnShopInfoUpdate}, 0, _shopInfoDefault);
    for (const UIRect* cell : _scrollShopInfo->GetInstantateItems())
        ItemOf<UIShopView_Tab>(*cell->object).init({this, &UIShopPanel_Tab::onClickTab});
}

void UIShopPanel_Tab::onShowPanel(const std::vector<NewShopInfo>& shown) {
    if (shown.empty()) return;
    lastSelectTabIndex = selectTabIndex = -1;
    showingShopInfoDatas = shown;
    std::ranges::stable_sort(showingShopInfoDatas, {},
                             [](const NewShopInfo& shop) { return shop.ShopInfoData.ShopQueue; });
    _scrollShopInfo->SetContentSize(static_cast<int>(showingShopInfoDatas.size()));
    _scrollShopInfo->ResetToBegining();
}

void UIShopPanel_Tab::OnShopInfoUpdate(int index, Object& cell) {
    const bool isShop = index >= 0 && index < static_cast<int>(showingShopInfoDatas.size());
    auto& tab = ItemOf<UIShopView_Tab>(cell);
    tab.setData(index, isShop ? &showingShopInfoDatas[index] : nullptr);
    tab.setToggle(isShop && index == selectTabIndex);
}

void UIShopPanel_Tab::onClickTab(int tabIndex) {
    if (!shopUI) return;
    const bool isOpen = shopUI->switchTab(tabIndex);
    // The tapped toggle is already on, so when the window refuses, marking the old tab again
    // switches it off.
    setSelectTabByTabIndex(isOpen ? tabIndex : selectTabIndex);
}

void UIShopPanel_Tab::setSelectTabByTabIndex(int tabIndex) {
    if (tabIndex < 0 || tabIndex >= static_cast<int>(showingShopInfoDatas.size())) return;
    // Marking the same tab twice must not lose the one before: 0, 2, 2 leaves the last one at 0.
    if (tabIndex != selectTabIndex) lastSelectTabIndex = selectTabIndex;
    selectTabIndex = tabIndex;
    for (const UIRect* cell : _scrollShopInfo->GetInstantateItems()) {
        auto& tab = ItemOf<UIShopView_Tab>(*cell->object);
        tab.setToggle(tab.tabIndex == selectTabIndex);
    }
}

void UIShopPanel_Tab::setSelectTabByShopInfoPKey(std::int32_t key) {
    const auto found = std::ranges::find(showingShopInfoDatas, key, &NewShopInfo::ShopInfoPKey);
    // An unknown key gives the end of the list, with three shops index 3, which
    // setSelectTabByTabIndex ignores.
    setSelectTabByTabIndex(static_cast<int>(found - showingShopInfoDatas.begin()));
}
