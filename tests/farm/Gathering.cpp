// Things to gather grow on the village's land, and the player gathers them.

#include <set>

#include "common/random/SeededRandom.h"
#include "events/WorldEvents.h"
#include "events/ZOREvent.h"
#include "farm/FarmInteractService.h"
#include "farm/gathering/CollectEntity.h"
#include "farm/gathering/CollectPoint.h"
#include "farm/gathering/CollectTip.h"
#include "farm/gathering/VillageCollect.h"
#include "farm/gathering/VillageCollects.h"
#include "player/progress/ActionPoints.h"
#include "player/progress/PlayerTools.h"
#include "session/ServerTime.h"
#include "world/VillageTest.h"
#include "world/entities/players/PlayerEntity.h"

namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::Not;

constexpr std::int32_t grove = 44000005, tree = 50000001, boulder = 50000002, axe = 26000005;

// The places that grow are drawn from a seed, so a change in this sequence would move them. The
// numbers are therefore fixed exactly, not just their range.
TEST(SeededRandom, IsTheSameEverywhere) {
    SeededRandom random(0);
    std::vector<std::int32_t> drawn(10);
    for (std::int32_t& number : drawn)
        number = random.Next(100);
    EXPECT_THAT(drawn, ElementsAre(72, 81, 76, 55, 20, 55, 90, 44, 97, 27));
    constexpr std::int32_t least = std::numeric_limits<std::int32_t>::min();
    for (const std::int32_t seed : {least, -7, 1, std::numeric_limits<std::int32_t>::max()}) {
        // The lowest integer can't be negated without overflow, so it is paired with the one above
        // it, whose size is the largest integer. The other seeds are paired with their negatives,
        // such as -7 with 7.
        SeededRandom one(seed), same(seed == least ? least + 1 : -seed);
        for (int i = 0; i < 1000; ++i) {
            const std::int32_t number = one.Next(6);
            ASSERT_TRUE(number >= 0 && number < 6) << seed;
            ASSERT_EQ(number, same.Next(6)) << "the sign doesn't count";
        }
    }
}

class Gathering : public VillageTest {
protected:
    // Listens only after the player has arrived. Each successful gathering adds "more" while
    // something is left at the place and "all" when it is used up.
    Gathering() {
        Begin();
        Arrive();
        ZOREvent::Register<OnCollectSuccessed>(this, [this](const OnCollectSuccessed& event) {
            heard.emplace_back(event.IsCollectEntityRemain ? "more" : "all");
        });
    }

    /// Where things of that kind can be gathered now.
    static std::vector<CollectEntity*> Live(std::int32_t kind) {
        // Checks the kind and whether it can be gathered now, so a felled tree drops out although
        // its entity is still in the scene.
        std::vector<CollectEntity*> live;
        for (auto* place : Object::FindAll<CollectEntity>())
            if (place->PKeyCollectPoint == kind && place->IsCollect()) live.push_back(place);
        return live;
    }
    // Counts each frame as a tenth of a second, so Wait(2) runs about twenty.
    static void Wait(float seconds) {
        for (float time = 0; time < seconds; time += 0.1f)
            RunFrame();
    }
    // The frame afterwards lets the place notice that the player is near.
    static void StandAt(const CollectEntity& place) {
        PlayerEntity::mainPlayer()->SetPosition(place.GuidePoint);
        RunFrame();
    }

    std::vector<std::string> heard;
    VillageCollects& collects = PlayerData::Of<VillageCollects>();
};

TEST_F(Gathering, ThePlayerFellsATreeUntilItIsGoneAndTheNextDayOthersStand) {
    ASSERT_TRUE(Until([] { return Live(tree).size() == 4; }));
    EXPECT_EQ(Live(boulder).size(), 3u);
    Ref<CollectEntity> place = Live(tree).front();
    EXPECT_FALSE(place->IsForceShow()) << "the player is far away";
    StandAt(*place);
    EXPECT_TRUE(place->IsForceShow());

    // Both numbers are read before the first stroke, as later checks compare against them.
    const std::int32_t points = PlayerData::Of<ActionPoints>().ActionPt(), times = place->CollectNum();
    EXPECT_EQ(times, place->MaxCollectNum());
    place->clickCollect(0);
    EXPECT_TRUE(CollectEntity::Collecting());
    // A second click during the stroke must be ignored; the count below falls by one, not two.
    place->clickCollect(0);
    // The stroke is already seen but nothing has been taken yet. The count and the action points
    // change only later in the animation.
    Wait(0.4f);
    EXPECT_EQ(PlayerEntity::mainPlayer()->currentAniName(), "AC_chop01");
    EXPECT_EQ(place->CollectNum(), times) << "the axe hasn't struck yet";
    Wait(1);
    EXPECT_FALSE(CollectEntity::Collecting());
    EXPECT_EQ(place->CollectNum(), times - 1);
    EXPECT_EQ(PlayerData::Of<ActionPoints>().ActionPt(), points - place->CollectData->ConsumeAp);
    // Starts at 1 because one stroke is done. The tree takes three in all, and the third is heard
    // as "all".
    for (int i = 1; i < times; ++i) {
        place->clickCollect(0);
        Wait(2);
    }
    EXPECT_THAT(heard, ElementsAre("more", "more", "all"));
    EXPECT_FALSE(place->IsForceShow());
    EXPECT_EQ(Live(tree).size(), 3u);
    place->clickCollect(0);
    EXPECT_FALSE(CollectEntity::Collecting());

    // Each of the server's places stands at one place of the scene, also where another seed chose others.
    for (int day = 0; day < 3; ++day) {
        const std::int32_t seed = collects.RandomSeed;
        // Moves the server's clock just past the refresh time; the new seed shows that the new
        // list has arrived.
        PassServerTime(collects.GetCollectRefreshTime() + 1000);
        ASSERT_TRUE(Until([&] { return collects.RandomSeed != seed; }));
        Wait(0.5f);
        // Two entities at the same point would leave fewer than four different indexes, even
        // though four trees are counted.
        std::set<int> indexes;
        for (const CollectEntity* one : Live(tree))
            indexes.insert(one->CollectPointIndex);
        EXPECT_EQ(Live(tree).size(), 4u);
        EXPECT_EQ(indexes.size(), 4u);
    }
}

// The place the player walks to must survive the new day, whatever the new seed draws. It takes
// one of the four trees' places rather than being a fifth, so the count stays at 4.
TEST_F(Gathering, WhatThePlayerIsOnTheWayToGrowsOnWhenADayBegins) {
    for (int day = 0; day < 5; ++day) {
        ASSERT_TRUE(Until([] { return Live(tree).size() == 4; }));
        const Ref<CollectEntity> place = Live(tree)[static_cast<std::size_t>(day % 4)];
        ASSERT_TRUE(PlayerEntity::WalkTo(place->GuidePoint, 0));
        const std::int32_t seed = collects.RandomSeed;
        PassServerTime(collects.GetCollectRefreshTime() + 1000);
        ASSERT_TRUE(Until([&] { return collects.RandomSeed != seed; }));
        Wait(0.5f);
        EXPECT_TRUE(place->IsCollect()) << day;
        EXPECT_EQ(Live(tree).size(), 4u);
    }
}

TEST_F(Gathering, AGuestSeesAllGrowAgainAndWhatIsChosenOnlyWhereItStillGrows) {
    Do("visit 900001");
    // Arrive() must wait until the visit has really changed the village, or it would be over in
    // the player's own.
    ASSERT_TRUE(Until([] { return CacheLoginData::IsOtherVillage(); }));
    Arrive();
    ASSERT_TRUE(Until([] { return Live(tree).size() == 4; }));
    CollectEntity* felled = Live(tree).front();
    StandAt(*felled);
    for (int left = felled->CollectNum(); left > 0; --left) {
        felled->clickCollect(0);
        Wait(2);
    }
    EXPECT_EQ(Live(tree).size(), 3u);

    // The tip is looked up before anything is chosen, while it may still be hidden.
    const CollectTip& tip = *Object::FindAll<CollectTip>(true).front();
    int gone = 0;
    for (int day = 0; day < 5; ++day) {
        CollectEntity* chosen = Live(tree)[static_cast<std::size_t>(day % 4)];
        // Choosing a place only opens its tip and doesn't keep the place growing, unlike walking
        // to it. When the next day leaves it out, the tip must close as well.
        ZOREvent::Raise(RequestSelectCollectionPoint{chosen});
        EXPECT_TRUE(tip.object->IsShownItself());
        const std::int32_t seed = collects.RandomSeed;
        PassServerTime(collects.GetCollectRefreshTime() + 1000);
        ASSERT_TRUE(Until([&] { return collects.RandomSeed != seed; }));
        Wait(0.5f);
        EXPECT_EQ(Live(tree).size(), 4u) << day;
        EXPECT_EQ(tip.object->IsShownItself(), chosen->IsCollect()) << day;
        gone += !chosen->IsCollect();
    }
    // At least one chosen tree must have vanished in the five days; otherwise the closing of the
    // tip was never tried.
    EXPECT_GT(gone, 0);
}

TEST_F(Gathering, WhatIsInTheWayIsSaidAndNothingIsAsked) {
    ASSERT_TRUE(Until([] { return Live(tree).size() == 4; }));
    CollectEntity* place = Live(tree).front();
    StandAt(*place);
    const std::int32_t times = place->CollectNum();
    // Looks twice: no stroke may begin at the click, and two seconds later the count must still be
    // the same.
    const auto isRefused = [&] {
        place->clickCollect(0);
        const bool isRefused = !CollectEntity::Collecting();
        Wait(2);
        return isRefused && place->CollectNum() == times;
    };
    // The tool is one reason and the action points the other. The axe is raised to level 2 before
    // the cost is set to one more than the player has, so that the second refusal can only come
    // from the points.
    place->CollectData->ToolLimited = 2;
    EXPECT_TRUE(isRefused());
    PlayerData::Of<PlayerTools>().SetToolLevel(axe, 2);
    place->CollectData->ConsumeAp = PlayerData::Of<ActionPoints>().ActionPt() + 1;
    EXPECT_TRUE(isRefused());

    // Whoever leaves while the axe is in the air can gather elsewhere.
    place->CollectData->ConsumeAp = 0;
    place->clickCollect(0);
    EXPECT_TRUE(CollectEntity::Collecting());
    // Destroying the place in mid-stroke must clear the shared Collecting() state, or no other
    // place could be gathered. The log shows that neither this stroke nor the two refusals sent a
    // request.
    place->object->Destroy();
    EXPECT_FALSE(CollectEntity::Collecting());
    Wait(2);
    EXPECT_THAT(log, Not(Contains("Collect Send")));
}

TEST_F(Gathering, WhatTheNewListDoesntNameIsSeenNoMore) {
    ASSERT_TRUE(Until([] { return Live(tree).size() == 4; }));
    const Object* full = Live(tree).front()->object->FindDeep("full");
    EXPECT_TRUE(full->IsShown());
    // The new data names only the grove and no places in it. The event is needed for the scene to
    // take it over, and then the full tree has to be hidden.
    collects.AddVillageDomainCollectData({.PKeyDomain = grove});
    ZOREvent::Raise(OnVillageCollectRefreshed{grove});
    EXPECT_FALSE(full->IsShown());
}

TEST_F(Gathering, TheSeedChoosesThePlaces) {
    const auto* land = Object::FindAll<VillageCollect>().front();
    for (auto* one : Object::FindAll<VillageCollect>())
        if (one->m_pKeyDomain == grove) land = one;
    // Asking for 99 gives all six tree points, in their own order whatever the seed. The grove has
    // no points for boulders, so even one can't be had.
    const auto all = land->GetPoints(tree, 99, 5);
    EXPECT_EQ(all.size(), 6u);
    EXPECT_TRUE(land->GetPoints(boulder, 1, 5).empty());
    // Seed 0 draws 72, 81, 76, 55 and 20 of 100, which among six points are 4, 4, 4, 3 and 1.
    // Repeats are skipped and drawing goes on until three are found, kept in the order drawn.
    const auto some = land->GetPoints(tree, 3, 0);  // draws 4 4 4 3 1
    EXPECT_THAT(some, ElementsAre(all[4], all[3], all[1]));
}

TEST_F(Gathering, HelpIsCheckedBeforeItIsGiven) {
    using Protocol::eHelpActionType;
    const std::int32_t points = PlayerData::Of<ActionPoints>().ActionPt();
    const auto check = &FarmInteractService::CheckCost;
    // A cost equal to the points is still allowed; one more is refused.
    EXPECT_EQ(check(eHelpActionType::Collect, points), 0);
    EXPECT_EQ(check(eHelpActionType::Collect, points + 1), 1900030);
    EXPECT_EQ(check(eHelpActionType::None, 0), -1);
    // From here the village belongs to somebody else, so the same call also looks at the help that
    // is left. Each kind has its own refusal, even at a cost of 0.
    CacheLoginData::VillageOwnerId = 900001;
    const std::pair<eHelpActionType, int> refusals[] = {{eHelpActionType::Harvest, 1900034},
                                                        {eHelpActionType::Watering, 1900031},
                                                        {eHelpActionType::Fishing, 1900032},
                                                        {eHelpActionType::Collect, 1900033}};
    for (const auto& [kind, refusal] : refusals)
        EXPECT_EQ(check(kind, 0), refusal) << "no help is known to be left";
}

}  // namespace
