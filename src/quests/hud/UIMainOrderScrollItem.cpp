/*
 * Shows one order as a row: who asks, its quality, a background for finished or not, and as many
 * wanted things as there are places. Display stores the model first, because both the conditions
 * and a later tap read it from there.
 */
#include "quests/hud/UIMainOrderScrollItem.h"

#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Picture.h"
#include "engine/ui/graphics/Text.h"
#include "quests/QuestService.h"
#include "quests/orders/AOrderModel.h"
#include "quests/orders/OrderService.h"
#include "quests/orders/window/UIOrderInfoCondition.h"
#include "ui/look/IconManager.h"

COMPONENT(UIMainOrderScrollItem);

void UIMainOrderScrollItem::Bind(Binder& bind) {
    BIND_FIELDS(bind, m_npcNameText, m_qualityRawImage, m_conditions, m_bgImage, m_moreTag);
    BIND_HANDLERS(bind, OnClicked);
}

void UIMainOrderScrollItem::OnClicked() {
    if (orderModel) clicked(*orderModel);
}

void UIMainOrderScrollItem::Display(std::shared_ptr<AOrderModel> model, bool finish) {
    orderModel = std::move(model);
    const auto& row = orderModel->orderList();
    // Without a row the item keeps its former look; GetSortOrders leaves such orders out
    // beforehand.
    if (!row) return;
    m_npcNameText->SetText(QuestService::NameOf(row->BiologyId));
    IconManager::GetRawImageIcon(m_qualityRawImage, OrderService::GetQualityIconPath(row->OrderQuality));
    m_bgImage->SetAddress(finish ? "UIShareAtlas/img_032_2" : "UIShareAtlas/img_032");
    DisplayConditions();
}

void UIMainOrderScrollItem::DisplayConditions() {
    const std::vector<ResData>& wanted = orderModel->conditionDatas();
    // With three places and two things the third place is hidden; with four things all three are
    // used and the tag for more appears.
    for (std::size_t i = 0; i < m_conditions.size(); ++i) {
        const bool isThere = i < wanted.size() && wanted[i].itemListPKey() != 0;
        m_conditions[i]->object->SetActive(isThere);
        if (isThere)
            m_conditions[i]->Display(wanted[i], std::int64_t{wanted[i].playerOwneCount()} >= wanted[i].count);
    }
    m_moreTag->SetActive(wanted.size() > m_conditions.size());
}
