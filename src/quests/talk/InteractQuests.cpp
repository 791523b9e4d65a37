// Quests that are taken on and handed in while villagers talk.

#include "data/resources/Reward.h"
#include "data/rows/QuestsRows.h"
#include "events/QuestEvents.h"
#include "player/progress/PlayerQuests.h"
#include "player/reward/UIQuantityReward.h"
#include "quests/QuestRequests.h"
#include "quests/QuestService.h"
#include "quests/talk/UIInteract.h"

/// One wait of its kind: a new one takes the place of one whose answer never came. It outlives the window's
/// showing, so that late rewards fly, too.
template <class Event, class Handler>
static void WaitFor(UIInteract* window, Handler handler) {
    // Dropping an earlier registration first leaves one in place, so asking again before an answer
    // has come doesn't stack up handlers.
    ZOREvent::Unregister<Event>(window, handler);
    ZOREvent::Register<Event>(window, handler);
}

// Starts a wait of ten seconds and then asks the server. Until the answer comes or the time runs
// out, Update holds back delayed lines and EndTalk leaves the window open.
void UIInteract::QuestRefresh(std::int32_t questID) {
    if (questID == 0) return;
    WaitFor<RequestQuestRefresh>(this, &UIInteract::HandleQuestRefresh);
    waitTime = longestWait;
    ZORProtocol::Request_Q_QuestStart(questID);
}

void UIInteract::HandleQuestRefresh(const RequestQuestRefresh&) {
    ZOREvent::Unregister<RequestQuestRefresh>(this, &UIInteract::HandleQuestRefresh);
    // With rewards on show the wait isn't cut short but runs down in Update.
    if (!rewardObj->IsShownItself()) waitTime = 0;
}

void UIInteract::UpdateQuestProgress(const QuestList& quest) {
    ZORProtocol::Request_Q_UpdateQuestProgress(
        {Protocol::eQuestCondition{static_cast<std::uint32_t>(quest.ConditionType)}, quest.ConditionParam01,
         quest.ConditionParam02, quest.ConditionParam03});
}

// Without a reward message the quest is handed in at once. Otherwise the rewards are shown and the
// sending is left to actionFinish, which EndTalk runs when the player goes on. Call this from a
// choice's actionFinish, not its actionClick: Choose overwrites the field right after actionClick.
void UIInteract::QuestCompleted(const QuestList& quest) {
    if (quest.RewardMessage == 0) return SendQuestCompleted(quest.Pkey);
    ShowRewards(RewardService::GetRewards(quest.Reward, false, false));
    // The key is copied because the row behind the reference may be gone by then.
    actionFinish = {this, [this, key = quest.Pkey] { SendQuestCompleted(key); }};
}

/// Until the player goes on.
void UIInteract::ShowRewards(const std::vector<Reward>& rewards) {
    ShowTalking("", "");
    rewardObj->SetActive(true);
    // With two rewards and four icons, the last two are switched off; the size check comes first,
    // so rewards isn't read past its end. Rewards beyond the number of icons aren't shown.
    for (std::size_t i = 0; i < rewardIcons.size(); ++i)
        rewardIcons[i]->object->SetActive(i < rewards.size() && rewardIcons[i]->setData(rewards[i]));
}

// The wait begins only once the callback reports that the request was sent; otherwise waitTime
// stays as it was.
void UIInteract::SendQuestCompleted(std::int32_t quest) {
    PlayerQuests::CheckAndCompleteQuest(quest, false, true, {this, [this](bool isSent) {
                                                                 if (!isSent) return;
                                                                 WaitFor<OnQuestCompleted>(
                                                                     this, &UIInteract::HandleQuestCompleted);
                                                                 waitTime = longestWait;
                                                             }});
}

void UIInteract::HandleQuestCompleted(const OnQuestCompleted& answer) {
    ZOREvent::Unregister<OnQuestCompleted>(this, &UIInteract::HandleQuestCompleted);
    if (answer.PKeyQuest != 0) QuestService::FlyQuestReward(answer.PKeyQuest, object->transform.Position());
    // The reward has flown by now, but the talk moves on only if it is still waiting and no
    // rewards are on show.
    if (waitTime <= 0 || rewardObj->IsShownItself()) return;
    waitTime = 0;
    // With no rows left this gets to EndTalk, which offers the menu after a greeting or closes.
    PlayTalk(-1);
}
