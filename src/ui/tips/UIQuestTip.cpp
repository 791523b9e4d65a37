/*
 * Turns a reward list's id into visible lines: the bound Display handler fetches the rewards, and
 * CloneList reuses or adds a line for each and hides those left over.
 */
#include "ui/tips/UIQuestTip.h"

#include "data/resources/Reward.h"
#include "ui/tips/UIQuestTipReward.h"

COMPONENT(UIQuestTip);

void UIQuestTip::Bind(Binder& bind) {
    BIND_FIELDS(bind, tipRewardTemplate);
    BIND_HANDLERS(bind, Display);
}

void UIQuestTip::Display(int rewardListId) {
    tipRewardTemplate.fill(RewardService::GetRewards(rewardListId, false, false),
                           [](UIQuestTipReward& line, const Reward& reward) { line.Display(reward); });
}
