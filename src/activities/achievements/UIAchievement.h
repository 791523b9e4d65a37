/*
 * Declares a window that shows achievements in a vertical scroll. RegisterEvent sorts and fills
 * it, the scroll asks for its rows through a callback, and an update event may play a reward
 * before it refreshes them.
 */
#pragma once

#include "ui/UIBase.h"

class InfiniteScrollVertical;
struct OnUpdateAchievenmentInfo;

/// The player's achievements, with their stars.
class UIAchievement : public UIBase {
public:
    void Bind(Binder& bind) override;

protected:
    void Init() override;
    void RegisterEvent() override;
    void UnregisterEvent() override;

private:
    void OnAchievementScrollItemChanged(int index, Object& row);
    void EventOnUpdateAchievementValue(const OnUpdateAchievenmentInfo& eventData);
    void PlayGetReward(int oldIndex, std::int32_t rewardID);

    Ref<InfiniteScrollVertical> achievementScroll;
    Ref<Object> achievementScrollItemRect;  // the rows' sample
};
