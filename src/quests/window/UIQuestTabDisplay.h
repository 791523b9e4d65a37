#pragma once

#include "engine/core/Binder.h"
#include "protocol/enums/quests/QuestTabType.h"

class Toggle;
class UIRedPointCount;

/// A tab of the quest window, with the number of its quests that are new or done.
class UIQuestTabDisplay : public Component {
public:
    eQuestTabType Index = eQuestTabType::Story;
    Ref<Toggle> m_toggle;
    Ref<UIRedPointCount> RedPoint;

    /// Turns no page: it only shows which one is open.
    void SetToggleOn();
    void SetTabIndex(eQuestTabType index) { Index = index; }

    void Bind(Binder& bind) override { BIND_FIELDS(bind, Index, m_toggle, RedPoint); }
};
