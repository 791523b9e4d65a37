/*
 * Drives the village window's button row through its object tree: which table rows become buttons,
 * how the row folds out and in, and what a press or a lit red point changes. Tests swap the
 * TutorialUnlockUi table or set player state, let the engine run, and read the outcome back with
 * Buttons and IsOpen. Player data, red points and the village owner are globals that outlive a
 * test, so the fixture sets them up before the window opens and puts them back afterwards.
 */
#include <gmock/gmock.h>

#include "data/rows/BuildingsRows.h"
#include "events/WorldEvents.h"
#include "farm/tools/UIToolTip.h"
#include "hud/SystemInfoBtn.h"
#include "hud/UISystemInfo.h"
#include "player/CacheLoginData.h"
#include "player/PlayerData.h"
#include "player/PlayerProfile.h"
#include "ui/Shown.h"
#include "ui/badges/RedPointKinds.h"
#include "ui/dialog/UIPromptMessage.h"

namespace {

/// The bar of the own village.
class SystemTray : public ShownWindows {
protected:
    static constexpr std::uint32_t player = 7, neighbour = 8;

    // The player's id is set before Enter, so the window opens in a village that already counts as
    // the player's own.
    SystemTray() {
        RedPointManager::Instance()->Reset();
        PlayerData::Of<PlayerProfile>().data.PlayerId = player;
        Enter(player);
    }
    ~SystemTray() override {
        CacheLoginData::VillageOwnerId = 0;
        PlayerData::Reset();
        RedPointManager::Instance()->Reset();
    }

    // The old window is unloaded and given time to go, so that OpenUI builds a new one for the new
    // owner.
    static void Enter(std::uint32_t owner) {
        CacheLoginData::VillageOwnerId = owner;
        UIManager::instance()->Unload(UIManager::HashOf<UISystemInfo>());
        Run(3);
        UIManager::OpenUI<UISystemInfo>();
        Run();
    }
    // The name must exist below the window, as the result is dereferenced at once.
    static Object& Node(const char* name) { return *UISystemInfo::Instance()->object->FindDeep(name); }
    static void Press(const char* name) { Node(name).Get<Button>()->click(); }

    /// Row ids of the buttons on show, a lit one with its mark.
    static std::string Buttons() {
        // Gives for example "206! 207 ". The blank after an entry belongs to the text: looking for
        // "207 " can't be satisfied by a lit "207! ".
        std::string shown;
        for (const auto* button : UISystemInfo::Instance()->object->GetAllBelow<SystemInfoBtn>())
            shown += std::to_string(button->GetPKey() % 1000) +
                     (button->object->FindDeep("RedPoint")->IsShown() ? "! " : " ");
        return shown;
    }
    /// Whether its buttons can be seen.
    static bool IsOpen() {
        // Folding takes time, so this lets it finish before it judges by the scale. Asking
        // therefore moves the game on a little.
        Run(5);
        return Node("tray").transform.LocalScale().x > 0.5f;
    }
};

TEST_F(SystemTray, HoldsWhatIsUnlocked) {
    // Five rows give three buttons, in the table's order. 102 has another PosType; 301 waits for
    // record 5 and stays hidden; 304 waits for the same record, but its LockShow of 0 lets it
    // show. 306 and 307 have -1 and wait for nothing.
    SetTable<TutorialUnlockUi>(
        "Pkey,PosType,Icon,FriendShow,RecordIndex,LockShow\n"
        "306,1,Icon/coin,1,-1,1\n"
        "102,2,Icon/coin,1,-1,1\n"
        "301,1,Icon/coin,0,5,1\n"
        "304,1,Icon/coin,0,5,0\n"
        "307,1,Icon/coin,0,-1,1\n");
    EXPECT_EQ(UISystemInfo::Instance()->UpdateSystemBtnList(), 3);
    EXPECT_EQ(Buttons(), "306 304 307 ") << "a locked one may show itself";
    EXPECT_TRUE(Node("selfObject").IsShown());
    EXPECT_FALSE(Node("otherObject").IsShown());

    // Of the three, 306 alone has FriendShow set. Enter opens the window anew, which fills the row
    // without a call to UpdateSystemBtnList.
    Enter(neighbour);
    EXPECT_EQ(Buttons(), "306 ");
    EXPECT_FALSE(Node("selfObject").IsShown());
    EXPECT_TRUE(Node("otherObject").IsShown());

    std::string many = "Pkey,PosType,Icon,FriendShow,RecordIndex,LockShow\n";
    for (int i = 0; i < 30; ++i)
        many += std::to_string(300 + i) + ",1,Icon/coin,1,-1,1\n";
    SetTable<TutorialUnlockUi>(many);
    EXPECT_EQ(UISystemInfo::Instance()->UpdateSystemBtnList(), 10) << "as many as there is room for";
}

TEST_F(SystemTray, FoldsOutAndIn) {
    EXPECT_FALSE(IsOpen());
    Press("trayButton");
    EXPECT_TRUE(IsOpen());
    // Forcing is no toggle: an open tray stays open.
    UISystemInfo::ForceOpenSystemTray();
    EXPECT_TRUE(IsOpen());

    // Another window may hide it meanwhile.
    UISystemInfo::Instance()->object->SetActive(false);
    // Closing has to work while the window is inactive, and must still hold once it is active
    // again.
    UISystemInfo::ForceCloseSystemTray();
    UISystemInfo::Instance()->object->SetActive(true);
    EXPECT_FALSE(IsOpen());

    // The row isn't updated after the table is emptied, so the press itself has to notice that
    // there is nothing to unfold, and has to do so without logging.
    SetTable<TutorialUnlockUi>("Pkey,PosType,Icon,FriendShow,RecordIndex,LockShow\n");
    log.clear();
    Press("trayButton");
    EXPECT_FALSE(IsOpen()) << "nothing is in it";
    EXPECT_THAT(log, testing::IsEmpty());
}

TEST_F(SystemTray, LiesOverTheToolsAlsoAfterAWindowThatHidBoth) {
    UIManager::OpenUI<UIToolTip>();
    Run();
    // The tray hides the parent of the tool window, not the window itself, so the parent is what
    // is watched.
    const Object& tools = *UIManager::GetUI<UIToolTip>()->object->Parent();
    EXPECT_TRUE(tools.IsShown());
    UISystemInfo::ForceOpenSystemTray();
    EXPECT_FALSE(tools.IsShown());
    UIManager::OpenUI("UIFullView");
    Run();
    EXPECT_FALSE(UISystemInfo::Instance()->object->IsShown());
    // Closing the full view brings back what it hid. The tools must not return with it, as the
    // tray is still open over them; they come back when the tray closes.
    UIManager::CloseUI(UIManager::HashOf("UIFullView"));
    EXPECT_TRUE(IsOpen());
    EXPECT_FALSE(tools.IsShown());
    UISystemInfo::ForceCloseSystemTray();
    EXPECT_TRUE(tools.IsShown());
}

TEST_F(SystemTray, EachButtonClosesItAndNoneBreaksAnything) {
    const auto count = UISystemInfo::Instance()->object->GetAllBelow<SystemInfoBtn>().size();
    ASSERT_GT(count, 0);
    for (std::size_t i = 0; i < count; ++i) {
        UISystemInfo::ForceOpenSystemTray();
        // Fetched anew in each round, so no button pointer is kept across a press.
        const auto buttons = UISystemInfo::Instance()->object->GetAllBelow<SystemInfoBtn>();
        if (buttons[i]->funcType == TutorialUILockType::Set) continue;  // has its own test
        buttons[i]->object->Get<Button>()->click();
        EXPECT_FALSE(IsOpen()) << buttons[i]->GetPKey();
        // View opens a full view that hides the tray. It has to be closed before the next round,
        // and CloseUI returning true shows that it was really open.
        if (buttons[i]->funcType != TutorialUILockType::View) continue;
        Run(10);
        EXPECT_TRUE(UIManager::CloseUI(UIManager::HashOf("UIFullView"))) << "it hides the tray";
    }
    for (const char* name : {"shopButton", "_btnEnterBuild", "SystemInfoRideBtn"}) {
        UISystemInfo::ForceOpenSystemTray();
        Press(name);
        EXPECT_FALSE(IsOpen()) << name;
    }
}

TEST_F(SystemTray, SaysWhatIsStillClosed) {
    const auto says = [](auto press) {
        press();
        Run(4);
        const auto texts = TextsOf<UIPromptMessage>();
        return texts.empty() ? "" : texts.back();
    };
    const auto guild = [] { UISystemInfo::Instance()->OpenFunction(TutorialUILockType::Guild); };
    // One level below the limit that the text names.
    PlayerData::Of<PlayerProfile>().data.Level = 4;
    EXPECT_EQ(says(guild), "Guilds open at level 5.");
    EXPECT_EQ(says([] { Press("_btnEnterBuild"); }), "You have no land to build on here.");
}

TEST_F(SystemTray, ShowsTheBadgesOfItsFunctions) {
    const auto settle = [] { Run(5); };
    EXPECT_THAT(Buttons(), testing::Not(testing::HasSubstr("!")));
    RedPointDrawerSub::SetStatusForCall(DrawerSubType::Bag, true);
    RedPointDrawerSub::SetStatusForCall(DrawerSubType::Talent, true);
    settle();
    EXPECT_THAT(Buttons(), testing::HasSubstr("206! "));
    EXPECT_THAT(Buttons(), testing::HasSubstr("207 ")) << "has none";
    EXPECT_TRUE(Node("SystemRedPoint").IsShown());
    EXPECT_FALSE(Node("BuildRedPoint").IsShown());

    // Talent stays lit, yet SystemRedPoint must go dark: it follows the buttons in the row, and
    // 207, the one that is left, has no badge.
    SetTable<TutorialUnlockUi>(
        "Pkey,PosType,Icon,FriendShow,RecordIndex,LockShow\n"
        "207,1,Icon/coin,1,-1,1\n");
    UISystemInfo::Instance()->UpdateSystemBtnList();
    RedPointDrawerSub::SetStatusForCall(DrawerSubType::Bag, false);
    settle();
    EXPECT_EQ(Buttons(), "207 ");
    EXPECT_FALSE(Node("SystemRedPoint").IsShown());
}

TEST_F(SystemTray, TellsThatThePlayerWalksByThemselves) {
    for (const bool isMoving : {true, false}) {
        // Checked right after the event with no frame between, so the window has to react within
        // Raise.
        ZOREvent::Raise(OnAutoMove{isMoving});
        EXPECT_EQ(Node("AutoMoveTextObj").IsShown(), isMoving);
    }
}

}  // namespace
