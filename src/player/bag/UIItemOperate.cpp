/*
 * Runs a small dialog that picks a count for one item and then asks the server to sell it or throw
 * it away. Open looks up the item and stores the limit and the kind of operation, the plus and
 * minus buttons go through SetNum, and the confirm button sends the stored item id and count.
 */
#include "player/bag/UIItemOperate.h"

#include <algorithm>

#include "data/GameDataManager.h"
#include "data/StringReader.h"
#include "data/rows/ItemsRows.h"
#include "engine/core/Log.h"
#include "engine/ui/Theme.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Text.h"
#include "player/PlayerRequests.h"
#include "ui/look/AutoRawImage.h"

COMPONENT(UIItemOperate);

void UIItemOperate::Bind(Binder& bind) {
    UIBase::Bind(bind);
    BIND_FIELDS(bind, m_itemNameText, m_numText, m_operateText, m_operateButton, m_itemIcon);
    BIND_HANDLERS(bind, OnAddBtnClicked, OnMinusBtnClicked, OnOperateBtnClicked, OnCancelBtnClicked,
                  OnUseBtnClicked);
}

void UIItemOperate::Open(std::int32_t itemPKey, std::uint16_t maxNum, eItemOperateType type) {
    const auto item = GameDataManager::GetData<Itemlist>(itemPKey, Key::Full);
    // An unknown key closes the dialog before any field or text is changed.
    if (!item) return Close();
    m_itemId = itemPKey;
    // A limit of 0 becomes 1, because std::clamp in SetNum needs a lower bound that does not
    // exceed the upper one. It has to be stored before SetNum runs.
    m_maxNum = std::max(maxNum, OPERATE_NUM_MIN);
    m_operateType = type;
    SetNum(OPERATE_NUM_MIN);
    m_itemNameText->SetText(StringReader::GetString(item->ItemName));
    m_itemIcon->Reload(item->ItemIcon._String());
    constexpr std::int32_t throwAway = 1810032, sell = 1810052;
    const bool isLost = type == eItemOperateType::Drop;
    m_operateText->SetText(StringReader::GetString(isLost ? throwAway : sell));
    if (const auto color = Theme::FindColor(isLost ? "danger" : "yes")) m_operateButton->SetColor(*color);
}

void UIItemOperate::SetNum(int num) {
    // With a limit of 5, a step up from 5 gives 6 and stays 5; a step down from 1 gives 0 and
    // stays 1.
    m_nowNum = static_cast<std::uint16_t>(std::clamp<int>(num, OPERATE_NUM_MIN, m_maxNum));
    m_numText->SetText(std::to_string(m_nowNum));
}

void UIItemOperate::OnOperateBtnClicked() {
    // With None neither request is sent. The dialog closes without waiting for an answer.
    if (m_operateType == eItemOperateType::Drop) ZORProtocol::Request_Q_Item_Drop(m_itemId, m_nowNum);
    if (m_operateType == eItemOperateType::Sell) ZORProtocol::Request_Q_Item_Sell(m_itemId, m_nowNum);
    Close();
}

void UIItemOperate::OnUseBtnClicked() {
    Log::Info("Use m_itemId = {}", m_itemId);
}
