/*
 * Shows one reward with amount, icon and bonus mark, and keeps a copy of it from which the tip is
 * built later, so Display has to come before UpdateTipData.
 */
#include "quests/orders/window/UIOrderInfoReward.h"

#include "engine/ui/graphics/Text.h"
#include "ui/look/AutoRawImage.h"
#include "ui/tips/TipOperate.h"

COMPONENT(UIOrderInfoReward);

void UIOrderInfoReward::Bind(Binder& bind) {
    BIND_FIELDS(bind, _iconRawImage, m_amountText, m_bonusImage, m_tipOperate);
}

void UIOrderInfoReward::Display(const Reward& reward, bool hasBonus) {
    _reward = reward;
    m_amountText->SetText(std::to_string(reward.Num));
    _iconRawImage->Reload(reward.GetRewardIconPath());
    if (m_bonusImage) m_bonusImage->SetActive(hasBonus);
}

void UIOrderInfoReward::UpdateTipData() {
    // Items use a different tip layout from other rewards such as coins counted by type, though
    // name and description are passed for both.
    const bool isThing = _reward.RewardType == eRewardType::Item;
    m_tipOperate->UpdateTipData(isThing ? TipType::Text : TipType::Text_OnlyContent, _reward.GetRewardName(),
                                _reward.GetRewardDesc());
}
