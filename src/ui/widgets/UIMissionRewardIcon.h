#pragma once

#include "data/resources/Reward.h"
#include "engine/core/Binder.h"

class Picture;
class Text;
class TipOperate;

/// One thing that something pays: its picture, how many, and its name where there is room for it. A tap tells
/// more.
class UIMissionRewardIcon : public Component {
public:
    /// A tool shows its next level, unless the player has just got that one.
    void SetInfo(const Reward& reward, bool isToolAlreadyLevelUp = false);
    const Reward& RewardData() const { return m_rewardData; }
    /// In the interface.
    Vector3 IconPosition() const;

    void Bind(Binder& bind) override;

private:
    Ref<Picture> m_iconRawImage;
    Ref<Text> m_amountText, m_nameText;
    Ref<TipOperate> m_iconTip;
    Reward m_rewardData;
};
