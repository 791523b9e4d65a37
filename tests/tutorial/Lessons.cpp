// What the player is taught, from the first step to the server's record.

#include "data/StringReader.h"
#include "engine/motion/CutScene.h"
#include "engine/system/Json.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/layout/UICanvas.h"
#include "player/PlayerData.h"
#include "player/progress/PlayerQuests.h"
#include "tutorial/LessonsTest.h"
#include "tutorial/UIImageTutorial.h"

namespace {

using namespace lessons;
using enum TeachConditionType;
using testing::Contains;
using testing::HasSubstr;
using Show = TeachShowType;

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

TEST_F(Lessons, PointAtNoButtonThatWouldRefuse) {
    auto* button = Marked<TeachMark>(200, "Here")->Add<Button>();
    Begin({{.recordIndex = 1, .showType = Show::Focus, .targetUITag = "Here", .showFinger = true}});
    for (const bool usable : {true, false, true}) {
        button->SetUsable(usable);
        Run(2);
        EXPECT_EQ(IsSeen("finger"), usable);
    }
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

/// Whoever goes back a step would skip the lesson by a tap at the card that it has shown them.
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

/// What the player opens meanwhile lies over their words and the way out, or hides them together with the
/// village's panels, also while the lesson follows what it points at.
TEST_F(Lessons, SpeakInTheVillage) {
    Object* target = Marked<TeachMark>(200, "Here");
    target->Add<UICanvas>()->SetOrder(300);  // can be seen all the time
    Begin({{.recordIndex = 1, .DelayS = 2, .IntroducerMode = IntroduceType::Open},
           {.recordIndex = 2,
            .showType = Show::FreeAndDetect,
            .targetUITag = "Here",
            .conditionType = Produce,
            .IntroducerMode = IntroduceType::Open}});
    const auto order = [](const Object* node) { return node->GetAbove<UICanvas>()->Order(); };
    const Object* words = In<UITeach>().FindDeep("Helper");
    const int inFront = order(words);
    UIManager::OpenUI("UIQuest");
    for (const float place : {200.0f, 300.0f}) {
        target->Rect()->SetAnchoredPosition({place, 400});
        Run(40);
        EXPECT_EQ(Now(), "1:1");
        EXPECT_TRUE(IsSeen("Helper") && IsSeen("SkipBtn"));
        EXPECT_LT(order(words), order(UIManager::GetUI(UIManager::HashOf("UIQuest"))->object));
    }
    UIManager::CloseUI(UIManager::HashOf("UIQuest"));
    Run(2);
    EXPECT_EQ(order(words), inFront);

    UIManager::OpenUI("UIDailyResources");
    UIManager::OpenUI("UIFullView");
    Run(10);
    EXPECT_FALSE(IsSeen("Helper") || IsSeen("SkipBtn"));
    UIManager::CloseUI(UIManager::HashOf("UIFullView"));
    Run(2);
    EXPECT_TRUE(IsSeen("Helper") && IsSeen("SkipBtn"));
}

/// The window that it waits for, they need no more.
TEST_F(Lessons, EndWithTheQuestThatTheyAreFor) {
    constexpr std::int32_t quest = 57000001;
    Begin({{.recordIndex = 1,
            .conditionType = UIOpen,
            .ConditionParam01 = quest,
            .ConditionParam03 = "UIQuest"},
           {.recordIndex = 2, .conditionType = Produce}});
    EXPECT_EQ(Now(), "1:0");
    PlayerData::Of<PlayerQuests>().m_allQuestFlags = FlagSet({1 << 1}, 64);
    Run(2);
    EXPECT_EQ(Now(), "1:1");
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

/// Whoever comes back when the first fields are dug is led to the reward. Whoever learned that when the
/// lesson was shorter hears no more of it.
TEST_F(Lessons, OfTheGameDontLeadBackToWorkThatIsDone) {
    constexpr std::int32_t firstFields = 30, digFields = 57000004, firstRecord = 30, lastRecord = 33;
    own->table->TotoraialList = {*std::ranges::find(own->others, firstFields, &TutorialNode::Tid)};
    auto& quests = PlayerData::Of<PlayerQuests>();
    quests.m_allQuestFlags = FlagSet({0b1110}, 64);  // all before it are done
    quests.UpdateQuest(Protocol::eQuestUpdate::Add, {digFields, 4, 4});
    TutorialManager2::firstLoadRecord();
    Run(60);
    EXPECT_EQ(Now(), "30:3");

    for (std::int32_t record = firstRecord; record <= lastRecord; ++record)
        TutorialManager2::SetRecord(record, true, false);
    EXPECT_TRUE(TutorialManager2::CheckTutorialFinishByTid(firstFields));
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

}  // namespace
