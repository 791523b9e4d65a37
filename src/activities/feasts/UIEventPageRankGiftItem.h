#pragma once

#include "engine/core/Binder.h"

class Text;
struct PlayerActivityItemData;

/// A gift on the way of a race.
class UIEventPageRankGiftItem : public Component {
public:
    enum class eRankGiftItemState { eNormal, eHighlight, eChecked };

    void SetInfo(const PlayerActivityItemData& race, std::size_t place);
    eRankGiftItemState CurState() const { return curState; }

    void Bind(Binder& bind) override;

private:
    void SetState(eRankGiftItemState state);
    void OnBtnClick_GetReward();
    void OnBtnClick_ShowTip();

    Ref<Object> GoReward1, GoReward2, GoReward3;  // out of reach, to be had, taken
    Ref<Text> TxtConditionScore;
    eRankGiftItemState curState = eRankGiftItemState::eNormal;
    std::int32_t activityKey = 0, conditionKey = 0, conditionReward = 0;
    bool isThreshold = false;  // with it one takes part
};
