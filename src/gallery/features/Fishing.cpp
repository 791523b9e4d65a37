/*
 * Shows the stages of fishing. Each entry starts the routine Show, which opens the two standing
 * windows, waits until UIFishing is shown and then runs one step that switches its inner window.
 * The steps rely on this order, since they work on UIFishing.
 */
#include "data/LoadFileManager.h"
#include "data/TableTool.h"
#include "engine/core/AtStart.h"
#include "engine/core/time/Routine.h"
#include "farm/fishing/UIFishingCasting.h"
#include "farm/fishing/UIFishingFight.h"
#include "farm/fishing/UIFishingItemList.h"
#include "farm/fishing/UIFishingResult.h"
#include "farm/fishing/UIFishingSet.h"
#include "farm/fishing/UIFishingTool.h"
#include "gallery/Gallery.h"
#include "ui/UIManager.h"

namespace {

constexpr const char* group = "Fishing";

/// Both of the angler's windows; then comes the step that is to be seen.
Routine Show(void (*step)()) {
    LoadFileManager::set_IsDownloadFinish(true);  // pictures wait for it
    UIManager::OpenUI<UIFishingTool>();
    UIManager::OpenUI<UIFishing>();
    co_await Until([] { return UIManager::IsShow<UIFishing>(); });
    co_await NextFrame();
    step();
}
// Makes the step a template argument, so that each instance is a plain function without
// parameters.
template <void (*step)()>
void Begin() {
    StartRoutine(UIManager::instance(), Show(step));
}

void Cast() {
    UIFishing::Switch<UIFishingCasting>();
    // Switch comes first, so that Instance() has the casting window to give.
    UIFishingCasting::Instance()->Begin(TableTool<FishingCasting>::MakeFullID(1));
}

void Fight() {
    constexpr std::int32_t pike = 6;
    UIFishing::Switch<UIFishingFight>();
    UIFishingFight::Instance()->SetFishingFightPkey(pike);
}

void Catch() {
    constexpr std::int32_t oldCatfish = 15002048, giftBox = 15005002;
    // Filled before the switch, so the window finds it on opening. WeightList has one weight for
    // each of the two fish.
    UIFishingResult::_result = {.GetFishItemPKey = oldCatfish,
                                .GetFishItemCount = 2,
                                .WeightList = {9400, 31250},
                                .GetExp = 60,
                                .GetFishingProExp = 1,
                                .GetTreasureBoxItemPKey = giftBox};
    Gallery::ShowWithModels({UIManager::instance(), [] { UIFishing::Switch<UIFishingResult>(); }});
}

const AtStart fishingWindows([] {
    Gallery::Add(group, "Rods", &Begin<&UIFishing::Switch<UIFishingSet, UIFishingRod>>);
    Gallery::Add(group, "Cast", &Begin<&Cast>);
    Gallery::Add(group, "Fight", &Begin<&Fight>);
    Gallery::Add(group, "Catch", &Begin<&Catch>);
});

}  // namespace
