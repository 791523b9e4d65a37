/*
 * Shows an item's picture, number, name, choice and badge, or a picture that belongs to no item.
 * _itemId is the shared state: it decides whether the picture must be loaded anew, and the name
 * and badge are looked up by it. So set the item before the badge. The parts that go through Show
 * may be absent, but the picture and the number text are needed.
 */
#include "ui/widgets/UIItemIcon.h"

#include <utility>

#include "data/GameDataManager.h"
#include "data/StringReader.h"
#include "data/rows/ItemsRows.h"
#include "engine/ui/graphics/Text.h"
#include "ui/badges/RedPointKinds.h"
#include "ui/look/AutoRawImage.h"

COMPONENT(UIItemIcon);

namespace {

void Show(const Ref<Object>& part, bool show) {
    if (part) part->SetActive(show);
}

}  // namespace

void UIItemIcon::Bind(Binder& bind) {
    BIND_FIELDS(bind, m_iconImage, m_numText, m_itemName, m_numObj, m_selectObj, m_itemObj, m_RedPoint,
                m_NeedRedPoint);
}

// What it shows

void UIItemIcon::SetItem(std::int32_t itemId, std::int32_t num) {
    // Hides the number, so it has to come before SetNum, which shows it again.
    SetItemWithoutNum(itemId);
    SetNum(num);
    SetName();
}

void UIItemIcon::SetItemWithoutNum(std::int32_t itemId) {
    // The same item again doesn't reload its picture, which matters for lists that are refreshed
    // often.
    if (std::exchange(_itemId, itemId) != itemId) SetIcon();
    Show(m_itemObj, true);
    SetNumObjActive(false);
}

void UIItemIcon::SetIcon() {
    const auto item = GameDataManager::GetData<Itemlist>(_itemId, Key::Full);
    m_iconImage->Reload(item ? item->ItemIcon._String() : "");
}

void UIItemIcon::SetNum(std::int32_t num) {
    _num = num;
    // The currency text takes an unsigned number, where -5 would become 4294967291, so negative
    // ones are written plainly.
    ShowText(num < 0 ? std::to_string(num)
                     : StringReader::GetCurrencyString(static_cast<std::uint32_t>(num)));
}

void UIItemIcon::SetNumObjActive(bool show) {
    Show(m_numObj, show);
}

void UIItemIcon::SetName() {
    if (!m_itemName) return;
    // An unknown item keeps the name shown before.
    if (const auto item = GameDataManager::GetData<Itemlist>(_itemId, Key::Full))
        m_itemName->SetText(StringReader::GetString(item->ItemName));
}

void UIItemIcon::SetEmpty() {
    // Forgetting the id makes the next SetItem load its picture, even for the item that was here
    // before.
    _itemId = 0;
    Show(m_itemObj, false);
}

void UIItemIcon::ShowPicture(const std::string& address) {
    // The picture is no item's now, so a later SetItem must not take it for its own.
    _itemId = 0;
    m_iconImage->Reload(address);
    Show(m_itemObj, true);
}

void UIItemIcon::ShowText(std::string text) {
    // An empty text hides the number's object as well.
    SetNumObjActive(!text.empty());
    m_numText->SetText(std::move(text));
}

// Choice and badge

void UIItemIcon::SetSelect(bool selected) {
    // Without a mark for the choice, selecting doesn't clear the badge either.
    if (!m_selectObj) return;
    Show(m_selectObj, selected);
    if (selected) clickEvent_closeRedPoint();
}

void UIItemIcon::SetRedPoint(bool need) {
    if (!m_RedPoint) return;
    // Remembered for the click, which clears a badge only where one was asked for.
    m_NeedRedPoint = need;
    Show(m_RedPoint, need && RedPointItem::GetStatusForCall(_itemId));
}

void UIItemIcon::clickEvent_closeRedPoint() {
    // Acts only while the item's status is on, so choosing it again raises no further refresh.
    if (!m_RedPoint || !m_NeedRedPoint || !RedPointItem::GetStatusForCall(_itemId)) return;
    RedPointItem::SetStatusForCall(_itemId, false);
    RedPointUpdate::SetFlagOn(RedPointUpdateID::Refresh_WarehouseItem);
}
