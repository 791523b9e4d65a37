/*
 * Registers five gallery entries that show rewards in different ways: as a list, flying over the
 * screen, or as rare finds. Things supplies the common set of coins, cash and three items, and the
 * entries add to it what they need. The list is shown by one call with the rewards, the flight is
 * started by an event, and the rare ones are put into RareRewards.
 */
#include "data/resources/ResData.h"
#include "engine/core/AtStart.h"
#include "engine/core/time/Timers.h"
#include "engine/render/Screen.h"
#include "events/FlyToRequests.h"
#include "events/ZOREvent.h"
#include "gallery/Gallery.h"
#include "player/PlayerData.h"
#include "player/reward/RareRewards.h"
#include "player/reward/UIFlyObject.h"
#include "player/reward/UIQuantityReward.h"
#include "player/reward/UIRaityReward.h"
#include "ui/UIManager.h"

namespace {

constexpr const char* group = "Rewards";
constexpr std::int32_t wheat = 15002001, box = 15005002, pie = 15005003;

// Builds a new list at each call, so callers may append to theirs: Fly ends with seven rewards and
// ShowMany with thirteen.
std::vector<ResData> Things() {
    std::vector<ResData> things{ResData::NewCoin(1200), ResData::NewCash(5)};
    for (const std::int32_t item : {wheat, box, pie})
        things.push_back(ResData::NewItem(item, 3, false));
    return things;
}

/// All kinds of counters at once.
void Fly(UIFlyObjEffect effect) {
    UIManager::OpenUI<UIFlyObject>();
    // The event is held back for 0.3 seconds so that the window just opened can be ready for it.
    // The effect is captured by value, since Fly has returned by then.
    CallLater(UIManager::instance(), 0.3f, [effect] {
        RequestFlyObjectByResDatas request;
        request.Rewards = Things();
        request.Rewards.push_back(ResData::NewOther(ResType_Other::PlayerExp, 10));
        request.Rewards.push_back(ResData::NewOther(ResType_Other::ActionPoint, 10));
        request.FlyEffect = effect;
        request.FlyObjPositionType = eFlyObjPositionType::UIObj;
        // One starting point serves all the rewards, the middle of the screen: on a screen of 1280
        // by 720 it is (640, 360, 0).
        request.FromPositions = {Vector3(Screen::Size() / 2.0f, 0)};
        ZOREvent::Raise(request);
    });
}

void ShowMany() {
    std::vector<ResData> many = Things();
    for (const std::int32_t item :
         {15001001, 15001002, 15002002, 15002003, 15002004, 15003001, 15003002, 15004001})
        many.push_back(ResData::NewItem(item, 12, false));
    UIQuantityReward::ShowRewards(many);
}

void ShowRare() {
    UIManager::OpenUI<UIRaityReward>();
    // The window is opened before this loop, and the two items are added one by one, each as a
    // reward of its own.
    for (const std::int32_t item : {box, pie})
        PlayerData::Of<RareRewards>().AddRareRewardToShow({eRewardType::Item, item, 1});
}

const AtStart rewardWindows([] {
    Gallery::Add(group, "Things received", [] { UIQuantityReward::ShowRewards(Things()); });
    Gallery::Add(group, "Many things received", &ShowMany);
    Gallery::Add(group, "Fly to the counters", [] { Fly(UIFlyObjEffect::FlyToTarget); });
    Gallery::Add(group, "Drop, then fly", [] { Fly(UIFlyObjEffect::DropAndFlyToTarget); });
    Gallery::Add(group, "Rare things", &ShowRare);
});

}  // namespace
