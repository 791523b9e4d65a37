// Fishing: the cast, the bite, the fight and the catch, and the game library's rules behind them.

#include <cmath>

#include "engine/input/Input.h"
#include "engine/math/Rotation.h"
#include "engine/ui/controls/Button.h"
#include "events/SessionEvents.h"
#include "events/ZOREvent.h"
#include "farm/WorkTest.h"
#include "farm/fishing/FishingArea.h"
#include "farm/fishing/FishingBuoy.h"
#include "farm/fishing/FishingManager.h"
#include "farm/fishing/UIFishingCasting.h"
#include "farm/fishing/UIFishingFight.h"
#include "farm/fishing/UIFishingItemList.h"
#include "farm/fishing/UIFishingResult.h"
#include "farm/fishing/UIFishingSet.h"
#include "farm/fishing/UIFishingTool.h"
#include "farm/tools/UIToolControl.h"
#include "player/progress/ActionPoints.h"
#include "states/GameEntry.h"
#include "ui/confirm/UIConfirmBox.h"
#include "ui/dialog/UIScreenBlock.h"
#include "world/entities/players/PlayerEntity.h"

namespace {

using Status = UIFishingFight::Status;

constexpr std::int32_t worm = 15005101, breadBall = 15005102, perch = 15002042, tench = 15002044;
constexpr std::int32_t hazelRod = 55000001, ashRod = 55000002, pond = 44000004;

// The needle turns by -360 degrees for each fullTurn of weight, so weight 5 of 10 rests at -180.
// At 1 s it stands at -202.5, which is 22.5 too far, and it swings back and forth before resting.
// Weight 20 reaches -765 at 1 s, so the angle must not be wrapped to one turn.
TEST(FishingDial, SwingsPastTheWeightAndRests) {
    constexpr float fullTurn = 10;
    const struct {
        float time, weight, angle;
    } cases[] = {{0, 5, 0},     {1, 5, -202.5f}, {1.35f, 5, -164.25f}, {1.595f, 5, -191.025f},
                 {1, 20, -765}, {2.2f, 5, -180}, {2.2f, 10, -360},     {2.2f, 0, 0}};
    for (const auto& [time, weight, angle] : cases) {
        const auto needle = UIFishingResult::NeedleAt(time, weight, fullTurn);
        EXPECT_NEAR(needle.angle, angle, 0.01) << time << " s, " << weight;
        // The weight beside the needle is worked out from its angle, so it runs past the real one
        // too: -202.5 degrees reads as 5.625 while the fish weighs 5.
        EXPECT_NEAR(needle.weight, angle / -360 * fullTurn, 0.001);
        EXPECT_EQ(needle.isMoving, time < 2.07f);
    }
}

/// The player at the pond, with a few worms.
class Fishing : public WorkTest {
protected:
    // The cache object has to exist before the base set-up runs, and it is marked to outlive scene
    // changes. Afterwards the player must be near the water and the tool control shown before the
    // fishing tool can be chosen.
    void SetUp() override {
        cache->Add<NCacheData>();
        cache->KeepOverScenes();
        WorkTest::SetUp();
        Give(worm, 5);
        PlayerEntity::mainPlayer()->SetPosition({32, 0, 60});
        ASSERT_TRUE(Until([] { return FishingArea::FocusArea() && UIToolControl::Instance()->isShow(); }));
        Wait();
        UIToolControl::Instance()->SetUIType(UIToolControl::UIToolType::fish);
        ASSERT_TRUE(Until(&IsSeen<UIFishingSet>));
        Wait();  // the rod comes into the player's hand
    }

    // The cache is kept over scenes, so it is destroyed by hand, and only after the base tear-down
    // has finished.
    void TearDown() override {
        WorkTest::TearDown();
        cache->Destroy();
    }

    // Exactly one panel of the type must be found; two copies at once count as not seen.
    template <class Panel>
    static bool IsSeen() {
        return Object::FindAll<Panel>().size() == 1;
    }
    /// Begins a cast; the needle swings.
    static void Begin() {
        EXPECT_TRUE(FishingManager::StartFishing());
        // A zone without a width gives 0, so waiting for the perfect zone to be above 0 keeps
        // TapBetween from working with limits that are not set yet. A failed ASSERT here leaves
        // only this helper, and the calling test goes on.
        ASSERT_TRUE(Until([] { return IsSeen<UIFishingCasting>() && Zone("_areaPerfect") > 0; }));
    }
    /// Half of that zone's width, as it is shown.
    static float Zone(const char* name) {
        for (const FishingZone* zone : Object::FindAll<FishingZone>())
            if (zone->object->Name() == name) return zone->angle;
        return 0;
    }
    // The Euler angle comes as 0 to 360 and is folded into the distance from the middle, whichever
    // side the needle is on: 350 becomes 10, and 20 stays 20.
    static float Needle() {
        const Object* arrow = UIFishingCasting::Instance()->object->FindDeep("_arrowRoot");
        const float angle = Rotation::ToEuler(arrow->transform.LocalRotation()).z;
        return angle > 180 ? 360 - angle : angle;
    }
    // Steps in hundredths of a second until the needle is more than half a degree inside both
    // limits, so that a tap never lands on an edge. After 2000 steps it taps anyway, and the wrong
    // grade then shows in the test. With -1 as the lower limit only the upper one matters, since
    // Needle() is never negative.
    static void TapBetween(float from, float to) {
        for (int frame = 0; frame < 2000 && !(Needle() > from + 0.5f && Needle() < to - 0.5f); ++frame)
            Frame::Run(0.01, false);
        UIFishingCasting::Instance()->OnSubmit();
    }
    // Leaves the fight panel open with the line in the water; the bite is still to come.
    static void CastWell() {
        Begin();
        TapBetween(-1, Zone("_areaPerfect"));
        ASSERT_TRUE(Until(&IsSeen<UIFishingFight>));
    }
    static bool Is(Status status) { return UIFishingFight::Instance()->GetStatus() == status; }
    // Uses the same pointer event as a player's finger. It strikes only in the Alarm state; while
    // the fight is Waiting, a touch changes nothing.
    static void Strike() {
        PointerEvent event;
        UIFishingFight::Instance()->PointerDown(event);
    }
    static void StrikeAtTheBite() {
        ASSERT_TRUE(Until([] { return Is(Status::Alarm); }));
        Strike();
    }
    // The call hands back its in and out arguments together with whether the point was known. An
    // unknown water gives -1, so it can't be mistaken for one with no catches left, which gives 0.
    static std::int32_t Left(std::int32_t water = pond) {
        const auto [key, point, isKnown] =
            FishingManager::GetFishingPointDataC::DoInOut(FishingManager::_instance(), water, {}, 0);
        return isKnown ? point.OwnerCount : -1;
    }

    Ref<Object> cache = Object::Create("cache");  // where the game library writes rod and lure
};

TEST_F(Fishing, AFirstTapGradesTheCast) {
    // The zones lie inside one another, so the great and good cases tap outside the next smaller
    // zone. The perfect one has no inner zone, and its empty name turns into the lower limit -1.
    const struct {
        const char *zone, *inner;
        int result;
    } cases[] = {{"_areaPerfect", "", 0}, {"_areaGreat", "_areaPerfect", 1}, {"_areaGood", "_areaGreat", 2}};
    for (const auto& [zone, inner, result] : cases) {
        Begin();
        TapBetween(*inner ? Zone(inner) : -1, Zone(zone));
        EXPECT_EQ(UIFishingCasting::_Result, result) << zone;
        UIFishingCasting::Instance()->OnExit();
        UIFishingCasting::Instance()->OnSubmit();
        EXPECT_EQ(UIFishingCasting::_Result, result) << "only the first tap counts";
        ASSERT_TRUE(Until(&IsSeen<UIFishingFight>)) << zone;
        // Nothing has been struck yet, so going back to the first panel drops the cast and the
        // next case begins afresh.
        UIFishing::Switch<UIFishingSet>();
    }
    Begin();
    PointerEvent quickSecond;
    // A press that doesn't count as a click must not be taken for the tap, so the casting panel
    // stays open and the real tap can still follow.
    quickSecond.clicks = false;
    UIFishingCasting::Instance()->PointerDown(quickSecond);
    EXPECT_TRUE(IsSeen<UIFishingCasting>());
    // Outside the good zone the cast fails: the result is -1 and the first panel is back without
    // waiting a frame. After three dropped casts and this miss all 5 worms are left, so casting
    // alone costs none.
    TapBetween(Zone("_areaGood"), 90);
    EXPECT_EQ(UIFishingCasting::_Result, -1);
    EXPECT_TRUE(IsSeen<UIFishingSet>()) << "at once";
    EXPECT_EQ(Count(worm), 5);
}

TEST_F(Fishing, PlainFishComeByThemselves) {
    // Makes row 2 of the fish list the one that bites, here a perch, so that the catch and its
    // rewards can be foretold.
    Do("fish 2");
    const std::uint32_t exp = profile.data.Exp;
    CastWell();
    // A touch before the bite leaves the fight waiting and passes its drag on to the camera
    // control.
    PointerEvent early;
    UIFishingFight::Instance()->PointerDown(early);
    EXPECT_TRUE(Is(Status::Waiting)) << "nothing has bitten yet";
    ASSERT_TRUE(early.dragTarget);
    EXPECT_EQ(early.dragTarget->Name(), "_cameraControl") << "a drag turns the view";
    // The first bite is let go by on purpose. The fight returns to Waiting and the same cast gets
    // another bite, still for a single worm.
    ASSERT_TRUE(Until([] { return Is(Status::Alarm); }));
    ASSERT_TRUE(Until([] { return Is(Status::Waiting); })) << "too late";
    StrikeAtTheBite();
    ASSERT_TRUE(Until(&IsSeen<UIFishingResult>));
    EXPECT_EQ(Count(perch), 1);
    EXPECT_EQ(Count(worm), 4);
    EXPECT_EQ(profile.data.Exp, exp + 10);
    EXPECT_EQ(PlayerData::Of<ActionPoints>().ActionPt(), 116);
    EXPECT_EQ(Left(), 9);
    // The list holds thousandths of the unit that the panel shows, so 450 would be written as
    // "0.450".
    const auto& weights = UIFishingResult::_result->WeightList;
    EXPECT_TRUE(weights[0] >= 200 && weights[0] <= 900) << weights[0];

    const Component& panel = *Object::FindAll<UIFishingResult>().at(0);
    // While the needle swings, its weight differs from the fish's, so the text is compared only
    // after it has had time to rest.
    Wait(30);
    EXPECT_EQ(TextOf(panel, "_fishName"), "Perch");
    EXPECT_EQ(TextOf(panel, "_fishWeight"), fmt::format("{:.3f}", static_cast<float>(weights[0]) / 1000));
}

TEST_F(Fishing, TheVillagesOwnWaterHasFishAndADaysCatchesOfItsOwn) {
    constexpr std::int32_t herring = 15002049;
    // Goes first to a spot without any water. Otherwise the next wait would be met at once by the
    // pond's area, which is still in focus.
    PlayerEntity::mainPlayer()->SetPosition({60, 0, 100});
    ASSERT_TRUE(Until([] { return !FishingArea::FocusArea(); }));
    PlayerEntity::mainPlayer()->SetPosition({0, 0, 80});
    ASSERT_TRUE(Until([] { return FishingArea::FocusArea() && UIToolControl::Instance()->isShow(); }));
    Wait();
    UIToolControl::Instance()->SetUIType(UIToolControl::UIToolType::fish);
    ASSERT_TRUE(Until(&IsSeen<UIFishingSet>));
    Do("fish 9");
    CastWell();
    StrikeAtTheBite();
    ASSERT_TRUE(Until(&IsSeen<UIFishingResult>));
    EXPECT_EQ(Count(herring), 1);
    // Water 0 keeps its own count: the herring takes one from it and leaves the pond's 10
    // untouched.
    EXPECT_EQ(Left(0), 4);
    EXPECT_EQ(Left(), 10) << "at the pond";
}

TEST_F(Fishing, OthersAreFoughtFor) {
    Do("fish 4");
    CastWell();
    StrikeAtTheBite();
    // No finger touches the screen during this fight; with the list's usual values for row 4 it is
    // won all the same.
    ASSERT_TRUE(Until([] { return Is(Status::End_Success); })) << "it is half asleep";
    ASSERT_TRUE(Until(&IsSeen<UIFishingResult>));
    EXPECT_EQ(Count(tench), 1);
    UIFishing::Switch<UIFishingSet>();

    // Replaces the fish list with a single row 4 whose fill values let the same untouched fight be
    // lost.
    SetTable<FishingList>(
        "Pkey,SpecialFish,FillAddRate,FillAddSub,FillStartValue,AngleMax,ShakeAngle,CollisionAngle\n"
        "4,1,0.5,0.3,0.5,57,10,-1\n");
    Do("fish 4");
    CastWell();
    StrikeAtTheBite();
    ASSERT_TRUE(Until([] { return Is(Status::End_Fail); })) << "nobody can cover that one";
    ASSERT_TRUE(Until(&IsSeen<UIFishingSet>));
    EXPECT_EQ(Count(tench), 1);
    // The won and the lost fight took a worm each, from 5 to 3, but only the fish that was landed
    // counts against the day: 10 became 9.
    EXPECT_EQ(Count(worm), 3) << "the worm has gone with it";
    EXPECT_EQ(Left(), 9);
}

TEST_F(Fishing, TheRingFollowsTheFishAsLongAsOneOfTwoFingersHolds) {
    // FillAddSub is 0.01 here instead of the 0.3 of the lost fight, so that the fight lasts while
    // the fingers are tried. AngleMax 57 is where the ring is expected to stop on either side.
    SetTable<FishingList>(
        "Pkey,SpecialFish,FillAddRate,FillAddSub,FillStartValue,AngleMax,ShakeAngle,CollisionAngle\n"
        "4,1,0.5,0.01,0.5,57,10,-1\n");
    Do("fish 4");
    CastWell();
    StrikeAtTheBite();
    ASSERT_TRUE(Until([] { return Is(Status::Fighting); }));
    const Object& ring = *UIFishingFight::Instance()->object->FindDeep("_circleRoot");
    // Finger 0 presses at x 500 and finger 1 at x 700. The wait afterwards gives the ring time to
    // reach its end.
    const auto touch = [](int finger, bool pressed) {
        Input::PlayPointer(finger, Vector2(500 + 200 * finger, 300), pressed);
        Wait(12);
    };
    // Brings the angle into -180 to 180, so that 303 reads as -57 and both ends can be compared by
    // their sign.
    const auto angle = [&] {
        return std::remainder(Rotation::ToEuler(ring.transform.LocalRotation()).z, 360);
    };
    touch(0, true);
    touch(1, true);
    EXPECT_NEAR(angle(), -57, 1);
    touch(0, false);
    EXPECT_NEAR(angle(), -57, 1);
    touch(1, false);
    EXPECT_NEAR(angle(), 57, 1);
}

TEST_F(Fishing, WhoeverGoesAwayEndsTheCast) {
    // Leaves the hook request without an answer, which holds the fight in SetupFighting after the
    // strike. The lost connection must then end it at once, without waiting for a time limit.
    Do("silent Q_FishHooked");
    CastWell();
    StrikeAtTheBite();
    Wait();
    EXPECT_TRUE(Is(Status::SetupFighting));
    ZOREvent::Raise(OnConnectionLost{});
    EXPECT_TRUE(IsSeen<UIFishingSet>()) << "there is no answer to wait for";
    Wait();
    EXPECT_TRUE(PlayerEntity::mainPlayer()->CanMove());

    // The same silence, but this time the connection holds, so only the fight's own time limit can
    // bring the first panel back.
    Do("silent Q_FishHooked");
    CastWell();
    StrikeAtTheBite();
    ASSERT_TRUE(Until(&IsSeen<UIFishingSet>)) << "nobody waits for ever";
    Wait();
    EXPECT_TRUE(PlayerEntity::mainPlayer()->CanMove());

    CastWell();
    StrikeAtTheBite();
    // Closing the tool during a cast has to clean up everything: the panels, the buoy in the water
    // and the hold on the player's movement.
    UIManager::CloseUI<UIFishingTool>();
    Wait();
    EXPECT_FALSE(UIManager::IsShow<UIFishing>());
    EXPECT_TRUE(Object::FindAll<FishingBuoy>().empty());
    EXPECT_TRUE(PlayerEntity::mainPlayer()->CanMove());
    // Counted only now, because the casts before may have used worms. The two requests that follow
    // belong to no cast and must change neither the worms nor the day's catches.
    const std::int32_t worms = Count(worm);
    FishingManager::Q_FishHooked::Do(FishingManager::_instance(), 0);
    FishingManager::Q_Finish::Do(FishingManager::_instance(), 1);
    Wait();
    EXPECT_EQ(Count(worm), worms) << "the game library knows of no cast";
    EXPECT_EQ(Left(), 10);

    // The area is compared with itself and not with null, since another water may come into focus
    // once this one is switched off.
    const Ref<FishingArea> area = FishingArea::FocusArea();
    area->object->SetActive(false);
    EXPECT_NE(FishingArea::FocusArea(), area.Get()) << "no other water could be used";
    area->object->SetActive(true);
}

TEST_F(Fishing, BeginsWithALureThatThePlayerHas) {
    EXPECT_EQ(FishingManager::Rod(), hazelRod) << "everybody's";
    EXPECT_EQ(PlayerEntity::mainPlayer()->looks.Avatar.FishingRodPKey, hazelRod) << "and seen";
    EXPECT_EQ(FishingManager::Lure(), worm) << "the first that the player has got";
    // Wiping the stored rod stands for what is lost with a connection; the ready event has to
    // fetch it again.
    NCacheData::SetInt("Fishing_Rod", 0);
    ZOREvent::Raise(OnReadyGame{});
    Wait();
    EXPECT_EQ(FishingManager::Rod(), hazelRod) << "a new connection asks for what the old one took along";
    NCacheData::SetInt("Fishing_Rod", 0);
    // With the request for the tools unanswered, the rod can only be known because getting ready
    // brings it along.
    Do("silent Q_GetToolConfig");
    ZORProtocol::Q_ReadyGame();
    Wait();
    EXPECT_EQ(FishingManager::Rod(), hazelRod) << "known before anybody asks";
    Give(breadBall, 1);
    // All 5 worms go, so the lure in use is gone and a cast must first choose the bread ball. That
    // choice gets no answer: the screen is blocked for a while and then freed without a cast.
    ZORProtocol::Request_Q_Item_Drop(worm, 5);
    Wait();
    Do("silent Q_SetToolConfig");
    EXPECT_TRUE(FishingManager::StartFishing());
    EXPECT_TRUE(UIManager::IsShow<UIScreenBlock>());
    ASSERT_TRUE(Until([] { return !UIManager::IsShow<UIScreenBlock>(); }));
    Give(worm, 5);
    // The same choice is answered now, but the cast that waited for it has been given up and must
    // not begin late.
    FishingManager::SetLure::Do(FishingManager::_instance(), breadBall);
    Wait();
    EXPECT_TRUE(IsSeen<UIFishingSet>()) << "that choice is no longer waited for";

    FishingManager::SetRod::Do(FishingManager::_instance(), ashRod);
    Wait();
    EXPECT_EQ(FishingManager::Rod(), hazelRod) << "the other one is locked";
    Do("unlock 340");
    UIFishing::Switch<UIFishingSet, UIFishingRod>();
    const UIFishingRod* rods = Object::FindAll<UIFishingRod>().at(0);
    FishingManager::SetRod::Do(FishingManager::_instance(), ashRod);
    Wait();
    EXPECT_EQ(rods->GetSelectedPkey(), ashRod) << "the open list shows what is in use now";
    FishingManager::SetRod::Do(FishingManager::_instance(), hazelRod);
    ZORProtocol::Request_Q_Item_Drop(breadBall, 1);
    Wait();
    UIFishing::Switch<UIFishingSet, UIFishingLure>();
    const UIFishingLure* lures = Object::FindAll<UIFishingLure>().at(0);
    EXPECT_EQ(lures->GetSelectedPkey(), worm);
    // Looks the items up afresh at each call, because the list changes while it is open.
    const auto listed = [lures] { return lures->object->GetAllBelow<UIFishingItem>(); };
    Give(breadBall, 1);
    Wait();
    ASSERT_EQ(listed().size(), 2u) << "bought while the list is open";
    listed().back()->SetSelected();
    Give(worm, 1);
    Wait();
    EXPECT_EQ(lures->GetSelectedPkey(), breadBall) << "the player's choice stays";
    // Takes away the bread ball that was just selected but never confirmed; the cast must then use
    // the worm.
    ZORProtocol::Request_Q_Item_Drop(worm, 1);
    ZORProtocol::Request_Q_Item_Drop(breadBall, 1);
    Wait();
    Begin();
    EXPECT_EQ(FishingManager::Lure(), worm);

    UIFishingCasting::Instance()->OnExit();
    Give(breadBall, 1);
    UIFishing::Switch<UIFishingSet, UIFishingLure>();
    listed().back()->SetSelected();
    // The confirmed lure is in use at once, before any answer. When the refusal arrives, the old
    // one has to come back.
    Do("refuse SetLure 701016");
    lures->object->GetAllBelow<Button>().back()->click();
    EXPECT_EQ(FishingManager::Lure(), breadBall) << "also before the answer: the next cast is with it";
    Wait();
    EXPECT_EQ(FishingManager::Lure(), worm);

    ZORProtocol::Request_Q_Item_Drop(breadBall, 1);
    ZORProtocol::Request_Q_Item_Drop(worm, 5);
    Wait();
    // Without any lure the call still returns true, but it opens a question instead of the casting
    // panel.
    EXPECT_TRUE(FishingManager::StartFishing());
    EXPECT_TRUE(Until([] { return UIManager::IsShow<UIConfirmBox>(); })) << "where are lures sold?";
    EXPECT_FALSE(IsSeen<UIFishingCasting>());
    Give(worm, 5);
    Wait();
    EXPECT_EQ(TextOf(*UIFishingSet::Instance(), "_lureCount"), "5") << "they lie there at once";
}

TEST_F(Fishing, EndsWithTheDaysCatches) {
    // 25 worms in all are more than the ten catches need, so it is the day's limit that ends the
    // fishing and not the lack of a lure.
    Give(worm, 20);
    FishingManager::SetLure::Do(FishingManager::_instance(), worm);
    using Manager = FishingManager;
    for (int left = 10; left > 0; --left) {
        ASSERT_EQ(Left(), left);
        Do("fish 1");
        // The requests are sent directly, without panels, and in the order of a real cast; hooking
        // or finishing without a begun cast has no effect.
        Manager::Q_Begin::Do(Manager::_instance(), 1, 4);
        Manager::Q_FishHooked::Do(Manager::_instance(), 2);
        Manager::Q_Finish::Do(Manager::_instance(), 0);
        Wait(2);
    }
    EXPECT_EQ(Count(15002041), 10);
    EXPECT_EQ(Left(), 0);
    EXPECT_FALSE(FishingManager::StartFishing());
    EXPECT_TRUE(IsSeen<UIFishingSet>() || IsSeen<UIFishingResult>());
    const auto says = [] { return TextOf(*UIManager::GetUI<UIFishingTool>(), "_textCount1"); };
    // The text is refreshed by hand to make sure that it doesn't say "10" before the day changes.
    // After that it must follow the new day by itself.
    UIFishingTool::UpdateInfo();
    EXPECT_NE(says(), "10");
    Do("day 1");
    EXPECT_EQ(Left(), 10);
    Wait(2);
    EXPECT_EQ(says(), "10");
    Do("day 0");
}

}  // namespace
