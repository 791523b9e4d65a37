// The order board's window.

#include "buying/adverts/AdMobManager.h"
#include "data/rows/ItemsRows.h"
#include "data/rows/ProductionRows.h"
#include "data/rows/QuestsRows.h"
#include "engine/system/Settings.h"
#include "events/BuildingEvents.h"
#include "events/QuestEvents.h"
#include "events/SessionEvents.h"
#include "events/ZOREvent.h"
#include "player/CacheLoginData.h"
#include "player/OfflineWindows.h"
#include "player/reward/UIQuantityReward.h"
#include "quests/orders/PlayerAdOrder.h"
#include "quests/orders/PlayerOrders.h"
#include "quests/orders/window/UIOrder.h"
#include "quests/orders/window/UIOrderScrollItem.h"
#include "session/TimeComponent.h"
#include "ui/confirm/UIConfirmBox.h"
#include "ui/dialog/UIPromptMessage.h"

namespace {

using Protocol::Data::Order;
using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::Not;

// The board's window runs against the offline game. Each order has its own description number,
// 9900 plus its slot, so the text on the page tells which order is shown.
class OrderBoard : public OfflineWindows {
protected:
    /// Three orders and a free place between them; each asks for one wheat more than its slot.
    OrderBoard() {
        std::string rows = "Pkey,OrderQuality,OrderDescId\n", drops = "Pkey,DropItemId,DropCount\n";
        for (int slot = 0; slot < 10; ++slot) {
            rows += fmt::format("{},4,{}\n", slot + 1, 9900 + slot);
            drops += fmt::format("{},{},{}\n", slot + 1, wheat, slot + 1);
        }
        SetTable<OrderList>(rows);
        SetTable<DropList>(drops);
        // The village owner decides whose board the window shows. With the player's own id it is
        // their own.
        CacheLoginData::VillageOwnerId = profile.PlayerId();
        // The list has ten places whatever hangs there. Slots 0, 2 and 3 get orders; the others
        // get a model around an empty Order, not a null pointer.
        for (std::uint8_t slot = 0; slot < 10; ++slot)
            orders.m_orders.push_back(
                std::make_shared<PlayerOrderModel>(slot, slot < 4 && slot != 1 ? Asking(slot) : Order()));
        log.clear();
    }
    // The owner and the settings outlive PlayerData's reset, so they are put back here, or the
    // next test would start in somebody else's village.
    ~OrderBoard() override {
        CacheLoginData::VillageOwnerId = 0;
        Settings::DeleteAll();
    }

    // Slot 2 gives order 58000003 and drop 18000003, which asks for 3 wheat. Slots above 9 have no
    // rows.
    static Order Asking(std::uint8_t slot) {
        Order order;
        order.PKeyOrder = 58000001 + slot;
        order.OrderConditon[0].PKeyDrop = 18000001 + slot;
        return order;
    }
    // The model goes into the list before the event is raised, since the event carries just the
    // slot and the listener has to look the order up.
    void Hang(std::uint8_t slot) {
        orders.m_orders[slot] = std::make_shared<PlayerOrderModel>(slot, Asking(slot));
        ZOREvent::Raise(OnGetNewOrderSuccess{slot});
        Run();
    }

    // The window must be open: the pointer from GetUI is used without a check.
    static std::vector<UIOrderScrollItem*> Sheets() {
        return UIManager::GetUI<UIOrder>()->object->GetAllBelow<UIOrderScrollItem>();
    }
    /// The slots on the sheets, -1 for a free place.
    static std::vector<int> Slots() {
        std::vector<int> slots;
        // The advert order has the index 255 and so counts as a free place here. The list is then
        // cut or filled up to five, so the tests needn't know how many sheets there are.
        for (const UIOrderScrollItem* sheet : Sheets())
            slots.push_back(sheet->orderModel() && sheet->orderModel()->orderIndex() < 10
                                ? sheet->orderModel()->orderIndex()
                                : -1);
        slots.resize(5);
        return slots;
    }
    static int Chosen() { return UIOrder::NowOrderModel() ? UIOrder::NowOrderModel()->orderIndex() : -1; }
    // Takes the position of a sheet, not a slot: on the first board, Tap(2) reaches the order of
    // slot 3.
    static void Tap(std::size_t sheet) {
        PointerEvent touch;
        Sheets()[sheet]->Click(touch);
        Run();
    }

    PlayerOrders& orders = PlayerData::Of<PlayerOrders>();
};

TEST_F(OrderBoard, ShowsTheOrderThatWasAskedFor) {
    ZOREvent::Raise(RequestBuildingWindow{7, eBuildingType::OrderBuilding});
    Run();
    // Orders stand in the order of their slots without gaps, and free places come last. The first
    // sheet is chosen if nobody asked for a slot.
    EXPECT_THAT(Slots(), ElementsAre(0, 2, 3, -1, -1));
    EXPECT_EQ(Chosen(), 0);
    EXPECT_THAT(Seen<UIOrder>(), Contains("9900"));
    Tap(2);
    EXPECT_EQ(Chosen(), 3);
    EXPECT_THAT(Seen<UIOrder>(), Contains("<color=red>0</color>/4"));
    Tap(4);
    EXPECT_EQ(Chosen(), 3) << "there is nothing to show";

    UIManager::CloseUI<UIOrder>();
    UIManager::OpenUI<UIOrder>(std::uint8_t{2});
    Run();
    EXPECT_EQ(Chosen(), 2);
    UIManager::CloseUI<UIOrder>();
    // Slot 1 is empty. Asking for it chooses nothing, and the window doesn't move on to another
    // order by itself.
    UIManager::OpenUI<UIOrder>(std::uint8_t{1});
    Run();
    EXPECT_EQ(Chosen(), -1);
    UIManager::CloseUI<UIOrder>();

    // With ten empty places there is nothing to show, so the window closes itself again and says
    // why.
    orders.m_orders.assign(10, std::make_shared<PlayerOrderModel>(0, Order()));
    UIManager::OpenUI<UIOrder>();
    Run(2);
    EXPECT_FALSE(UIManager::IsShow<UIOrder>());
    EXPECT_THAT(Seen<UIPromptMessage>(), Contains("There are no orders now."));
}

TEST_F(OrderBoard, FollowsWhatHappens) {
    UIManager::OpenUI<UIOrder>(std::uint8_t{2});
    Run();
    Hang(1);
    // The new order takes the first free sheet instead of moving in between slots 0 and 2, so
    // nothing shifts under the player's finger.
    EXPECT_THAT(Slots(), ElementsAre(0, 2, 3, 1, -1)) << "each order stays on its sheet";
    EXPECT_EQ(Chosen(), 2);

    // Slot 2 asks for 3 wheat. With 3 the number turns green, and with 5 the page shows all that
    // is there, not just what is needed.
    Do(fmt::format("additem {} 3", wheat));
    Run();
    EXPECT_THAT(Seen<UIOrder>(), Contains("<color=green>3</color>/3"));
    Do(fmt::format("additem {} 2", wheat));
    Run();
    EXPECT_THAT(Seen<UIOrder>(), Contains("<color=green>5</color>/3"));

    // Slot 2 is the chosen order and now rests. The old page is still turning away when the button
    // is pressed, and that press must do nothing.
    orders.SetAbortOrder({{}, 2, TimeComponent::GetServerTime() + 90'000});
    Press<UIOrder>("Give up");
    EXPECT_THAT(Seen<UIPromptMessage>(), IsEmpty()) << "the page that turns away has nothing left to give up";
    Run();
    EXPECT_THAT(Seen<UIOrder>(), Contains("The next order comes in"));
    EXPECT_THAT(Slots(), ElementsAre(0, 2, 3, 1, -1));
    Do("addmoney 1 9");
    // The request to skip the rest gets no answer. The second press therefore comes while the
    // first payment is still under way, and it mustn't ask for the price again.
    Do("silent Q_PassCooldown");
    Press<UIOrder>("Speed up");
    Press<UIConfirmBox>("1");
    Press<UIOrder>("Speed up");
    EXPECT_FALSE(UIManager::IsShow<UIConfirmBox>()) << "it is paid for";
    Hang(2);
    EXPECT_THAT(Seen<UIOrder>(), Not(Contains("The next order comes in")));

    ZOREvent::Raise(OnOrderCompleted{});
    EXPECT_FALSE(UIManager::IsShow<UIOrder>());
}

TEST_F(OrderBoard, ShowsWhatHangsThereAfterANewConnection) {
    UIManager::OpenUI<UIOrder>(std::uint8_t{2});
    Run();
    // The order in the slot is exchanged without any event of its own. The window has to read the
    // list anew when the game is ready again, or it would go on showing 9902.
    orders.m_orders[2] = std::make_shared<PlayerOrderModel>(std::uint8_t{2}, Asking(5));
    ZOREvent::Raise(OnReadyGame{});
    Run();
    EXPECT_THAT(Seen<UIOrder>(), Contains("9905"));
}

TEST_F(OrderBoard, FollowsHelpThatIsAskedForNoMore) {
    UIManager::OpenUI<UIOrder>();
    Run();
    // The same object is looked at before and after, so the sheet has to be updated in place.
    const Object* heart = Sheets()[0]->object->FindDeep("_helpTag");
    orders.HelpOrderAdd({{}, 0, 1});
    Run();
    EXPECT_TRUE(heart->IsShown());
    orders.HelpOrderRemove(0);
    Run();
    EXPECT_FALSE(heart->IsShown());
    UIManager::CloseUI<UIOrder>();

    // At the neighbour's the next one comes up.
    constexpr std::uint32_t neighbour = 900001;
    CacheLoginData::VillageOwnerId = neighbour;
    for (const std::uint8_t slot : {0, 1, 2})
        orders.HelpOrderNotifyAdd(neighbour, {slot, 58000001 + slot, Asking(slot).OrderConditon});
    UIManager::OpenUI<UIOrder>();
    Run();
    // Which wish comes up first isn't laid down, so the rest of the test works with whatever was
    // chosen.
    const int first = Chosen();
    ASSERT_GE(first, 0);
    orders.HelpOrderNotifyRemove(neighbour, static_cast<std::uint8_t>(first));
    Run();
    EXPECT_THAT(Chosen(), testing::AllOf(testing::Ge(0), testing::Ne(first)));
    EXPECT_THAT(Seen<UIOrder>(), Contains(fmt::format("{}", 9900 + Chosen())));

    // With a new connection the list comes anew.
    std::array<Protocol::Data::HelpOrder, 3> wishes{};
    const auto chosen = static_cast<std::uint8_t>(Chosen());
    // The chosen slot stays filled but gets another order, row 6 with the text 9905. A window that
    // compared slots alone would miss the change.
    wishes.at(chosen) = {chosen, 58000006, Asking(5).OrderConditon};
    orders.SetVillageHelpOrders(wishes);
    Run();
    EXPECT_THAT(Seen<UIOrder>(), Contains("9905"));

    // Whoever would rather keep the last ones doesn't read that some are missing.
    SetTable<FarmProductList>(fmt::format("Pkey,HarvestItem\n1,{}\n", wheat));
    Do(fmt::format("additem {} 6", wheat));
    Run();
    Press<UIOrder>("Help out");
    Press<UIConfirmBox>("Cancel");
    EXPECT_THAT(Seen<UIPromptMessage>(), Not(Contains("Something is still missing")));

    wishes = {};
    orders.SetVillageHelpOrders(wishes);
    Run();
    EXPECT_THAT(Seen<UIOrder>(), Not(Contains("9905")));
}

TEST_F(OrderBoard, AsksNothingMoreOfWhoHasBeenHelped) {
    SetTable<FarmProductList>(fmt::format("Pkey,HarvestItem\n1,{}\n", wheat));
    // One wheat is all that slot 0 asks for and all there is, so pressing Done brings up the
    // question about the last of the harvest.
    Do(fmt::format("additem {} 1", wheat));
    UIManager::OpenUI<UIOrder>();
    Run();
    Press<UIOrder>("Done");  // with the last of the harvest?
    orders.HelpOrderNotifyAssist(profile.PlayerId(), 2, 900001);
    EXPECT_TRUE(UIManager::IsShow<UIConfirmBox>()) << "that was another order";
    // The question is about slot 0, and somebody else has now fulfilled that order. The box closes
    // at once, without waiting for a frame.
    orders.HelpOrderNotifyAssist(profile.PlayerId(), 0, 900001);
    EXPECT_FALSE(UIManager::IsShow<UIConfirmBox>());
}

TEST_F(OrderBoard, TakesNoMoreThanADayBears) {
    UIManager::OpenUI<UIOrder>();
    Run();
    Do(fmt::format("additem {} 9", wheat));
    // Fifty orders reach the day's limit, and the refresh time lies so far ahead that the day
    // can't have ended.
    orders.m_dailyOrderCount = 50;
    orders.m_refreshTime = UINT64_MAX;
    Press<UIOrder>("Done");
    EXPECT_THAT(Seen<UIPromptMessage>(), Contains("That was the last order for today."));
    // A refresh time in the past means that a new day has begun, so the count starts again before
    // the limit is checked. It stays at 0 because the silenced request never brings an answer that
    // would count the order.
    orders.m_refreshTime = 0;
    Do("silent Q_CompleteOrder");
    UIOrder::Deal_CompleteOrder(0, false);
    EXPECT_EQ(orders.m_dailyOrderCount, 0) << "the next day has begun";

    // The line is slow, and the player taps again, or something else: nothing is refused.
    UIOrder::Deal_CompleteOrder(0, false);
    // The completion of slot 0 is still unanswered. Further requests for the same order are
    // dropped quietly instead of being sent and refused.
    UIOrder::Deal_GiveUpOrder(*orders.m_orders[0]);
    UIOrder::Deal_HelpOrderAdd(*orders.m_orders[0]);
    Run(6);
    EXPECT_THAT(Seen<UIPromptMessage>(), Not(Contains("That didn't work. Look again.")));
}

TEST_F(OrderBoard, PaysForAnAdvertToo) {
    ZORProtocol::Request_Q_Ad();
    Run();
    UIManager::OpenUI<UIOrder>();
    Run();
    // The advert order hangs on the last sheet. The number is needed again at the end, where it
    // equals the number of sheets on a board without it.
    const std::size_t advert = Sheets().size() - 1;
    Tap(advert);
    EXPECT_EQ(Chosen(), 255);
    EXPECT_THAT(Seen<UIOrder>(), Contains("3/3"));
    AdMobManager::Instance().Reset();  // as at midnight: the new ones come in a moment
    ZOREvent::Raise(OnNewDay{});
    Run();
    EXPECT_TRUE(Sheets()[advert]->object->FindDeep("_activeDeploy")->IsShown());
    // Watching pays at once, closes the board and starts the rest of the advert order. While it
    // rests a tap doesn't choose it, so the choice stays on slot 0.
    Press<UIOrder>("Watch");
    Run();
    EXPECT_TRUE(UIManager::IsShow<UIQuantityReward>());
    EXPECT_FALSE(UIManager::IsShow<UIOrder>());
    EXPECT_EQ(PlayerData::Of<PlayerAdOrder>().adOrderData()->OrderStatus(), eOrderStatus::Cooldown);

    UIManager::OpenUI<UIOrder>();
    Run();
    Tap(advert);
    EXPECT_EQ(Chosen(), 0) << "it rests";

    // The neighbour's board has none, also when the rest is over.
    CacheLoginData::VillageOwnerId = 900001;
    orders.HelpOrderNotifyAdd(900001, {0, 58000001, Asking(0).OrderConditon});
    UIManager::CloseUI<UIOrder>();
    UIManager::OpenUI<UIOrder>();
    Run();
    // The end of the rest is announced while the neighbour's board is open. The window hears it
    // too, and mustn't add the advert's sheet there.
    PlayerData::Of<PlayerAdOrder>().onAdOrderCooldownEndEvent();
    Run();
    EXPECT_EQ(Sheets().size(), advert);
}

}  // namespace
