#pragma once

#include <vector>

#include "data/rows/QuestsRows.h"
#include "engine/core/Binder.h"
#include "ui/look/CloneList.h"

class Text;
class UIMissionRewardIcon;

/// What some places of a race bring.
class UIEvent_RankRewardBoxItem : public Component {
public:
    void SetInfo(const ActivityRank& range);
    void Bind(Binder& bind) override;

private:
    void SetReward(std::int32_t type, std::int32_t key, std::int32_t value, std::size_t slot);

    Ref<Text> TxtRewardName, TxtNumber;
    std::vector<Ref<UIMissionRewardIcon>> RewardItems;
};

/// The prizes of a race, from the first place on.
class UIEvent_RankRewardBox : public Component {
public:
    void SetInfo(const std::vector<ActivityRank>& ranges);
    void Bind(Binder& bind) override;

private:
    CloneList<UIEvent_RankRewardBoxItem> ItemPrototype;
};
