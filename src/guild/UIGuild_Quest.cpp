/*
 * Shows the guild's shared quest of the day, with its progress, the best players, the player's own
 * rank and the reward. When it registers its events it asks the server for the quest, and the
 * answers arrive as events whose handlers read GuildDailyQuest. So the data must be stored before
 * an event is raised. The reward's look and the check before claiming it follow the same two
 * facts: whether it was taken, and whether the count is reached.
 */
#include "guild/UIGuild_Quest.h"

#include "data/StringReader.h"
#include "engine/core/time/Timers.h"
#include "engine/ui/controls/Slider.h"
#include "engine/ui/graphics/Text.h"
#include "events/GuildEvents.h"
#include "guild/GuildProgress.h"
#include "player/PlayerData.h"
#include "player/guild/GuildDailyQuest.h"
#include "player/guild/GuildData.h"
#include "player/guild/GuildShareRequests.h"
#include "player/ranking/RankItem.h"
#include "player/reward/UIQuantityReward.h"
#include "session/TimeComponent.h"
#include "ui/look/AutoRawImage.h"

COMPONENT(UIGuild_Quest);

static const GuildDailyQuest& Quest() {
    return PlayerData::Of<GuildDailyQuest>();
}

void UIGuild_Quest::Bind(Binder& bind) {
    UIBase::Bind(bind);
    BIND_FIELDS(bind, QuestCloseObj, QuestGetObj, QuestAlreadyObj, QuestFinishSlider, QuestFinishText,
                QuestCountTime, QuestContent, QuestRankTops, SelfProfile, SelfName, SelfLevel, SelfScore);
    BIND_HANDLERS(bind, BtnClick_Close, BtnClick_TakeQuestReward);
}

void UIGuild_Quest::RegisterEvent() {
    Listen<OnUpdateGuildQuestInfo>(&UIGuild_Quest::HandleUpdateGuildQuestInfo);
    Listen<OnUpdateGuildQuestTops>(&UIGuild_Quest::HandleUpdateGuildQuestTops);
    Listen<OnGetGuildQuestRewardResult>(&UIGuild_Quest::HandleGetGuildQuestRewardResult);
    Listen<OnGuildGone>(&UIGuild_Quest::BtnClick_Close);
    // The listeners are in place before the request goes out, so its answer finds them.
    ZORProtocol::Request_Q_GetQuest();
    // The timer is bound to the window being shown and touches nothing but the remaining time.
    CallEvery({WhileShown(), [this] { ShowTimeLeft(); }}, GuildData::UPDATE_COUNT_TIME);
}

void UIGuild_Quest::HandleUpdateGuildQuestInfo() {
    const RankData& self = Quest().SelfRank;
    SelfLevel->SetText(std::to_string(self.Level));
    SelfScore->SetText(std::to_string(self.RankScore));
    SelfName->SetText(self.PlayerName);
    SelfProfile->Reload(self.MainIconString);
    ShowTreasure();
    const std::int32_t words = Quest().GetGuildQuestMsg();
    // A message id of 0 stands for no quest text, so it is not looked up.
    QuestContent->SetText(words == 0 ? std::string() : StringReader::GetString(words));
    if (Quest().NeedCount < 1) {
        // With nothing needed there is no share to work out. The slider is set to 0 after
        // ShowProgress so that this value is the one that remains.
        ShowProgress(*QuestFinishSlider, *QuestFinishText, 0, 0);
        QuestFinishSlider->SetValueQuietly(0);  // there is nothing to do
    } else {
        ShowProgress(*QuestFinishSlider, *QuestFinishText, Quest().FinishCount, Quest().NeedCount);
    }
    ShowTimeLeft();
}

void UIGuild_Quest::ShowTreasure() {
    // Exactly one of the three nodes is on. With 30 of 50 the chest is closed, with 50 of 50 it
    // can be taken, and once taken the count no longer matters.
    const bool isTaken = Quest().AlreadyTakedReward, isDone = Quest().FinishCount >= Quest().NeedCount;
    QuestAlreadyObj->SetActive(isTaken);
    QuestCloseObj->SetActive(!isTaken && !isDone);
    QuestGetObj->SetActive(!isTaken && isDone);
}

/// After the end it stays as it was.
void UIGuild_Quest::ShowTimeLeft() {
    const std::uint64_t end = Quest().NextResetTime, now = TimeComponent::GetServerTime();
    // Both times are unsigned, so subtracting after the end would wrap around to a huge number.
    if (now < end) QuestCountTime->SetText(StringReader::GetCountDownTimeMilliseconds(end - now));
}

void UIGuild_Quest::HandleUpdateGuildQuestTops() {
    const auto& best = Quest().TopRanks;
    // The places are fixed in the window. With three leaders and five places, the last two are
    // hidden; leaders beyond the places are left out.
    for (std::size_t i = 0; i < QuestRankTops.size(); ++i) {
        QuestRankTops[i]->object->SetActive(i < best.size());
        if (i < best.size()) QuestRankTops[i]->UpdateRankData(static_cast<int>(i), best[i]);
    }
}

void UIGuild_Quest::BtnClick_TakeQuestReward() {
    // This is the condition under which QuestGetObj is shown, tested again at the click.
    if (!Quest().AlreadyTakedReward && Quest().FinishCount >= Quest().NeedCount)
        ZORProtocol::Request_Q_GetQuestReward();
}

void UIGuild_Quest::HandleGetGuildQuestRewardResult() {
    ShowTreasure();
    UIQuantityReward::ShowRewards(Quest().GuildQuestRewardData);
}
