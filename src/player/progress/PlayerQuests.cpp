#include "player/progress/PlayerQuests.h"

#include "engine/core/Log.h"
#include "events/QuestEvents.h"
#include "events/ZOREvent.h"
#include "ui/TutorialManager2.h"

using Protocol::eQuestUpdate;
using Protocol::Data::QuestData;

void PlayerQuests::SetSingleQuestFlag(std::uint32_t id, bool value) {
    if (m_allQuestFlags.Empty())
        Log::Error("m_allQuestFlags == null !!");
    else
        m_allQuestFlags.Set(static_cast<std::uint16_t>(id), value);
    TutorialManager2::CheckStepFinish(TeachConditionType::QuestCheck);
}

void PlayerQuests::UpdateQuest(eQuestUpdate updateType, const QuestData& data) {
    std::erase_if(m_playerQuests, [&](const QuestData& quest) { return quest.PKeyQuest == data.PKeyQuest; });
    if (updateType == eQuestUpdate::Add) m_playerQuests.insert(m_playerQuests.begin(), data);
    ZOREvent::Raise(RequestQuestRefresh{});
}
