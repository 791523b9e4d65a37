// Lessons that lead the player through the village.

#include <algorithm>

#include "data/TableTool.h"
#include "engine/assets/Template.h"
#include "engine/render/Camera.h"
#include "engine/ui/layout/UICanvas.h"
#include "farm/plots/FarmlandData.h"
#include "player/PlayerData.h"
#include "player/levelup/LevelUps.h"
#include "player/levelup/UILevelUP.h"
#include "tutorial/LessonsTest.h"
#include "world/VillageTest.h"
#include "world/World.h"
#include "world/control/UIBasicControl.h"
#include "world/creatures/NpcEntity.h"
#include "world/domain/Building.h"
#include "world/domain/Domain.h"
#include "world/entities/Inhabitants.h"
#include "world/entities/players/PlayerEntity.h"

namespace {

using namespace lessons;
using enum TeachConditionType;
using testing::Contains;
using testing::HasSubstr;
using Show = TeachShowType;

/// Lessons sell what they had built for practice, once.
TEST_F(VillageTest, LessonsThatAreSkippedSellOnlyWhatIsLeft) {
    constexpr std::int32_t flowerBed = 40000201, cottage = 40000207;
    const auto count = [](std::int32_t key) { return Building::GetBuildingByPkey(key).size(); };
    Begin();
    Arrive();
    for (const char* building :
         {"build 40000201 50 22 0", "build 40000201 52 23 0", "build 40000207 54 29 0"})
        Do(building);
    ASSERT_TRUE(Until([&] { return count(flowerBed) == 2 && count(cottage) == 1; }));

    const OwnLessons own;
    own.Add(1, {{.recordIndex = 1, .showType = Show::SellBuilding, .SellBuildingPkey = flowerBed},
                {.recordIndex = 2, .conditionType = Produce},
                {.recordIndex = 3, .showType = Show::SellBuilding, .SellBuildingPkey = cottage}});
    TutorialManager2::PlayTargetTeach(1);
    ASSERT_TRUE(Until([&] { return count(flowerBed) == 1; }));
    ASSERT_TRUE(Until([] { return OwnLessons::Now() == "1:1"; }));
    TutorialManager2::resetTeach();  // the connection is lost
    TutorialManager2::firstLoadRecord();
    ASSERT_TRUE(Until([] { return OwnLessons::Now() == "1:1"; }));
    TutorialManager2::SkipTid();
    ASSERT_TRUE(Until([&] { return count(cottage) == 0; }));
    EXPECT_EQ(count(flowerBed), 1u) << "that is the player's own";
    EXPECT_TRUE(TutorialManager2::CheckTutorialFinishByTid(1));
}

/// Where lessons put the player, there they are: whatever they were doing, and also when a step begins while
/// the one before is moving them.
TEST_F(VillageTest, LessonsMoveAPlayerWhoIsBusy) {
    constexpr std::int32_t cheer = 2;
    constexpr Vector3 square{80, 0, 76}, gate{80, 0, 72};
    Begin();
    Arrive();
    const TutorialStep wait{.recordIndex = -1, .conditionType = ViewChange};
    const TutorialStep toGate{
        .recordIndex = -1, .conditionType = PosCheck, .ConditionParam02 = 1, .ConditionPos = gate};
    const TutorialStep toSquare{
        .recordIndex = -1, .showType = Show::ShiftPos, .ShiftTarget = square, .ShiftDir = 90, .DelayS = 1};
    TutorialStep atGate = toGate, send = wait;
    atGate.showType = Show::ShiftPos;
    atGate.ShiftTarget = gate;
    send.showType = Show::PlayerForceMove;
    send.PlayerMoveTarget = gate;
    const OwnLessons own;
    own.Add(1, {atGate, toSquare, wait, toGate, toSquare, wait, send});

    PlayerEntity* self = PlayerEntity::mainPlayer();
    const auto isAt = [&](Vector3 place) { return glm::distance(self->position(), place) < 0.2f; };
    ASSERT_TRUE(PlayerEntity::WalkTo(self->position() + Vector3(0, 0, 12), 0));
    TutorialManager2::PlayTargetTeach(1);
    for (const char* step : {"1:2", "1:5"}) {
        ASSERT_TRUE(Until([&] { return OwnLessons::Now() == step; })) << step;
        EXPECT_TRUE(isAt(square)) << step;
        EXPECT_NEAR(self->direction(), 90, 1) << step;
        self->PlayAction(cheer, self->position(), 0, 0, true);
        TutorialManager2::CheckStepFinish(ViewChange);
    }
    EXPECT_TRUE(Until([&] { return isAt(gate); }));
}

TEST_F(VillageTest, LessonsLeadThePlayerFromPlaceToPlace) {
    constexpr Vector3 gate{90, 0, 60}, beside{90, 0, 64.05f}, roundTheCorner{80, 0, 92};
    Begin();
    Arrive();
    const OwnLessons own;
    own.Add(1, {{.recordIndex = -1, .showType = Show::ShiftPos, .ShiftTarget = beside, .DelayS = 1},
                {.recordIndex = -1, .conditionType = PosCheck, .ConditionParam02 = 1, .ConditionPos = gate},
                {.recordIndex = -1,
                 .showType = Show::PlayerForceMove,
                 .PlayerMoveTarget = roundTheCorner,
                 .conditionType = Produce}});
    const PlayerEntity* self = PlayerEntity::mainPlayer();
    TutorialManager2::PlayTargetTeach(1);
    EXPECT_TRUE(Until([&] { return glm::distance(self->position(), roundTheCorner) < 0.3f; }));
}

/// Whoever is at work or talks sets off afterwards.
TEST_F(VillageTest, LessonsLeadThePlayerToAPlace) {
    static bool isAtWork = false;
    static const PlayerEntity::Work work([] { return isAtWork; });
    Begin();
    Arrive();
    const OwnLessons own;
    const PlayerEntity& self = *PlayerEntity::mainPlayer();
    const Vector3 there = self.position() + Vector3(20, 0, 30);
    own.Add(1, {{.recordIndex = 1,
                 .conditionType = PosCheck,
                 .ConditionParam02 = 1.5,
                 .ConditionPos = {there.x, World::GetHeightByPosition(there), there.z}}});
    isAtWork = true;
    TutorialManager2::PlayTargetTeach(1);
    for (int frame = 0; frame < 20; ++frame)
        RunFrame();
    isAtWork = false;
    const int talk = UIManager::HashOf("UIInteract");
    Inhabitants::Each<NpcEntity>([](NpcEntity& one) {
        one.PlayTalk(one.BiologyListData() ? one.BiologyListData()->BiologyGreetTalk : 0, nullptr);
    });
    ASSERT_TRUE(Until([=] { return UIManager::IsShow(talk); }));
    for (int frame = 0; frame < 20; ++frame)
        RunFrame();
    EXPECT_TRUE(UIManager::IsShow(talk));
    UIManager::CloseUI(talk);
    EXPECT_TRUE(Until([] { return OwnLessons::Now().empty(); }));
    EXPECT_LE(glm::distance(self.position(), there), 2);
}

/// The hand that pulls the plough leads it to new ground, not back over what is dug already.
TEST_F(VillageTest, LessonsPullAToolToWhereItHasWork) {
    const Ref<Object> camera = Assets::LoadNow<Template>("scenes/PlayCamera")->Make();
    RunFrame();  // from now on it stays over scenes
    Begin();
    Arrive();
    constexpr int x = 46, y = 42;
    Domain& farm = *Domain::GetMyDomain();
    PlayerEntity::mainPlayer()->SetPosition(farm.GetFarmPos(x, y));
    for (const int dug : {x, x + 1})
        World::Q_Format::Do(World::Instance(), farm._DomainID, dug, y);
    ASSERT_TRUE(Until([&] { return PlayerData::Of<FarmlandData>().isFarm(farm._DomainID, x + 1, y); }));

    Object* plough = Object::Create("plough", Interface::Root());
    plough->GetOrAdd<UIRect>()->SetSize({80, 80});
    plough->Add<UICanvas>()->SetOrder(300);  // can be seen all the time
    plough->Add<Plate>();
    plough->Add(ComponentKindOf<TeachMark>(),
                [](Component& mark) { static_cast<TeachMark&>(mark).teachTag = "OwnPlough"; });
    const OwnLessons own;
    own.Add(1, {{.recordIndex = 1,
                 .showType = Show::FreeAndDetect,
                 .targetUITag = "OwnPlough",
                 .showDragFinger = true,
                 .conditionType = Farm_Format}});
    TutorialManager2::PlayTargetTeach(1);
    const Object* hand = nullptr;
    ASSERT_TRUE(Until([&] {
        const UITeach* lesson = UIManager::GetUI<UITeach>();
        hand = lesson ? lesson->object->FindDeep("DragFinger") : nullptr;
        return hand && hand->IsShown();
    }));
    float furthest = 0;
    for (int frame = 0; frame < 30; ++frame) {
        RunFrame();
        furthest = std::max(furthest, hand->Rect()->ScreenRect().Center().x);
    }
    EXPECT_LT(furthest, Camera::Main()->WorldToScreen(farm.GetFarmPos(x + 1, y)).x);
    plough->Destroy();
    camera->Destroy();
}

/// Windows that have been hidden for long are thrown away. This one has to come back.
TEST_F(VillageTest, LessonsGiveBackTheControls) {
    Begin();
    Arrive();
    TutorialManager2::ControlDisable();
    for (const char* window :
         {"UIQuest", "UITalent", "UIShopNew", "UIOrder", "UIWarehouseNew", "UIPlayerInfo", "UIMap",
          "UIToolsLevel", "UIExchange", "UIGiftPack", "UIBuildCombine", "UIFullView"}) {
        UIManager::OpenUI(window);
        ASSERT_TRUE(Until([] { return !UIManager::instance()->_IsLoading(); }));
        UIManager::CloseUI(UIManager::HashOf(window));
    }
    TutorialManager2::ControlEnable();
    EXPECT_TRUE(UIManager::IsShow<UIBasicControl>());
}

/// They go on neither abroad, nor under the loading screen, nor over the login, and the very first leaves
/// nobody in the dark.
TEST_F(VillageTest, LessonsAreThereOnlyInTheVillage) {
    const OwnLessons own;
    own.Add(1, {{.recordIndex = 0, .showType = Show::Hint, .DelayS = 2},
                {.recordIndex = 1, .conditionType = Produce}});
    TutorialManager2::GetAllRecord();
    ASSERT_TRUE(Until(&TutorialManager2::IsSyncRecord));
    for (const int step : {0, 1})
        TutorialManager2::SetRecord(step, false, false);
    Begin();
    ASSERT_TRUE(Until([] { return OwnLessons::Now() == "1:0"; }));
    EXPECT_TRUE(IsCovered());
    ASSERT_TRUE(Until([] { return OwnLessons::Now() == "1:1"; }));
    EXPECT_TRUE(Until([] { return !IsCovered(); }));

    constexpr std::int32_t neighbour = 900002;  // has nothing that they could point at
    CacheLoginData::set_village_id(neighbour);
    StateManager::ChangeState<StateBasicControl>();
    ASSERT_TRUE(Until([] { return CacheLoginData::IsOtherVillage() && !IsCovered(); }));
    EXPECT_EQ(OwnLessons::Now(), "");
    Begin();
    ASSERT_TRUE(Until([] { return OwnLessons::Now() == "1:1"; }));

    StateManager::ChangeState<StateLaunch>();
    ASSERT_TRUE(Until([] { return OwnLessons::Now().empty(); }));
    EXPECT_FALSE(TutorialManager2::GetRecord(1));
}

/// The next one waits until all is there that it may point at.
TEST_F(VillageTest, ALessonThatIsSkippedByTheSeaEndsAtHome) {
    const OwnLessons own;
    for (const int lesson : {1, 2})
        own.Add(lesson, {{.recordIndex = lesson, .conditionType = Produce}});
    TutorialManager2::GetAllRecord();
    ASSERT_TRUE(Until(&TutorialManager2::IsSyncRecord));
    for (const int step : {1, 2})
        TutorialManager2::SetRecord(step, false, false);
    Begin();
    Arrive();
    StateManager::ChangeState<StateGuideFarm>();
    ASSERT_TRUE(Until([] { return !IsCovered(); }));
    EXPECT_EQ(OwnLessons::Now(), "1:0");
    TutorialManager2::SkipTid();
    ASSERT_TRUE(Until([] { return OwnLessons::Now() == "2:0"; }));
    EXPECT_TRUE(UIManager::IsShow<UIBasicControl>());
}

/// The connection was lost before the window came.
TEST_F(VillageTest, LessonsWaitForALevelThatWasNeverAnnounced) {
    const OwnLessons own;
    own.Add(1, {{.recordIndex = 1, .conditionType = PlayerMove}});
    TutorialManager2::GetAllRecord();
    ASSERT_TRUE(Until(&TutorialManager2::IsSyncRecord));
    TutorialManager2::SetRecord(1, false, false);
    PlayerData::Of<LevelUps>().waitLevelListKeys = {TableTool<LevelList>::MakeFullID(2)};
    Begin();
    Arrive();
    ASSERT_TRUE(Until([] { return UIManager::IsShow<UILevelUP>(); }));
    EXPECT_EQ(OwnLessons::Now(), "");
    UIManager::GetUI<UILevelUP>()->object->GetAllBelow<Button>(false).back()->click();  // OK
    EXPECT_TRUE(Until([] { return OwnLessons::Now() == "1:0"; }));
}

}  // namespace
