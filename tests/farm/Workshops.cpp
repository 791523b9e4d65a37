// Workshops: their queues, their window, and what shortens a wait.

#include "build/UIBuildInfoNode.h"
#include "data/resources/ResData.h"
#include "data/rows/ItemsRows.h"
#include "engine/input/Handlers.h"
#include "engine/ui/controls/ScrollView.h"
#include "events/BuildingEvents.h"
#include "events/FarmEvents.h"
#include "events/FlyToRequests.h"
#include "events/ZOREvent.h"
#include "farm/ProduceManager.h"
#include "farm/WorkTest.h"
#include "farm/production/UIAccelerate.h"
#include "farm/production/UIProduct.h"
#include "farm/production/UIProductQueueItem.h"
#include "farm/production/slotProductBase.h"
#include "session/TimeComponent.h"
#include "states/GameEntry.h"
#include "ui/confirm/UIConfirmBox.h"
#include "ui/confirm/UIConfirmBoxPage.h"
#include "world/World.h"

namespace {

using testing::Each;
using testing::ElementsAre;

// What a workshop is asked to make, not the good that comes out: makeFlour goes into the queue,
// flour into the bag.
constexpr std::int32_t makeFlour = 34000101, makeMash = 34000102, makeBread = 34000201;

// Each test starts with a mill of its own. Make and Fetch send the requests without any window,
// and Queue and SecondsLeft read what the manager holds after the answer.
class Workshops : public WorkTest {
protected:
    void SetUp() override {
        WorkTest::SetUp();
        workshop = Build(mill, 50, 29);
        // Kept beside the building, as the id still finds it after the scene was left and loaded
        // again.
        id = workshop->BuildingID;
    }
    void Make(std::int32_t product) {
        // A refusal isn't reported here. It shows only in a queue and a bag that stay as they
        // were.
        ProduceManager::Q_Produce::Do(ProduceManager::_instance(), id, product);
        Wait(2);
    }
    void Fetch() {
        ProduceManager::Q_GetProduct::Do(ProduceManager::_instance(), id);
        Wait(2);
    }
    // One entry for each slot the player has, with 0 for an empty one, so the size also tells how
    // many slots are open.
    std::vector<std::int32_t> Queue() const {
        std::vector<std::int32_t> products;
        for (const auto& slot : ProduceManager::QueueOf(id).slots)
            products.push_back(slot.PKeyProduce);
        return products;
    }
    /// Of the good in a slot, from now on.
    double SecondsLeft(std::size_t slot) const {
        // Both times become doubles before the subtraction, so a finish that is already past gives
        // a negative number and can't wrap round.
        const auto finish = static_cast<double>(ProduceManager::QueueOf(id).slots[slot].FinishTime);
        return (finish - static_cast<double>(TimeComponent::GetServerTime())) / 1000;
    }

    Ref<Building> workshop;
    std::uint64_t id = 0;
};

/// Like wells.
TEST_F(Workshops, OfferAgainWhatATapDidntFetchBeforeTheLineBroke) {
    using TYPE = UIBuildInfoNode::TYPE;
    const std::uint64_t spring = Build(well, 54, 29)->BuildingID;
    Give(wheat, 10);
    Make(makeFlour);
    // Long enough for the flour and for the well to have something to fetch, so both bubbles are
    // up.
    Pass(70);
    // Looked up anew at each call, as bubbles come and go; null means that there is none.
    const auto bubbles = [=, this] {
        return std::array{UIBuildInfoNode::GetNode(id, TYPE::_Product),
                          UIBuildInfoNode::GetNode(spring, TYPE::_Receive)};
    };
    // Both requests will stay without an answer. The bubbles go with the tap all the same, while
    // the goods are still at the server.
    for (const char* request : {"silent Q_GetProduct", "silent Q_ReceiveIncome"})
        Do(request);
    for (const UIBuildInfoNode* bubble : bubbles()) {
        ASSERT_TRUE(bubble);
        bubble->object->GetAllBelow<Button>(true).front()->click();
    }
    Wait();
    EXPECT_THAT(bubbles(), Each(nullptr));
    // The client reports itself ready, as after a new connection, and what was never fetched must
    // be offered again.
    ZORProtocol::Q_ReadyGame();
    Wait();
    EXPECT_THAT(bubbles(), Each(testing::NotNull()));
}

TEST_F(Workshops, MakeOneThingAfterTheOther) {
    Give(wheat, 10);
    const std::int32_t had = Count(wheat);
    std::vector<std::int32_t> flown;
    ZOREvent::Register<RequestFlyObjectByResDatas>(this, [&](const RequestFlyObjectByResDatas& request) {
        for (const ResData& thing : request.Rewards)
            flown.push_back(thing.itemListPKey());
        EXPECT_EQ(request.FromPositions.size(), 1u);
    });
    Make(makeFlour);
    Make(makeFlour);
    // Each flour takes two wheat, paid when it is ordered and not when it is begun.
    EXPECT_EQ(Count(wheat), had - 4);
    EXPECT_TRUE(ProduceManager::CheckProtucting(id));
    EXPECT_FALSE(ProduceManager::CheckProduceOK(id));
    EXPECT_NEAR(SecondsLeft(1), SecondsLeft(0) + 20, 0.1) << "it begins when the first one is done";

    // Twenty seconds for each, so after 21 the first is done and the second has begun: both
    // questions are true at the same time.
    Pass(21);
    EXPECT_TRUE(ProduceManager::CheckProduceOK(id));
    EXPECT_TRUE(ProduceManager::CheckProtucting(id));
    Fetch();
    EXPECT_EQ(Count(flour), 1);
    // The finished good leaves its slot and the next one moves to the front.
    EXPECT_THAT(Queue(), ElementsAre(makeFlour, 0, 0));
    EXPECT_THAT(flown, ElementsAre(flour, 15000052)) << "and the experience";

    // Nobody has to be there.
    StateManager::ChangeState<StateEmpty>();
    Wait();
    // The second flour had 19 seconds to go, so these 20 finish it with no village loaded.
    Pass(20);
    Enter(account);
    Begin();
    Arrive();
    ASSERT_TRUE(Until([&] { return Building::GetBuildingByID(id); }));
    EXPECT_TRUE(ProduceManager::CheckProduceOK(id));
    Fetch();
    EXPECT_EQ(Count(flour), 2);
}

TEST_F(Workshops, RefuseWhatCantBeMade) {
    Give(wheat, 20);
    const std::int32_t had = Count(wheat);
    Make(makeBread);  // that is the oven's
    Make(34000104);   // for a higher level
    Make(makeMash);   // without carrots
    Make(12345);
    EXPECT_THAT(Queue(), ElementsAre(0, 0, 0));
    for (int i = 0; i < 4; ++i)
        Make(makeFlour);
    // Four are asked for and three fit, so 3 x 2 = 6 wheat are gone; the refused one costs
    // nothing.
    EXPECT_EQ(Count(wheat), had - 6) << "there are three slots";
    // It asks to put the mill into storage, which has to be refused while goods are in its queue.
    World::Instance()->Q_Storage(id);
    Wait();
    EXPECT_TRUE(Building::GetBuildingByID(id)) << "it is at work";

    // Each further slot costs twice as much as the one before. The money is given before the
    // balance is read, so only the price shows in the difference.
    for (const std::int32_t price : {5, 10, 20, 40}) {
        Do("addmoney 1 100");
        const std::uint32_t before = PlayerData::Of<PlayerMoney>().currency.Cash;
        ProduceManager::Q_UnlockSlot::Do(ProduceManager::_instance(), id);
        Wait(2);
        EXPECT_EQ(before - PlayerData::Of<PlayerMoney>().currency.Cash, static_cast<std::uint32_t>(price));
    }
    ProduceManager::Q_UnlockSlot::Do(ProduceManager::_instance(), id);
    Wait(2);
    // Three at the start and four bought make seven; the fifth request opens nothing.
    EXPECT_EQ(Queue().size(), 7u) << "there are no more";
}

TEST_F(Workshops, AreDoneSoonerForDiamondsAndCards) {
    // The recipe used here is refused at the starting level, as the test above shows.
    Do("addexp 9000");
    Give(15002014, 4);
    Make(34000104);
    Make(34000104);
    ProduceManager::Q_SpeedUp::Do(ProduceManager::_instance(), id);
    Wait(2);
    EXPECT_TRUE(ProduceManager::CheckProduceOK(id));
    // The second one waited for the first, so its finish has to move forward with it: what remains
    // is at most its own making time.
    EXPECT_LE(SecondsLeft(1), 60) << "what waits comes sooner, too";

    std::vector<std::pair<std::int32_t, std::int32_t>> told;
    ZOREvent::Register<OnSpeedUp>(
        this, [&](const OnSpeedUp& done) { told.emplace_back(done.PKey, done.CardPKey); });
    Give(shortNap, 2);
    // The last number is the slot. The first good lies finished in slot 0, so the work to shorten
    // is in slot 1.
    TimedWork{TimedWork::TYPE::PRODUCT, id, 1}.UseCards(shortNap, 1);
    Wait(2);
    EXPECT_FALSE(ProduceManager::CheckProtucting(id));
    EXPECT_EQ(Count(shortNap), 1);
    EXPECT_THAT(told, ElementsAre(std::pair(34000104, shortNap))) << "what was being made";
    // The same call once more, now with nothing in the making: the card must stay in the bag.
    TimedWork{TimedWork::TYPE::PRODUCT, id, 1}.UseCards(shortNap, 1);
    Wait(2);
    EXPECT_EQ(Count(shortNap), 1) << "there is nothing to wait for";
}

TEST_F(Workshops, TheWindowShowsWhatIsMadeThere) {
    Give(wheat, 10);
    Make(makeFlour);
    Make(makeFlour);
    Pass(21);
    UIProduct& window = Open<UIProduct>(id);
    std::vector<std::int32_t> products;
    for (const auto* entry : window.object->GetAllBelow<slotProductBase>())
        products.push_back(entry->Pkey);
    EXPECT_THAT(products, ElementsAre(makeFlour, makeMash, 34000103)) << "and not what opens much later";
    auto& first = *window.object->GetBelow<slotProductBase>();
    // It shows the tip for the same good again and gives its height. If each call moved the tip on
    // from where it was, the second height would differ.
    const auto heightOfTip = [&] {
        window.SetMaterial(first);
        Wait();
        return window.object->FindDeep("_tip")->transform.Position().y;
    };
    const float height = heightOfTip();
    EXPECT_EQ(heightOfTip(), height) << "it stays there";
    PointerEvent finger;
    Handlers::Run(first.object->FindDeep("_icon"), &TakesPointerUp::PointerUp, finger);
    EXPECT_FALSE(window.object->FindDeep("_tip")->IsShown()) << "a window that came over it has the tap";

    using enum UIProductQueueItem::Status;
    const auto slots = window.object->GetAllBelow<UIProductQueueItem>();
    std::vector<UIProductQueueItem::Status> states;
    for (const auto* slot : slots)
        states.push_back(slot->GetStatus());
    // Three slots of the player's own, then the one that can be bought next, then three that must
    // wait for it: seven in all, also where nothing can be made yet.
    EXPECT_THAT(states, ElementsAre(Finish, Making, Empty, Unlockable, Lock, Lock, Lock));
    EXPECT_EQ(slots[3]->GetUnlockCash(), 5);

    Press(*slots[0], "_finishMark");
    EXPECT_EQ(Count(flour), 1);
    // The entries stay and their contents move up, so the first one now shows the second flour.
    EXPECT_EQ(slots[0]->GetStatus(), Making);
    // One of its 20 seconds was over already, and no request is sent: the entry has to watch the
    // clock.
    Pass(20);
    EXPECT_EQ(slots[0]->GetStatus(), Finish) << "it sees by itself that the time is over";

    Make(makeFlour);
    Pass(21);
    // The answer to the next fetch is left out. The tap on the second slot then must not send
    // another request while the first is still open.
    Do("silent Q_GetProduct");
    Press(*slots[0], "_finishMark");
    Press(*slots[1], "_finishMark");
    EXPECT_EQ(Count(flour), 1) << "one question brings both";
    WorkTest::Wait(120);
    Press(*slots[1], "_finishMark");
    // After enough frames the open request no longer blocks, and one tap brings both: 1 + 2 = 3.
    EXPECT_EQ(Count(flour), 3) << "nobody waits for ever";
}

TEST_F(Workshops, OneMorePlaceCostsWhatWasAskedOrNothing) {
    Do("addmoney 1 100");
    const std::uint32_t before = PlayerData::Of<PlayerMoney>().currency.Cash;
    const UIProduct& window = Open<UIProduct>(id);
    // Index 3 is the first slot that isn't open yet, the one for 5.
    Press(*window.object->GetAllBelow<UIProductQueueItem>()[3], "_unlockButton");
    ASSERT_TRUE(Until([] { return UIManager::IsShow<UIConfirmBox>(); }));
    // It is bought behind the open question, so the next slot would cost 10. Confirming the old
    // question for 5 must not buy that one: 5 are gone in all, not 15.
    ProduceManager::Q_UnlockSlot::Do(ProduceManager::_instance(), id);  // asked for before, on a slow line
    Wait();
    Press(*UIManager::GetUI<UIConfirmBox>()->object->GetBelow<UIConfirmBoxPage>(), "_btn_iconText");
    EXPECT_EQ(before - PlayerData::Of<PlayerMoney>().currency.Cash, 5u);
}

TEST_F(Workshops, TheWindowHearsOfANewLevel) {
    const UIProduct& window = Open<UIProduct>(id);
    // Counted anew at each call, as the window has to add the new good while it is open.
    const auto goods = [&] { return window.object->GetAllBelow<slotProductBase>().size(); };
    const std::size_t before = goods();
    Do("addexp 3000");
    Wait();
    EXPECT_EQ(goods(), before + 1);
}

TEST_F(Workshops, RareGoodsComeFirstAndPagesTurn) {
    Do("addexp 30000");
    const Building* kitchen = Build(40000304, 54, 29);
    UIProduct& window = Open<UIProduct>(kitchen->BuildingID);
    const auto first = [&] { return window.object->GetAllBelow<slotProductBase>().front()->Pkey; };
    EXPECT_EQ(first(), 34000401);
    EXPECT_FALSE(IsSeen(window, "_pageButtonL"));
    // One turn brings the last page, so there are two: the left button appears and the right one
    // goes.
    Press(window, "_pageButtonR");
    EXPECT_TRUE(IsSeen(window, "_pageButtonL"));
    EXPECT_FALSE(IsSeen(window, "_pageButtonR"));
    UIProduct::SetLockScrollView(true);
    EXPECT_FALSE(IsSeen(window, "_pageButtonL"));
    UIProduct::SetLockScrollView(false);
    auto& list = *window.object->FindDeep("_listProduce")->Get<ScrollView>();
    // Pulled 200 aside and let go, the list has to slide back to a whole page, here the first,
    // where the right button is shown again.
    list.MoveContent({200, 0});
    list.letGo();
    EXPECT_TRUE(Until([&] { return list.Place().x == 0; })) << "between pages it doesn't rest";
    EXPECT_TRUE(IsSeen(window, "_pageButtonR"));

    // With this in the bag another good comes to the front, and the former first one moves to the
    // second place.
    Give(15002048, 1);
    UIProduct::UpdateUI();
    Wait();
    EXPECT_EQ(first(), 34000407) << "the old catfish is there";

    Give(15004001, 1);
    slotProductBase& pulled = *window.object->GetAllBelow<slotProductBase>()[1];
    window.BeginDrag(pulled);
    // This uses up the catfish while a good is held. The list would be sorted anew, but the entry
    // in the player's hand has to keep its good until the drag ends.
    ProduceManager::Q_Produce::Do(ProduceManager::_instance(), kitchen->BuildingID, 34000407);
    Wait();
    EXPECT_EQ(pulled.Pkey, 34000401) << "the player holds it";
    window.EndDrag(pulled, nullptr);
    Wait();
    EXPECT_EQ(first(), 34000401) << "that was the only catfish";
}

TEST_F(Workshops, AMissingPictureDoesntHideTheList) {
    Assets::Pretend("Icon/flour.drawn", std::nullopt);
    // The picture may have been loaded before. Without dropping it the window would never notice
    // that it is missing.
    Assets::FreeUnused();
    const UIProduct& window = Open<UIProduct>(id);
    EXPECT_TRUE(IsSeen(window, "_listProduce"));
    // The block over the screen has to go too, or the window would be seen but couldn't be used.
    EXPECT_TRUE(Until([] { return !UIManager::IsShow(UIManager::HashOf("UIScreenBlock")); }));
}

TEST_F(Workshops, ConstructionsAreShortenedToo) {
    Give(15004001, 10);
    Give(15004002, 10);
    Give(shortNap, 1);
    World::Q_Building::Do(World::Instance(), 0, oven, {54, 29, 0});
    ASSERT_TRUE(Until([] { return !Building::GetBuildingByPkey(oven).empty(); }));
    const Building* site = Building::GetBuildingByPkey(oven).front();
    // The same window as for goods opens, this time by an event that names the building site.
    ZOREvent::Raise(RequestSpeedUpBuilding{site->BuildingID});
    ASSERT_TRUE(Until([] { return UIManager::IsShow<UIAccelerate>(); }));
    Press(*UIAccelerate::Instance()->object->GetBelow<UIAccelerateItem>(), "_buttonUse");
    EXPECT_EQ(Count(shortNap), 0);
    // One card covers the whole building time. The site is finished at once and the window closes
    // by itself, as nothing is left to shorten.
    EXPECT_EQ(site->GetModelStatus(), Building::ModelStatus::Finish);
    EXPECT_FALSE(UIManager::IsShow<UIAccelerate>());
}

// Waits

TEST(WaitTime, ComparesBeforeItSubtracts) {
    // Begin and finish in milliseconds. At 2000 there are 5000 - 2000 = 3000 left, and (2000 -
    // 1000) / 4000 = 0.25 is done. At 9000 an unsigned subtraction would wrap round to a huge
    // number, so the answer has to be 0; the share stays between 0 and 1.
    const WaitTime time{1000, 5000};
    EXPECT_EQ(time.Left(2000), 3000u);
    EXPECT_EQ(time.Left(9000), 0u);
    EXPECT_FLOAT_EQ(time.Share(2000), 0.25f);
    EXPECT_FLOAT_EQ(time.Share(0), 0);
    EXPECT_FLOAT_EQ(time.Share(9000), 1);
}

TEST_F(Workshops, CardsSayWhatWouldBeLost) {
    // Built by a lambda that is called on the spot, so that the window can be bound to a reference
    // only after it was opened.
    const UIAccelerate& window = [&]() -> UIAccelerate& {
        Give(wheat, 4);
        Make(makeFlour);
        UIAccelerate::OpenProduct(id, 0);
        EXPECT_TRUE(Until([] { return UIManager::IsShow<UIAccelerate>(); }));
        return *UIAccelerate::Instance();
    }();
    UIAccelerateItem& card = *window.object->GetAllBelow<UIAccelerateItem>().front();
    SpeedingCardList tenMinutes{};
    tenMinutes.ItemPkey = shortNap;
    tenMinutes.DecreasingTime = 10;
    Give(shortNap, 5);
    // It gives the card a wait of that many seconds from now, so each case can have its own length
    // without real work behind it.
    const auto at = [&](std::uint64_t seconds) {
        const std::uint64_t now = TimeComponent::GetServerTime();
        card.Setup(tenMinutes, {TimedWork::TYPE::PRODUCT, id, 0}, {now, now + seconds * 1000}, false);
    };
    struct Case {
        std::uint64_t minutes;
        std::int32_t cards;
        bool asks;
        std::int64_t lost;
    };
    // Each card takes off ten minutes. 26 minutes need three, and 30 - 26 = 4 are lost; from 5 on,
    // the 300 seconds passed below, the player is asked. Forty days are 57600 minutes: all five
    // cards in the bag are used, and 50 - 57600 = -57550 means that nothing is lost.
    for (const auto& [minutes, cards, asks, lost] :
         {Case{26, 3, false, 4}, Case{25, 3, true, 5}, Case{21, 3, true, 9},
          Case{60 * 24 * 40, 5, false, -57550}}) {
        at(minutes * 60);
        EXPECT_EQ(TextOf(card, "_textMultiUse"), fmt::format("× {}", cards)) << minutes;
        const auto [overMs, over] = card.CheckOverTime(cards, 300);
        EXPECT_EQ(over, asks) << minutes;
        EXPECT_EQ(overMs / 60'000, lost) << minutes;
    }
    EXPECT_TRUE(IsSeen(card, "_buttonMultiUse"));
    EXPECT_FALSE(IsSeen(card, "_buttonBuy"));
    // The flour in the mill takes 20 seconds, so the work for which the window was opened is over,
    // whatever wait the card was given.
    Pass(30);
    EXPECT_FALSE(UIManager::IsShow<UIAccelerate>()) << "there is nothing to wait for any more";
}

TEST_F(Workshops, CardsAreUsedOneAfterTheOther) {
    constexpr std::int32_t loom = 40000305;  // takes half an hour
    Do("level 9");
    Give(15004003, 6);
    Give(15004004, 4);
    Give(shortNap, 4);
    World::Q_Building::Do(World::Instance(), 0, loom, {54, 29, 0});
    ASSERT_TRUE(Until([] { return !Building::GetBuildingByPkey(loom).empty(); }));
    UIAccelerate::OpenBuild(Building::GetBuildingByPkey(loom).front()->BuildingID);
    ASSERT_TRUE(Until([] { return UIManager::IsShow<UIAccelerate>(); }));
    // Looked up anew at each call, so it also finds the card of a window that was closed and
    // opened again.
    const auto first = [] { return UIAccelerate::Instance()->object->GetBelow<UIAccelerateItem>(); };
    // Answers are held back from here on, so both taps come before the first one is settled. Only
    // one card may go: 4 - 1 = 3.
    Do("slow 1");
    first()->Use(1);
    first()->Use(1);  // a second tap before the answer
    Do("slow 0");
    EXPECT_TRUE(Until([this] { return Count(shortNap) < 4; }));
    Wait();
    EXPECT_EQ(Count(shortNap), 3);

    Give(wheat, 2);
    Make(makeFlour);
    UIManager::CloseUI<UIAccelerate>();
    UIAccelerate::OpenProduct(id, 0);
    ASSERT_TRUE(Until([] { return UIManager::IsShow<UIAccelerate>(); }));
    const auto* card = first();
    // The refused request costs no card, and it must also release the card for the next tap, or
    // the second Use would do nothing.
    Do("refuse Q_SpeedingCard_Product 100");
    card->Use(1);
    Wait();
    EXPECT_EQ(Count(shortNap), 3);
    card->Use(1);
    Wait();
    EXPECT_EQ(Count(shortNap), 2) << "after a refusal the player may try again at once";
}

TEST_F(Workshops, AnAnswerThatComesTooLateTouchesNothingElse) {
    Give(wheat, 10);
    Make(makeFlour);
    Make(makeFlour);
    const TimedWork work{TimedWork::TYPE::PRODUCT, id, 0};
    // The wait as it was when the player saw it. An answer is compared with this copy, not with
    // whatever the slot holds by then.
    const WaitTime seen = *work.Time();
    EXPECT_TRUE(work.IsStill(seen));
    Pass(21);
    // The slot still holds the same flour, but its time is over, so there is nothing left to
    // shorten.
    EXPECT_FALSE(work.IsStill(seen));
    Fetch();
    EXPECT_FALSE(work.IsStill(seen)) << "another good is in that slot now";
    // The slot alone doesn't tell one work from another: the second flour moved into slot 0 with
    // times of its own, and only these fit now.
    EXPECT_TRUE(work.IsStill(*work.Time()));
}

}  // namespace
