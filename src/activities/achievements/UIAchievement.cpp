/*
 * Lists the player's achievements in a scroll, with the data kept by PlayerAchievements.
 * RegisterEvent sorts them, tells the scroll how many there are and goes back to the top; the
 * scroll then asks for a row by its index. An update event refreshes the rows where they stand,
 * without sorting here again.
 */
#include "activities/achievements/UIAchievement.h"

#include "activities/Claims.h"
#include "activities/achievements/PlayerAchievements.h"
#include "activities/achievements/UIAchievementItem.h"
#include "events/ActivityEvents.h"
#include "ui/lists/InfiniteScrollBase.h"
#include "ui/tips/UITips.h"

COMPONENT(UIAchievement);

void UIAchievement::Bind(Binder& bind) {
    UIBase::Bind(bind);
    BIND_FIELDS(bind, achievementScroll, achievementScrollItemRect);
}

void UIAchievement::Init() {
    achievementScroll->Initial({this, &UIAchievement::OnAchievementScrollItemChanged}, 0,
                               achievementScrollItemRect);
}

void UIAchievement::RegisterEvent() {
    Listen(&UIAchievement::EventOnUpdateAchievementValue);
    auto& achievements = PlayerData::Of<PlayerAchievements>();
    achievements.SortAchievementList();
    achievementScroll->SetContentSize(achievements.GetPlayerAchievementCount());
    achievementScroll->ResetToBegining();
}

void UIAchievement::UnregisterEvent() {
    UITips::CloseTip();
}

void UIAchievement::OnAchievementScrollItemChanged(int index, Object& row) {
    const AchievementData* data = PlayerData::Of<PlayerAchievements>().GetPlayerAchievementData(index);
    // The pointer serves as a yes or no: an index outside the list gives null, and the row is
    // hidden instead of keeping what it showed before.
    row.SetActive(data);
    if (data) row.Get<UIAchievementItem>()->Reload(*data);
}

void UIAchievement::EventOnUpdateAchievementValue(const OnUpdateAchievenmentInfo& eventData) {
    // The row's position is read before Refresh fills the rows anew.
    if (eventData.playReward) PlayGetReward(eventData.index, eventData.rewardID);
    achievementScroll->Refresh();
}

void UIAchievement::PlayGetReward(int oldIndex, std::int32_t rewardID) {
    const Object* row = achievementScroll->CheckAndGetIndexObj(oldIndex);
    if (row) Claims::Fly(rewardID, row->Get<UIAchievementItem>()->GetReceiveEffectStartPos(), false);
}
