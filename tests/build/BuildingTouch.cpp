/*
 * Checks what happens when a building is touched, put on top of somebody or given something to
 * tell. A tap sends the player there before the window opens, so the tests wait for the window
 * instead of expecting it at once. Bubbles belong to a building's id and a type, and are looked up
 * by both. Other tests hold back or lose the answers to see that the building on screen still ends
 * up where the server has it.
 */
#include "build/UIBuildInfo.h"
#include "build/window/UIBuild.h"
#include "build/window/UIBuildLevel.h"
#include "engine/assets/Template.h"
#include "engine/motion/Tween.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Text.h"
#include "events/BuildingEvents.h"
#include "events/ZOREvent.h"
#include "player/bag/UIWarehouseNew.h"
#include "session/ServerTime.h"
#include "states/GameEntry.h"
#include "ui/dialog/UIPromptMessage.h"
#include "world/VillageTest.h"
#include "world/World.h"
#include "world/domain/Building.h"
#include "world/domain/BuildingFocus.h"
#include "world/domain/Domain.h"
#include "world/entities/players/PlayerEntity.h"

namespace {

class BuildingTouch : public VillageTest {
protected:
    using TYPE = UIBuildInfoNode::TYPE;
    static constexpr std::int32_t mill = 40000301, cottage = 40000207, flowerBed = 40000201, fence = 40000211,
                                  path = 40000213, flour = 15002001, barn = 40000501;

    // The bubbles hang below this window, so no test may start before it is shown.
    void SetUp() override {
        Begin();
        Arrive();
        ASSERT_TRUE(Until([] { return UIManager::IsShow<UIBuildInfo>(); }));
    }

    // Waits for the right kind at the cell, not just for anything that stands there.
    Building* Build(std::int32_t key, std::int32_t x, std::int32_t y) {
        Do(fmt::format("build {} {} {} 0", key, x, y));
        const auto stands = [=] { return Building::FindGridPointHitBuilding(x, y, false); };
        EXPECT_TRUE(Until([=] { return stands() && stands()->BuildingPkey == key; }));
        return stands();
    }
    static bool HasBubble(const Building& building, TYPE type) {
        return UIBuildInfoNode::GetNode(building.BuildingID, type);
    }
};

TEST_F(BuildingTouch, SendsThePlayerThereAndOpensItsWindow) {
    // A false result means that the tap had no effect. A flower bed has no window of its own.
    EXPECT_FALSE(Build(flowerBed, 50, 22)->DoEvent_Click()) << "there is nothing to do";
    Building* house = Build(cottage, 54, 29);
    const Vector3 before = PlayerEntity::mainPlayer()->position();
    EXPECT_TRUE(house->DoEvent_Click());
    // Not open yet: the player has to walk there first. The changed position further down shows
    // that it happened.
    EXPECT_FALSE(UIManager::IsShow<UIBuildLevel>());
    ASSERT_TRUE(Until([] { return UIManager::IsShow<UIBuildLevel>(); }));
    EXPECT_EQ(UIBuildLevel::ID(), house->BuildingID);
    EXPECT_NE(PlayerEntity::mainPlayer()->position(), before);

    UIManager::CloseUI<UIBuildLevel>();
    house->DoEvent_Click();
    EXPECT_TRUE(Until([] { return UIManager::IsShow<UIBuildLevel>(); })) << "who is near stays there";

    UIManager::CloseUI<UIBuildLevel>();
    // The barn is there from the start, so this test doesn't build one.
    Building::GetBuildingByPkey(barn).front()->DoEvent_Click();
    EXPECT_TRUE(Until([] { return UIManager::IsShow<UIWarehouseNew>(); }));
}

TEST_F(BuildingTouch, WhoStandsWhereItIsPutStepsAside) {
    PlayerEntity& player = *PlayerEntity::mainPlayer();
    Domain& farm = *Domain::GetMyDomain();
    // The cell 51, 30 lies inside the mill that is put up at 50, 29, so the player stands in its
    // way.
    const Vector3 middle = farm.GetFarmPos(51, 30);
    player.SetPosition(middle);
    Building* there = Build(mill, 50, 29);
    EXPECT_TRUE(Until([&] { return glm::distance(player.position(), middle) > 2; }));
    // More than two units away from the old place, yet still on one of the mill's cells.
    EXPECT_TRUE(there->Cells().Covers(farm.PosToGrid(player.position()))) << "no further than needed";
    EXPECT_FALSE(farm.CheckBuildingPlace(40, 40)) << "where everybody arrives";
}

TEST_F(BuildingTouch, AMusicFlowerHearsWhoStepsOnItsCell) {
    constexpr std::int32_t musicFlower = 40000601;
    const Building* flower = Build(musicFlower, 50, 25);
    EXPECT_FALSE(flower->ModelRoot()->Get<TweenScale>());
    // A cell reaches one unit from its middle to its edge, so 0.8 along both axes is near the
    // corner but still on the flower's cell. It answers to the cell, not only to its centre.
    PlayerEntity::mainPlayer()->SetPosition(flower->GetCenterPos() + Vector3(0.8f, 0, 0.8f));
    EXPECT_TRUE(Until([=] { return flower->ModelRoot()->Get<TweenScale>(); })) << "it sways to its note";
}

TEST_F(BuildingTouch, AConstructionCanBeShortened) {
    // Started by request, so that it is under construction and has something to shorten.
    World::Q_Building::Do(World::Instance(), 0, mill, {50, 29, 0});
    ASSERT_TRUE(Until([] { return !Building::GetBuildingByPkey(mill).empty(); }));
    const std::uint64_t id = Building::GetBuildingByPkey(mill).front()->BuildingID;
    RunFrame();
    const UIBuildInfoNode* bubble = UIBuildInfoNode::GetNode(id, TYPE::_Creating);
    ASSERT_TRUE(bubble);
    std::uint64_t asked = 0;
    // The bubble only announces the wish with the building's id. Nothing else is expected of the
    // click.
    ZOREvent::Register<RequestSpeedUpBuilding>(
        this, [&](const RequestSpeedUpBuilding& request) { asked = request.BuildingID; });
    bubble->object->FindDeep("_btnBoost")->Get<Button>()->click();
    EXPECT_EQ(asked, id);
}

TEST_F(BuildingTouch, ASecondTapOnAWrappedHouseIsntRefused) {
    World::Q_Building::Do(World::Instance(), 0, mill, {50, 29, 0});
    ASSERT_TRUE(Until([] { return !Building::GetBuildingByPkey(mill).empty(); }));
    Building* house = Building::GetBuildingByPkey(mill).front();
    // Server time is moved on so that the construction is over but still wrapped. A tap then
    // unwraps it.
    PassServerTime(3'600'000);
    ASSERT_TRUE(Until([=] { return house->GetModelStatus() == Building::ModelStatus::Finish; }));
    // The answer to the first tap is held back, so the second one meets a house that is still
    // wrapped. It must be accepted and cause no refusal message.
    Do("slow 1");
    for (int tap = 0; tap < 2; ++tap)
        EXPECT_TRUE(house->DoEvent_Click());
    ASSERT_TRUE(Until([=] { return house->GetModelStatus() == Building::ModelStatus::Final; }));
    Do("slow 0");
    RunFrame();
    for (const Text* text : UIManager::GetUI<UIPromptMessage>()->object->GetAllBelow<Text>())
        EXPECT_NE(text->GetText(), "Not right now.");
}

TEST_F(BuildingTouch, AMoveThatWasLostWithTheConnectionIsTakenBack) {
    Building* moved = Build(cottage, 54, 29);
    const auto place = [moved] { return std::pair(moved->x, moved->y); };
    // The move gets no answer at all, as if the connection had broken in between.
    Do("silent Q_Move");
    moved->DoEvent_LongPress();
    ASSERT_TRUE(Until([] { return UIBuild::IsOpen(); }));
    BuildingFocus::Current()->FocusBuilding()->SetGridPos(54, 22);
    UIBuild::Instance()->OnBtnBuildOK();
    RunFrame();
    // The building is shown at its new place before any answer. Without one, the next ready
    // request brings the server's place back, from 54, 22 to 54, 29.
    EXPECT_EQ(place(), std::pair(54, 22));
    ZORProtocol::Q_ReadyGame();
    RunFrame();
    EXPECT_EQ(place(), std::pair(54, 29));
}

TEST_F(BuildingTouch, BubblesComeAndGoWithTheirReason) {
    Building* building = Build(mill, 50, 29);
    // A bubble appears at once, but it goes only with the next frame, which is why a frame runs
    // before its absence is checked.
    building->SetProducingCS(1, flour, 2);
    EXPECT_TRUE(HasBubble(*building, TYPE::_Product));
    building->SetProducingCS(0, 0, 0);
    RunFrame();
    EXPECT_FALSE(HasBubble(*building, TYPE::_Product));

    building->UpdateReciveUICS({flour, 3, 9});
    EXPECT_TRUE(HasBubble(*building, TYPE::_Receive));
    // The same goods with a count of zero take the bubble away.
    building->UpdateReciveUICS({flour, 0, 9});
    RunFrame();
    EXPECT_FALSE(HasBubble(*building, TYPE::_Receive)) << "none is left";

    building->DoEvent_Down();
    RunFrame();
    EXPECT_FALSE(HasBubble(*building, TYPE::_PullBuilding)) << "no finger is down";

    building->SetProducingCS(1, flour, 1);
    // The id is copied because the building is gone by the time its bubble is looked for.
    const std::uint64_t id = building->BuildingID;
    World::Instance()->Q_Remove(id);
    EXPECT_TRUE(Until([=] { return !UIBuildInfoNode::GetNode(id, TYPE::_Product); }));
}

TEST_F(BuildingTouch, WhatIsReadyWhileTheBubblesAreHiddenHasOneOfThem) {
    const Building* house = Build(mill, 50, 29);
    Object& window = *UIManager::GetUI<UIBuildInfo>()->object;
    const auto bubbles = [&] { return window.Find("Root")->Children().size(); };
    const std::size_t before = bubbles();
    // A hidden window still takes in what is ready. Three reports for the same house and goods
    // have to end up in one bubble, not three.
    window.SetActive(false);
    for (int frame = 0; frame < 3; ++frame)
        UIBuildInfo::AddAnimalFinish(house, flour, 2);
    EXPECT_EQ(bubbles(), before + 1);
}

TEST_F(BuildingTouch, FencesShareARailAndPathsTurnTowardsEachOther) {
    // Counts the rails that hang on this post. Two neighbours share one, and it may belong to
    // either, so the test adds up both posts.
    const auto rails = [](const Building& post) {
        int count = 0;
        for (const Object* node : post.Model()->Find("rails")->Children())
            count += node->Name() == "connectObj";
        return count;
    };
    const auto isAlone = [](const Building& post) { return post.Model()->Find("start")->IsShownItself(); };
    Building* first = Build(fence, 47, 27);
    RunFrame();
    RunFrame();
    EXPECT_TRUE(isAlone(*first));
    Building* second = Build(fence, 48, 27);
    RunFrame();
    RunFrame();
    EXPECT_EQ(rails(*first) + rails(*second), 1);
    EXPECT_FALSE(isAlone(*first) || isAlone(*second));
    World::Instance()->Q_Remove(second->BuildingID);
    // When the neighbour goes, the post has to lose its rail and show its single form again.
    EXPECT_TRUE(Until([&] { return isAlone(*first); }));
    EXPECT_EQ(rails(*first), 0);

    Building* way = Build(path, 52, 25);
    way->SetLinkingWayCS(10);
    const Object* straight = way->Model()->Find("linkingWay2");
    EXPECT_TRUE(straight->IsShownItself());
    // A value that fits no piece leaves the one shown before, so the path doesn't disappear.
    way->SetLinkingWayCS(16);
    EXPECT_TRUE(straight->IsShownItself()) << "no such sides";
}

}  // namespace
