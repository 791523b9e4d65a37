#pragma once

#include <vector>

#include "engine/core/Component.h"
#include "protocol/enums/quests/NpcQuestState.h"

class NpcEntity;
class UINPCQuestIcon;
struct OnInteractiveEnded;
struct OnInteractiveStarted;
struct OnLevelChanged;
struct OnOpenUIMap;
struct OnQuestCompleted;
struct OnStorageItemModified;
struct RequestQuestRefresh;

/// The mark over a villager's head: they have a quest for the player, or wait for one to be handed in. Maps
/// show the same. What it says is worked out in `quests/NpcQuestMark.cpp`.
class UINpcQuestState : public Component {
public:
    /// Its villager may hide it.
    bool show() const { return _show; }
    void SetShow(bool show);

    /// Looks anew, shows it and tells the maps.
    void CheckQuestState();

    void Bind(Binder& bind) override;

protected:
    void Created() override;
    void Start() override;

private:
    eNPCQuestState NowState() const;
    void InitNPCQuestIcon();
    void RegisterEvent();
    void TellMaps() const;

    void HandleStorageItemModified(const OnStorageItemModified&) { CheckQuestState(); }
    void HandleQuestRefresh(const RequestQuestRefresh&) { CheckQuestState(); }
    void HandleQuestCompleted(const OnQuestCompleted&) { CheckQuestState(); }
    void HandleLevelUpUnLockQuest(const OnLevelChanged&) { CheckQuestState(); }
    void HandleInteractiveStarted(const OnInteractiveStarted&) { m_stateParentTransform->SetActive(false); }
    void HandleInteractiveEnded(const OnInteractiveEnded&) { m_stateParentTransform->SetActive(true); }
    void HandleOpenUIMap(const OnOpenUIMap&) { TellMaps(); }

    std::vector<std::int32_t> m_npcQuests;  // what the villager offers
    Ref<Object> m_stateParentTransform;
    Ref<UINPCQuestIcon> m_npcQuestIcon;
    Ref<NpcEntity> m_npcEntity;
    eNPCQuestState m_nowState = eNPCQuestState::None;
    bool _show = true;
};
