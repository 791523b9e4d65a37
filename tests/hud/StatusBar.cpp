// The player's status bar, at home and in the neighbour's village, and what help is left there.

#include "data/GameDataManager.h"
#include "data/rows/BuildingsRows.h"
#include "data/rows/CreaturesRows.h"
#include "data/rows/ProductionRows.h"
#include "data/rows/QuestsRows.h"
#include "engine/Frame.h"
#include "engine/ui/UIRect.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/Slider.h"
#include "engine/ui/graphics/Text.h"
#include "events/QuestEvents.h"
#include "events/SocialEvents.h"
#include "farm/FarmInteractService.h"
#include "farm/gathering/CollectMessages.h"
#include "hud/UIDailyResources.h"
#include "hud/UIMainInfo.h"
#include "player/CacheLoginData.h"
#include "player/OfflinePlayer.h"
#include "player/progress/ActionPoints.h"
#include "player/reward/UIFlyObject.h"
#include "quests/orders/PlayerOrders.h"
#include "session/StateCoroutine.h"
#include "session/StateManager.h"
#include "session/TimeComponent.h"
#include "shop/store/UIIngameshop.h"
#include "shop/vip/PlayerVip.h"
#include "states/VillageMessages.h"
#include "ui/UIManager.h"
#include "ui/badges/RedPointKinds.h"
#include "ui/dialog/UIPromptMessage.h"

namespace {

// Two different numbers: a visit asks for the village, while the card and the help name the
// player.
constexpr std::uint32_t neighbour = 900001, neighboursVillage = 900002;

class StatusBar : public OfflinePlayer {
protected:
    // The village number is set to the player's own before the bar opens, which makes the player
    // be at home. The bar comes last, when the base windows and the state it builds on are there.
    StatusBar() {
        UIManager::Create().LoadBaseUI();
        states = Object::Create("states")->Add<StateManager>();
        CacheLoginData::set_village_id(static_cast<std::int32_t>(profile.village.VillageId));
        StateManager::ChangeState<StateBasicControl>();
        if (auto* routines = StateCoroutine::instance()) routines->StopRoutines();  // no scene is needed
        Run();
        Open<UIMainInfo>();
    }
    // Puts back what outlives the test: the cached visit, the owner's number, the state, the base
    // windows and the red points. The closing frames let the destruction take effect.
    ~StatusBar() override {
        CacheLoginData::DelNCacheData();
        CacheLoginData::VillageOwnerId = 0;
        StateManager::ChangeState<StateEmpty>();
        UIManager::instance()->Unload(UIManager::HashOf("UILoading"));
        UIManager::instance()->LoadBaseUI();
        RedPointManager::Instance()->Reset();
        states->object->Destroy();
        Run();
    }

    // Each step moves both clocks on by a tenth of a second, so the usual twelve frames are 1.2
    // seconds.
    static void Run(int frames = 12) {
        for (int i = 0; i < frames; ++i) {
            Ivra::Call.Ivra_Update(0.1f);
            Frame::Run(0.1, false);
        }
    }
    // Unloads the window first, so that it is built anew for the village the player is in now. It
    // may take up to 300 frames to appear, then gets twelve more to fill itself.
    template <class T>
    static void Open() {
        UIManager::instance()->Unload(UIManager::HashOf<T>());
        UIManager::OpenUI<T>();
        for (int i = 0; i < 300 && !UIManager::IsShow<T>(); ++i)
            Run(1);
        Run();
    }
    // The service has to be there before the request to enter is sent. The bar is opened again
    // because it shows other things in somebody else's village.
    void Visit() {
        states->object->Add<FarmInteractService>();
        ZORProtocol::Q_EnterVillage(neighboursVillage);
        Run();
        Open<UIMainInfo>();
        Open<UIDailyResources>();
    }

    template <class T = UIMainInfo>
    static Object& Node(const char* name) {
        return *UIManager::GetUI<T>()->object->FindDeep(name);
    }
    template <class T = UIMainInfo>
    static std::string TextOf(const char* name) {
        return Node<T>(name).template Get<Text>()->GetText();
    }
    static std::string Shown() {
        std::string shown;
        for (const char* name : {"VipObj", "AreaHaveCurrency", "_dailyQuestBtnGo", "_orderBtnGo",
                                 "InviteFriendBtnobj", "InfoRedPointObj"})
            if (Node(name).IsShown()) shown += std::string(name) + " ";
        return shown;
    }
    // New messages are added at the end of the group, so the last text is the latest one.
    static std::string Message() {
        const auto texts =
            UIManager::GetUI<UIPromptMessage>()->object->FindDeep("Group")->GetAllBelow<Text>();
        return texts.empty() ? "" : texts.back()->GetText();
    }
    // Stamped with the present time, so the wait for the next point starts from its full length.
    static void SetPoints(std::uint32_t points) {
        PlayerData::Of<ActionPoints>().UpdateActionPtInfo({points, TimeComponent::GetServerTimestamp()});
    }

    Ref<StateManager> states;
};

TEST_F(StatusBar, ShowsWhatThePlayerHas) {
    // Red points left on by the tables or by other tests would light the one on the player's
    // picture, which has to be dark at first.
    GameDataManager::LoopTable<AchievementList>(  // some stars can be taken from the start
        [](const AchievementList& row) { RedPointAchievement::SetStatusForCall(row.Pkey, false); });
    GameDataManager::LoopTable<AvatarList>(  // other tests buy clothes
        [](const AvatarList& row) { RedPointClothUnit::SetStatusForCall(row.Pkey, false); });
    Run();
    EXPECT_EQ(Shown(), "VipObj AreaHaveCurrency _dailyQuestBtnGo ");
    EXPECT_EQ(TextOf("playerName"), std::string(profile.looks.RoleName));
    const std::uint32_t coins = Coins();
    Do("addmoney 0 7");
    Do("addexp 30");
    EXPECT_EQ(TextOf("Coin"), std::to_string(coins + 7));
    EXPECT_FLOAT_EQ(Node("Exp").Get<Slider>()->Value(), *profile.LevelProgress());
    // Without this, the comparison above would also hold for a bar that never moved from zero.
    EXPECT_GT(*profile.LevelProgress(), 0);
    PlayerData::Of<PlayerVip>().SetVip(3);
    EXPECT_EQ(TextOf("VipLevel"), "VIP 3");

    RedPointInfo::SetStatusForCall(InfoType::Avatar, true);
    Run();
    EXPECT_EQ(Shown(), "VipObj AreaHaveCurrency _dailyQuestBtnGo InfoRedPointObj ");
    Visit();
    // In the other village the player's own rank, money and daily quests give way to the orders
    // and the invitation.
    EXPECT_EQ(Shown(), "_orderBtnGo InviteFriendBtnobj ");
}

TEST_F(StatusBar, WhatThePlayerGetsFliesToItsCounter) {
    Open<UIFlyObject>();
    // The store is opened too, because the two Right types end at the money shown in that window
    // and not in the bar.
    UIManager::OpenUI<UIIngameshop>(eInGameShopType::None, 0);
    Run();
    const auto place = [](const Object& node) { return node.Rect()->ScreenRect().Center(); };
    // Each icon is the first child beside its counter's text.
    const auto iconOf = [](const char* text) { return Node(text).Parent()->Child(0); };
    const Object& money = *Node<UIIngameshop>("CurrencyList").Parent();
    const std::pair<eFlyEndType, const Object*> counters[] = {
        {eFlyEndType::Exp, iconOf("Level")},
        {eFlyEndType::Coin, iconOf("Coin")},
        {eFlyEndType::Diamonnd, iconOf("Cash")},
        {eFlyEndType::ActionPt, iconOf("ActionPt")},
        {eFlyEndType::CoinRight, money.Child(0)->FindDeep("_image")},
        {eFlyEndType::DiamonndRight, money.Child(1)->FindDeep("_image")},
    };
    for (const auto& [type, icon] : counters) {
        // The number of the type is also the position of its node, so a new order in the enum or
        // in the layout would send things to the wrong counter.
        const Object& end = *Node<UIFlyObject>("m_endTypePositions").Parent()->Child(static_cast<int>(type));
        EXPECT_LT(glm::distance(place(end), place(*icon)), 8) << static_cast<int>(type);
    }
}

TEST_F(StatusBar, ActionPointsComeBackWithTime) {
    // Row 45 is the most that comes back by itself, 120, and row 46 the seconds for one point, 60.
    // Points beyond the limit are kept and shown in green.
    SetTable<VariableIntegerint>("Pkey,Value\n45,120\n46,60\n");
    SetPoints(130);
    EXPECT_EQ(TextOf("ActionPt"), "<color=green>130</color>/120");
    Node("ActionPt").GetAbove<Button>()->click();
    Run(1);
    ASSERT_TRUE(Node("APTip").IsShown());
    EXPECT_FALSE(Node("APCountdownObj").IsShown());
    EXPECT_EQ(TextOf("APInfoText"), "Your energy is full.");

    SetPoints(119);
    Run(1);
    EXPECT_TRUE(Node("APCountdownObj").IsShown());
    const std::string before = TextOf("APCountdownText");
    EXPECT_THAT(before, testing::ContainsRegex("min|59 s")) << "a second may have passed";
    // Fifty of the sixty seconds have passed, so the countdown must drop to about ten while the
    // tip stays open.
    PlayerData::Of<ActionPoints>().UpdateActionPtInfo({119, TimeComponent::GetServerTimestamp() - 50});
    Run(1);
    EXPECT_NE(TextOf("APCountdownText"), before) << "the open tip follows";
    // A whole minute has passed since the stamp, so 118 and the one point earned make 119.
    PlayerData::Of<ActionPoints>().UpdateActionPtInfo({118, TimeComponent::GetServerTimestamp() - 60});
    Run(1);
    EXPECT_EQ(TextOf("ActionPt"), "119/120");

    Node("APTip").SetActive(false);
    SetPoints(110);
    Object& bar = *UIManager::GetUI<UIMainInfo>()->object;
    // While the bar is off, 125 seconds go by: two full minutes give two points and five seconds
    // remain. The bar must show 112 as soon as it is back.
    bar.SetActive(false);  // below another window
    Ivra::Call.Ivra_Update(125);
    bar.SetActive(true);
    Run(1);
    EXPECT_EQ(TextOf("ActionPt"), "112/120");
}

TEST_F(StatusBar, InvitesTheOwnerOfTheVillage) {
    Visit();
    // The button disappears at the click, before any answer has come; the message needs a few more
    // frames.
    const auto press = [] {
        Node("InviteFriendBtnobj").Get<Button>()->click();
        EXPECT_FALSE(Node("InviteFriendBtnobj").IsShown());
        Run(4);
        return Message();
    };
    // Replaces the card of the village's owner, which brings the button back unless they are
    // friends. The click in `press` works on a hidden button too, so the answer for friends can be
    // tested as well.
    const auto meet = [](std::uint32_t id, bool isFriend, bool isInvited, bool isBlocked) {
        OnEnterOtherViliage entered;
        entered.Meishi.MeishiBase.PlayerId = id;
        entered.Meishi.IsFriend = isFriend;
        entered.Meishi.IsInviteSend = isInvited;
        entered.Meishi.IsBlack = isBlocked;
        ZOREvent::Raise(entered);
        EXPECT_EQ(Node("InviteFriendBtnobj").IsShown(), !isFriend);
    };
    EXPECT_EQ(press(), "Invitation sent.") << "the card came with the visit";
    // All three marks are set, and being blocked outweighs the others. The next two cards drop one
    // mark at a time, so friendship in turn outweighs an invitation already sent.
    meet(neighbour, true, true, true);
    EXPECT_EQ(press(), "One of you has blocked the other.");
    meet(neighbour, true, true, false);
    EXPECT_EQ(press(), "You are friends already.");
    meet(neighbour, false, true, false);
    EXPECT_EQ(press(), "You have invited them already.");
    // Neither the number 0 nor the player's own is somebody to invite.
    for (const std::uint32_t nobody : {0u, profile.PlayerId()}) {
        meet(nobody, false, false, false);
        EXPECT_EQ(press(), "That didn't work. Please try again.");
    }
}

TEST_F(StatusBar, LeadsToTheOrdersOfTheVillageThatNeedHelp) {
    auto& orders = PlayerData::Of<PlayerOrders>().m_helpOrders;
    // An order with 0 in place of the item asks for no help. The empty first entry stands for a
    // slot without an order, which the search has to pass over.
    const auto isShown = [&](bool asksForHelp) {
        const Protocol::Data::HelpOrder order{1, asksForHelp ? 58000001 : 0};
        orders = {nullptr, std::make_shared<HelperOrderModel>(1, order)};
        ZOREvent::Raise(OnHelpOrderNotifyAdd{1});
        return Node("_orderBtnGo").IsShown();
    };
    EXPECT_FALSE(isShown(true)) << "at home";
    Visit();
    EXPECT_TRUE(isShown(true));
    EXPECT_FALSE(isShown(false));
    // No event is raised by the test this time: setting the list must itself bring the button
    // back, after the bar has already been built.
    PlayerData::Of<PlayerOrders>().SetVillageHelpOrders(std::array{Protocol::Data::HelpOrder{0, 58000001}});
    EXPECT_TRUE(Node("_orderBtnGo").IsShown()) << "the list came late";
}

TEST_F(StatusBar, HelpInTheVillageIsCountedAndEarnsPoints) {
    // The tables are set before the visit, because the windows opened by it take their limits from
    // them: ten times for farming and twice for collecting.
    SetTable<CollectionList>(
        "Pkey,PlaceVariable,CollectionNum,CollectionTimes,ToolBarFunction,ToolLimited,ToolDrop00\n"
        "1,44000005,2,2,26000005,1,1\n");
    SetTable<PlayerVisit>("Pkey,PlayerFp,Limit\n1,2,10\n4,60,2\n");
    Visit();
    const auto counts = [] {
        return TextOf<UIDailyResources>("farmingCount") + " " + TextOf<UIDailyResources>("collectingCount");
    };
    EXPECT_EQ(counts(), "10/10 2/2");
    EXPECT_EQ(TextOf<UIDailyResources>("fishingCount"), "") << "there is no such help";
    Node<UIDailyResources>("fold").Get<Button>()->click();
    // Each collecting earns 60 points. The second would make 120, but the counter stops at 100.
    // Place and tool in the request match the row set above.
    for (const char* points : {"60/100", "100/100"}) {
        ZORProtocol::Request_Q_GuestCollectItem(neighbour, {44000005, 50000001, 0, 26000005, 0});
        Run();
        EXPECT_EQ(TextOf("FriendPt"), points);
    }
    // Both collections are used up, which turns the zero red, while the count for farming is
    // untouched.
    EXPECT_EQ(counts(), "10/10 <color=red>0</color>/2") << "also while it is folded";
}

}  // namespace
