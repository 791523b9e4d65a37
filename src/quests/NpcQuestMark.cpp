// What the mark over a villager's head says.

#include <algorithm>

#include "data/GameDataManager.h"
#include "data/rows/CreaturesRows.h"
#include "data/rows/QuestsRows.h"
#include "events/PlayerEvents.h"
#include "events/QuestEvents.h"
#include "events/WorldEvents.h"
#include "events/ZOREvent.h"
#include "native/Read.h"
#include "player/CacheLoginData.h"
#include "player/PlayerData.h"
#include "player/progress/PlayerQuests.h"
#include "quests/QuestService.h"
#include "ui/look/IconManager.h"
#include "world/creatures/NpcEntity.h"
#include "world/labels/UINPCQuestIcon.h"
#include "world/labels/UINpcQuestState.h"

COMPONENT(UINpcQuestState);

void UINpcQuestState::Bind(Binder& bind) {
    BIND_FIELDS(bind, m_stateParentTransform);
}

void UINpcQuestState::Created() {
    InitNPCQuestIcon();
}

void UINpcQuestState::InitNPCQuestIcon() {
    const IconManager* icons = IconManager::Instance();  // none at the program's end
    const Object* sample = icons ? icons->GetPrototypeObj("UINPCQuestIcon") : nullptr;
    if (!sample || !m_stateParentTransform) return;
    m_npcQuestIcon = sample->Clone(m_stateParentTransform)->Get<UINPCQuestIcon>();
    // `SetShow` may have come before there was an icon; `_show` has kept what it asked for.
    if (m_npcQuestIcon) m_npcQuestIcon->object->SetActive(_show);
}

void UINpcQuestState::Start() {
    m_npcEntity = object->GetAbove<NpcEntity>();
    if (!m_npcEntity) return;
    const auto row = GameDataManager::GetData<BiologyList>(m_npcEntity->biologyListKey, Key::Full);
    if (!row) return;
    m_npcQuests = ListOf<std::int32_t>(row->BtnMissionId);
    // A villager whose row lists no quests stops here: their state isn't worked out and no events
    // are registered.
    if (m_npcQuests.empty()) return;
    CheckQuestState();
    RegisterEvent();
}

void UINpcQuestState::SetShow(bool show) {
    // Kept even when there is no icon yet, since `InitNPCQuestIcon` reads it.
    _show = show;
    if (m_npcQuestIcon && m_npcQuestIcon->object->IsShownItself() != show)
        m_npcQuestIcon->object->SetActive(show);
}

// What it hears of

void UINpcQuestState::RegisterEvent() {
    ZOREvent::Register<OnStorageItemModified>(this, &UINpcQuestState::HandleStorageItemModified);
    ZOREvent::Register<RequestQuestRefresh>(this, &UINpcQuestState::HandleQuestRefresh);
    ZOREvent::Register<OnQuestCompleted>(this, &UINpcQuestState::HandleQuestCompleted);
    ZOREvent::Register<OnLevelChanged>(this, &UINpcQuestState::HandleLevelUpUnLockQuest);
    ZOREvent::Register<OnInteractiveStarted>(this, &UINpcQuestState::HandleInteractiveStarted);
    ZOREvent::Register<OnInteractiveEnded>(this, &UINpcQuestState::HandleInteractiveEnded);
    ZOREvent::Register<OnOpenUIMap>(this, &UINpcQuestState::HandleOpenUIMap);
}

void UINpcQuestState::TellMaps() const {
    // Doesn't depend on the icon: maps hear of the state even if no icon could be made.
    if (m_npcEntity)
        ZOREvent::Raise(
            RequestUIMapDisplayIcon{m_npcEntity->biologyListKey, m_nowState, m_npcEntity->position()});
}

// What it says

void UINpcQuestState::CheckQuestState() {
    // Has to come first, as both the icon and `TellMaps` take the state from `m_nowState`.
    m_nowState = NowState();
    if (m_npcQuestIcon) m_npcQuestIcon->SetInfo(static_cast<int>(m_nowState));
    TellMaps();
}

/// Whether the player owes them a talk for a quest of the story, or for another one.
static bool HasTalk(std::int32_t npc, bool isMain) {
    return std::ranges::any_of(PlayerData::Of<PlayerQuests>().GetAllQuests(), [&](const auto& quest) {
        const auto row = GameDataManager::GetData<QuestList>(quest.PKeyQuest, Key::Full, false);
        // Compares two truths: with `isMain` false, quests of every type but `Main` pass. The
        // quest must also end with this villager and have a conversation as its condition.
        return row && (static_cast<eQuestDataType>(row->Type) == eQuestDataType::Main) == isMain &&
               row->ReturnBiology == npc && QuestService::CheckQuestConditionIsConversation(row->Pkey);
    });
}

eNPCQuestState UINpcQuestState::NowState() const {
    using enum eNPCQuestState;
    // In somebody else's village no villager bears a mark, whatever the player's quests are.
    if (!m_npcEntity || !CacheLoginData::IsSelfVillage()) return None;
    const std::int32_t npc = m_npcEntity->biologyListKey;
    const auto canReport = [npc](eQuestDataType type) {
        // Filled by the call but not needed: only whether there is such a quest matters here.
        std::int32_t quest = 0;
        return QuestService::CheckHasNpcQuestComplete(npc, quest, type);
    };
    const auto canAccept = [this](eQuestDataType type) {
        // One acceptable quest among those of the villager's row is enough.
        return std::ranges::any_of(
            m_npcQuests, [type](std::int32_t quest) { return QuestService::CheckAcceptQuest(quest, type); });
    };
    // The first line that holds decides, so the order is the ranking. A villager with another
    // quest to report and a main quest to offer gets `CompleteOther`, because reporting is asked
    // before accepting.
    if (HasTalk(npc, true)) return TalkMain;
    if (canReport(eQuestDataType::Main)) return CompleteMain;
    if (HasTalk(npc, false)) return TalkMain;  // any talk is as urgent
    // Reports for main quests have been ruled out two lines above, so a hit here is for another
    // quest.
    if (canReport(eQuestDataType::None)) return CompleteOther;
    if (canAccept(eQuestDataType::Main)) return AcceptMainQuest;
    // Main quests on offer were asked for just before, which is why a hit here can be named
    // `AcceptOtherQuest`.
    return canAccept(eQuestDataType::None) ? AcceptOtherQuest : None;
}
