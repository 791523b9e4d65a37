/*
 * Shows a food with its picture, the number owned and its hearts; the icon opens a tip while it is
 * pressed.
 */
#include "partners/window/UIPartnerItem_Food.h"

#include "data/resources/PlayerHas.h"
#include "engine/ui/graphics/Text.h"
#include "ui/look/AutoRawImage.h"
#include "ui/tips/UITips.h"

COMPONENT(UIPartnerItem_Food);
COMPONENT(UIPartnerItem_FoodIcon);

void UIPartnerItem_FoodIcon::Bind(Binder& bind) {
    BIND_FIELDS(bind, _icon);
}

void UIPartnerItem_FoodIcon::setData(const Itemlist& item) {
    _item = item.Pkey;
    _icon->Reload(item.ItemIcon._String());
}

void UIPartnerItem_FoodIcon::PointerDown(PointerEvent&) {
    UITips::ShowTip(TipType::Text_ItemPKey, object, _item);
    _ShowingTip = true;
}

void UIPartnerItem_FoodIcon::CloseTip() {
    // The flag is shared by all the icons and cleared here, so a release followed by disabling
    // closes the tip once, and a tip opened elsewhere is left alone.
    if (std::exchange(_ShowingTip, false)) UITips::CloseTip();
}

void UIPartnerItem_Food::Bind(Binder& bind) {
    BIND_FIELDS(bind, _icon, _num, _harts);
}

void UIPartnerItem_Food::setData(std::optional<ItemFoodData> itemFoodData) {
    foodData = std::move(itemFoodData);
    object->SetActive(foodData.has_value());
    if (!foodData) return;
    _num->SetText(std::to_string(PlayerHas(Owned::Item, foodData->item.Pkey)));
    // Level 2 lights the first two hearts.
    for (std::size_t i = 0; i < _harts.size(); ++i)
        _harts[i]->SetActive(static_cast<int>(i) < foodData->favoriteLevel);
    _icon->setData(foodData->item);
}
