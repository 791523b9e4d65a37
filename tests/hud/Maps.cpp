// The small map, the local map and the panel beside them, in the village and by themselves.

#include "data/rows/BuildingsRows.h"
#include "data/rows/ItemsRows.h"
#include "data/rows/SystemRows.h"
#include "engine/assets/Template.h"
#include "engine/input/Input.h"
#include "engine/render/Screen.h"
#include "engine/ui/Interface.h"
#include "engine/ui/UIRect.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/Slider.h"
#include "engine/ui/graphics/Picture.h"
#include "engine/ui/graphics/Text.h"
#include "engine/ui/layout/GridLayout.h"
#include "events/ActivityEvents.h"
#include "events/PlayerEvents.h"
#include "events/QuestEvents.h"
#include "events/ShopEvents.h"
#include "hud/UIMapInfo.h"
#include "hud/map/MapManager.h"
#include "hud/map/UIMap.h"
#include "hud/map/UIMapTouch.h"
#include "hud/map/UIMiniMap.h"
#include "session/TimeComponent.h"
#include "shop/store/DepositactiveData.h"
#include "ui/dialog/UIPromptMessage.h"
#include "world/VillageTest.h"
#include "world/domain/Building.h"
#include "world/entities/players/PlayerEntity.h"

namespace {

// Compares by distance, so an error on any one axis fails the check. The failure message prints
// only `a`, the computed place.
void ExpectNear(Vector3 a, Vector3 b) {
    EXPECT_NEAR(glm::distance(a, b), 0, 0.01f) << a.x << " " << a.y << " " << a.z;
}

// The small map takes x and z of the way from the player and drops the height. Marks farther out
// than 75 are pulled back onto that circle along their direction: (-70.71, -70.71) is 100 long, so
// it shrinks by 0.75 to (-53.03, -53.03). A thing at the player's own place must give zero, where
// dividing by the length would not.
TEST(MapManager, MarksLieWhereThingsAre) {
    using namespace MapManager;
    const Vector3 player{10, 5, 20};
    const std::pair<Vector3, Vector3> marks[] = {
        {{0, 9, 74.9f}, {0, 74.9f, 0}}, {{0, 0, 100}, {0, 75, 0}},
        {{100, 0, 0}, {75, 0, 0}},      {{-70.71f, 0, -70.71f}, {-53.03f, -53.03f, 0}},
        {{0, 0, 0}, {0, 0, 0}},
    };
    for (const auto& [away, mark] : marks)
        ExpectNear(ObjectPosToMiniMap(player, player + away, 1), mark);
    // The picture moves against the player, so the sign turns: 10 and 20 at scale 2 become -20 and
    // -40.
    ExpectNear(PlayerPosToMiniMap(player, 2), {-20, -40, 0});

    // The two factors multiply: 10 × 1.5 × 4 = 60 and 20 × 1.5 × 4 = 120. The way back divides by
    // the same 6, but the height of 5 is lost and comes back as 0.
    ExpectNear(ObjectPosToMap(player, 1.5f, 4), {60, 120, 0});
    ExpectNear(ClickPosToMovePos({60, 120, 0}, 1.5f, 4), {10, 0, 20});
    // A mark set at one zoom is carried over by the ratio of the new zoom to the old, here 2 / 1.
    ExpectNear(DestinationChange({30, 40, 0}, 1, 2), {60, 80, 0});
    // A turn to the right about the upright axis is a negative turn in the plane of the screen, so
    // 90 degrees reads as -90, which is 270.
    ExpectNear(Rotation::ToEuler(PlayerRotationInMap(90)), {0, 0, 270});
}

using MapMarks = LoadedTables;

TEST_F(MapMarks, AVillagerIsMarkedWhileThereIsAQuest) {
    Object* object =
        Template::Read(R"({ "widget": "UIMapIcon", "nodes": [{ "name": "IconImg", "picture": "" }] })",
                       "mark")
            ->Make(Interface::Root());
    const Picture& icon = *object->GetBelow<Picture>(true);
    MiniMapNpcQuestData mark(object->Get<UIMapIcon>(), {1, eNPCQuestState::AcceptMainQuest, {1, 0, 2}});
    EXPECT_EQ(mark.QuestRectTransform, object->Rect());
    // Frames run before the picture is read, so that a change of state or address has taken
    // effect. A picture that is switched off and an object that is hidden both count as an empty
    // address.
    const auto shown = [&] {
        RunFrames();
        return icon.IsOn() && icon.object->IsShown() ? icon.Address() : "";
    };
    EXPECT_EQ(shown(), "Icon/quest_new");
    // The state None hides the icon, but the position is still taken over, so the mark is in the
    // right place when a later state shows it again.
    mark.UpdateParameter({1, eNPCQuestState::None, {3, 0, 4}});
    EXPECT_EQ(shown(), "");
    ExpectNear(mark.Position, {3, 0, 4});
    mark.UpdateParameter({1, eNPCQuestState::TalkOther, {3, 0, 4}});
    EXPECT_EQ(shown(), "Icon/quest_done");
    object->Get<UIMapIcon>()->SetMapIconData(eMapIconPkey::All);
    EXPECT_EQ(shown(), "") << "there is no such row";
    object->Destroy();
    // There is nothing to expect here: the update has only to get through although the icon it
    // would change has been destroyed.
    mark.UpdateParameter({1, eNPCQuestState::None, {5, 0, 6}});
}

// In the village, whose land has its middle at 80, 80. The local map has four units for one of the ground.

class Maps : public VillageTest {
protected:
    Maps() {
        Begin();
        Arrive();
    }

    // A missing node throws with its name, which fails the one test and says what was looked for,
    // instead of following a null pointer.
    static Object& Node(const UIBase& window, const char* name) {
        Object* node = window.object->FindDeep(name);
        if (!node) throw std::runtime_error(name);
        return *node;
    }
    static Object& Panel(const char* name) { return Node(*UIMapInfo::Instance(), name); }
    static Object& Map(const char* name) { return Node(*UIMap::Instance(), name); }
    // The place is relative to the parent node, so moving the whole map content leaves the numbers
    // of the marks on it unchanged.
    static Vector3 PlaceOf(const Object& mark) { return mark.transform.LocalPosition(); }
    // Counts ten frames as one second.
    static void RunSeconds(int seconds) {
        for (int i = 0; i < seconds * 10; ++i)
            RunFrame();
    }

    // Waits for the window and for its assets, then runs one more frame so that the marks have
    // been laid out. The ASSERT only leaves this helper; the calling test goes on after a failure.
    static void OpenMap() {
        Panel("MiniMapImg").Get<Button>()->click();
        ASSERT_TRUE(Until([] { return UIManager::IsShow<UIMap>() && !Assets::IsBusy(); }));
        RunFrame();
    }
    // Positions count from the middle of the screen, which is also the middle of the unmoved map,
    // so an offset can be compared directly with the local place of a mark. Each call runs one
    // frame so that the input is handled before the next step.
    static void Press(int id, Vector2 fromMiddle) {
        Input::PlayPointer(id, Screen::Size() / 2.0f + fromMiddle, true);
        RunFrame();
    }
    static void Lift(int id, Vector2 fromMiddle) {
        Input::PlayPointer(id, Screen::Size() / 2.0f + fromMiddle, false);
        RunFrame();
    }
    // Press and lift happen at the same point in two successive frames, which makes a tap and not
    // a drag.
    static void Tap(Vector2 fromMiddle) {
        Press(0, fromMiddle);
        Lift(0, fromMiddle);
    }
    static float Zoom() { return Map("MapTouch").Get<UIMapTouch>()->NowScale(); }
};

TEST_F(Maps, ATapOnTheMapLeadsThePlayerThere) {
    OpenMap();
    PlayerEntity& player = *PlayerEntity::mainPlayer();
    player.SetPosition({70, 0, 85});
    RunFrame();
    // The player stands 10 west and 5 north of the middle: (70 - 80) × 4 = -40 and (85 - 80) × 4 =
    // 20.
    ExpectNear(PlaceOf(*Map("player").Child(0)), {-40, 20, 0});

    Tap({-229, -288});  // the rim of the panel with the zoom
    EXPECT_FALSE(Map("Destination").IsShown());
    // Sixty units below the middle are 60 / 4 = 15 on the ground, so the walk should end at x 80,
    // z 80 - 15 = 65, as is checked below.
    Tap({0, -60});
    ExpectNear(PlaceOf(Map("Destination")), {0, -60, 0});
    EXPECT_TRUE(Map("Destination").IsShown());

    // Nobody gets beyond the scene; the walk under way goes on.
    UIMap::Instance()->ShowDestination(Screen::Size() / 2.0f + Vector2(4000, 0));
    RunFrame();
    EXPECT_TRUE(UIManager::GetUI<UIPromptMessage>()->object->GetBelow<Text>());
    ExpectNear(PlaceOf(Map("Destination")), {0, -60, 0});
    // The mark goes out when the walk ends, so its disappearance serves as the sign of arrival
    // here and in the loop below.
    ASSERT_TRUE(Until([] { return !Map("Destination").IsShown(); }));
    EXPECT_NEAR(player.position().x, 80, 0.5f);
    EXPECT_NEAR(player.position().z, 65, 0.5f);

    // Nor does anybody walk into a building.
    const Vector3 barn = Building::GetBuildingByBuildingType(eBuildingType::Storage).front()->GetCenterPos();
    // The mark's formula is used to find where to tap: the offset from the middle of the land, at
    // zoom 1 and four units to one.
    const Vector3 mark = MapManager::ObjectPosToMap(barn - MapManager::Middle(), 1, 4);
    Tap({mark.x, mark.y});
    EXPECT_FALSE(Map("Destination").IsShown());

    // To a villager or a tree: before them.
    for (const Vector3& there : {Vector3(82.3f, 0, 81.2f), Vector3(87, 0, 72)}) {
        const Vector3 place = MapManager::ObjectPosToMap(there - MapManager::Middle(), 1, 4);
        Tap({place.x, place.y});
        EXPECT_TRUE(Map("Destination").IsShown());
        ASSERT_TRUE(Until([] { return !Map("Destination").IsShown(); }));
        // The lower bound shows that the player stopped short of the thing instead of standing in
        // it, the upper one that the player came close enough to reach it.
        EXPECT_GT(glm::distance(player.position(), there), 0.4f);
        EXPECT_LT(glm::distance(player.position(), there), 1.5f);
    }

    UIManager::CloseUI<UIMap>();
    UIManager::OpenUI<UIMap>("Map/Village", 0.0f, true);  // without a measure no place is meant
    Tap({0, 0});
    EXPECT_FALSE(Map("Destination").IsShown());
}

TEST_F(Maps, FingersMoveAndZoomTheMap) {
    OpenMap();
    PlayerEntity::mainPlayer()->SetPosition({90, 0, 80});
    const Slider& slider = *Map("ScaleSlider").Get<Slider>();
    // The first press lies just over ten units behind `from`, so the pointer is already dragging
    // when it gets there and the map then moves by exactly `to - from`. The finger stays down,
    // which lets a second one join it; the caller has to lift it. `from` and `to` must differ, as
    // their difference is normalized.
    const auto drag = [](int id, Vector2 from, Vector2 to) {
        Press(id, from - glm::normalize(to - from) * 10.001f);
        Press(id, from);
        Press(id, to);
    };
    drag(0, {0, 0}, {50, 0});
    Lift(0, {50, 0});
    // At zoom 1 the map just fills its frame, so there is no room to move it.
    ExpectNear(PlaceOf(Map("MapContent")), {0, 0, 0});

    // One click adds a tenth to the zoom. The map then sticks out by a tenth of its size, half of
    // that on each side, which stops the drag of 100 at 32 while the 20 sideways fits within the
    // limit.
    Map("safe").GetAllBelow<Button>()[1]->click();
    EXPECT_FLOAT_EQ(Zoom(), 1.1f);
    drag(0, {0, 0}, {20, 100});
    Lift(0, {20, 100});
    ExpectNear(PlaceOf(Map("MapContent")), {20, 32, 0});  // a twentieth of its size is the most

    // Two fingers wide apart zoom frame by frame, and lifting them leads nowhere.
    drag(0, {-50, 0}, {-100, 0});
    drag(1, {50, 0}, {100, 0});
    EXPECT_GT(Zoom(), 1.1f);
    EXPECT_TRUE(Until([] { return Zoom() == 3; }));
    EXPECT_EQ(slider.Value(), 1);
    // The player is 10 east of the middle: 10 × 4 × 3 = 120. Marks spread with the zoom instead of
    // being fixed to one place.
    ExpectNear(PlaceOf(*Map("player").Child(0)), {120, 0, 0});
    Lift(0, {-100, 0});
    Lift(1, {100, 0});
    EXPECT_FALSE(Map("Destination").IsShown());

    Tap({0, 0});
    const Vector3 tapped = PlaceOf(Map("Destination"));
    // This button takes the zoom straight back from 3 to 1, and the mark already set must shrink
    // with it to a third of its offset.
    Map("safe").GetAllBelow<Button>()[2]->click();
    EXPECT_EQ(Zoom(), 1);
    ExpectNear(PlaceOf(Map("Destination")), tapped / 3.0f);

    // Two steps of the wheel add a tenth each. The Lift puts a pointer that isn't pressed over the
    // middle of the map and runs the frame in which the wheel counts.
    Input::PlayWheel({0, 2});
    Lift(-1, {0, 0});
    EXPECT_FLOAT_EQ(Zoom(), 1.2f);
}

TEST_F(Maps, TheLandLiesInItsRowsAndIsNamedFromNear) {
    OpenMap();
    // Runs a frame first, since the names follow the zoom only when the window updates.
    const auto names = [] {
        RunFrame();
        std::vector<std::string> shown;
        for (const Text* name : Map("DomainNameGroup").GetAllBelow<Text>())
            shown.push_back(name->GetText());
        return shown;
    };
    EXPECT_THAT(names(), testing::IsEmpty());
    Map("ScaleSlider").Get<Slider>()->SetValue(0.8f);
    EXPECT_THAT(names(), testing::Contains("Pond"));

    // The old field is two slots wide and two deep: the slot east of it takes no room, those above it do.
    std::vector<int> tiles;
    // Counts the tiles by their own switch, regardless of whether the parents are shown. Only the
    // second row lacks one.
    for (const Object* row : Map("DomainArenaObj").Children())
        tiles.push_back(static_cast<int>(std::ranges::count_if(row->Children(), &Object::IsShownItself)));
    EXPECT_THAT(tiles, testing::ElementsAre(4, 3, 4, 4));

    // The closed window can still be looked into, which shows that its names were cleared away and
    // would not pile up at the next opening.
    UIManager::CloseUI<UIMap>();
    RunFrame();
    EXPECT_EQ(Map("DomainNameGroup").ChildCount(), 0);
    UIManager::OpenUI<UIMap>("Map/Village", 4.0f, false, false);
    RunFrame();
    EXPECT_FALSE(Map("DomainArenaObj").IsShown());
}

TEST_F(Maps, VillagersWithQuestsAndBuildingsAreMarkedAtHome) {
    UIMiniMap& small = *UIMapInfo::Instance()->UIMiniMap;
    PlayerEntity::mainPlayer()->SetPosition({80, 0, 80});
    // The villager is 20 north of the player and the mark stands at 40, so the small map draws two
    // units for one of the ground. The second villager has no quest but is kept in the data all
    // the same.
    ZOREvent::Raise(RequestUIMapDisplayIcon{1, eNPCQuestState::AcceptMainQuest, {80, 0, 100}});
    ZOREvent::Raise(RequestUIMapDisplayIcon{2, eNPCQuestState::None, {80, 0, 90}});
    ASSERT_TRUE(small.QuestDatas().contains(2));
    const std::size_t villagers = small.QuestDatas().size();
    const auto& villager = small.QuestDatas().at(1);
    ExpectNear(PlaceOf(*villager.QuestObj->object), {0, 40, 0});
    PlayerEntity::mainPlayer()->SetPosition({80, 0, 0});
    // Marks follow the player only after some frames. The villager is now 100 away, which would be
    // 200 on the map, so the mark stops at the rim of 75.
    RunSeconds(1);
    ExpectNear(PlaceOf(*villager.QuestObj->object), {0, 75, 0});

    // Building 7 becomes ready through the later call, 8 is taken out again, and 9 was never
    // entered, so showing it must not create an entry. Only 7 remains.
    small.UpdateBuildingData(7, {90, 0, 80}, false);
    small.UpdateBuildingData(8, {60, 0, 80}, true);
    small.UpdateBuildingShow(7, true);
    small.UpdateBuildingShow(9, true);
    small.RemoveBuildingData(8);
    OpenMap();
    ASSERT_EQ(Map("buildings").ChildCount(), 3) << "barn and order board, and what is ready above them";
    // Building 7 is 10 east of the middle, hence 10 × 4 = 40.
    ExpectNear(PlaceOf(*Map("buildings").Child(2)), {40, 0, 0});
    // The villager without a quest has an entry in the data but no mark on the map.
    EXPECT_EQ(Map("quests").ChildCount(), static_cast<int>(villagers) - 1);

    // With another village's number set, neither the event nor the direct call may add to what is
    // kept for the player's own village.
    CacheLoginData::set_village_id(5);  // somebody else's
    ZOREvent::Raise(RequestUIMapDisplayIcon{3, eNPCQuestState::AcceptMainQuest, {80, 0, 100}});
    small.UpdateBuildingData(9, {}, true);
    EXPECT_EQ(small.QuestDatas().size(), villagers);
    EXPECT_EQ(small.BuildingDatas().size(), 1u);
}

TEST_F(Maps, ThePanelOffersWhatCanBeBoughtNow) {
    const auto offers = [] {
        std::string shown;
        for (const char* offer : {"IngameShopObj", "SpIngameShopObj", "TriggerPackObj"})
            if (Panel(offer).IsShown()) shown += std::string(offer) + " ";
        return shown;
    };
    EXPECT_EQ(offers(), "SpIngameShopObj ") << "the present for the first purchase";

    // Row 2 is the offer in the shop; rows 3 and 4, of type 12, are the packs. The unlabelled ends
    // below are in seconds while the server's time is in milliseconds, hence the division by 1000.
    SetTable<IngameshopInfo>("Pkey,IngameshopName,ShopIndex\n1,1800306,5\n2,1800307,2\n");
    SetTable<IngameshopList>(
        "Pkey,InGameShopInfopkey,InGameShopType\n1,125000001,5\n2,125000002,2\n3,125000003,12\n"
        "4,125000004,12\n");
    SetTable<VariableIntegerint>("Pkey,Value\n146,125000002\n");
    const std::uint64_t now = TimeComponent::GetServerTime();
    auto& shop = PlayerData::Of<DepositactiveData>();
    const auto key = [](std::int32_t row) { return TableTool<IngameshopList>::MakeFullID(row); };
    shop.FirstBuyPKey = key(1);
    shop.InitInGameShopInfos();
    shop.SetIngameShopAllItem(
        {{key(2), now / 1000 + 4, 1}, {key(3), now / 1000 + 2, 1}, {key(4), now / 1000 + 6, 1}});
    ZOREvent::Raise(OnInitIngameshopUI{});
    EXPECT_EQ(offers(), "SpIngameShopObj TriggerPackObj ");
    EXPECT_EQ(Panel("SpIngameShopCountDown").Get<Text>()->GetText(), "Spring");
    // Two packs are running, with 2 and 6 seconds left, and the one that ends first is shown.
    EXPECT_EQ(Panel("TriggerPackCountDownText").Get<Text>()->GetText(), "2 s");
    // Row 103 names the lesson that opens the store. With 99999 the pack disappears, with -1 it is
    // back; the present for the first purchase stays either way.
    for (const auto& [lesson, shown] :
         {std::pair("99999", "SpIngameShopObj "), {"-1", "SpIngameShopObj TriggerPackObj "}}) {
        SetTable<TutorialUnlockList>(fmt::format("Pkey,RecordIndex\n103,{}\n", lesson));
        ZOREvent::Raise(OnLocksChanged{});
        EXPECT_EQ(offers(), shown) << "who doesn't know the store yet isn't offered what is in it";
    }

    shop.FirstPaymentStatus = eFirstPaymentStatus::Got;
    ZOREvent::Raise(OnGotFirstBuyReward{});
    // Once the present has been taken, the same button counts down offer 2, which was given four
    // seconds.
    EXPECT_EQ(Panel("SpIngameShopCountDown").Get<Text>()->GetText(), "4 s");

    // The next pack takes the place of one that is over, the shop's plain button that of the other offer.
    const auto at = [&](std::uint64_t time) {
        Until([=] { return TimeComponent::GetServerTime() >= now + time; });
        return offers();
    };
    EXPECT_EQ(at(3000), "SpIngameShopObj TriggerPackObj ");
    EXPECT_TRUE(shop.GetTriggerGiftPack(125000003)->IsEnd);
    EXPECT_EQ(at(5000), "IngameShopObj TriggerPackObj ");
    EXPECT_EQ(at(7000), "IngameShopObj ");
    ZOREvent::Raise(OnIngameshopClose{});
    EXPECT_EQ(offers(), "IngameShopObj ");
}

TEST_F(Maps, TheEventButtonsTakeAsManyColumnsAsTheyNeed) {
    Object& grid = Panel("EventGroupGrid");
    const auto press = [] { Panel("_hideInOtherFarm").Get<Button>()->click(); };
    press();
    EXPECT_TRUE(Panel("EventGroup").IsShown());
    EXPECT_EQ(grid.Get<GridLayout>()->Columns(), 2) << "there are no check-ins";
    // With every button hidden, the first press closes the group and the second tries to open it,
    // which must leave it closed.
    for (Object* button : grid.Children())
        button->SetActive(false);
    press();
    press();
    EXPECT_FALSE(Panel("EventGroup").IsShown()) << "there is nothing in it";
    // The group is closed at this point, so a single press opens it. Five more buttons are laid
    // out in four columns, not in five.
    for (int i = 0; i < 5; ++i)
        Object::Create("more", &grid);
    press();
    EXPECT_EQ(grid.Get<GridLayout>()->Columns(), 4);
}

}  // namespace
