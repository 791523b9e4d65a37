#pragma once

#include <vector>

#include "engine/core/Binder.h"

class Button;
class Slider;
class Text;
class TipOperate;

/// A box of the day.
class UIQuestDailyRewardIcon : public Component {
public:
    enum class DailyRewardIconType {
        Close,    // more points are needed
        Receive,  // it can be opened
        Open
    };
    void Display(DailyRewardIconType state);
    void Bind(Binder& bind) override;

private:
    Ref<Object> m_closeImage, m_receiveImage, m_openImage;
};

/// The points of the day, and the boxes that they open.
class UIQuestDailyProgressDisplay : public Component {
public:
    void Display();
    void DisplayRewardIcons();
    /// What is in the boxes, for tips. It depends on the player's level.
    void UpdateDailyReward();
    /// `RewardList` key of a box, 0 when there is none.
    static std::int32_t RewardOf(std::size_t index);

    void Bind(Binder& bind) override;

private:
    void OnDailyRewardBtnClicked(int index);
    void OnReceiveAllBtnClicked();

    static constexpr std::int32_t BASE_VARIABLE_INTEGER = 2000112;
    static constexpr float MAX_DAILY_ACTIVE = 100;
    static constexpr std::size_t MAX_DAILY_REWARD_NUM = 4;

    std::vector<Ref<UIQuestDailyRewardIcon>> Icons;
    std::vector<Ref<TipOperate>> DailyRewardTips;
    Ref<Slider> m_slider;
    Ref<Text> m_progressText;
    Ref<Button> m_receiveAll;
};
