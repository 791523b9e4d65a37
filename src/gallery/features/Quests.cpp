/*
 * Registers two gallery entries that open the quest window on different tabs. Both put the same
 * seven quests into PlayerQuests just before opening, so the tab alone makes the difference.
 */
#include "engine/core/AtStart.h"
#include "gallery/Gallery.h"
#include "player/PlayerData.h"
#include "player/progress/PlayerQuests.h"
#include "quests/window/UIQuest.h"
#include "ui/UIManager.h"

namespace {

constexpr const char* group = "Quests";

/// Some of the story, a favour and today's.
void Begin() {
    // The pairs cover an untouched quest (0, 1), one half way (2, 5) and finished ones (10, 10).
    PlayerData::Of<PlayerQuests>().SetQuestDatas({{57000006, 4, 4},
                                                  {57000012, 0, 1},
                                                  {57000103, 2, 5},
                                                  {57000201, 10, 10},
                                                  {57000202, 3, 10},
                                                  {57000203, 5, 5},
                                                  {57000204, 0, 2}});
}

// With the tab as a template argument, each version is a plain function whose address can be
// registered like the others.
template <eQuestTabType tab>
void ShowQuests() {
    Begin();
    UIManager::OpenUI<UIQuest>(tab);
}

const AtStart questWindows([] {
    Gallery::Add(group, "Quests of the story", &ShowQuests<eQuestTabType::Story>);
    Gallery::Add(group, "Quests of today", &ShowQuests<eQuestTabType::Daily>);
});

}  // namespace
