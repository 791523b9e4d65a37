/*
 * Shows one page of the store as a tab: UpdatePageInfo fills in the title, the selection and the
 * red point, and a change of the toggle swaps the two title texts and, when switched on, announces
 * the stored key and type of the page.
 */
#include "shop/store/IngameshopPageItem.h"

#include "engine/ui/controls/Toggle.h"
#include "engine/ui/graphics/Text.h"
#include "events/ShopEvents.h"
#include "events/ZOREvent.h"
#include "shop/store/DepositactiveData.h"
#include "ui/badges/RedPointKinds.h"

COMPONENT(IngameshopPageItem);

void IngameshopPageItem::Bind(Binder& bind) {
    BIND_FIELDS(bind, PageToggle, SelectdText, NoSelectText, RedPointObj);
    BIND_HANDLERS(bind, ToggleIsOn);
}

void IngameshopPageItem::UpdatePageInfo(const InGameShopInfo& page, bool isSelected) {
    object->SetActive(true);
    _keepShopPKey = page.ShopPKey;
    _keepShopType = page.ShopType;
    SelectdText->SetText(page.ShopTitle);
    NoSelectText->SetText(page.ShopTitle);
    // ShowTitle is called directly after this, so the right text shows without relying on
    // ToggleIsOn.
    PageToggle->SetValueQuietly(isSelected);
    ShowTitle(isSelected);
    RedPointIngameShopPage::Light(page.ShopPKey, RedPointObj);
}

void IngameshopPageItem::ShowTitle(bool isSelected) {
    SelectdText->object->SetActive(isSelected);
    NoSelectText->object->SetActive(!isSelected);
}

void IngameshopPageItem::ToggleIsOn(bool isOn) {
    ShowTitle(isOn);
    // Switching off raises nothing, so a move from one tab to another is announced once, by the
    // tab that goes on.
    if (isOn) ZOREvent::Raise(OnChangeInGameShopPage{_keepShopPKey, _keepShopType, false});
}
