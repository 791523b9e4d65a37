/*
 * Shows what an order asks for, one widget for each thing wanted. Both ways to display a condition
 * end in the same two values, the item and the count, from which Show compares the player's stock
 * with the need. The tip is made from the stored item, so it has to be updated after the display.
 */
#include "quests/orders/window/UIOrderInfoCondition.h"

#include <stdexcept>

#include "data/GameDataManager.h"
#include "data/StringReader.h"
#include "engine/ui/graphics/Text.h"
#include "player/PlayerData.h"
#include "player/items/PlayerStorage.h"
#include "ui/look/AutoRawImage.h"
#include "ui/tips/TipOperate.h"

COMPONENT(UIOrderInfoCondition);
COMPONENT(UIOrderNeedInfo);

void UIOrderInfoCondition::Bind(Binder& bind) {
    BIND_FIELDS(bind, m_iconRawImage, m_numText, m_finishImage, m_tipOperate);
}

void UIOrderInfoCondition::Display(const ResData& resData, bool HelpFinish) {
    ItemData = resData.itemListData();
    ItemCount = resData.count;
    Show(HelpFinish);
}

void UIOrderInfoCondition::Display(std::int32_t pKeyDrop, bool HelpFinish) {
    const auto drop = GameDataManager::GetData<DropList>(pKeyDrop, Key::Full);
    if (!drop) throw std::runtime_error("No drop value");
    ItemData = GameDataManager::GetData<Itemlist>(drop->DropItemId, Key::Full);
    if (!ItemData) throw std::runtime_error("No item value");
    ItemCount = drop->DropCount;
    Show(HelpFinish);
}

void UIOrderInfoCondition::Show(bool HelpFinish) {
    constexpr std::int32_t tooFew = 1800116, enough = 1610006;
    const std::int32_t owned =
        ItemData ? PlayerData::Of<PlayerItems>().GetSingleStorageItem(ItemData->Pkey).Num : 0;
    // Owning 3 of 5 is short: no tick, and the text for too few. With HelpFinish the same 3 of 5
    // gets the tick and the other text, though the numbers stay as they are.
    const bool isShort = owned < ItemCount && !HelpFinish;
    m_iconRawImage->Reload(ItemData ? ItemData->ItemIcon._String() : "");
    m_finishImage->SetActive(!isShort);
    if (m_numText) m_numText->SetText(StringReader::GetString(isShort ? tooFew : enough, owned, ItemCount));
}

void UIOrderInfoCondition::UpdateTipData() {
    // Without a known item the tip is left as it was.
    if (ItemData) m_tipOperate->UpdateTipItemData(TipType::Text_ItemPKey, ItemData->Pkey);
}

void UIOrderNeedInfo::Bind(Binder& bind) {
    BIND_FIELDS(bind, m_conditions);
}

void UIOrderNeedInfo::DisplayConditions(const std::vector<ResData>& conditionDatas, bool helpFinish) {
    // Goes through the widgets so that those beyond the order's conditions are hidden. Conditions
    // beyond the number of widgets aren't drawn.
    for (std::size_t i = 0; i < m_conditions.size(); ++i) {
        const bool isUsed = i < conditionDatas.size();
        m_conditions[i]->object->SetActive(isUsed);
        if (!isUsed) continue;
        m_conditions[i]->Display(conditionDatas[i], helpFinish);
        m_conditions[i]->UpdateTipData();
    }
}
