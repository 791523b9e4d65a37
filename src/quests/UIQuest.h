#pragma once

#include "protocol/enums/QuestTabType.h"
#include "ui/UIBase.h"

/// The player's quests. There is no window yet.
class UIQuest : public UIBase {
public:
    void Open(eQuestTabType /*tab*/ = eQuestTabType::Story) {}
};
