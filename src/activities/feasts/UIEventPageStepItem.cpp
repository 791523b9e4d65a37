/*
 * Fills the row of one step with its title, the score against the goal, the reward icons and its
 * button or finished mark. SetInfo keeps a copy of the step, which PlayReward and both click
 * handlers read unchecked, so it has to run before them. Claiming only sends a request; the row
 * changes with the next SetInfo.
 */
#include "activities/feasts/UIEventPageStepItem.h"

#include "activities/Claims.h"
#include "activities/feasts/UIEvent.h"
#include "activities/feasts/UIEventPage.h"
#include "data/StringReader.h"
#include "data/resources/Reward.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Text.h"
#include "player/activities/ActivityRequests.h"
#include "player/activities/PlayerActivity.h"
#include "ui/UIManager.h"
#include "ui/widgets/UIMissionRewardIcon.h"

COMPONENT(UIEventPageStepItem);

void UIEventPageStepItem::Bind(Binder& bind) {
    BIND_FIELDS(bind, TxtTitle, TxtNumber, BtnGet, BtnGo, GoFinish, rewardIcons);
    BIND_HANDLERS(bind, OnBtnClick_Get, OnBtnClick_Go);
}

void UIEventPageStepItem::SetInfo(const PlayerActivityItemData& activity, std::size_t step) {
    activityKey = activity.key;
    data = activity.conditionList[step];
    TxtTitle->SetText(StringReader::GetString(data->Name));
    TxtNumber->SetText(std::to_string(activity.score) + "/" + std::to_string(data->Value));
    SetRewardAndState(activity.stage == Protocol::eActivityStage::Start, activity.score,
                      activity.IsClaimed(step));
}

/// A claimed one whose points were taken back has to be reached again.
void UIEventPageStepItem::SetRewardAndState(bool start, std::uint32_t score, bool claimed) {
    const bool isReached = std::int64_t{score} >= data->Value;
    // Reached is asked before claimed: with a goal of 50 and a score of 40, a claimed step is eGo
    // again, not eFinish.
    const BtnState state = !isReached ? BtnState::eGo : claimed ? BtnState::eFinish : BtnState::eGet;
    BtnGet->object->SetActive(state == BtnState::eGet);
    // An unreached step shows no button at all if the activity isn't in its Start stage or the
    // step has no guide.
    BtnGo->object->SetActive(state == BtnState::eGo && start && data->GuideType > 0);
    GoFinish->SetActive(state == BtnState::eFinish);
    const auto rewards = RewardService::GetRewards(data->Reward, false, false);
    // The icons are a fixed set: with four icons and two rewards the last two are hidden, while
    // rewards beyond the number of icons aren't shown.
    for (std::size_t i = 0; i < rewardIcons.size(); ++i) {
        rewardIcons[i]->object->SetActive(i < rewards.size());
        if (i < rewards.size()) rewardIcons[i]->SetInfo(rewards[i]);
    }
}

void UIEventPageStepItem::PlayReward() const {
    Claims::Fly(data->Reward, BtnGet->object->transform.Position(), false);
}

void UIEventPageStepItem::OnBtnClick_Get() {
    if (Claims::CheckStorageSizeEnough(
            data->Reward, +[] { UIManager::CloseUI<UIEvent>(); }))
        ZORProtocol::Q_FinishCondition(activityKey, data->Pkey);
}

void UIEventPageStepItem::OnBtnClick_Go() {
    UIEventPage::Guide(*data);
}
