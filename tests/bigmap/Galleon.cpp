// The galleon: what it asks for, its window, and the ship in the bay.

#include "bigmap/galleon/GalleonPrefabContent.h"
#include "bigmap/galleon/PlayerGalleon.h"
#include "bigmap/galleon/UIGalleonOrder.h"
#include "bigmap/galleon/UIGalleonOrder_RequestItemGroup.h"
#include "data/LoadFileManager.h"
#include "data/rows/MapRows.h"
#include "engine/motion/Animator.h"
#include "events/SessionEvents.h"
#include "events/ZOREvent.h"
#include "player/CacheLoginData.h"
#include "player/OfflineWindows.h"
#include "player/reward/UIQuantityReward.h"
#include "protocol/PacketIds.h"
#include "session/ServerTime.h"
#include "social/mail/MailRequests.h"
#include "social/mail/PlayerMail.h"
#include "ui/confirm/UIConfirmBox.h"
#include "ui/dialog/UIPromptMessage.h"

namespace {

using enum Protocol::Outer::GalleonOrder::eGalleonOrderState;
using Protocol::Outer::GalleonOrder::A_QuerySelf;
using Protocol::Outer::GalleonOrder::GalleonOrderMission;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;

using Missions = std::vector<GalleonOrderMission>;
// Tests the galleon's order from its data up to the ship. First an order is filled by hand, to see
// how cells, rows and rewards hang together. Then the player's galleon talks to the offline server
// or gets answers made by the test, while its window, the prices and the ship's animation follow
// the state. Callbacks and events are written into a list called told, so that the tests can check
// their number and order as well as their results.
constexpr std::int32_t carrot = 15002002;

// Holds an order of its own, apart from the player's, so that only the test's calls change it.
// Both events go into one list, which shows their order too.
struct GalleonOrder : OfflinePlayer {
    GalleonOrder() {
        order.onChangeStateEvent.Add({this, [this] { told.push_back("state"); }});
        order.onRequestItemDoneEvent.Add({this, [this](int row, int col, bool isFull) {
                                              told.push_back(fmt::format("{} {} {}", row, col, isFull));
                                          }});
    }
    // A level without a reward is empty and counts as not done.
    std::vector<bool> LevelsDone() const {
        std::vector<bool> done;
        for (const auto& level : order.rewardItemGroupDatas())
            done.push_back(level && level->isDone());
        return done;
    }
    PlayerGalleonOrderData order;
    std::vector<std::string> told;
};

TEST_F(GalleonOrder, RewardsComeInTheirOrderWhicheverRowIsFull) {
    // Nine cells make three rows of three, so cell i lies in row i / 3 and column i % 3. Cells 3
    // to 5 fill the middle row; 6 and 7 leave the last one a cell short.
    Missions cells(9, {0, wheat, 2});
    for (int i : {3, 4, 5, 6, 7})
        cells[i].IsDone = 1;
    order.updateData({Doing, 5}, cells);
    // One row is full, so the first reward is done, although it is the middle row.
    EXPECT_EQ(order.completeRequestGroupCount(), 1);
    EXPECT_THAT(LevelsDone(), ElementsAre(true, false, false));
    // Row 0 gets its first cell and stays open. Cell (2, 2) is number 8, the one that row 2
    // lacked, so a second row is full and the second reward follows.
    order.setSingleRequestDone(0, 1);
    order.setSingleRequestDone(2, 2);
    EXPECT_THAT(LevelsDone(), ElementsAre(true, true, false));
    // The state is Doing as before, so no second "state" is told.
    order.updateData({Doing, 9}, cells);  // nothing new
    EXPECT_THAT(told, ElementsAre("state", "0 1 false", "2 2 true"));
}

TEST_F(GalleonOrder, WhatIsMissingIsNeverFull) {
    // Four cells, of which the second has an unknown item. Row 0 then has a gap, row 1 has just
    // its first cell and row 2 has none. All cells that exist are done, yet no row counts as full,
    // because a gap isn't taken as done.
    order.updateData({Doing, 5}, Missions{{1, wheat, 2}, {1, 15009999, 2}, {1, wheat, 2}, {1, wheat, 2}});
    ASSERT_EQ(order.requestItemDatas().size(), 3u);
    EXPECT_FALSE(order.requestItemDatas()[0][1]);
    EXPECT_FALSE(order.requestItemDatas()[1][1]);
    EXPECT_EQ(order.completeRequestGroupCount(), 0);
    order.setSingleRequestDone(2, 0);  // there is no such cell
    EXPECT_EQ(order.completeRequestGroupCount(), 0);

    // Only key 2 has a reward, so the second level is filled and the other two stay empty.
    SetTable<GalleonOrderReward>("Pkey,Rewardtype01,Reward01Variable01,Reward01Variable02\n2,1,15005003,1\n");
    // During the cooldown the cells belong to the next order: the current list is empty and the
    // carrot shows up there. The time 5 is long past, so there is nothing left to pay for.
    order.updateData({Cooldown, 5}, Missions{{0, carrot, 3}});
    EXPECT_THAT(LevelsDone(), ElementsAre(false, false, false));
    EXPECT_EQ(order.rewardItemGroupDatas()[1]->resDatas().at(0).itemListPKey(), pie);
    EXPECT_THAT(order.requestItemDatas(), IsEmpty());
    EXPECT_EQ(order.nextOrderRequestDatas()[0].itemListPKey(), carrot);
    EXPECT_FALSE(order.nextOrderRequestDatas()[1]);
    EXPECT_EQ(told.back(), "state");
    EXPECT_EQ(order.justEndCooldingCostDiamond(), 0u);  // it is over
}

TEST_F(GalleonOrder, PaysAShareOfWhatTheFirstRowIsWorth) {
    // Wheat is worth 3 * 10 = 30 and the carrots 4 * 20 = 80, together 110. The reward's 5000
    // stands for half of that, which gives 55.
    SetTable<Itemlist>("Pkey,ItemPrice,ItemExp\n2001,10,1\n2002,20,2\n54,0,0\n53,0,0\n");
    SetTable<GalleonOrderReward>(
        "Pkey,Rewardtype01,Reward01Variable01,Reward01Variable02,Rewardtype02,Reward02Variable01,"
        "Reward02Variable02\n1,2,1,5000,7,1,1\n");
    order.updateData({Doing, 5}, Missions{{0, wheat, 3}, {0, carrot, 4}});
    const auto& rewards = order.rewardItemGroupDatas()[0]->resDatas();
    ASSERT_EQ(rewards.size(), 1u);
    EXPECT_EQ(rewards[0].count, 55);
    // A single cell pays its full worth: 4 * 20 = 80 for the carrots, and 4 * 2 = 8 experience.
    const auto& paid = order.requestItemDatas()[0][1]->completeRewardDatas();
    EXPECT_EQ(paid[0].count, 80);
    EXPECT_EQ(paid[1].count, 8);
}

// The player has to be in the own village with the download finished. Both are global, so the
// destructor sets them back for the tests that follow.
class Galleon : public OfflineWindows {
protected:
    Galleon() {
        CacheLoginData::VillageOwnerId = profile.PlayerId();
        LoadFileManager::set_IsDownloadFinish(true);
    }
    ~Galleon() override {
        CacheLoginData::VillageOwnerId = 0;
        LoadFileManager::set_IsDownloadFinish(false);
    }

    // Makes a callback that writes its name and result into told, so a call that ends twice or
    // never is seen there.
    PlayerGalleon::End Note(std::string name) {
        return {this, [this, name](bool ok) { told.push_back(fmt::format("{} {}", name, ok)); }};
    }
    void Ask() {
        galleon.checkGalleonState(false, Note("check"));
        Run();
    }
    /// As the server would answer, if it did: one cell.
    void Answer(const A_QuerySelf& state) {
        // The question goes out unanswered and stays open, so the message below is taken as its
        // answer and ends the callback. Only this one question is swallowed: a later one reaches
        // the offline server again, which the tests about the time running out rely on.
        Do("silent 17601");
        galleon.renewGalleonDataFromServer(false, Note("renew"));
        Tell(17602, state.State, state.NextStateTime, std::uint16_t{1}, std::uint16_t{1},
             GalleonOrderMission{0, wheat, 2});
    }
    static std::uint64_t Seconds() { return TimeComponent::GetServerTime() / 1000; }
    static std::vector<UIGalleonOrder_RequestItem*> Cells() {
        return In<UIGalleonOrder>().GetAllBelow<UIGalleonOrder_RequestItem>();
    }
    // The click chooses the cell; the button then loads whichever is chosen.
    static void Load(int cell) {
        Cells()[cell]->object->Get<Button>()->click();
        Press<UIGalleonOrder>("Load it");
    }
    PlayerGalleon& galleon = PlayerData::Of<PlayerGalleon>();
    std::vector<std::string> told;
};

// The galleon is there once lesson 500 is done. Before that a check ends with false; afterwards
// the data is made without another question from the test. The value for the app's start stays
// false all the same.
TEST_F(Galleon, ComesWithItsLesson) {
    TutorialManager2::SetRecord(500, false, false);
    Ask();
    EXPECT_FALSE(galleon.galleonSystemIsEnabled());
    EXPECT_EQ(galleon.galleonSystemIsEnabledOnAppStart, false);
    galleon.OnCreateGalleonDataEvent.Add(Note("made"));
    TutorialManager2::SetRecord(500, true, false);
    Run();
    EXPECT_THAT(told, ElementsAre("check false", "made true"));
    EXPECT_EQ(galleon.galleonData->state(), Doing);
    EXPECT_EQ(galleon.galleonSystemIsEnabledOnAppStart, false);
}

TEST_F(Galleon, IsLoadedSentOffAndCalledBack) {
    Do("cargo 1");
    Do("cargo 1");
    Ask();
    UIGalleonOrder::OpenUi();
    Run();
    const std::uint32_t coins = Coins();
    // Read before loading, to compare the coins with what the cell promised.
    const auto brings = Cells()[0]->requestItemData()->completeRewardDatas();
    Load(0);
    EXPECT_EQ(Coins(), coins + brings[0].count);
    EXPECT_THAT(Seen<UIGalleonOrder>(), Contains("1/3"));
    Load(1);
    Load(2);
    EXPECT_THAT(Seen<UIGalleonOrder>(), Contains("3/3"));
    EXPECT_EQ(galleon.galleonData->completeRequestGroupCount(), 1);

    // The first try is cancelled and has to leave the order as it was. Only the confirmed one
    // sends the ship away.
    Press<UIGalleonOrder>("Send it off");
    Press<UIConfirmBox>("Cancel");
    EXPECT_EQ(galleon.galleonData->state(), Doing);
    Press<UIGalleonOrder>("Send it off");
    Press<UIConfirmBox>("OK");
    Run(20);
    EXPECT_THAT(Seen<UIQuantityReward>(), Contains("Short nap"));
    EXPECT_TRUE(galleon.galleonData->isCooldown());
    EXPECT_EQ(galleon.galleonData->nextOrderRequestDatas().size(), 3u);

    const std::uint32_t diamonds = PlayerData::Of<PlayerMoney>().currency.Cash;
    Press<UIGalleonOrder>("Call it");
    // The button carries the price, so pressing "24" also checks what is asked, and the same 24
    // diamonds have to be gone afterwards.
    Press<UIConfirmBox>("24");
    Run(20);
    EXPECT_EQ(galleon.galleonData->state(), Doing);
    EXPECT_EQ(PlayerData::Of<PlayerMoney>().currency.Cash, diamonds - 24);
}

/// Whoever has slept with the list open finds tomorrow's there, and no question about today's.
TEST_F(Galleon, TheOpenListIsTheNextOneOnceTheGalleonHasBeenAwayAndBack) {
    Ask();
    UIGalleonOrder::OpenUi();
    Run();
    ASSERT_EQ(Cells().size(), 9u);
    // Leaves the question open on purpose. It is about today's order, so it has to close when the
    // next list arrives, and the nine cells give way to the one of the new answer.
    Press<UIGalleonOrder>("Send it off");
    ASSERT_TRUE(UIManager::IsShow<UIConfirmBox>());
    Answer({Doing, Seconds() + 5000});
    Run();
    EXPECT_FALSE(UIManager::IsShow<UIConfirmBox>());
    EXPECT_EQ(Cells().size(), 1u);
    EXPECT_EQ(Cells()[0]->requestItemData()->resData().itemListPKey(), wheat);
}

TEST_F(Galleon, EveryCallEndsOnce) {
    // Nothing is known of the galleon yet, so both calls have to end with false at once instead of
    // waiting.
    galleon.checkAndSettleGalleonOrder(Note("settle"));
    galleon.cancleGalleonCooldown(Note("call"));
    Ask();
    galleon.cancleGalleonCooldown(Note("call"));
    Do("silent 17601");
    galleon.renewGalleonDataFromServer(false, Note("renew"));
    Run(120);  // the screen's lock lifts by itself
    Answer({None, 0});
    // In order: two calls without data, the check that brings it, a call while the galleon is
    // there and has no cooldown to end, the lost question, and an answer with the state None,
    // which counts as failed.
    EXPECT_THAT(told, ElementsAre("settle false", "call false", "check true", "call false", "renew false",
                                  "renew false"));
    EXPECT_EQ(galleon.galleonData->state(), Doing);  // what is known stays
}

TEST_F(Galleon, IsntCalledOnceItIsThere) {
    Answer({Cooldown, Seconds() + 5000});
    galleon.cancleGalleonCooldown(Note("call"));
    Run();
    // The price is read while the galleon is away, because the button of the open question bears
    // it. Then the galleon comes back, and the old question is confirmed too late: the call ends
    // with false and without a message.
    const std::string price = std::to_string(galleon.galleonData->justEndCooldingCostDiamond());
    Answer({Doing, Seconds() + 5000});
    Press<UIConfirmBox>(price);
    Run();
    EXPECT_THAT(told, ElementsAre("renew true", "renew true", "call false"));
    EXPECT_THAT(Seen<UIPromptMessage>(), Not(Contains("It has sailed already.")));
}

TEST_F(Galleon, AnAnswerMarksTheCellThatWasAskedFor) {
    Ask();
    Do("silent Q_PayOneMission");
    ZORProtocol::GalleonOrderRequest_Q_PayOneMission(1, 2, Note("first"));
    ZORProtocol::GalleonOrderRequest_Q_PayOneMission(0, 0, {});  // while the first one waits
    // The answer bears no cell, just a 0, so the client has to remember which one it asked for.
    // The second request must not replace it: (1, 2) is marked and (0, 0) isn't.
    Tell(17604, std::uint32_t{0});
    const auto& rows = galleon.galleonData->requestItemDatas();
    EXPECT_TRUE(rows[1][2]->isDone());
    EXPECT_FALSE(rows[0][0]->isDone());
    EXPECT_THAT(told, ElementsAre("check true", "first true"));
}

TEST_F(Galleon, RefusesWhatIsMissing) {
    Ask();
    const std::int32_t wanted = galleon.galleonData->requestItemDatas()[0][0]->resData().itemListPKey();
    // Drops all the player has of the wanted item, so the first try has nothing to pay with.
    ZORProtocol::Send(Protocol::Outer::Item::ePacketId::Q_Drop,
                      ItemData{wanted, static_cast<std::uint16_t>(Count(wanted))});
    Run();
    ZORProtocol::GalleonOrderRequest_Q_PayOneMission(0, 0, Note("without"));
    Run();
    Do("cargo 1");
    // The same cell twice: the first time it is paid, the second time it is done already and
    // refused.
    for (const char* name : {"with", "again"}) {
        ZORProtocol::GalleonOrderRequest_Q_PayOneMission(0, 0, Note(name));
        Run();
    }
    // Rows go from 0 to 2, so row 3 doesn't exist.
    ZORProtocol::GalleonOrderRequest_Q_PayOneMission(3, 0, Note("nowhere"));
    Run();
    EXPECT_THAT(told,
                ElementsAre("check true", "without false", "with true", "again false", "nowhere false"));
}

TEST_F(Galleon, IsAskedAboutAgainWhenItsTimeIsOver) {
    // The order ends in three seconds. The first wait is too short for that, so the one-cell list
    // still stands; after the second it has been asked for again. Cell (0, 1) tells the two apart,
    // since the test's answer has none there.
    Answer({Doing, Seconds() + 3});
    Run(20);
    EXPECT_EQ(galleon.galleonData->nextOrderRequestDatas().size(), 0u);
    EXPECT_EQ(galleon.galleonData->requestItemDatas()[0][1], nullptr);
    Run(30);
    EXPECT_NE(galleon.galleonData->requestItemDatas()[0][1], nullptr);  // the library's own
    // An answer whose time is already over is no use, and its callback ends with false.
    Answer({Doing, Seconds() - 1});
    EXPECT_THAT(told, ElementsAre("renew true", "renew false"));
}

TEST_F(Galleon, IsAskedAboutAgainAfterALostConnection) {
    Answer({Doing, Seconds() + 3});
    // The question that follows when the time is over gets no answer, so the old list stays until
    // the game is ready again and asks once more.
    Do("silent 17601");
    Run(150);  // the question is lost
    EXPECT_EQ(galleon.galleonData->requestItemDatas()[0][1], nullptr);
    ZOREvent::Raise(OnReadyGame{});
    Run();
    EXPECT_NE(galleon.galleonData->requestItemDatas()[0][1], nullptr);
}

TEST_F(Galleon, HasSailedAlsoWhenTheLineBrokeBeforeTheAnswer) {
    Ask();
    ZORProtocol::GalleonOrderRequest_Q_SettleStage({});
    // The line is cut right after the request, so its answer can't be waited for. The new state
    // has to come from asking again after the reconnect.
    Ivra::Call.GameNet_CloseConnect();
    Ivra::Call.GameNet_ConnectLoginServer("localhost", 1, account, 1, "token", 0);
    ZOREvent::Raise(OnReadyGame{});
    Run();
    EXPECT_TRUE(galleon.galleonData->isCooldown());
}

TEST_F(Galleon, HasSailedAlsoWhenTheAnswerComesLate) {
    Ask();
    // Sent without the usual request method, so no callback belongs to the answer. It has to
    // change the state nevertheless.
    ZORProtocol::Send(Protocol::Outer::GalleonOrder::ePacketId::Q_SettleStage);  // nobody waits for it
    Run();
    EXPECT_TRUE(galleon.galleonData->isCooldown());
}

TEST_F(Galleon, SailsByItselfAndPaysByLetter) {
    Do("cargo 2");
    Ask();
    // Fills the middle row, so that there is a reward to be paid when the time runs out.
    for (std::uint8_t col = 0; col < 3; ++col) {
        ZORProtocol::GalleonOrderRequest_Q_PayOneMission(1, col, {});
        Run();
    }
    // The letters are fetched before they are counted, so that older ones aren't taken for the new
    // one. The first new letter then stands at index before.
    ZORProtocol::Q_MailHead();
    Run();
    const std::size_t before = Letters().Mails().size();
    PassServerTime(25 * 60 * 60 * 1000);
    Ask();
    EXPECT_TRUE(galleon.galleonData->isCooldown());
    ASSERT_GT(Letters().Mails().size(), before);
    EXPECT_EQ(Letters().Mails()[before]._titleID, 1757001);
}

/// The ship's own states, too short to be waited for.
TEST_F(Galleon, LiesInTheBayAsTheOrderSays) {
    Object* bay = Object::Create("bay");
    // Waits first and then names the animation, or "none" without a ship. Its long wait skips the
    // short states, which are therefore read directly below.
    const auto state = [&] {
        Run(100);
        const auto* ship = bay->GetBelow<Animator>(true);
        return ship ? const_cast<Animator*>(ship)->Now().name : "none";
    };
    Answer({Cooldown, Seconds() + 5000});
    bay->Add<GalleonPrefabContent>();
    EXPECT_EQ(state(), "none");
    Answer({Doing, Seconds() + 5000});
    // Stops as soon as the ship is there, at most after 500 steps, to catch it while it still
    // comes in.
    for (int i = 0; i < 500 && !bay->GetBelow<Animator>(true); ++i)
        Run(1);
    EXPECT_EQ(bay->GetBelow<Animator>(true)->Now().name, "SW_switch02_on");
    EXPECT_EQ(state(), "SW_switch03_idle");
    Answer({Cooldown, Seconds() + 5000});
    Run(2);
    // The order is back while the ship is leaving. The ship doesn't jump: it ends its way out,
    // comes in again and only then lies idle.
    Answer({Doing, Seconds() + 5000});  // while it still sails
    EXPECT_EQ(bay->GetBelow<Animator>(true)->Now().name, "SW_switch02_off");
    EXPECT_EQ(state(), "SW_switch02_on");
    EXPECT_EQ(state(), "SW_switch03_idle");

    CacheLoginData::VillageOwnerId = 900001;  // Robin's village has none
    Object* theirs = Object::Create("theirs");
    theirs->Add<GalleonPrefabContent>();
    Run(30);
    EXPECT_FALSE(theirs->GetBelow<Animator>(true));
    bay->Destroy();
    theirs->Destroy();
}

}  // namespace
