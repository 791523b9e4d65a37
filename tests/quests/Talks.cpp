// From the list beside the village to the villager, through the talk, and back.

#include "avatar/UIAvatarSet.h"
#include "build/window/UIBuild.h"
#include "buying/adverts/PlayerAds.h"
#include "data/resources/ResData.h"
#include "data/rows/CreaturesRows.h"
#include "data/rows/QuestsRows.h"
#include "engine/assets/Template.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Text.h"
#include "events/BuildingEvents.h"
#include "events/FlyToRequests.h"
#include "events/PartnerEvents.h"
#include "events/QuestEvents.h"
#include "events/WorldEvents.h"
#include "partners/UIPartnerNew.h"
#include "player/progress/PlayerQuests.h"
#include "player/reward/UIQuantityReward.h"
#include "quests/QuestRequests.h"
#include "quests/guide/PlayerGuideManager.h"
#include "quests/hud/UIMainQuestAndOrderDetail.h"
#include "quests/talk/UIInteract.h"
#include "render/VFXAnimator.h"
#include "render/VFXObject.h"
#include "shop/UIShopNew.h"
#include "shop/exchange/UIExchange.h"
#include "shop/window/UIShopPanel_Tab.h"
#include "ui/dialog/UIHint.h"
#include "ui/window/UIBackEvent.h"
#include "world/VillageTest.h"
#include "world/control/UIBasicControlCamera.h"
#include "world/creatures/NpcEntity.h"
#include "world/entities/Inhabitants.h"
#include "world/entities/players/PlayerEntity.h"
#include "world/labels/UICharShowInfo.h"

namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;

// These keys are compared with biologyListKey and index the marks map. In the talks the first
// speaks as Miller Anna, the second as Gardener Theo and the third as Little Nia.
constexpr std::int32_t anna = 25001001, theo = 25001002, nia = 25001003;

// The fixture enters the village with the quest list and its progress already answered. A test
// then starts a talk by pressing an entry of the quest panel, by raising a guide request or by
// calling PlayTalk on a villager, and reads what the windows say.
class Talks : public VillageTest {
protected:
    void SetUp() override {
        // Listening starts before anything is requested, so that no mark raised by the first
        // answers is missed. A later mark for the same villager replaces the earlier one.
        ZOREvent::Register<RequestUIMapDisplayIcon>(
            this, [this](const RequestUIMapDisplayIcon& mark) { marks[mark.BiologyId] = mark.QuestState; });
        Begin();
        Arrive();
        ZORProtocol::Request_Q_Quest();  // as at game entry
        ZORProtocol::Request_Q_QuestProgress();
        // The tests look at the marks and the quest panel in their first lines without waiting, so
        // the answers must have been dealt with here.
        Update();
        RunFrames();
    }

    // Empty labels are left out, so a match is a match with words that are really set.
    static std::vector<std::string> TextsOf(const Object& node) {
        std::vector<std::string> texts;
        for (const Text* text : node.GetAllBelow<Text>())
            if (!text->GetText().empty()) texts.push_back(text->GetText());
        return texts;
    }
    // A window that isn't shown gives an empty list, so a Contains check fails with a message
    // instead of reaching into a window that isn't there.
    template <class T>
    static std::vector<std::string> TextsOf() {
        return UIManager::IsShow<T>() ? TextsOf(*UIManager::GetUI<T>()->object) : std::vector<std::string>();
    }
    /// Presses what says so.
    template <class T>
    static void Press(const std::string& words) {
        // The words must equal a whole label, and the first button that carries them is clicked.
        // The window must exist already, as it is used without a check. When nothing matches, FAIL
        // leaves only this helper and the test goes on.
        for (Button* button : UIManager::GetUI<T>()->object->template GetAllBelow<Button>())
            for (const std::string& text : TextsOf(*button->object))
                if (text == words) return button->click();
        FAIL() << "nothing says " << words;
    }
    // Waits until the talk window shows exactly these words, and gives false if that never
    // happens. The texts are gathered anew on each try, so the window may still be closed at
    // first: asking for the first line of a talk also waits for the player's walk to the villager.
    static bool Says(const std::string& words) {
        return Until([&] {
            const auto texts = TextsOf<UIInteract>();
            return std::ranges::find(texts, words) != texts.end();
        });
    }
    /// A tap anywhere.
    static void GoOn() { UIManager::GetUI<UIInteract>()->PlayTalk(-1); }

    // Asking with [] for a villager who never got a mark adds an entry with the zero state, so a
    // check reads a value in any case.
    std::map<std::int32_t, eNPCQuestState> marks;
    // Bound when the fixture is built, before SetUp runs, so the quests it refers to must stay the
    // same object for the whole test.
    PlayerQuests& quests = PlayerData::Of<PlayerQuests>();
};

TEST_F(Talks, LeadThroughAChapter) {
    EXPECT_EQ(marks[anna], eNPCQuestState::TalkMain);
    EXPECT_EQ(marks[nia], eNPCQuestState::AcceptOtherQuest);
    ASSERT_TRUE(UIManager::IsShow<UIMainQuestAndOrderDetail>());
    EXPECT_THAT(TextsOf<UIMainQuestAndOrderDetail>(), Contains("Say hello to Anna on the square"));
    int flown = 0;
    // Counts single rewards and not flights: one request with two rewards adds 2.
    ZOREvent::Register<RequestFlyObjectByRewards>(this, [&](const RequestFlyObjectByRewards& flight) {
        flown += static_cast<int>(flight.Rewards.size());
    });

    // Pressing the entry sends the player to the villager, and the talk opens on arrival. That is
    // why the next line asserts: without an open window the taps below would have nothing to act
    // on.
    Press<UIMainQuestAndOrderDetail>("A new face");
    ASSERT_TRUE(Says("Miller Anna"));
    EXPECT_TRUE(Says("Have you heard? No? Then sit down."));
    GoOn();
    EXPECT_THAT(TextsOf<UIInteract>(), Contains("What is new?"));
    // The greeting comes first, and one tap leads from it to the choices. The quest is among them
    // under the same name as in the panel, and choosing it starts its own lines.
    Press<UIInteract>("A new face");
    EXPECT_TRUE(Says("A bundle, dusty shoes, and no idea where to sleep. You must be our visitor."));
    // One frame is enough for the quest to count as complete. Complete isn't handed in, though:
    // HasQuest stays true until the rewards have been shown.
    RunFrame();
    EXPECT_TRUE(quests.GetQuest(57000001).IsComplete());
    GoOn();
    GoOn();
    EXPECT_THAT(TextsOf<UIInteract>(), Contains("A note from Little Nia")) << "she isn't there";
    UIManager::GetUI<UIInteract>()->SkipTalk();  // to the rewards
    EXPECT_THAT(TextsOf<UIInteract>(), Contains("Coins"));
    EXPECT_TRUE(quests.HasQuest(57000001)) << "it is handed in when the player has seen them";
    GoOn();
    // A copy of the row, so that clearing RewardMessage doesn't touch the table. Completing the
    // same quest a second time must still let the window close, with no more than two rewards
    // flown by then.
    auto again = *GameDataManager::GetData<QuestList>(57000001, Key::Full);
    again.RewardMessage = 0;
    UIManager::GetUI<UIInteract>()->QuestCompleted(again);  // as if no answer had come
    EXPECT_TRUE(Until([] { return !UIManager::IsShow<UIInteract>(); }));
    EXPECT_EQ(flown, 2);
    EXPECT_TRUE(quests.isQuestComplete(57000001));
    EXPECT_THAT(TextsOf<UIMainQuestAndOrderDetail>(), Contains("Race you!"));
    EXPECT_TRUE(PlayerEntity::mainPlayer()->show());

    // Up the road, and back to Nia
    Press<UIMainQuestAndOrderDetail>("Race you!");
    // This step has no talk at its goal: reaching it completes the quest, and from then on both
    // the mark and the panel entry send the player back to Nia.
    EXPECT_TRUE(Until([&] { return quests.GetQuest(57000002).IsComplete(); }));
    EXPECT_EQ(marks[nia], eNPCQuestState::CompleteMain);
    EXPECT_THAT(TextsOf<UIMainQuestAndOrderDetail>(), Contains("Go back to Little Nia"));
}

TEST_F(Talks, ShowAToolThatIsWon) {
    Press<UIMainQuestAndOrderDetail>("A new face");
    ASSERT_TRUE(Says("Miller Anna"));
    constexpr std::int32_t thirdStep = 57000019;
    // The quest was never taken on. The window is handed the row directly and must show its reward
    // by name, for which a talk has to be open first.
    UIManager::GetUI<UIInteract>()->QuestCompleted(
        *GameDataManager::GetData<QuestList>(thirdStep, Key::Full));
    EXPECT_THAT(TextsOf<UIInteract>(), Contains("Iron axe"));
}

TEST_F(Talks, WhoRidesGetsOffFirst) {
    bool isOff = false;
    // The flag follows the success of the event, so an attempt to get off that fails would leave
    // it false.
    ZOREvent::Register<OnUnRided>(this, [&](const OnUnRided& event) { isOff = event.success; });
    // Sets the state on the player's looks alone, with no ride requested. The talk must notice it
    // by itself, and since getting off may end later than the talk opens, the test waits for the
    // event.
    PlayerEntity::mainPlayer()->looks.Avatar.RideState = true;
    Press<UIMainQuestAndOrderDetail>("A new face");
    ASSERT_TRUE(Says("Miller Anna"));
    EXPECT_TRUE(Until([&] { return isOff; }));
}

TEST_F(Talks, BeginBelowTheWindowThatWasOpenedOnTheWay) {
    PlayerEntity& player = *PlayerEntity::mainPlayer();
    // Six units back along z give the player a way to walk, which leaves time to open another
    // window before the talk begins. Each round sets the player back here, since the one before
    // ended beside the villager.
    const Vector3 start = player.position() - Vector3(0, 0, 6);
    const auto areNamesShown = [] { return UICharShowInfo::Instance()->object->IsShownItself(); };
    for (const char* name : {"UIMap", "UIMail", "UIShopNew"}) {
        SCOPED_TRACE(name);
        const int window = UIManager::HashOf(name);
        player.SetPosition(start);
        Press<UIMainQuestAndOrderDetail>("A new face");
        UIManager::OpenUI(name);
        ASSERT_TRUE(Until([&] { return UIManager::IsShow(window); }));
        // Proves the order this test is about: the other window is open while the player is still
        // walking. The talk that opens afterwards must slip in below it and not take the front.
        ASSERT_FALSE(UIManager::IsShow<UIInteract>());
        EXPECT_TRUE(Until([] { return UIManager::IsShow<UIInteract>(); }));
        EXPECT_EQ(UIManager::WindowInFront(), UIManager::GetUI(window));
        // Going back closes just the window in front. The talk comes to light and still hides the
        // names, which return when it is closed as well.
        UIBackEvent::Invoke();
        EXPECT_FALSE(UIManager::IsShow(window));
        EXPECT_TRUE(UIManager::IsShow<UIInteract>());
        EXPECT_FALSE(areNamesShown()) << "nobody's name lies over the talk";
        UIManager::CloseUI<UIInteract>();
        EXPECT_TRUE(areNamesShown());
    }

    // The store was on its way when the talk began.
    player.SetPosition(start);
    Press<UIMainQuestAndOrderDetail>("A new face");
    // Here the order is turned round: the talk has begun and hidden the player before the store
    // appears on top. Closing the store must not bring the player back, as the talk below still
    // needs them hidden.
    ASSERT_TRUE(Until([&] { return UIManager::IsShow<UIInteract>() && !player.show(); }));
    UIManager::OpenUI("UIShopNew");
    ASSERT_TRUE(Until([] { return UIManager::IsShow(UIManager::HashOf("UIShopNew")); }));
    UIBackEvent::Invoke();
    EXPECT_FALSE(player.show()) << "the talk goes on as before";
}

TEST_F(Talks, EndWhenThePlayerIsNeededElsewhere) {
    const Ref<Object> rig = Assets::LoadNow<Template>("scenes/PlayCamera")->Make();
    RunFrame();
    PlayerEntity& player = *PlayerEntity::mainPlayer();
    const Vector3 start = player.position() - Vector3(0, 0, 6);
    // An open window alone isn't enough: the player must be hidden too, so that the checks for a
    // visible player below show a real change.
    const auto isTalking = [&] { return UIManager::IsShow<UIInteract>() && !player.show(); };
    // Every case begins alike, with a talk lying below another window that was opened on the way.
    // The assertion leaves only the lambda, so the case goes on even if its talk never began.
    const auto arriveBelow = [&](const char* window) {
        player.SetPosition(start);
        Press<UIMainQuestAndOrderDetail>("A new face");
        UIManager::OpenUI(window);
        ASSERT_TRUE(Until(isTalking)) << window;
    };
    arriveBelow("UIMap");
    // Checked with no frame in between: ordering the player to walk must end the talk at once. The
    // map is still open then, and the back event after it closes it for the next case.
    PlayerEntity::WalkTo(start, 0.2f);
    EXPECT_FALSE(UIManager::IsShow<UIInteract>()) << "nobody talks from afar";
    UIBackEvent::Invoke();

    arriveBelow("UIPlayerInfo");
    const Object& card = *UIManager::GetUI(UIManager::HashOf("UIPlayerInfo"))->object;
    // The avatar window is reached through the card's own button, as a player would. It shows the
    // player, so the hiding done by the talk has to be undone while the camera is locked.
    card.FindDeep("avatarBtn")->Get<Button>()->click();
    ASSERT_TRUE(Until([] { return UIManager::IsShow<UIAvatarSet>(); }));
    EXPECT_TRUE(player.show()) << "before the mirror";
    EXPECT_TRUE(UIBasicControlCamera::instance()->isLock());
    UIManager::CloseUI<UIAvatarSet>();

    arriveBelow("UIQuest");
    // Building is asked for by an event and not by a button, and must end the talk even though the
    // quest window lies above it.
    ZOREvent::Raise(RequestBuildPage{1, 0});
    ASSERT_TRUE(Until([] { return UIManager::IsShow<UIBuild>(); }));
    EXPECT_FALSE(UIManager::IsShow<UIInteract>());
    UIManager::CloseUI<UIBuild>();

    arriveBelow("UIQuest");
    // Switched on only until the partner window shows, and off again before the result is checked.
    Do("slow 1");
    UIPartnerNew::ShowPartnerUI(PartnerType::Ride, -1);
    ASSERT_TRUE(Until([] { return UIManager::IsShow<UIPartnerNew>(); }));
    Do("slow 0");
    EXPECT_FALSE(UIManager::IsShow<UIInteract>());
    rig->Destroy();
}

TEST_F(Talks, LeaveThePlayerWhereTheyStand) {
    NpcEntity* speaker = nullptr;
    // Each visits all villagers and can't be stopped early, so the pointer stays null when Theo
    // isn't there, which the assertion catches.
    Inhabitants::Each<NpcEntity>([&](NpcEntity& one) {
        if (one.biologyListKey == theo) speaker = &one;
    });
    ASSERT_TRUE(speaker);
    PlayerEntity& player = *PlayerEntity::mainPlayer();
    // 0.8 units in front of the villager is close enough to talk already. The talk is started on
    // the villager directly, so no guided walk moves the player, and the 0.1 allowed below leaves
    // no room for a step to a better place.
    const Vector3 before = speaker->position() + speaker->object->transform.Forward() * 0.8f;
    player.SetPosition(before);
    speaker->PlayTalk(speaker->BiologyListData()->BiologyGreetTalk, nullptr);
    ASSERT_TRUE(Says("Gardener Theo"));
    EXPECT_LT(glm::distance(player.position(), before), 0.1f);
    EXPECT_FALSE(player.show()) << "nobody hides his face";
}

TEST_F(Talks, AFavourIsTakenOn) {
    // Starts the walk without the quest panel: the villager's key is all the request needs.
    ZOREvent::Raise(RequestGuidePlayer{static_cast<std::int32_t>(eGuideType::ToNpc), nia});
    ASSERT_TRUE(Says("Little Nia"));
    GoOn();
    Press<UIInteract>("Fox tracks");
    EXPECT_TRUE(Says("The fox was out there again! Gather things, and look for tracks."));
    // Taking the quest on may need an answer, so it is waited for while its only line is still on
    // screen. The next tap then closes the talk, and Nia's mark is gone as she has nothing else to
    // offer.
    EXPECT_TRUE(Until([&] { return quests.HasQuest(57000103); }));
    GoOn();
    EXPECT_FALSE(UIManager::IsShow<UIInteract>());
    EXPECT_EQ(marks[nia], eNPCQuestState::None);
}

TEST_F(Talks, SomeWaitForWhatThePlayerSays) {
    // Group 9 has two plain lines (rows 1 and 2), two choices with DialogSelection 1 (rows 3 and
    // 4) and their answers in rows 5 and 6, named by DialogConnect. Only row 1 has
    // DialogBiologyModel 1 and an effect, placed at 0;2;0. The other rows end early, which leaves
    // their effect columns empty.
    SetTable<DialogList>(
        "Pkey,DialogGroup,DialogGrouppkey,DialogSelection,DialogConnect,DialogTextId,DialogTalkFrameClose,"
        "DialogPlayerModel,DialogBiologyModel,DialogBiologyEffect,DialogBiologyEffectLocation\n"
        "1,9,1,0,0,1773101,1,1,1,Effect/Collection/VFA_collect01_plus,0;2;0\n"
        "2,9,2,0,0,1773102,1,1,0\n"
        "3,9,3,1,5,1773201,1,1,0\n"
        "4,9,4,1,6,1773202,1,1,0\n"
        "5,9,5,0,0,1773301,1,1,0\n"
        "6,9,6,0,0,1773302,1,1,0\n");
    NpcEntity* speaker = nullptr;
    Inhabitants::Each<NpcEntity>([&](NpcEntity& one) {
        if (one.biologyListKey == anna) speaker = &one;
    });
    ASSERT_TRUE(speaker);
    speaker->PlayTalk(9, nullptr);
    ASSERT_TRUE(Says("Have you heard? No? Then sit down."));
    // Looked up at every call, since the effect appears some time after the line and there is no
    // pointer to keep before that.
    const auto effect = [speaker] {
        return speaker->vfxAnimator()->FindFX("Effect/Collection/VFA_collect01_plus", false);
    };
    ASSERT_TRUE(Until([&] { return effect() != nullptr; }));
    EXPECT_TRUE(effect()->object->IsShown());
    EXPECT_EQ(effect()->object->transform.LocalPosition(), Vector3(0, 2, 0));

    // Skipping passes row 1 but halts at row 2, because the choices that follow need an answer.
    // Row 2 has DialogBiologyModel 0, so the speaker is hidden now, and closing the window must
    // show her again.
    UIManager::GetUI<UIInteract>()->SkipTalk();
    EXPECT_THAT(TextsOf<UIInteract>(), Contains("Not so loud, please. The cabbages are asleep."));
    EXPECT_THAT(TextsOf<UIInteract>(), Contains("What is new?"));
    EXPECT_FALSE(speaker->show());
    Press<UIInteract>("How are the cabbages?");
    EXPECT_THAT(TextsOf<UIInteract>(), Contains("They slept badly. Somebody told them about soup."));
    UIManager::CloseUI<UIInteract>();
    EXPECT_TRUE(speaker->show());
}

TEST_F(Talks, VillagersSellExchangeAndGiveSomethingForAnAdvert) {
    // SetUp asks only for quests, so the adverts are requested here before Anna is asked about
    // hers.
    ZORProtocol::Request_Q_Ad();
    // Walks the player to a villager, waits for the greeting, taps on to the choices and presses
    // one. The frame at the end lets the choice take effect before the caller looks.
    const auto ask = [](std::int32_t villager, const char* greeting, const char* wish) {
        ZOREvent::Raise(RequestGuidePlayer{static_cast<std::int32_t>(eGuideType::ToNpc), villager});
        ASSERT_TRUE(Says(greeting));
        GoOn();
        Press<UIInteract>(wish);
        RunFrame();
    };
    ask(theo, "Not so loud, please. The cabbages are asleep.", "Shop");
    EXPECT_FALSE(UIManager::IsShow<UIInteract>());
    ASSERT_TRUE(Until([] { return UIManager::IsShow<UIShopNew>(); }));
    EXPECT_EQ(UIManager::GetUI<UIShopNew>()->tabPanel().shops().size(), 1u) << "his own";
    EXPECT_THAT(TextsOf<UIShopNew>(), Contains("Theo's seeds"));
    EXPECT_FALSE(PlayerEntity::mainPlayer()->show());
    // Leaving the shop by the back event returns to the talk, which begins again with the
    // greeting. Further down the shop is closed directly with CloseUI: that ends the visit
    // altogether and shows the player.
    UIBackEvent::Invoke();  // closes it
    EXPECT_TRUE(Says("Not so loud, please. The cabbages are asleep.")) << "the talk goes on";
    EXPECT_FALSE(UICharShowInfo::Instance()->object->IsShownItself());
    UIManager::CloseUI<UIInteract>();
    EXPECT_TRUE(PlayerEntity::mainPlayer()->show());
    ask(theo, "Not so loud, please. The cabbages are asleep.", "Shop");
    ASSERT_TRUE(Until([] { return UIManager::IsShow<UIShopNew>(); }));
    UIManager::CloseUI<UIShopNew>();  // as with a new connection
    EXPECT_TRUE(PlayerEntity::mainPlayer()->show());

    ask(nia, "I saw the fox again! He walked just like you.", "Exchange");
    ASSERT_TRUE(Until([] { return UIManager::IsShow<UIExchange>(); }));
    EXPECT_THAT(TextsOf<UIExchange>(), Contains(HasSubstr("6")));
    UIManager::CloseUI<UIExchange>();

    // Unlike the shop, the advert's reward doesn't take the place of the talk: the choices are
    // still there behind it.
    ask(anna, "Have you heard? No? Then sit down.", "Something new to look at");
    EXPECT_TRUE(Until([] { return UIManager::IsShow<UIQuantityReward>(); }));
    EXPECT_THAT(TextsOf<UIInteract>(), Contains("What is new?")) << "there is more to ask";
}

TEST_F(Talks, GuidanceWaitsUntilThePlayerIsHome) {
    CacheLoginData::VillageOwnerId = 900001;  // as in another village
    // The request can't be followed in another village, so a hint appears and the request is kept.
    // Each return to basic control tries it again: it is refused for a foreign owner, then for a
    // dungeon, and carried out only when both the owner and the unit type fit, without being
    // raised again.
    ZOREvent::Raise(RequestGuidePlayer{static_cast<std::int32_t>(eGuideType::ToNpc), anna});
    EXPECT_TRUE(UIManager::IsShow<UIHint>());
    ZOREvent::Raise(OnChangedToBasicControlState{});
    EXPECT_FALSE(PlayerEntity::mainPlayer()->pathFindEnable()) << "that village isn't the player's";
    CacheLoginData::VillageOwnerId = profile.PlayerId();
    CacheLoginData::UnitType = eBigMapUnitType::Dungeon;
    ZOREvent::Raise(OnChangedToBasicControlState{});
    EXPECT_FALSE(PlayerEntity::mainPlayer()->pathFindEnable()) << "nor is a cave";
    CacheLoginData::UnitType = eBigMapUnitType::Village;
    ZOREvent::Raise(OnChangedToBasicControlState{});
    EXPECT_TRUE(Says("Miller Anna"));

    // Emptied so that the message can only come from the requests below. Just the one for kind 4
    // is expected by its text; 102 and 105 have no check of their own.
    log.clear();
    for (const std::int32_t kind : {4, 102, 105})
        ZOREvent::Raise(RequestGuidePlayer{kind});
    EXPECT_THAT(log, Contains("例外的引導類型：4"));
}

}  // namespace
