/*
 * Chooses what happens when an item is used: a function entered for its transform type, or plain
 * use from the storage when there is none. Such a function can ask the player first, and the item
 * is then used only on agreement.
 */
#include "player/bag/RentItem.h"

#include <map>

#include "data/rows/ItemsRows.h"
#include "player/items/ItemUse.h"
#include "ui/UIManager.h"
#include "ui/confirm/BtnData.h"
#include "ui/confirm/IconItemData.h"
#include "ui/confirm/UIConfirmBox.h"
#include "ui/confirm/UIConfirmBoxPage.h"

using Protocol::eTransformType;

static std::map<eTransformType, RentItem::Uses>& Kinds() {
    // Made on first use, because `RentItem` objects in other source files may be constructed in
    // any order at startup. It is never destroyed.
    static auto& kinds = *new std::map<eTransformType, RentItem::Uses>;
    return kinds;
}

RentItem::RentItem(eTransformType type, Uses use) {
    // The first entry for a type stays; `emplace` ignores a second one.
    Kinds().emplace(type, use);
}

void RentItem::Use(const Itemlist& item) {
    const auto kind = Kinds().find(static_cast<eTransformType>(item.TransformType));
    kind == Kinds().end() ? ItemUse::UseStorage(item.Pkey) : kind->second(item);
}

void RentItem::AskToReplace(const ConfirmBoxUI::IconItemData& replaced, const Itemlist& item) {
    using ConfirmBoxUI::BtnData_Text;
    constexpr std::int32_t notice = 1810029, replaces = 1811278;
    // Copies the key, since `item` may be gone when the player answers.
    const auto use = [key = item.Pkey](UIConfirmBoxPage& page) {
        page.closePage();
        ItemUse::UseStorage(key);
    };
    UIConfirmBox::Show_Text_TextItems_2Btn(notice, replaces, {replaced},
                                           BtnData_Text::CancelBtnWithCloseFunc(),
                                           BtnData_Text::OkBtn({UIManager::instance(), use}));
}
