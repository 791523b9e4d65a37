#pragma once

#include "engine/core/Binder.h"
#include "ui/look/CloneList.h"

class UIQuestTipReward;

/// What a reward list brings, line by line. A control of the window says which one: `"click": "Display 3"`.
class UIQuestTip : public Component {
public:
    void Display(int rewardListId);
    void Bind(Binder& bind) override;

private:
    CloneList<UIQuestTipReward> tipRewardTemplate;
};
