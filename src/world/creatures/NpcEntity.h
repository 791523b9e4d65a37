#pragma once

#include "world/creatures/BioEntity.h"

class UINpcQuestState;

/// A villager, placed in a village's scene:
///
///     { "name": "Anna", "position": [74, 0, 82],
///       "components": { "NpcEntity": { "biologyListKey": 25001001 } } }
///
/// Its name floats over it, and a bubble to talk to it when the player comes close.
class NpcEntity : public BioEntity {
public:
    /// Full key of its row; 0: none.
    std::int32_t biologyListKey = 0;

    /// Its own row stands for `data` that isn't given.
    void PlayTalk(std::int32_t dialogGroup, const BiologyList* data) override;
    void FinishInteract() override;
    /// Shows its bubble, if the player is near, or else the mark of its quests.
    bool ForceShow(bool b) override;

    void Bind(Binder& bind) override;

protected:
    void Start() override;

private:
    void OnFinishLoadModel(ObjectEntity& entity);
    void ShowName();
    /// Looks at the player as long as they talk.
    void LookAtPlayer(bool look);

    static inline std::int64_t lastNpcID = -1;

    Ref<UINpcQuestState> m_uiNpcQuestState;
};
