// What lessons point at, what can be touched meanwhile, and what stays locked until then.

#include "data/StringReader.h"
#include "data/rows/BuildingsRows.h"
#include "protocol/PktVariableHeader.h"
#include "tutorial/LessonsTest.h"
#include "tutorial/UIImageTutorial.h"
#include "tutorial/marks/TeachFirstShow.h"
#include "tutorial/marks/TeachUILock.h"
#include "ui/dialog/UIPromptMessage.h"
#include "world/World.h"

namespace {

using namespace lessons;
using enum TeachConditionType;
using testing::Contains;
using testing::HasSubstr;
using Show = TeachShowType;

TEST_F(Lessons, BeginWhenSomethingIsShownForTheFirstTime) {
    own->Add(3, {{.recordIndex = 3, .conditionType = PlayerMove}});
    // Makes a fresh object each time it is called. The answer reads as lesson and step, counted
    // from 0, and is empty when no lesson runs: the first showing starts lesson 3, and after its
    // only step is done the second starts nothing.
    const auto show = [&] {
        Place(300)->Add(ComponentKindOf<TeachFirstShow>(),
                        [](Component& first) { static_cast<TeachFirstShow&>(first).Tid = 3; });
        Run(12);
        return Now();
    };
    EXPECT_EQ(show(), "3:0");
    Report(PlayerMove);
    EXPECT_EQ(show(), "");
}

TEST_F(Lessons, PointAtTheOneThatIsMeant) {
    using enum TutorialMarkType;
    const auto find = [](const char* tag, int key) {
        const TeachMark* mark = TutorialManager2::GetTagObj(tag, key);
        return mark ? mark->object : nullptr;
    };
    Object* first = Marked<TeachMark>(100, "Shop");
    Object* second = Marked<TeachMark>(200, "Shop");
    second->Destroy();
    Run(1);
    EXPECT_EQ(find("Shop", 7), first) << "the one that goes takes out only itself";

    Object* spare = Marked<TeachMarkItem>(100, "Card", Build, 7);
    EXPECT_EQ(find("Card", 3), spare) << "the only one is meant by any key";
    Object* seven = Marked<TeachMarkItem>(200, "Card", Build, 7);
    Object* eight = Marked<TeachMarkItem>(300, "Card", Build, 8);
    // The spare and the seventh share key 7, so one of them has to be hidden for the answer to be
    // clear.
    spare->SetActive(false);
    eight->SetActive(false);
    eight->SetActive(true);  // is there once all the same
    EXPECT_EQ(find("Card", 7), seven);
    EXPECT_EQ(find("Card", 8), eight);
    // Among several marks the key has to match, so 9 finds nothing. Once the other two are
    // destroyed the eighth is alone, and the same 9 finds it.
    EXPECT_EQ(find("Card", 9), nullptr);
    spare->Destroy();
    seven->Destroy();
    Run(1);
    EXPECT_EQ(find("Card", 9), eight);
}

TEST_F(Lessons, LetTouchesThrough) {
    struct Case {
        TeachConditionType waitsFor;
        float right;  // so far the finger goes
        // What the target was told, in order and with a space after each word, and the lesson and
        // step reached afterwards.
        const char *told, *now;
        bool inList = false;  // which takes drags
    };
    // A finger that moves 30 still clicks outside a list, but inside one it becomes a drag: no
    // click is told and the lesson stays at 1:0. Release and Press are content with a drag too, so
    // even a move of 90 leads on to 1:1.
    const Case cases[] = {
        {Click, 0, "down up click ", "1:1"},
        {Click, 30, "down letgo click ", "1:1"},
        {Click, 0, "down up click ", "1:1", true},
        {Click, 30, "down begin letgo end ", "1:0", true},
        {Release, 0, "down up click ", "1:1"},
        {Release, 90, "down begin letgo end ", "1:1", true},
        {TeachConditionType::Press, 0, "down up ", "1:1"},
        {TeachConditionType::Press, 90, "down begin letgo end ", "1:1", true},
    };
    Object* list = Place(100);
    list->Rect()->SetSize({400, 80});
    list->Get<Pressed>()->Destroy();
    Object* target = Marked<TeachMark>(200, "Here");
    // Becomes a child of the list without moving on the screen, so drags that begin on it can
    // reach the list.
    target->SetParent(list, Object::Keep::World);
    std::swap(plates[0], plates[1]);
    Component* drags = list->Add<Dragged>();
    for (const Case& one : cases) {
        SCOPED_TRACE(testing::Message()
                     << static_cast<int>(one.waitsFor) << ' ' << one.right << ' ' << one.inList);
        drags->SetOn(one.inList);
        own->table->TotoraialList.clear();
        // What is locked besides lies under the hole, and the next step waits for the same.
        In<UITeach>().FindDeep("UIMask")->SetActive(true);
        // If one touch counted for both steps, the lesson would be over and the answer empty
        // instead of 1:1.
        Begin({{.recordIndex = 1,
                .showType = Show::Focus,
                .targetUITag = "Here",
                .collider = true,
                .conditionType = one.waitsFor},
               {.recordIndex = 2, .showType = Show::NoFocus, .conditionType = one.waitsFor}});
        EXPECT_EQ(Touch(one.right), one.told);
        EXPECT_EQ(Now(), one.now);
        TutorialManager2::resetTeach();
        // Takes back the record of step 1, or the next case would find its lesson already done.
        TutorialManager2::SetRecord(1, false, false);
    }

    Begin({{.recordIndex = 1, .showType = Show::Focus, .targetUITag = "Here", .collider = true}});
    Object* window = Place(200);  // comes over it
    Run(2);
    EXPECT_FALSE(IsSeen("centerMaskZone"));
    EXPECT_FALSE(IsSeen("centerTopZone")) << "the rest isn't dark meanwhile";
    window->SetActive(false);
    Run(3);
    EXPECT_TRUE(IsSeen("centerMaskZone"));
}

/// Such as how much money there is, over the village that takes touches.
TEST_F(Lessons, PointAtWhatTakesNoTouches) {
    Place(200);
    Object* sign = Marked<TeachMark>(200, "Money");
    sign->Get<Plate>()->touchable = false;
    Begin({{.recordIndex = 1, .showType = Show::Focus, .targetUITag = "Money", .conditionType = Click}});
    EXPECT_TRUE(IsSeen("centerMaskZone"));
    // Lies over the sign because it is placed later, while the one placed before the sign lies
    // under it. Only what is on top may take the hole away.
    Place(200);
    Run(2);
    EXPECT_FALSE(IsSeen("centerMaskZone"));
}

TEST_F(Lessons, LockPanelsButNoWindowsOverThem) {
    Begin({{.recordIndex = 1, .showType = Show::UILockMapInfoEnable, .conditionType = Produce},
           {.recordIndex = 2, .showType = Show::UILockEnable, .conditionType = Produce}});
    // Asks for the topmost object at the middle of the map panel. The point is the same whichever
    // mask is shown, so the answers can be compared.
    const auto touched = [] {
        const UIRect& panel = *In<UITeach>().FindDeep("MapInfoMask")->Rect();
        return Interface::ObjectsAt(panel.ScreenRect().Center()).front();
    };
    EXPECT_EQ(touched()->Name(), "MapInfoMask");
    UIManager::OpenUI("UIQuest");
    Run(5);
    EXPECT_EQ(touched()->GetAbove<UIBase>(), UIManager::GetUI(UIManager::HashOf("UIQuest")));
    // Leads on to the second step, whose mask covers the whole screen and so lies over the window
    // as well.
    Report(Produce);
    EXPECT_EQ(touched()->Name(), "UIMask");
    UIManager::CloseUI(UIManager::HashOf("UIQuest"));
}

TEST_F(Lessons, OpenWhatTheyTeach) {
    constexpr std::int32_t later = 1900108, tip = 1800010;
    SetTable<TutorialUnlockList>("Pkey,RecordIndex,Tips\n101,5,1800010\n102,-1,\n103,-2,\n201,5,\n");
    // Both rows wait for record 5 and differ in LockShow: with 1 the button is hidden while
    // locked, with 0 it is seen but can't be touched. There is no row for 103, and that button is
    // hidden too.
    SetTable<TutorialUnlockUi>(
        "Pkey,PosType,Icon,FriendShow,RecordIndex,LockShow\n101,0,,0,5,1\n102,0,,0,5,0\n");
    using enum TutorialSystemLockType;
    const auto isOpen = &TutorialManager2::checkSystemPassTeachLock;
    EXPECT_TRUE(isOpen(none) && isOpen(Farming) && isOpen(TutorialSystemLockType::Build));
    EXPECT_FALSE(isOpen(Shop) || isOpen(Mall));
    // The shop refuses with the tip named in the table above, the guild with a text that the table
    // doesn't give.
    for (const auto& [window, text] : {std::pair("UIShopNew", tip), std::pair("UIGuild", later)}) {
        UIManager::OpenUI(window);
        Run(2);
        EXPECT_THAT(Seen<UIPromptMessage>(), Contains(StringReader::GetString(text)));
        Run(30);
    }

    const auto lock = [&](float x, int type) {
        Object* button = Place(x);
        button->Add(ComponentKindOf<TeachUILock>(), [type](Component& added) {
            static_cast<TeachUILock&>(added).UIType = static_cast<TutorialUILockType>(type);
        });
        return button;
    };
    Object* hidden = lock(100, 114000101);
    Object* seen = lock(200, 114000102);
    // Has the same type as the button before it. Its end must not take that one out, which still
    // has to be unlocked below.
    Object* twin = lock(300, 114000102);
    Object* rowless = lock(400, 114000103);
    twin->Destroy();
    Run(1);
    EXPECT_FALSE(hidden->IsShown() || rowless->IsShown());
    EXPECT_TRUE(seen->IsShown() && !seen->Get<Plate>()->touchable);

    Begin({{.recordIndex = 5, .conditionType = PlayerMove}});
    Report(PlayerMove);
    EXPECT_TRUE(isOpen(Shop));
    EXPECT_TRUE(hidden->IsShown() && seen->Get<Plate>()->touchable);
    constexpr std::int32_t querySelf = 15602;
    // An answer without any records replaces what was kept here, so record 5 is lost and the
    // button is locked again.
    Tell(querySelf, Protocol::PktVariableHeader{1, 0});
    EXPECT_FALSE(hidden->IsShown()) << "the server knows better";
}

TEST_F(Lessons, KeepTheirRecordWhateverTheServerSays) {
    const auto get = &TutorialManager2::GetRecord;
    constexpr std::int32_t querySelf = 15602, change = 15604;
    TutorialManager2::FinishUITeach(7);
    // The three values are the result, the record and the switch, as the logged line shows. With a
    // result other than 0 the record made here is kept.
    Tell(change, std::uint8_t{3}, std::uint16_t{7}, std::uint8_t{1});
    EXPECT_TRUE(get(7)) << "a refused step doesn't come back";
    EXPECT_THAT(log, Contains(HasSubstr("teach Save Error 3 idx:7 switch:1")));
    Tell(change, std::uint8_t{0}, std::uint16_t{8}, std::uint8_t{2});
    EXPECT_TRUE(get(8));

    Tell(querySelf, Protocol::PktVariableHeader{1, 0});
    EXPECT_FALSE(get(7));
    TutorialManager2::FinishUITeach(639);
    // The records end at 639, which is 10 * 64 - 1; 640 is past the end and is dropped.
    TutorialManager2::FinishUITeach(640);
    EXPECT_TRUE(get(639));
    EXPECT_FALSE(get(640));
    // Two words of 64 bits follow the header. The top bit of the first is record 63 and the lowest
    // bit of the second is 64 + 0 = 64. Record 639 isn't among them and is forgotten.
    Tell(querySelf, Protocol::PktVariableHeader{1, 2}, std::uint64_t{1} << 63, std::uint64_t{1});
    EXPECT_TRUE(get(63) && get(64));
    EXPECT_FALSE(get(639));
}

TEST_F(Lessons, ShowPagesThatCountDown) {
    Assets::Pretend("Tutorial/Page.json",
                    R"({ "interface": true, "at": [50, 0], "box": [80, 80], "text": "Look!" })");
    Begin({{.recordIndex = 1,
            .showType = Show::ShowGuide,
            .GuideAddress = "Tutorial/Page",
            .GuideDelay = 2.5,
            .conditionType = UIClose,
            .ConditionParam03 = "UIImageTutorial"}});
    Report(UIClose);  // another window's, while this one is on its way
    EXPECT_EQ(Now(), "1:0");
    const auto button = [] { return In<UIImageTutorial>().FindDeep("CDBtn")->Get<Button>(); };
    const auto pages = [] { return In<UIImageTutorial>().FindDeep("parentObj")->ChildCount(); };
    std::vector<std::string> told;
    for (int frame = 0; frame < 80; ++frame) {
        Run(1);
        if (!UIManager::IsShow<UIImageTutorial>() || !In<UIImageTutorial>().FindDeep("CDText")->IsShown())
            continue;
        // Keeps a text only when it differs from the one before, so 80 frames shrink to the steps
        // of the countdown.
        if (told.empty() || told.back() != Says<UIImageTutorial>("CDText"))
            told.push_back(Says<UIImageTutorial>("CDText"));
        // Clicks all through the countdown, none of which may close the page before the fourth
        // text is there.
        if (told.size() < 4) button()->click();  // the back key does so at any time
    }
    const auto left = [](int seconds) { return StringReader::GetString(1800000, seconds); };
    // The time left is rounded up: 2.5 shows as 3, then come 2 and 1, and the closing text takes
    // the place of a 0.
    EXPECT_THAT(told, testing::ElementsAre(left(3), left(2), left(1), StringReader::GetString(1800010)));
    // The page asks for x = 50 in its own file but is put in the middle of its parent.
    EXPECT_EQ(In<UIImageTutorial>().FindDeep("parentObj")->Child(0)->Rect()->AnchoredPosition(),
              Vector2(0, 0));
    button()->click();
    Run(2);
    EXPECT_EQ(Now(), "");

    // Only the newest page counts, and none that comes too late.
    UIManager::OpenUI<UIImageTutorial>("Tutorial/Page", 0);
    UIManager::GetUI<UIImageTutorial>()->Open("Tutorial/Page", 0);
    Run(5);
    EXPECT_EQ(pages(), 1);
    UIManager::GetUI<UIImageTutorial>()->Open("Tutorial/Page", 0);
    UIManager::CloseUI<UIImageTutorial>();
    Run(5);
    EXPECT_EQ(pages(), 0);

    UIManager::OpenUI<UIImageTutorial>("Tutorial/Missing", 9);
    Run(5);
    // Although the delay is 9, the button works after a few frames, as a page that can't be loaded
    // would otherwise keep the player waiting before nothing.
    EXPECT_TRUE(button()->object->IsShown() && button()->object->Get<Graphic>()->touchable);
}

}  // namespace
