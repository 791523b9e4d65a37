/*
 * Shows the days of the present cycle and lets the player take today's gift. RegisterEvent reads
 * the position of today and whether its gift was taken, then SetItems fills the days and chooses
 * today. The answer to a claim changes only today's item and the button, and todayPos stays as it
 * was read.
 */
#include "activities/checkin/UIDailyLogin.h"

#include "activities/checkin/CheckInRequests.h"
#include "activities/checkin/PlayerCheckIns.h"
#include "data/GameDataManager.h"
#include "data/rows/QuestsRows.h"
#include "engine/ui/controls/Button.h"
#include "events/ActivityEvents.h"

COMPONENT(UIDailyLogin);

using enum UICheckInItem::CheckItemState;

void UIDailyLogin::RegisterEvent() {
    Listen<OnGetDailyCheckIn>(&UIDailyLogin::Event_OnGetDailylCheckIn);
    todayPos = static_cast<std::int32_t>(CheckIns().dailyCheckIn.NextPosition);
    isTodayChecked = CheckIns().IsDailyFinish();
    SetItems();
    SetRewardBtn();
}

void UIDailyLogin::SetItems() {
    const auto& rows = CheckIns().dailyCheckInPKeys;
    // The keys come with the server's answer; before that there are no rows to look up and the
    // items stay as they are.
    if (!rows) return;
    for (std::int32_t day = 0; day < std::ssize(*rows); ++day) {
        UICheckInItem* item = ItemAt(day);
        const auto row =
            GameDataManager::GetData<ActivityDailyLogin>((*rows)[static_cast<std::size_t>(day)], Key::Row);
        if (!item || !row) continue;
        const bool isToday = day == todayPos;
        // With todayPos 2, days 0 and 1 are taken, day 2 is lit until its gift is taken, and day 3
        // is tomorrow.
        const bool isTaken = day < todayPos || (isToday && isTodayChecked);
        item->SetInfo(row->Reward, row->RewardCover._String(), day, isToday, day == todayPos + 1);
        item->ChangeState(isTaken ? Checked : isToday ? Highlight : Normal);
        item->SetSelect(false);
        // Must follow SetSelect(false), since SetReward marks the item again.
        if (isToday) SetReward(todayPos, row->Reward, false);
    }
}

void UIDailyLogin::SetRewardBtn() {
    const bool isTaken = rewardDayPos < todayPos || (rewardDayPos == todayPos && isTodayChecked);
    // A taken day has no button; a later day shows it, but it can't be used.
    rewardButton->object->SetActive(!isTaken);
    rewardButton->SetUsable(rewardDayPos == todayPos);
}

void UIDailyLogin::Claim() {
    ZORProtocol::Q_DailyCheckIn();
}

/// The place of today is that of the showing.
void UIDailyLogin::Event_OnGetDailylCheckIn() {
    isTodayChecked = CheckIns().IsDailyFinish();
    UICheckInItem* today = ItemAt(todayPos);
    if (today && isTodayChecked) today->ChangeState(Checked);
    // If the player has chosen another day, its button doesn't depend on today's gift and is left
    // alone.
    if (rewardDayPos == todayPos) SetRewardBtn();
}
