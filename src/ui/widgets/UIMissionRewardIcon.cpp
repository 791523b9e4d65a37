/*
 * Fills one reward's picture, amount, optional name and tip in a single pass. SetInfo keeps its
 * own copy of the reward, so RewardData still answers later, and then chooses the kind of tip by
 * the reward's type.
 */
#include "ui/widgets/UIMissionRewardIcon.h"

#include "engine/ui/graphics/Picture.h"
#include "engine/ui/graphics/Text.h"
#include "ui/look/IconManager.h"
#include "ui/tips/TipOperate.h"

COMPONENT(UIMissionRewardIcon);

void UIMissionRewardIcon::Bind(Binder& bind) {
    BIND_FIELDS(bind, m_iconRawImage, m_amountText, m_nameText, m_iconTip);
}

Vector3 UIMissionRewardIcon::IconPosition() const {
    return m_iconRawImage->object->transform.Position();
}

void UIMissionRewardIcon::SetInfo(const Reward& reward, bool isToolAlreadyLevelUp) {
    m_rewardData = reward;
    IconManager::GetRawImageIcon(m_iconRawImage, reward.GetRewardIconPath(isToolAlreadyLevelUp));
    if (m_nameText) m_nameText->SetText(reward.GetRewardName());
    m_amountText->SetText(std::to_string(reward.Num));
    // Items and currencies give the tip only a key; every other type passes its name and
    // description as text. Without a description the tip is a title alone.
    if (reward.RewardType == eRewardType::Item)
        return m_iconTip->UpdateTipItemData(TipType::Text_ItemPKey, reward.getItemPKey());
    if (reward.RewardType == eRewardType::Currency)
        return m_iconTip->UpdateTipItemData(TipType::Text_ItemHasCount, reward.getItemPKey());
    const std::string description = reward.GetRewardDesc();
    m_iconTip->UpdateTipData(description.empty() ? TipType::Text_OnlyTitle : TipType::Text,
                             reward.GetRewardName(), description);
}
