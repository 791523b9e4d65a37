/*
 * Fills one reward line from a Reward. Lines are reused for other rewards, so each Display sets
 * the amount, name and picture anew.
 */
#include "ui/tips/UIQuestTipReward.h"

#include "data/resources/Reward.h"
#include "engine/ui/graphics/Text.h"
#include "ui/look/AutoRawImage.h"

COMPONENT(UIQuestTipReward);

void UIQuestTipReward::Bind(Binder& bind) {
    BIND_FIELDS(bind, m_iconRawImage, m_amountText, m_nameText);
}

void UIQuestTipReward::Display(const Reward& reward) {
    m_amountText->SetText(std::to_string(reward.Num));
    m_nameText->SetText(reward.GetRewardName());
    m_iconRawImage->Reload(reward.GetRewardIconPath());
}
