// What the player is taught, from the first step to the server's record, and what stays locked until then.

#include "data/LoadFileManager.h"
#include "data/StringReader.h"
#include "data/TableTool.h"
#include "data/rows/BuildingsRows.h"
#include "engine/assets/Assets.h"
#include "engine/input/Handlers.h"
#include "engine/input/Input.h"
#include "engine/motion/CutScene.h"
#include "engine/system/Json.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Interface.h"
#include "engine/ui/UIRect.h"
#include "player/OfflineWindows.h"
#include "player/PlayerData.h"
#include "player/levelup/LevelUps.h"
#include "player/levelup/UILevelUP.h"
#include "protocol/PktVariableHeader.h"
#include "tutorial/Teaching.h"
#include "tutorial/TutorialTable.h"
#include "tutorial/UIImageTutorial.h"
#include "tutorial/UITeach.h"
#include "tutorial/marks/TeachFirstShow.h"
#include "tutorial/marks/TeachMark.h"
#include "tutorial/marks/TeachUILock.h"
#include "ui/dialog/UIPromptMessage.h"
#include "ui/widgets/TeachMarkItemInterface.h"
#include "world/VillageTest.h"
#include "world/World.h"
#include "world/control/UIBasicControl.h"
#include "world/domain/Building.h"
#include "world/entities/players/PlayerEntity.h"

namespace {

using enum TeachConditionType;
using testing::Contains;
using testing::HasSubstr;
using Show = TeachShowType;

/// The lessons of a test in place of the game's own.
struct OwnLessons {
    OwnLessons() { std::swap(table->TotoraialList, others); }
    ~OwnLessons() {
        TutorialManager2::resetTeach();
        std::swap(table->TotoraialList, others);
    }
    void Add(int id, std::vector<TutorialStep> steps, std::vector<TutorialCheck> after = {}) const {
        table->TotoraialList.push_back({id, {}, std::move(after), std::move(steps)});
    }
    /// Lesson and step; nothing while nothing is taught.
    static std::string Now() {
        const Teaching& now = *Teaching::Instance();
        return now.selectNode() ? fmt::format("{}:{}", now.selectNode()->Tid, now.nowTStep()) : "";
    }

    TutorialTable* const table = Teaching::Instance()->object->GetBelow<TutorialTable>(true);
    std::vector<TutorialNode> others;
};

struct Plate : Graphic {
    void Paint(Painter&) override {}
};
/// How things were touched.
std::string told;

struct Pressed : Component, TakesPointerDown, TakesPointerUp, TakesClick {
    void PointerDown(PointerEvent&) override { told += "down "; }
    void PointerUp(PointerEvent& event) override { told += event.dragging ? "letgo " : "up "; }
    void Click(PointerEvent&) override { told += "click "; }
};
struct Dragged : Component, TakesBeginDrag, TakesDrag, TakesEndDrag {
    void BeginDrag(PointerEvent&) override { told += "begin "; }
    void Drag(PointerEvent&) override {}
    void EndDrag(PointerEvent&) override { told += "end "; }
};
struct Keyed : Component, TeachMarkItemInterface {
    std::int32_t GetPKey() const override { return key; }
    std::int32_t key = 0;
};

/// A player who has learned nothing yet.
class Lessons : public OfflineWindows {
protected:
    Lessons() {
        LoadFileManager::set_IsDownloadFinish(true);
        Do("newplayer");
        account += 2;
        Return();
        while (!Teaching::Instance()->LoadData())
            Run(1);
        own.emplace();
        log.clear();
    }
    ~Lessons() override {
        for (Object* plate : plates)
            if (plate) plate->Destroy();
        Assets::StopPretending();
        own.reset();
    }

    /// The same player starts the game again.
    void Return() {
        Enter(account);
        Run(3);
    }
    void Begin(std::vector<TutorialStep> steps) {
        own->Add(1, std::move(steps));
        TutorialManager2::firstLoadRecord();
        Run(2);
    }
    static std::string Now() { return OwnLessons::Now(); }
    static void Report(TeachConditionType what) {
        TutorialManager2::CheckStepFinish(what);
        Run(2);
    }
    static bool IsSeen(std::string_view node) { return In<UITeach>().FindDeep(node)->IsShown(); }

    Object* Place(float x) {
        Object* plate = Object::Create("plate", Interface::Root());
        auto* rect = plate->GetOrAdd<UIRect>();
        rect->SetAnchors({0, 0}, {0, 0});
        rect->SetAnchoredPosition({x, 400});
        rect->SetSize({80, 80});
        plate->Add<Plate>();
        plate->Add<Pressed>();
        plates.emplace_back(plate);
        return plate;
    }
    template <class Mark>
    Object* Marked(float x, std::string tag, TutorialMarkType kind = TutorialMarkType::Normal, int key = 0) {
        Object* plate = Place(x);
        plate->Add<Keyed>()->key = key;
        plate->Add(ComponentKindOf<Mark>(), [&](Component& mark) {
            static_cast<TeachMark&>(mark).teachTag = tag;
            static_cast<TeachMark&>(mark).itemType = kind;
        });
        return plate;
    }
    static void Point(Vector2 place, bool pressed) {
        Input::PlayPointer(0, place, pressed);
        Run(1);
    }
    /// What a finger that goes from the first plate to the right does.
    std::string Touch(float right) {
        const Vector2 place = plates.front()->Rect()->ScreenRect().Center();
        for (const float way : {0.0f, right / 2, right})
            Point(place + Vector2(way, 0), true);
        Point(place + Vector2(right, 0), false);
        return std::exchange(told, "");
    }

    std::optional<OwnLessons> own;
    std::vector<Ref<Object>> plates;
};

TEST_F(Lessons, LeadFromStepToStepAndAreKept) {
    constexpr std::int32_t words = 1800010, more = 1800021;
    own->Add(2, {{.recordIndex = 4, .conditionType = ViewChange}}, {{1}});
    Begin({{.recordIndex = 1, .showType = Show::Hint, .HintTextID = words, .HintIdx = 1, .DelayS = 1},
           {.recordIndex = 2,
            .showType = Show::NoHint,
            .conditionType = PlayerMove,
            .IntroducerMode = IntroduceType::Open,
            .IntroduceTalkPkey = more},
           {.recordIndex = 3,
            .conditionType = UIOpen,
            .ConditionParam03 = "UIEditInput",
            .IntroducerMode = IntroduceType::Keep}});
    EXPECT_EQ(Now(), "1:0") << "the other one waits for it";
    EXPECT_THAT(Seen<UITeach>(), Contains(StringReader::GetString(words)));
    EXPECT_TRUE(IsSeen("SkipBtn"));
    Run(10);
    EXPECT_EQ(Now(), "1:1");
    EXPECT_EQ(Says<UITeach>("HelpText"), StringReader::GetString(more));
    EXPECT_FALSE(IsSeen("GuideHint"));
    Report(ViewChange);
    EXPECT_EQ(Now(), "1:1") << "it waits for something else";
    Report(PlayerMove);
    EXPECT_EQ(Now(), "1:2");
    EXPECT_TRUE(IsSeen("Helper"));

    TutorialManager2::resetTeach();
    EXPECT_EQ(Now(), "");
    EXPECT_FALSE(IsSeen("Helper"));
    Return();
    EXPECT_TRUE(TutorialManager2::GetRecord(2));
    EXPECT_FALSE(TutorialManager2::GetRecord(3));
    UIManager::OpenUI("UIEditInput");
    TutorialManager2::firstLoadRecord();
    Run(12);
    Report(PlayerMove);
    EXPECT_EQ(Now(), "2:0") << "a window that is open already counts";
    UIManager::CloseUI(UIManager::HashOf("UIEditInput"));
    Report(ViewChange);
    EXPECT_EQ(Now(), "");
    EXPECT_FALSE(IsSeen("SkipBtn"));

    Return();
    TutorialManager2::firstLoadRecord();
    EXPECT_EQ(Now(), "") << "nobody is taught twice";
    TutorialManager2::PlayTargetTeach(2);
    EXPECT_EQ(Now(), "2:0") << "unless it is asked for";
}

/// One that ran on would end a step that nobody has seen.
TEST_F(Lessons, TimeOfAStepEndsWithIt) {
    Object* target = Marked<TeachMark>(200, "Here");
    own->Add(
        2,
        {{.recordIndex = 2, .showType = Show::Focus, .targetUITag = "Here", .showFinger = true, .DelayS = 1},
         {.recordIndex = 3, .DelayS = 1}});
    Begin({{.recordIndex = 1, .DelayS = 1}});
    ASSERT_EQ(Now(), "2:0") << "the first in the list";
    for (int step = 0; step < 7; ++step) {  // it follows its target
        target->Rect()->SetAnchoredPosition({200.0f + step * 20, 400});
        Run(1);
    }
    EXPECT_TRUE(IsSeen("finger"));
    TutorialManager2::SkipTid();
    Run(4);
    EXPECT_EQ(Now(), "1:0");
    Run(4);
    EXPECT_EQ(Now(), "1:0") << "its own second isn't over";
    Run(4);
    EXPECT_EQ(Now(), "");
}

TEST_F(Lessons, GoOnWithoutWhatIsMissing) {
    Begin(
        {{.recordIndex = 1, .showType = Show::OpenUIInTeach, .TargetUI = "UINowhere", .conditionType = Click},
         {.recordIndex = 2, .conditionType = UIClose, .ConditionParam03 = "UINever"},
         {.recordIndex = 3,
          .showType = Show::PlayerTimeline,
          .TimelineName = "NoScene",
          .conditionType = TimelineFinish},
         {.recordIndex = 4,
          .showType = Show::PlayerVideoLoading,
          .VideoAddress = "Video/Nothing",
          .conditionType = playerVideoLoadingFinish},
         {.recordIndex = 5, .showType = Show::PlayerVideoPlay, .conditionType = PlayerVideoFinish},
         {.recordIndex = 6, .showType = Show::Focus, .targetUITag = "NoMark", .conditionType = Click}});
    Run(20);
    EXPECT_EQ(Now(), "1:5");
    EXPECT_TRUE(IsSeen("SkipBtn"));
    EXPECT_FALSE(IsSeen("VideoObj"));
    Run(250);
    EXPECT_EQ(Now(), "");
    for (const char* name : {"UINowhere", "UINever", "NoScene", "Video/Nothing", "NoMark"})
        EXPECT_THAT(log, Contains(HasSubstr(fmt::format("a lesson needs '{}'", name))));
}

/// The player was there before the lesson, and the window covers the way to it.
TEST_F(Lessons, DontWaitForAWindowThatIsOpen) {
    Marked<TeachMark>(200, "Here")->SetActive(false);
    UIManager::OpenUI("UIEditInput");
    Run(5);
    Begin({{.recordIndex = 1,
            .showType = Show::Focus,
            .targetUITag = "Here",
            .conditionType = UIOpen,
            .ConditionParam03 = "UIEditInput"},
           {.recordIndex = 2, .conditionType = PlayerMove}});
    EXPECT_EQ(Now(), "1:1");
    UIManager::CloseUI(UIManager::HashOf("UIEditInput"));
}

/// Who goes back a step would skip the lesson by a tap at the card that it has shown them.
TEST_F(Lessons, KeepTheWayOutBesideWhatTheyPointedAt) {
    Object* card = Marked<TeachMark>(90, "Card");
    card->Rect()->SetAnchoredPosition({90, 40});
    const auto isCardFree = [&] {
        const Rect skip = In<UITeach>().FindDeep("SkipBtn")->Rect()->ScreenRect();
        const Rect place = card->Rect()->ScreenRect();
        return skip.y >= place.y + place.height;
    };
    Begin({{.recordIndex = 1, .showType = Show::Focus, .targetUITag = "Card", .conditionType = Click},
           {.recordIndex = 2, .showType = Show::NoFocus, .conditionType = Produce}});
    EXPECT_TRUE(isCardFree());
    Report(Click);
    EXPECT_EQ(Now(), "1:1");
    EXPECT_TRUE(isCardFree());
    Report(Produce);
    EXPECT_FALSE(isCardFree()) << "the next lesson has it in its corner";
}

TEST_F(Lessons, CanBeLeftButWhileAFilmPlays) {
    Object* film = Object::Create("Sunrise");
    film->Add<CutScene>()->script = CutSceneScript::Read(Json::parse(R"({ "length": 0.6, "actions": [] })"));
    Assets::Pretend("Video/Long.video", R"({ "size": [8, 8], "length": 60 })");
    Begin({{.recordIndex = 1,
            .showType = Show::PlayerTimeline,
            .TimelineName = "Sunrise",
            .conditionType = TimelineFinish},
           {.recordIndex = 2,
            .showType = Show::PlayerVideoLoading,
            .VideoAddress = "Video/Long",
            .conditionType = playerVideoLoadingFinish},
           {.recordIndex = 3, .showType = Show::PlayerVideoPlay, .conditionType = PlayerVideoFinish}});
    EXPECT_EQ(Now(), "1:0");
    EXPECT_FALSE(IsSeen("SkipBtn"));
    Run(12);
    EXPECT_EQ(Now(), "1:2");
    EXPECT_TRUE(IsSeen("VideoObj"));
    EXPECT_FALSE(IsSeen("SkipBtn"));
    TutorialManager2::resetTeach();  // the connection is lost
    EXPECT_FALSE(IsSeen("VideoObj"));
    EXPECT_FALSE(TutorialManager2::GetRecord(3));
    film->Destroy();
}

TEST_F(Lessons, CloseWhatTheyHaveOpenedWhenTheyAreSkipped) {
    Begin({{.recordIndex = 1, .showType = Show::OpenUIInTeach, .TargetUI = "UIQuest"},
           {.recordIndex = 2, .showType = Show::OpenLoading, .conditionType = Produce},
           {.recordIndex = 3, .showType = Show::CloseLoading},
           {.recordIndex = 4, .showType = Show::CloseAllUIInTeach}});
    Run(3);
    ASSERT_EQ(Now(), "1:1");
    const auto isShown = [](const char* window) { return UIManager::IsShow(UIManager::HashOf(window)); };
    EXPECT_TRUE(isShown("UIQuest") && isShown("UILoading"));
    const Vector2 skip = In<UITeach>().FindDeep("SkipBtn")->Rect()->ScreenRect().Center();
    for (const bool isDown : {true, false})
        Point(skip, isDown);
    EXPECT_EQ(Now(), "") << "nothing lies over the way out";
    EXPECT_FALSE(isShown("UIQuest") || isShown("UILoading"));

    TutorialManager2::PlayTargetTeach(1);
    Run(3);
    TutorialManager2::skipteach({});
    EXPECT_EQ(Now(), "1:1") << "not before the very first step is done";
    TutorialManager2::FinishUITeach(0);
    EXPECT_TRUE(isShown("UIQuest") && isShown("UILoading"));
    TutorialManager2::skipteach({});
    EXPECT_EQ(Now(), "");
    EXPECT_FALSE(isShown("UIQuest") || isShown("UILoading"));
    EXPECT_TRUE(TutorialManager2::GetRecord(639));
}

/// Nobody has closed these windows, and nobody would see the next lesson.
TEST_F(Lessons, TakeNoNoticeOfWindowsThatAreThrownAway) {
    Assets::Pretend("Tutorial/Page.json", R"({ "interface": true, "box": [80, 80] })");
    Begin({{.recordIndex = 1,
            .showType = Show::ShowGuide,
            .GuideAddress = "Tutorial/Page",
            .conditionType = UIClose,
            .ConditionParam03 = "UIImageTutorial"}});
    Run(5);
    ASSERT_TRUE(UIManager::IsShow<UIImageTutorial>());
    UIManager::instance()->UnloadOther();
    EXPECT_EQ(Now(), "1:0");

    TutorialManager2::resetTeach();
    const auto readQuests = [] {
        UIManager::OpenUI("UIQuest");
        Run(5);
        TutorialManager2::IsFinishQuest = true;
    };
    readQuests();
    UIManager::instance()->UnloadOther();
    EXPECT_EQ(Now(), "");
    readQuests();
    UIManager::CloseUI(UIManager::HashOf("UIQuest"));
    EXPECT_EQ(Now(), "1:0");
}

/// Nobody is left behind a mask, in the dark or without their tools: once a lesson is over, nothing skips it.
TEST_F(Lessons, OfTheGameGiveBackWhatTheyTake) {
    using enum TeachShowType;
    constexpr std::pair<Show, Show> pairs[] = {
        {Focus, NoFocus},
        {FreeAndDetect, NoFocus},
        {Show::Hint, NoHint},
        {OpenUIInTeach, CloseAllUIInTeach},
        {OpenLoading, CloseLoading},
        {ControlDisable, ControlEnable},
        {ToolControlDisable, ToolControlEnable},
        {UILockEnable, UILockDisable},
        {UILockMainInfoEnable, UILockMainInfoDisable},
        {UILockMapInfoEnable, UILockMapInfoDisable},
        {UILockMainQuestEnable, UILockMainQuestDisable},
        {UILockSystemInfoEnable, UILockSystemInfoDisable},
        {UILockChatEnterEnable, UILockChatEnterDisable},
        {UIBuildLockScroll, UIBuildUnLockScroll},
        {UIProductLockScroll, UIProductUnLockScroll},
    };
    ASSERT_FALSE(own->others.empty());
    for (const TutorialNode& lesson : own->others) {
        SCOPED_TRACE(lesson.Tid);
        const auto& steps = lesson.StepList;
        EXPECT_EQ(steps.back().IntroducerMode, IntroduceType::Close);
        for (const auto& [takes, gives] : pairs) {
            const auto last = std::find_if(steps.rbegin(), steps.rend(), [&](const TutorialStep& step) {
                return step.showType == takes || step.showType == gives;
            });
            EXPECT_TRUE(last == steps.rend() || last->showType == gives) << "step " << last->recordIndex;
        }
    }
}

/// What waits for a record that no lesson makes never comes.
TEST_F(Lessons, OfTheGameOpenTheBigMapAndAskForARating) {
    constexpr std::int32_t bigMap = 120, rating = 159;
    for (const std::int32_t variable : {bigMap, rating}) {
        const std::int32_t record = GameDataManager::GetVariableInteger(variable, -1);
        const bool isMade = std::ranges::any_of(own->others, [=](const TutorialNode& lesson) {
            return std::ranges::count(lesson.StepList, record, &TutorialStep::recordIndex) > 0;
        });
        EXPECT_TRUE(isMade) << variable;
    }
}

TEST_F(Lessons, BeginWhenSomethingIsShownForTheFirstTime) {
    own->Add(3, {{.recordIndex = 3, .conditionType = PlayerMove}});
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
    spare->SetActive(false);
    eight->SetActive(false);
    eight->SetActive(true);  // is there once all the same
    EXPECT_EQ(find("Card", 7), seven);
    EXPECT_EQ(find("Card", 8), eight);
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
        const char *told, *now;
        bool inList = false;  // which takes drags
    };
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
        Begin({{.recordIndex = 1,
                .showType = Show::Focus,
                .targetUITag = "Here",
                .collider = true,
                .conditionType = one.waitsFor},
               {.recordIndex = 2, .showType = Show::NoFocus, .conditionType = one.waitsFor}});
        EXPECT_EQ(Touch(one.right), one.told);
        EXPECT_EQ(Now(), one.now);
        TutorialManager2::resetTeach();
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
    Place(200);
    Run(2);
    EXPECT_FALSE(IsSeen("centerMaskZone"));
}

TEST_F(Lessons, LockPanelsButNoWindowsOverThem) {
    Begin({{.recordIndex = 1, .showType = Show::UILockMapInfoEnable, .conditionType = Produce},
           {.recordIndex = 2, .showType = Show::UILockEnable, .conditionType = Produce}});
    const auto touched = [] {
        const UIRect& panel = *In<UITeach>().FindDeep("MapInfoMask")->Rect();
        return Interface::ObjectsAt(panel.ScreenRect().Center()).front();
    };
    EXPECT_EQ(touched()->Name(), "MapInfoMask");
    UIManager::OpenUI("UIQuest");
    Run(5);
    EXPECT_EQ(touched()->GetAbove<UIBase>(), UIManager::GetUI(UIManager::HashOf("UIQuest")));
    Report(Produce);
    EXPECT_EQ(touched()->Name(), "UIMask");
    UIManager::CloseUI(UIManager::HashOf("UIQuest"));
}

TEST_F(Lessons, OpenWhatTheyTeach) {
    constexpr std::int32_t later = 1900108, tip = 1800010;
    SetTable<TutorialUnlockList>("Pkey,RecordIndex,Tips\n101,5,1800010\n102,-1,\n103,-2,\n201,5,\n");
    SetTable<TutorialUnlockUi>(
        "Pkey,PosType,Icon,FriendShow,RecordIndex,LockShow\n101,0,,0,5,1\n102,0,,0,5,0\n");
    using enum TutorialSystemLockType;
    const auto isOpen = &TutorialManager2::checkSystemPassTeachLock;
    EXPECT_TRUE(isOpen(none) && isOpen(Farming) && isOpen(TutorialSystemLockType::Build));
    EXPECT_FALSE(isOpen(Shop) || isOpen(Mall));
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
    Tell(querySelf, Protocol::PktVariableHeader{1, 0});
    EXPECT_FALSE(hidden->IsShown()) << "the server knows better";
}

TEST_F(Lessons, KeepTheirRecordWhateverTheServerSays) {
    const auto get = &TutorialManager2::GetRecord;
    constexpr std::int32_t querySelf = 15602, change = 15604;
    TutorialManager2::FinishUITeach(7);
    Tell(change, std::uint8_t{3}, std::uint16_t{7}, std::uint8_t{1});
    EXPECT_TRUE(get(7)) << "a refused step doesn't come back";
    EXPECT_THAT(log, Contains(HasSubstr("teach Save Error 3 idx:7 switch:1")));
    Tell(change, std::uint8_t{0}, std::uint16_t{8}, std::uint8_t{2});
    EXPECT_TRUE(get(8));

    Tell(querySelf, Protocol::PktVariableHeader{1, 0});
    EXPECT_FALSE(get(7));
    TutorialManager2::FinishUITeach(639);
    TutorialManager2::FinishUITeach(640);
    EXPECT_TRUE(get(639));
    EXPECT_FALSE(get(640));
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
        if (told.empty() || told.back() != Says<UIImageTutorial>("CDText"))
            told.push_back(Says<UIImageTutorial>("CDText"));
    }
    const auto left = [](int seconds) { return StringReader::GetString(1800000, seconds); };
    EXPECT_THAT(told, testing::ElementsAre(left(3), left(2), left(1), StringReader::GetString(1800010)));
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
    EXPECT_TRUE(button()->object->IsShown() && button()->object->Get<Graphic>()->touchable);
}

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

/// Whoever is at work sets off afterwards.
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
    EXPECT_TRUE(Until([] { return OwnLessons::Now().empty(); }));
    EXPECT_LE(glm::distance(self.position(), there), 2);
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
    UIManager::GetUI<UILevelUP>()->object->GetBelow<Button>()->click();
    EXPECT_TRUE(Until([] { return OwnLessons::Now() == "1:0"; }));
}

}  // namespace
