/*
 * Plays a player at home who builds, moves, stores, sells, improves and combines buildings through
 * the build windows, and checks the result in the village, in storage and in the coins. A test
 * opens the window or long-presses a building, takes hold of one piece, moves it to a cell and
 * confirms or cancels. What is held lives in the shared building focus, not in the window, so the
 * helpers read it from there. Requests are answered some frames later, so a test lets frames pass
 * before it looks at a result. Where the time before the answer matters, the answers are slowed
 * down or refused by a command.
 */
#include "build/window/UIBuild.h"
#include "build/window/UIBuildCombine.h"
#include "build/window/UIBuildLevel.h"
#include "build/window/UIBuildTouch.h"
#include "build/window/UIBuildingAvatar.h"
#include "build/window/UIBuildingCard.h"
#include "engine/assets/Template.h"
#include "engine/input/Input.h"
#include "engine/physics/Colliders.h"
#include "engine/render/Camera.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Text.h"
#include "player/PlayerRequests.h"
#include "ui/UIManager.h"
#include "ui/dialog/UIHint.h"
#include "world/VillageTest.h"
#include "world/World.h"
#include "world/control/UIBasicControlCamera.h"
#include "world/domain/Building.h"
#include "world/domain/BuildingFocus.h"
#include "world/domain/Domain.h"

namespace {

/// The player at home, with enough for most buildings.
class BuildWindow : public VillageTest {
protected:
    static constexpr std::int32_t mill = 40000301, cottage = 40000207, house = 40000227, flowerBed = 40000201,
                                  fence = 40000211, roseArch = 40000214;

    // The camera comes first and gets one frame of its own before the village begins. The
    // experience and the fifty items are given only after the arrival, and the tests count on both
    // to have buildings on offer and paid for.
    void SetUp() override {
        camera = Assets::LoadNow<Template>("scenes/PlayCamera")->Make();
        RunFrame();  // from now on it stays over scenes
        Begin();
        Arrive();
        Do("addexp 5000");
        Do("additem 15004001 50");
    }
    // Closes the windows whether or not the test left them open, so a test may end in the middle
    // of an edit without its window reaching into the next one.
    void TearDown() override {
        for (const char* window : {"UIBuild", "UIBuildLevel", "UIBuildCombine"})
            UIManager::CloseUI(UIManager::HashOf(window));
        camera->Destroy();
    }

    // Lets a fixed number of frames pass without a condition. That suits checks that something did
    // not happen, which Until could not wait for.
    static void Wait(int frames = 25) {
        for (int frame = 0; frame < frames; ++frame)
            RunFrame();
    }
    // Passes its arguments on to the window, waits until it is open and then 25 frames more for
    // its contents. It uses EXPECT because ASSERT can't be used in a function that returns a
    // value.
    template <class... Args>
    static UIBuild& Open(Args... args) {
        UIManager::OpenUI<UIBuild>(args...);
        EXPECT_TRUE(Until([] { return UIBuild::IsOpen(); }));
        Wait();
        return *UIBuild::Instance();
    }
    // Collects the cards anew at each call, so a list that was rebuilt since the last call is seen
    // as it is now.
    static std::vector<UIBuildingCard*> Cards() {
        return UIBuild::Instance()->object->GetAllBelow<UIBuildingCard>();
    }
    // Keeps the order of the cards, so a test can also check what comes first and last.
    static std::vector<std::int32_t> Kinds() {
        std::vector<std::int32_t> kinds;
        for (const UIBuildingCard* card : Cards())
            kinds.push_back(card->GetPKey());
        return kinds;
    }
    // Clicks only what a player could see: the node has to exist and be shown. A failed ASSERT
    // leaves just this function, so the test itself goes on. The 25 frames afterwards are usually
    // enough for the answer, unless a test slows it down.
    static void Press(const Object& in, const char* button) {
        const Object* node = in.FindDeep(button);
        ASSERT_TRUE(node) << button;
        ASSERT_TRUE(node->IsShown()) << button;
        node->Get<Button>()->click();
        Wait();
    }
    static void Press(const char* button) { Press(*UIBuild::Instance()->object, button); }
    // The node has to exist in the window, since it is used without a check. Hidden and absent are
    // not the same here.
    static bool IsSeen(const char* node) { return UIBuild::Instance()->object->FindDeep(node)->IsShown(); }

    /// A card's button, then the building where it shall stand.
    static bool Take(std::int32_t kind, GridPosition cell) {
        // Presses the first card of this kind and leaves the loop at once, so no card collected
        // before the press is used after it. Without such a card it still waits for something to
        // be held and gives false if nothing is.
        for (const UIBuildingCard* card : Cards())
            if (card->GetPKey() == kind) {
                Press(*card->object, "_btnSubmit");
                break;
            }
        if (!Until([] { return Held(); })) return false;
        MoveTo(cell);
        return true;
    }
    // Moves the held building without any touch. The focus takes a point in the world, so the cell
    // is turned into one first, and the window is then told to judge the new place.
    static void MoveTo(GridPosition cell) {
        BuildingFocus::SetFocusBuildingPos(Domain::GetMyDomain()->GetFarmPos(cell.x, cell.y));
        UIBuild::UpdateButtonOK();
    }
    // Null both when there is no focus and when the focus holds nothing, so it also serves as the
    // question whether something is held.
    static Building* Held() {
        const BuildingFocus* focus = BuildingFocus::Current();
        return focus ? focus->FocusBuilding() : nullptr;
    }
    // Puts up a building by command, without window or focus, and waits until it is found at its
    // cell. The last number of the command is the rotation, here none.
    Building* Stand(std::int32_t kind, int x, int y) {
        Do(fmt::format("build {} {} {} 0", kind, x, y));
        const auto find = [=] { return Building::FindGridPointHitBuilding(x, y, false); };
        EXPECT_TRUE(Until(find));
        return find();
    }
    static std::int32_t Stored(std::int32_t kind) {
        return World::GetBuildingStorageCountByPkey::Ask(World::Instance(), kind);
    }

    Ref<Object> camera;
};

TEST_F(BuildWindow, ShowsWhatCanBeBuiltFirst) {
    // The second number narrows the list to one group: with 3 only the three fence kinds are left.
    Open(UIBuild::OpenType::OpenBuildByType, 1, 3);
    EXPECT_THAT(Kinds(), testing::ElementsAre(40000211, 40000212, 40000213)) << "the fences";
    UIBuild::Instance()->Close();
    // The mill has to stand before the window opens again, because the order of the list depends
    // on it: a kind that can't be built once more goes to the end.
    Do("build 40000301 50 22 0");
    Open();
    const auto kinds = Kinds();
    // Makes sure that the first and the last card are different ones before they are compared.
    ASSERT_GT(kinds.size(), 5u);
    EXPECT_EQ(kinds.front(), cottage);
    EXPECT_EQ(kinds.back(), mill) << "there can only be one";
    // Nothing has been stored in this test, so the same window has no card to show in this mode.
    UIBuild::Instance()->SetMode(UIBuild::Mode::Storage, true);
    Wait();
    EXPECT_TRUE(Kinds().empty());
}

TEST_F(BuildWindow, HearsOfANewLevel) {
    Open(UIBuild::OpenType::OpenBuildByType, 2, 0);
    // Counts the cards whose button is shown, which are those that can be built now. Locked kinds
    // keep their card but not the button.
    const auto open = [] {
        return std::ranges::count_if(Cards(), [](const UIBuildingCard* card) {
            return card->object->FindDeep("_btnSubmit")->IsShown();
        });
    };
    const auto before = open();
    // The window stays open while the experience arrives. Five more buttons must appear without
    // opening it again.
    Do("addexp 5000");
    Wait();
    EXPECT_EQ(open(), before + 5);
}

TEST_F(BuildWindow, BuildsWhatIsPaidForWhereThereIsRoom) {
    // An obstacle for the third of the four places that are tried below.
    Stand(flowerBed, 50, 22);
    const UIBuild& window = Open();
    // Reads the text anew at each call, since the reason changes with the place.
    const auto whyNot = [&] { return window.object->FindDeep("_whyNotOK")->Get<Text>()->GetText(); };
    ASSERT_TRUE(Take(mill, {2, 2}));
    EXPECT_FALSE(window.CheckBtnBuildOK()) << "between the orchard's trees";
    EXPECT_EQ(whyNot(), "There is no room here. Pull it to a free place.");
    MoveTo({30, 4});
    EXPECT_FALSE(window.CheckBtnBuildOK()) << "on a meadow";
    EXPECT_EQ(whyNot(), "This land isn't for building. The old field is.");
    MoveTo({50, 22});
    EXPECT_FALSE(window.CheckBtnBuildOK()) << "on a flower bed";
    EXPECT_EQ(whyNot(), "There is no room here. Pull it to a free place.");
    // Two cells further on than the flower bed, the mill has room and the land is right, so this
    // is the one place that passes.
    MoveTo({50, 24});
    EXPECT_TRUE(window.CheckBtnBuildOK());
    Press("_btnBuildRotate");
    // Turn and coins are noted before the confirmation, because afterwards nothing is held that
    // could be asked.
    const std::int32_t turn = Held()->rotateType;
    const std::uint32_t coins = Coins();
    Press("_btnBuildOK");
    // There can only be one mill, so no further piece is given and the list comes back. A fence
    // would go on with the next piece.
    EXPECT_FALSE(Held());
    EXPECT_TRUE(IsSeen("_list"));
    EXPECT_EQ(Coins(), coins - 60);
    const auto mills = Building::GetBuildingByPkey(mill);
    ASSERT_EQ(mills.size(), 1u);
    EXPECT_EQ(mills.front()->rotateType, turn);
}

TEST_F(BuildWindow, DragsWhatAppearsWhereSomebodyAndSomethingStand) {
    Stand(flowerBed, 50, 22);
    Open(UIBuild::OpenType::OpenBuildByType, 1, 0);
    ASSERT_TRUE(Take(flowerBed, {50, 22}));
    // The position is the corner of the cell. A cell is two units wide, so one unit along both
    // axes leads to its middle.
    const Vector3 middle = Held()->object->transform.Position() + Vector3(1, 0, 1);
    const Ref<Object> somebody = Object::Create("somebody");
    somebody->transform.SetPosition(middle);
    // The box is three units high and its centre lies at 1.5, so it reaches from the ground up and
    // surrounds the point where the first drag starts.
    somebody->Add<BoxCollider>()->SetBox({0, 1.5f, 0}, {1, 3, 1});
    Wait(2);

    auto& touch = *UIBuild::Instance()->object->GetBelow<UIBuildTouch>(true);
    const Camera& eye = *UIBasicControlCamera::main();
    // Calls the touch area directly in the order of a real drag: down, begin, up, end. Wherever it
    // starts, it ends six units to the side of the middle, which is 6 / 2 = 3 cells.
    const auto drag = [&](Vector3 from) {
        PointerEvent finger;
        finger.pressPosition = finger.position = Vector2(eye.WorldToScreen(from));
        touch.PointerDown(finger);
        touch.BeginDrag(finger);
        finger.position = Vector2(eye.WorldToScreen(middle + Vector3(6, 0, 0)));
        touch.PointerUp(finger);
        touch.EndDrag(finger);
    };
    const int before = Held()->x;
    // Starts half a unit above the ground, inside the collider and over a cell where another
    // flower bed stands. The held one must still be the one that is pulled.
    drag(middle + Vector3(0, 0.5f, 0));
    EXPECT_EQ(Held()->x, before + 3);

    // Back to the start, so that the second drag is measured from the same cell.
    BuildingFocus::SetFocusBuildingPos(middle);
    ASSERT_EQ(Held()->x, before);
    // The direction to the camera without its height. Two units along it, somebody stands between
    // the camera and the held building instead of on top of it.
    const Vector3 toEye = (eye.object->transform.Position() - middle) * Vector3(1, 0, 1);
    somebody->transform.SetPosition(middle + glm::normalize(toEye) * 2.0f);
    Wait(2);
    drag(middle);
    EXPECT_EQ(Held()->x, before + 3) << "somebody stands in front";
    somebody->Destroy();
}

TEST_F(BuildWindow, FollowsTheFingerThatPullsWhateverAnotherDoes) {
    Wait();
    UIManager::CloseUI(UIManager::HashOf("UILevelUP"));  // it would take the touches
    Open(UIBuild::OpenType::OpenBuildByType, 1, 0);
    ASSERT_TRUE(Take(flowerBed, {50, 24}));
    // The camera must not follow what is pulled. The test compares its position at the end with
    // the one noted here.
    UIBuild::Instance()->object->GetBelow<UIBuildTouch>(true)->LockCamera(true);
    Wait();
    const Camera& eye = *UIBasicControlCamera::main();
    const Vector3 middle = Held()->object->transform.Position() + Vector3(1, 0, 1);
    const Vector3 view = eye.object->transform.Position();
    // Plays one state of one finger, x units to the side of where the building was first held, and
    // gives it two frames. Unlike the drag in the test before, this goes through the input itself.
    const auto point = [&](int finger, float x, bool pressed) {
        Input::PlayPointer(finger, Vector2(eye.WorldToScreen(middle + Vector3(x, 0, 0))), pressed);
        Wait(2);
    };
    const int before = Held()->x;
    // The finger goes down on the building and pulls it in two steps to 6 units, so by 6 / 2 = 3
    // cells.
    for (const float x : {0, 3, 6})
        point(0, x, true);
    EXPECT_EQ(Held()->x, before + 3);
    // A second finger far to the left comes, stays and goes while the first one pulls on to 4
    // units, which is 2 cells. Neither its touch nor its lifting may move the building.
    point(1, -6, true);
    EXPECT_EQ(Held()->x, before + 3);
    point(0, 4, true);
    EXPECT_EQ(Held()->x, before + 2);
    point(1, -6, false);
    EXPECT_EQ(Held()->x, before + 2);
    // Now the pulling finger lifts first. The one that is left must not take over the building,
    // which stays at 3 cells.
    point(1, -6, true);
    point(0, 6, true);
    point(0, 6, false);
    point(1, -6, false);
    EXPECT_EQ(Held()->x, before + 3);

    point(1, -4, true);  // it was there first
    // The building stands at 6 units now, so that is where the pulling finger has to go down. The
    // finger that was there first lifts in the middle of the pull, and the last step to 4 units
    // still counts.
    for (const float x : {6, 3, 0})
        point(0, x, true);
    point(1, -4, false);
    point(0, 4, true);
    EXPECT_EQ(Held()->x, before + 2);
    point(0, 4, false);
    point(1, -5, true);
    // Starts at 4 units, where the building was left, and both fingers lift at the end, the
    // pulling one first.
    for (const float x : {4, 7, 0})
        point(0, x, true);
    point(0, 0, false);
    point(1, -5, false);
    EXPECT_EQ(Held()->x, before);
    point(0, 0, true);
    point(1, -4, true);
    for (const float x : {3, 6})
        point(0, x, true);
    point(0, 6, false);
    point(1, -4, false);
    EXPECT_EQ(Held()->x, before + 3);
    EXPECT_EQ(eye.object->transform.Position(), view);
}

TEST_F(BuildWindow, BuildsAtAnyLevelWhatOnlyNeedsItsLand) {
    constexpr std::int32_t washingLine = 40000206;
    Do("level 2");
    // SetUp has given its experience to the first account, so another one enters. It has to go
    // through Begin and Arrive itself and needs its own items.
    Enter(account += 2);
    // At a higher level the test would pass without showing anything, so the level is checked
    // first.
    ASSERT_EQ(PlayerData::Of<PlayerProfile>().data.Level, 2u);
    Do("additem 15004001 50");
    Begin();
    RunFrame();
    Arrive();
    Open(UIBuild::OpenType::OpenBuildByType, 1, 2);
    ASSERT_TRUE(Take(washingLine, {50, 24}));
    Press("_btnBuildOK");
    EXPECT_EQ(Building::GetBuildingByPkey(washingLine).size(), 1u);
}

TEST_F(BuildWindow, GoesOnWithPiecesOfARow) {
    Open(UIBuild::OpenType::OpenBuildByType, 1, 3);
    ASSERT_TRUE(Take(fence, {50, 22}));
    UIBuild::Instance()->LockCamera(true);
    Wait();
    const Transform& button = UIBuild::Instance()->object->FindDeep("_btnBuildOK")->transform;
    // Where the button is before the row grows. The next piece is held one cell further on, and
    // the button should hardly move, so that the player can go on tapping.
    const Vector3 place = button.Position();
    Press("_btnBuildOK");
    ASSERT_TRUE(Held());
    // A row goes on by itself: the first piece at 50 is followed by one at 49, then at 48. The
    // third is cancelled, which leaves two.
    EXPECT_EQ(Held()->x, 49) << "to the left of the first one";
    EXPECT_LT(glm::distance(button.Position(), place), 2) << "the finger stays where it is";
    Press("_btnBuildOK");
    ASSERT_TRUE(Held());
    EXPECT_EQ(Held()->x, 48) << "away from the others";
    Press("_btnBuildCancel");
    ASSERT_EQ(Building::GetBuildingByPkey(fence).size(), 2u);

    // Both pieces go into storage, so the second half of the test has exactly two to give.
    for (const Building* piece : Building::GetBuildingByPkey(fence))
        World::Instance()->Q_Storage(piece->BuildingID);
    Wait();
    UIBuild::Instance()->SetMode(UIBuild::Mode::Storage, true);
    Wait();
    ASSERT_TRUE(Take(fence, {50, 22}));
    // With slow answers both confirmations come before the storage is known to have changed. The
    // window has to count the pieces on their way: of two, the first press leaves one to hold and
    // the second none.
    Do("slow 5");
    Press("_btnBuildOK");
    EXPECT_TRUE(Held());
    Press("_btnBuildOK");
    EXPECT_FALSE(Held()) << "that was the last one";
    Press(*Cards().front()->object, "_btnSubmit");
    EXPECT_FALSE(Held()) << "nor does its card give one more";
    // Once the answers are in, the list is back and both pieces stand, so nothing was lost or sent
    // twice.
    Do("slow 0");
    Wait();
    EXPECT_TRUE(IsSeen("_list"));
    EXPECT_EQ(Building::GetBuildingByPkey(fence).size(), 2u);
}

TEST_F(BuildWindow, GivesTheNextPieceAfterItWasClosedBeforeTheAnswer) {
    for (const int x : {50, 53})
        World::Instance()->Q_Storage(Stand(fence, x, 22)->BuildingID);
    Wait();
    Open(UIBuild::OpenType::OpenBuildByType, 1, 3).SetMode(UIBuild::Mode::Storage, true);
    Wait();
    ASSERT_TRUE(Take(fence, {50, 22}));
    Do("slow 0.5");
    // Called directly, because Press would let 25 frames pass and the window has to close before
    // the answer arrives.
    UIBuild::Instance()->OnBtnBuildOK();
    UIBuild::Instance()->Close();
    Wait(8);
    // One of two pieces has left the storage, so the answer came while the window was closed. A
    // piece still counted as on its way would leave none to take below.
    ASSERT_EQ(Stored(fence), 1);
    UIManager::OpenUI<UIBuild>(UIBuild::OpenType::OpenBuildByType, 1, 3);
    UIBuild::Instance()->SetMode(UIBuild::Mode::Storage, true);
    Wait(4);
    EXPECT_TRUE(Take(fence, {50, 24}));
}

TEST_F(BuildWindow, MovesStoresAndSellsWhatStands) {
    Building* bed = Stand(flowerBed, 50, 22);
    // The id is kept instead of the pointer, and the building is looked up again after each step.
    const std::uint64_t id = bed->BuildingID;
    bed->DoEvent_LongPress();
    ASSERT_TRUE(Until([] { return UIBuild::IsOpen(); }));
    MoveTo({53, 23});
    Press("_btnBuildOK");
    // Outside the full edit mode a confirmed move ends the edit and closes the window.
    EXPECT_FALSE(UIBuild::IsOpen());
    EXPECT_EQ(Building::GetBuildingByID(id)->x, 53);

    // A move that is closed without confirmation has to leave the building at the place of the
    // last confirmed one.
    Building::GetBuildingByID(id)->DoEvent_LongPress();
    MoveTo({50, 24});
    UIBuild::Instance()->Close();
    EXPECT_EQ(Building::GetBuildingByID(id)->x, 53) << "nothing was confirmed";

    Building::GetBuildingByID(id)->DoEvent_LongPress();
    Press("_btnBuildRemove");
    EXPECT_FALSE(Building::GetBuildingByID(id));
    EXPECT_EQ(Stored(flowerBed), 1);

    // The request starts a real construction, which the build command used elsewhere doesn't leave
    // behind. Until it is finished, the mill can be neither stored nor sold.
    World::Q_Building::Do(World::Instance(), 0, mill, {50, 22, 0});
    ASSERT_TRUE(Until([] { return !Building::GetBuildingByPkey(mill).empty(); }));
    Building::GetBuildingByPkey(mill).front()->DoEvent_LongPress();
    Press("_btnBuildRemove");
    EXPECT_TRUE(UIBuild::IsOpen()) << "it is still being built";
    EXPECT_EQ(Stored(mill), 0);
    Press("_btnBuildSell");
    EXPECT_FALSE(UIManager::IsShow<UIHint>()) << "nor is it for sale";
    EXPECT_EQ(Building::GetBuildingByPkey(mill).size(), 1u);
}

TEST_F(BuildWindow, EditsOneBuildingAfterTheOther) {
    const std::uint64_t first = Stand(flowerBed, 50, 22)->BuildingID;
    const std::uint64_t second = Stand(flowerBed, 53, 22)->BuildingID;
    Building::GetBuildingByID(first)->DoEvent_LongPress();
    ASSERT_TRUE(Until([] { return UIBuild::IsOpen(); }));
    // In this mode the window stays open after a confirmation, so one building can be edited after
    // the other.
    Press("_btnFullEditMode");
    MoveTo({50, 24});
    Press("_btnBuildOK");
    EXPECT_TRUE(UIBuild::IsOpen());
    // Confirms once more with nothing in hand. The first bed must stay where it was put.
    UIBuild::Instance()->OnBtnBuildOK();
    Wait();
    EXPECT_EQ(Building::GetBuildingByID(first)->y, 24) << "nothing is held any more";
    Building::GetBuildingByID(second)->DoEvent_LongPress();
    UIBuild::SetBuildMode(true, true, true);
    Press("_btnBuildRemove");
    EXPECT_TRUE(UIBuild::IsOpen());
    EXPECT_EQ(Stored(flowerBed), 1);
    Building::GetBuildingByID(first)->DoEvent_LongPress();
    UIBuild::SetBuildMode(true, true, true);
    // Stores the bed that is held without using the window's button. The window has to notice that
    // it is gone and hide what could be done with it.
    World::Instance()->Q_Storage(first);
    Wait();
    EXPECT_FALSE(IsSeen("_btnBuildRemove")) << "it was on its way already";
    Press("_btnFullEditModeStorage");
    UIBuild::Instance()->SetPageIndex(1, 0);
    UIBuild::Instance()->UpdateList(true);
    Wait();
    // Both beds are stored by now, yet there is one entry, since pieces of a kind share a card.
    EXPECT_EQ(Kinds(), std::vector{flowerBed});
    Press("_btnExitBuild");
    Press("_btnExitFullEditMode");
    EXPECT_FALSE(UIBuild::IsOpen());
}

TEST_F(BuildWindow, MovesAWholeRow) {
    for (int x = 50; x < 53; ++x)
        Stand(fence, x, 22);
    Building::FindGridPointHitBuilding(50, 22, false)->DoEvent_LongPress();
    ASSERT_TRUE(Until([] { return UIBuild::IsOpen(); }));
    // A single fence offers no turning. Only the connected row, once it is selected, can be
    // turned.
    EXPECT_FALSE(IsSeen("_btnBuildRotate"));
    Press("_btnBuildSelectConnect");
    EXPECT_TRUE(IsSeen("_btnBuildRotate"));
    // The row is held by its middle piece at 51. Moving that to 52 shifts all three by one cell,
    // from 50 to 52 over to 51 to 53.
    MoveTo({52, 22});
    Press("_btnBuildOK");
    for (int x = 50; x < 54; ++x)
        EXPECT_EQ(!!Building::FindGridPointHitBuilding(x, 22, false), x > 50) << x;
}

TEST_F(BuildWindow, ShowsWhereABuildingIsAfterARefusal) {
    Stand(flowerBed, 50, 22)->DoEvent_LongPress();
    ASSERT_TRUE(Until([] { return UIBuild::IsOpen(); }));
    MoveTo({52, 24});
    // The move is refused after the window has already confirmed it, so the building has to go
    // back to its old cell and leave nothing at the new one.
    Do("refuse Q_Move 12");
    Press("_btnBuildOK");
    EXPECT_TRUE(Building::FindGridPointHitBuilding(50, 22, false));
    EXPECT_FALSE(Building::FindGridPointHitBuilding(52, 24, false));
}

TEST_F(BuildWindow, GivesABuildingTheLooksThatThePlayerHas) {
    constexpr std::int32_t bench = 40000202, redPaint = 15006001, redBench = 42001202;
    const std::uint64_t id = Stand(bench, 50, 22)->BuildingID;
    Building::GetBuildingByID(id)->DoEvent_LongPress();
    ASSERT_TRUE(Until([] { return UIBuild::IsOpen(); }));
    // Presses the button anew at each call, so the cards show what the player owns at that moment.
    const auto looks = [] {
        Press("_btnAvatar");
        return UIBuild::Instance()->object->GetAllBelow<UIBuildingAvatarCard>();
    };
    ASSERT_EQ(looks().size(), 2u);
    EXPECT_FALSE(looks()[1]->object->Get<Button>()) << "red has to be bought";
    // Having the paint isn't the end of it: it is used here before the look is chosen.
    Do(fmt::format("additem {} 1", redPaint));
    ZORProtocol::Request_Q_Item_Use(redPaint);
    Wait();
    // Dragged but not confirmed. Choosing a look replaces the building, and the new one has to
    // take over this place and stay held.
    MoveTo({51, 24});
    looks()[1]->object->Get<Button>()->click();
    Wait();
    EXPECT_EQ(Domain::GetNetData_Building(id)->PKeyBuildingAvatar, redBench);
    ASSERT_TRUE(Held()) << "it is made anew and still held";
    EXPECT_EQ(Held()->BuildingID, id);
    EXPECT_EQ(Held()->x, 51) << "where it had been dragged";
    EXPECT_EQ(Held()->y, 24);
    EXPECT_TRUE(UIBuild::Instance()->CheckBtnBuildOK());
}

TEST_F(BuildWindow, ImprovesABuildingStepByStep) {
    for (const char* things : {"additem 15004003 4", "additem 15004004 4"})
        Do(things);
    const std::uint64_t id = Stand(cottage, 50, 22)->BuildingID;
    int told = 0;
    // The callback counts how often the window reports success, so that a second report would be
    // noticed.
    UIManager::OpenUI<UIBuildLevel>(cottage, id, Callback<void()>(this, [&] { ++told; }));
    ASSERT_TRUE(Until([] { return UIManager::IsShow<UIBuildLevel>(); }));
    const auto pages = UIManager::GetUI<UIBuildLevel>()->object->GetAllBelow<UIBuildLevelPage>();
    ASSERT_EQ(pages.size(), 2u);
    // The second step can't be taken before the first one, so its page has no button yet.
    EXPECT_FALSE(pages[1]->object->FindDeep("_submit")->IsShown());
    Press(*pages[0]->object, "_submit");
    ASSERT_TRUE(Until([=] { return Building::GetBuildingByID(id) && told; }));
    // The cottage has become a house under the same id, so whoever kept the id still finds it.
    EXPECT_EQ(Building::GetBuildingByID(id)->BuildingPkey, house);
    EXPECT_FALSE(UIManager::IsShow<UIBuildLevel>());
    EXPECT_EQ(told, 1);
}

TEST_F(BuildWindow, MakesABuildingOfStoredOnes) {
    std::vector<std::uint64_t> parts;
    // Two beds and two fences are what the rose arch is made of. They all stand in the village at
    // first.
    for (const auto& [kind, x] : {std::pair(flowerBed, 50), {flowerBed, 51}, {fence, 53}, {fence, 55}})
        parts.push_back(Stand(kind, x, 22)->BuildingID);
    const auto open = [] {
        UIManager::OpenUI<UIBuildCombine>(roseArch);
        EXPECT_TRUE(Until([] { return UIManager::IsShow<UIBuildCombine>(); }));
        return UIManager::GetUI<UIBuildCombine>()->object->FindDeep("_submit")->Get<Button>();
    };
    // Standing parts count for the question whether it could be made, but the button needs them in
    // storage.
    EXPECT_TRUE(UIBuildCombine::CheckCanCombine(roseArch));
    EXPECT_FALSE(open()->IsUsable()) << "they are in use";
    UIManager::CloseUI<UIBuildCombine>();
    for (const std::uint64_t part : parts)
        World::Instance()->Q_Storage(part);
    Wait();
    Button* submit = open();
    ASSERT_TRUE(submit->IsUsable());
    submit->click();
    Wait();
    // The result goes into storage too and uses up the parts, so it can't be made a second time.
    EXPECT_EQ(Stored(roseArch), 1);
    EXPECT_EQ(Stored(flowerBed), 0);
    EXPECT_FALSE(UIBuildCombine::CheckCanCombine(roseArch));
}

}  // namespace
