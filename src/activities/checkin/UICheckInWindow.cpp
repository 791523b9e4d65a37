/*
 * Holds what the windows of daily gifts share: the days, the contents of the chosen one and the
 * button that claims it. A tap on a day moves the mark and goes to the virtual SetReward, which
 * stores the choice, shows it and lets the subclass set the button. A tap on the button checks for
 * room and then calls the subclass's Claim. Subclasses set todayPos before SetReward runs, since
 * the title depends on it.
 */
#include "activities/checkin/UICheckInWindow.h"

#include "activities/Claims.h"
#include "activities/LoginEventService.h"
#include "data/StringReader.h"
#include "data/resources/Reward.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Text.h"
#include "ui/UIManager.h"
#include "ui/tips/UITips.h"
#include "ui/widgets/UIMissionRewardIcon.h"

void UICheckInWindow::Bind(Binder& bind) {
    UIBase::Bind(bind);
    BIND_FIELDS(bind, rewardButton, checkInItems, textTodayReward, rewardIcon);
    BIND_HANDLERS(bind, BtnClick_GetReward);
}

void UICheckInWindow::Init() {
    for (const auto& item : checkInItems)
        item->SelectItemCallback = {this, &UICheckInWindow::Delegate_OnSelectItem};
}

void UICheckInWindow::UnregisterEvent() {
    UITips::CloseTip();
    // While the interface is being unloaded the window goes away without the player closing it, so
    // the chain isn't moved on.
    if (!UIManager::IsUnloading()) LoginEventService::CheckNextStep();
}

// Days such as -1, or those past the last item, give null, so callers can pass todayPos without
// checking it.
UICheckInItem* UICheckInWindow::ItemAt(std::int64_t day) const {
    return day >= 0 && day < std::ssize(checkInItems) ? checkInItems[static_cast<std::size_t>(day)].Get()
                                                      : nullptr;
}

void UICheckInWindow::Delegate_OnSelectItem(std::int32_t dayPos, std::int32_t newRewardId, bool isExpire) {
    // The old mark has to go first, as SetReward overwrites rewardDayPos.
    if (UICheckInItem* before = ItemAt(rewardDayPos)) before->SetSelect(false);
    SetReward(dayPos, newRewardId, isExpire);
}

void UICheckInWindow::SetReward(std::int32_t dayPos, std::int32_t newRewardId, bool isExpire) {
    constexpr std::int32_t today = 1811201, tomorrow = 1811203, missed = 1811205, day = 1811204;
    if (UICheckInItem* item = ItemAt(dayPos)) item->SetSelect(true);
    rewardDayPos = dayPos;
    rewardId = newRewardId;
    // Today and tomorrow are tested before a missed day. Other days are shown from 1: position 4
    // reads as day 5.
    textTodayReward->SetText(dayPos == todayPos       ? StringReader::GetString(today)
                             : dayPos == todayPos + 1 ? StringReader::GetString(tomorrow)
                             : isExpire               ? StringReader::GetString(missed)
                                                      : StringReader::GetString(day, dayPos + 1));
    auto rewards = RewardService::GetRewards(rewardId, false, false);
    if (rewards.size() > MAX_REWARD_COUNT) rewards.resize(MAX_REWARD_COUNT);
    rewardIcon.fill(rewards, [](UIMissionRewardIcon& icon, const Reward& reward) { icon.SetInfo(reward); });
    // Comes last, because the subclasses read the rewardDayPos that was just set.
    SetRewardBtn();
}

bool UICheckInWindow::HasRoom() {
    return Claims::CheckStorageSizeEnough(rewardId, {this, [this] { Close(); }});
}

void UICheckInWindow::BtnClick_GetReward() {
    if (HasRoom()) Claim();
}
