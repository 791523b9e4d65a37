/*
 * Shows one item of a cost and keeps its numbers current. DisplayItem stores item and amount, then
 * fills in picture and tip, then the numbers. Currency and storage events repeat only the numbers,
 * as the picture depends on the item alone. The picture and the number text must be bound; tip,
 * mark and button may be absent.
 */
#include "ui/widgets/UIConsumeItem.h"

#include "data/GameDataManager.h"
#include "data/StringReader.h"
#include "data/rows/ItemsRows.h"
#include "engine/core/Log.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Text.h"
#include "events/PlayerEvents.h"
#include "events/ZOREvent.h"
#include "ui/look/AutoRawImage.h"
#include "ui/tips/TipOperate.h"

COMPONENT(UIConsumeItem);

void UIConsumeItem::Bind(Binder& bind) {
    BIND_FIELDS(bind, m_iconRawImage, m_requireText, m_enoughObj, m_buyBtn, ConsumeTip, showPlayerNum);
    BIND_HANDLERS(bind, OnBuyItemBtnClicked);
}

void UIConsumeItem::Created() {
    const auto refresh = [this] {
        // Events can come before the first DisplayItem, when there is no item to count yet.
        if (m_pKeyItem != 0) DisplayItemInfo();
    };
    ZOREvent::Register<OnAnyCurrencyChanged, OnStorageItemModified>(this, refresh);
}

std::uint32_t UIConsumeItem::DisplayItem(ItemCount item) {
    // Both are stored first, since the two halves read them from the members.
    m_pKeyItem = item.pkey;
    m_requireNum = item.count;
    DisplayItemIcon();
    return DisplayItemInfo();
}

void UIConsumeItem::DisplayItemIcon() {
    const auto item = GameDataManager::GetData<Itemlist>(m_pKeyItem, Key::Full);
    // An unknown item leaves the former picture and tip in place.
    if (!item) return;
    m_iconRawImage->Reload(item->ItemIcon._String());
    if (!ConsumeTip) return;
    // Of money and the like there is nothing to tell but the name.
    const bool isThing = m_pKeyItem < Reward::COIN_ITEM_PKEY || m_pKeyItem > Reward::AP_ITEM_PKEY ||
                         m_pKeyItem == Reward::AP_ITEM_PKEY - 1;
    // Keys from COIN_ITEM_PKEY to AP_ITEM_PKEY get the name only, except the one just below
    // AP_ITEM_PKEY, which is told in full like those outside the range.
    if (isThing)
        ConsumeTip->UpdateTipItemData(TipType::Text_ItemPKey, m_pKeyItem);
    else
        ConsumeTip->UpdateTipData(TipType::Text_OnlyTitle, StringReader::GetString(item->ItemName), "");
}

std::uint32_t UIConsumeItem::DisplayItemInfo() {
    const std::uint32_t owned = Reward::GetPlayerHaveNum(m_pKeyItem);
    // Compared in 64 bits, because one side is unsigned: in 32 bits a need of -1 would turn into
    // 4294967295 and never be met.
    const bool isEnough = std::int64_t{owned} >= m_requireNum;
    m_requireText->SetText(showPlayerNum ? StringReader::GetOwnedOfNeeded(owned, m_requireNum)
                                         : StringReader::GetAmount(m_requireNum, isEnough));
    if (m_enoughObj) m_enoughObj->SetActive(isEnough);
    if (m_buyBtn) m_buyBtn->SetActive(false);
    return owned;
}

void UIConsumeItem::OnBuyItemBtnClicked() {
    Log::Info("buy item = {},num = {}", m_pKeyItem, m_requireNum);
}
