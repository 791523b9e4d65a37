// Orders: what the models say, the player's board, help among neighbours, the advert order. The offline
// game's own rules answer.

#include "buying/adverts/AdMobManager.h"
#include "data/rows/BuildingsRows.h"
#include "data/rows/ItemsRows.h"
#include "data/rows/QuestsRows.h"
#include "engine/Frame.h"
#include "engine/system/Settings.h"
#include "events/QuestEvents.h"
#include "events/ZOREvent.h"
#include "player/CacheLoginData.h"
#include "player/OfflinePlayer.h"
#include "player/progress/PlayerBuffs.h"
#include "player/progress/PlayerQuests.h"
#include "protocol/PacketIds.h"
#include "quests/orders/OrderRequests.h"
#include "quests/orders/OrderService.h"
#include "quests/orders/PlayerAdOrder.h"
#include "quests/orders/PlayerOrders.h"
#include "session/ZORProtocol.h"

namespace {

using Protocol::eCurrencyType;
using Protocol::Data::HelpOrder;
using Protocol::Data::Order;
using testing::Contains;
using testing::Each;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

constexpr std::int32_t carrot = 15002002;
// The player and the village have different numbers. Entering takes the village's; the requests
// about help and VillageOwnerId take the player's.
constexpr std::uint32_t neighbour = 900001, neighboursVillage = 900002;

class Orders : public OfflinePlayer {
protected:
    /// All ask for wheat, a few for carrots, too. One asks for it twice.
    Orders() {
        // Group 1 drops 3 wheat, group 2 another 2, and group 3 one carrot. An order with groups 1
        // and 2 therefore asks for 5 wheat in all.
        SetTable<DropList>(fmt::format(
            "Pkey,DropGroupId,DropItemId,DropCount\n1,1,{0},3\n2,2,{0},2\n3,3,{1},1\n", wheat, carrot));
        // In the first row, type 3 is 100 coins and type 1 is 7 experience. The tests meet these
        // numbers again as the extra reward and as the helper's pay.
        SetTable<RewardList>(
            "Pkey,RewardType01,RewardId01,RewardItemQuant01,RewardType02,RewardId02,RewardItemQuant02\n"
            "1,3,0,100,1,0,7\n2,4,15005002,1\n");
        std::string rows =
            "Pkey,OrderType,LvBlockOrderGroupMinimun,LvBlockOrderGroupMaximun,OrderQuality,"
            "OrderDropGroupId01,"
            "OrderDropGroupId02,OrderDropGroupId03,OrderWeight,AssistReward\n";
        // Rows 1 to 12 suit the player's level; the odd ones ask for a carrot as well. Row 13
        // starts at level 90 and row 14 has another type, so neither may ever hang on the board.
        for (int row = 1; row <= 12; ++row)
            rows += fmt::format("{},1,1,99,3,1,2,{},1,17000001\n", row, row % 2 ? "3" : "");
        SetTable<OrderList>(rows + "13,1,90,99,1,1\n14,2,1,99,1,1\n");
        Frame::Run(0.1, false);
        // The tables have to be in place before the player enters and the board is asked for,
        // since the offline game picks the orders from them.
        PlayerData::Reset();
        Enter(account);
        ZORProtocol::Request_Q_GetOrderData();
        Update();
        CacheLoginData::VillageOwnerId = profile.PlayerId();
        log.clear();
    }
    // These live outside PlayerData and would otherwise reach the next test: the village owner,
    // the cached login and what was saved on the device.
    ~Orders() override {
        CacheLoginData::VillageOwnerId = 0;
        CacheLoginData::DelNCacheData();
        Settings::DeleteAll();
    }

    // A drop of 0 stays 0 and leaves that condition unused; others become full keys, so 2 turns
    // into 18000002. There mustn't be more drops than OrderConditon has places.
    static Order Asking(std::initializer_list<std::int32_t> drops, std::int32_t row = 1) {
        Order order;
        order.PKeyOrder = 58000000 + row;
        std::ranges::transform(drops, order.OrderConditon.begin(), [](std::int32_t drop) {
            return Protocol::Data::OrderCondition{drop ? 18000000 + drop : 0};
        });
        return order;
    }
    /// Type, what, how many.
    static std::vector<std::string> Told(const std::vector<Reward>& rewards) {
        std::vector<std::string> told;
        for (const Reward& reward : rewards)
            told.push_back(
                fmt::format("{} {} {}", static_cast<int>(reward.RewardType), reward.rewardId, reward.Num));
        return told;
    }
    // 0 means that the slot is empty. The slot must have a model, as the pointer isn't checked.
    std::int32_t Hanging(std::uint8_t slot) const {
        return orders.GetPlayerSingleOrderData(slot)->order().PKeyOrder;
    }
    void GiveAll() {
        Do(fmt::format("additem {} 50", wheat));
        Do(fmt::format("additem {} 50", carrot));
    }
    // The owner is set between entering and asking for the list, because an answer about a village
    // the player isn't in is turned away.
    void Visit() {
        ZORProtocol::Send(Protocol::Outer::Village::ePacketId::Q_EnterVillage, neighboursVillage);
        Update();
        CacheLoginData::VillageOwnerId = neighbour;
        ZORProtocol::Request_Q_HelpOrderGetList(neighbour, {});
        Update();
    }

    PlayerOrders& orders = PlayerData::Of<PlayerOrders>();
};

using Wishes = OfflinePlayer;

// Runs on the game's own tables, without the rows that the Orders fixture puts in. For each level
// it counts the villagers' orders whose range includes that level; there must be at least as many
// as OrderPushQuant, or slots would stay empty.
TEST_F(Wishes, FillTheBoardAtEachLevel) {
    GameDataManager::LoopTable<LevelList>([](const LevelList& level) {
        const std::int32_t number = GameDataManager::HalfKey(level.Pkey);
        std::int32_t wishes = 0;
        GameDataManager::LoopTable<OrderList>([&](const OrderList& order) {
            constexpr std::int32_t villager = 1;
            if (order.OrderType == villager && order.LvBlockOrderGroupMinimun <= number &&
                number <= order.LvBlockOrderGroupMaximun)
                ++wishes;
        });
        EXPECT_GE(wishes, level.OrderPushQuant) << "level " << number;
    });
}

TEST_F(Orders, AskForEachThingOnceAndPayWhatItIsWorth) {
    const auto item = GameDataManager::GetData<Itemlist>(wheat, Key::Full);
    const std::int32_t coins = item->ItemPrice * 5, exp = item->ItemExp * 5;

    // Drops 1 and 2 are both wheat, so their 3 and 2 become one condition of 5. The 0 and the
    // missing row 99 add nothing.
    const PlayerOrderModel plain(2, Asking({1, 0, 2, 99}));
    ASSERT_EQ(plain.conditionDatas().size(), 1u) << "rows that there aren't ask for nothing";
    EXPECT_EQ(plain.conditionDatas()[0].itemListPKey(), wheat);
    EXPECT_EQ(plain.conditionDatas()[0].count, 5);
    EXPECT_EQ(Told(plain.recordRewards()),
              (std::vector{fmt::format("3 0 {}", coins), fmt::format("1 0 {}", exp)}));
    EXPECT_FALSE(plain.extraGold() || plain.extraExp());

    // OrderReward points at the first reward row, so 100 coins and 7 experience come on top of
    // what the goods are worth, and the two extra marks turn on.
    SetTable<OrderList>("Pkey,OrderReward\n1,17000001\n");
    const PlayerOrderModel generous(2, Asking({1, 2}));
    EXPECT_EQ(Told(generous.recordRewards()),
              (std::vector{fmt::format("3 0 {}", coins + 100), fmt::format("1 0 {}", exp + 7)}));
    EXPECT_TRUE(generous.extraGold() && generous.extraExp());

    auto& buffs = PlayerData::Of<PlayerBuffs>();
    buffs.AddBuff(eBuffType::Buff_OrderRewardCurrency, 100);  // tenths of percent
    EXPECT_EQ(generous.recordRewards()[0].Num, (coins + 100) * 110 / 100);
    // The two bonuses are added, not multiplied: 100 + 55 makes 155 thousandths, hence 1155 /
    // 1000. The same model gives a new number each time, so rewards are worked out when asked for,
    // not when the order is made.
    buffs.AddBuff(eBuffType::Buff_OrderRewardCoin, 55);
    EXPECT_EQ(generous.recordRewards()[0].Num, (coins + 100) * 1155 / 1000);
    EXPECT_EQ(generous.recordRewards()[1].Num, exp + 7) << "experience has no such bonus";

    // Shells have a price of their own: 5 wheat at 4 each make 20, and the currency bonus of 10%
    // brings it to 22. The coin bonus doesn't apply, or it would be 23. The remainder by 1,000,000
    // takes the row's number out of the full key.
    SetTable<ItemPrice>(fmt::format("Pkey,OrderTradeGrassReward\n{},4\n", item->ItemBuyPriceId % 1000000));
    Order withShells = Asking({1, 2});
    withShells.AutoRewardCurrencyType = eCurrencyType::TradeGrass;
    EXPECT_EQ(PlayerOrderModel(0, withShells).recordRewards()[0].rewardId,
              static_cast<std::int32_t>(eCurrencyType::TradeGrass));
    EXPECT_EQ(PlayerOrderModel(0, withShells).recordRewards()[0].Num, 22);

    // `plain` and `generous` are different objects with different conditions but the same slot and
    // order key, and that makes them equal. A helper's model in the same slot without that order
    // isn't, and neither is null.
    const HelperOrderModel other(2, {});
    EXPECT_FALSE(plain.checkEquals(&other) || plain.checkEquals(nullptr));
    EXPECT_TRUE(plain.checkEquals(&generous));
}

TEST_F(Orders, AreReadyWhenThePlayerHasAllOfIt) {
    const auto isReady = [](const Order& order) {
        return OrderService::CheckConditions(order.OrderConditon);
    };
    EXPECT_FALSE(OrderService::CheckConditions({})) << "an advert order isn't delivered";
    items.SetStorageItems(Protocol::eItemType::Warehouse, {{wheat, 4}});
    // With 4 wheat the first drop, 3, is covered. Drops 1 and 2 would each be covered alone, but
    // together they need 5, so the amounts have to be added up before they are compared.
    EXPECT_TRUE(isReady(Asking({1, 0})));
    EXPECT_FALSE(isReady(Asking({1, 2}))) << "five in all";
    // A drop without a row makes the order undeliverable here and is logged, although a model made
    // from the same order simply leaves it out.
    EXPECT_FALSE(isReady(Asking({99})));
    EXPECT_THAT(log, Contains(HasSubstr("no dropData")));
}

TEST_F(Orders, HangInAllSlotsOfTheLevelAndMakeRoomForTheNext) {
    ASSERT_EQ(orders.m_orders.size(), 10u);
    const std::int32_t slots = PlayerOrders::GetLevelMaxOrderNum(profile.data.Level);
    // The list keeps its ten places, while the level decides how many of them hold an order. No
    // order hangs twice.
    EXPECT_EQ(orders.GetActiveOrders().size(), static_cast<std::size_t>(slots));
    std::set<std::int32_t> different;
    for (const auto& order : orders.GetActiveOrders())
        different.insert(order->orderList()->Pkey);
    EXPECT_EQ(different.size(), static_cast<std::size_t>(slots));
    EXPECT_FALSE(different.contains(58000013) || different.contains(58000014))
        << "another level, another board";

    int completed = 0;
    // Counts just those events at which slot 1 is already empty. This holds the order of things:
    // the old order goes, then the listeners are told, then the next one comes.
    ZOREvent::Register<OnOrderCompleted>(this, [&](const auto&) { completed += Hanging(1) == 0; });
    const std::int32_t before = Hanging(1);
    ZORProtocol::Request_Q_CompleteOrder(1, false);
    Update();
    EXPECT_EQ(Hanging(1), before) << "without the things";
    EXPECT_EQ(completed, 0);

    GiveAll();
    const std::uint32_t coins = Coins();
    // The reward is read before the order is delivered, because the slot holds another order
    // afterwards.
    const auto order = orders.GetPlayerSingleOrderData(1);
    const std::int32_t pays = order->recordRewards()[0].Num;
    ZORProtocol::Request_Q_CompleteOrder(1, false);
    Update();
    EXPECT_EQ(Coins(), coins + pays);
    // Each order takes 3 + 2 wheat, so 45 of the 50 are left.
    EXPECT_EQ(Count(wheat), 45);
    EXPECT_EQ(completed, 1) << "who hears of it finds the slot empty";
    EXPECT_EQ(orders.m_dailyOrderCount, 1);
    EXPECT_NE(Hanging(1), 0);
    // Compares the models rather than the keys, since the next order might come from the same row.
    EXPECT_NE(orders.GetPlayerSingleOrderData(1), order);

    ZORProtocol::Request_Q_CompleteOrder(2, true);
    Update();
    EXPECT_EQ(orders.m_dailyOrderCount, 2);
    // The pay depends on which rows hang in slots 1 and 2, as odd rows pay for a carrot too. That
    // is why this is a lower bound and not an exact sum.
    EXPECT_GE(Coins(), coins + 2 * pays) << "an advert doubles it";
    Do("day 1");
    ZORProtocol::Request_Q_GetOrderData();
    Update();
    EXPECT_EQ(orders.m_dailyOrderCount, 0);
    Do("day 0");
}

TEST_F(Orders, MayPayShellsAsThePageSays) {
    const auto item = GameDataManager::GetData<Itemlist>(wheat, Key::Full);
    // Both kinds of shell get the price 4, because AutoRewardType allows two currencies and the
    // test doesn't know which one the order will have.
    SetTable<ItemPrice>(fmt::format("Pkey,OrderTradeGrassReward,OrderTradeIceReward\n{},4,4\n",
                                    item->ItemBuyPriceId % 1000000));
    SetTable<OrderList>(
        "Pkey,OrderType,LvBlockOrderGroupMaximun,OrderDropGroupId01,OrderWeight,AutoRewardType\n20,1,99,1,1,"
        "5;7\n");
    // The next day replaces the orders from the fixture's table with ones from row 20. The goods
    // are given only afterwards, since orders that are ready would stay on the board.
    Do("day 1");
    ZORProtocol::Request_Q_GetOrderData();
    Update();
    // The first update brings the board, the second the orders that were asked for to fill it.
    Update();
    const auto order = orders.GetActiveOrders().at(0);
    const eCurrencyType shells = order->autoRewardCurrencyType();
    ASSERT_TRUE(shells == eCurrencyType::TradeGrass || shells == eCurrencyType::TradeIce);
    GiveAll();
    const auto& money = PlayerData::Of<PlayerMoney>();
    const std::uint32_t before = money.GetCurrency(shells);
    ZORProtocol::Request_Q_CompleteOrder(order->orderIndex(), false);
    Update();
    // Row 20 has drop group 1 alone: 3 wheat at 4 shells each make 12.
    EXPECT_EQ(order->recordRewards()[0].Num, 12);
    EXPECT_EQ(money.GetCurrency(shells), before + 12);
    Do("day 0");
}

TEST_F(Orders, OfYesterdayMakeRoomUnlessTheyAreReady) {
    const auto hanging = [&] {
        std::vector<std::int32_t> all;
        for (const auto& order : orders.GetActiveOrders())
            all.push_back(order->orderList()->Pkey);
        return all;
    };
    const auto nextDay = [&](int day) {
        Do(fmt::format("day {}", day));
        ZORProtocol::Request_Q_GetOrderData();
        Update();
        Update();
    };
    const std::vector<std::int32_t> first = hanging();
    nextDay(1);
    const std::vector<std::int32_t> second = hanging();
    ASSERT_EQ(second.size(), first.size());
    // None of yesterday's orders may come back at once. The twelve rows that suit the level leave
    // enough others to fill the board again.
    for (const std::int32_t order : second)
        EXPECT_THAT(first, testing::Not(Contains(order)));
    // With 50 of everything each order on the board could be delivered, so the next day leaves
    // them all hanging, in the same slots.
    GiveAll();
    nextDay(2);
    EXPECT_EQ(hanging(), second);
    Do("day 0");
}

TEST_F(Orders, ThatDoNotComeCanBeAskedForAgain) {
    orders.m_orders[0] = std::make_shared<PlayerOrderModel>(0, Order());
    // The request will be answered with an error, so the slot stays empty and the loading mark has
    // to go, or it could never be asked for again.
    Do("refuse Q_RequestOrder 1901012");
    orders.RequestNewOrder(0);
    EXPECT_TRUE(orders.m_orders[0]->isLoading);
    // CheckOrder looks for empty slots and would ask for slot 0 as well, but a slot that is
    // loading is passed over.
    orders.CheckOrder();
    EXPECT_THAT(orders.m_onRequestOrderIndexs, IsEmpty()) << "it is on its way";
    Update();
    EXPECT_FALSE(orders.m_orders[0]->isLoading);
    EXPECT_EQ(Hanging(0), 0);
    orders.CheckOrder();
    Update();
    EXPECT_NE(Hanging(0), 0);

    orders.m_orders[0] = std::make_shared<PlayerOrderModel>(0, Order());
    // This time no answer comes at all, so nothing takes the loading mark away. After 11 seconds
    // of frames it no longer counts, and CheckOrder asks again.
    Do("silent Q_RequestOrder");
    orders.RequestNewOrder(0);
    Frame::Run(11, false);
    orders.CheckOrder();
    Update();
    EXPECT_NE(Hanging(0), 0) << "the first answer was lost";
}

TEST_F(Orders, ThatAreGivenUpLeaveTheirSlotEmptyForAWhile) {
    std::vector<bool> told;
    const auto giveUp = [&](std::uint8_t slot) {
        // The callback is called for a refusal as well; `told` keeps whether there was an answer
        // to use.
        ZORProtocol::Request_Q_AbortOrder(slot,
                                          {this, [&](const auto& answer) { told.push_back(!!answer); }});
        Update();
    };
    giveUp(0);
    ASSERT_EQ(orders.m_orders[0]->OrderStatus(), eOrderStatus::Cooldown);
    // A resting order still belongs to the player's own orders, so the window can show the wait.
    EXPECT_TRUE(orders.GetSelfOrders()[0]);
    giveUp(0);
    EXPECT_THAT(told, ElementsAre(true, false)) << "there is none any more";
    // Asking for a new order doesn't shorten the rest; the slot keeps its cooldown.
    orders.RequestNewOrder(0);
    Update();
    EXPECT_EQ(orders.m_orders[0]->OrderStatus(), eOrderStatus::Cooldown) << "not yet";

    const std::uint32_t diamonds = PlayerData::Of<PlayerMoney>().currency.Cash;
    // Skipping the rest costs one diamond and brings the new order straight away.
    ZORProtocol::Request_Q_PassCooldown(0);
    Update();
    EXPECT_EQ(orders.m_orders[0]->OrderStatus(), eOrderStatus::Active);
    EXPECT_EQ(PlayerData::Of<PlayerMoney>().currency.Cash, diamonds - 1);

    // Two slots rest over the restart so that each can end in its own way: slot 2 by a request to
    // skip a rest that is already over, slot 1 by asking for the board the next day.
    giveUp(1);
    giveUp(2);
    Enter(account);
    ZORProtocol::Request_Q_GetOrderData();
    Update();
    EXPECT_EQ(orders.m_orders[1]->OrderStatus(), eOrderStatus::Cooldown) << "after a restart, too";
    EXPECT_TRUE(orders.m_orders[1]->orderList());
    Do("day 1");
    ZORProtocol::Request_Q_PassCooldown(2);
    Update();
    EXPECT_EQ(orders.m_orders[2]->OrderStatus(), eOrderStatus::Active) << "the rest has just ended";
    ZORProtocol::Request_Q_GetOrderData();
    Update();
    EXPECT_EQ(orders.m_orders[1]->OrderStatus(), eOrderStatus::Active);
    Do("day 0");
}

TEST_F(Orders, MayBeFulfilledByTheNeighbour) {
    ZORProtocol::Request_Q_HelpOrderAdd(0);
    ZORProtocol::Request_Q_HelpOrderAdd(1);
    Update();
    EXPECT_TRUE(orders.m_orders[0]->order().IsHelp);
    EXPECT_EQ(orders.GetNowHelpOrderTimes(), 2);
    // Withdrawing a wish and closing it are different requests. Remove takes the mark off slot 1,
    // while Close is for collecting, and without a helper it leaves slot 0 as it was.
    ZORProtocol::Request_Q_HelpOrderRemove(1);
    ZORProtocol::Request_Q_HelpOrderClose(0);
    Update();
    EXPECT_FALSE(orders.m_orders[1]->order().IsHelp);
    EXPECT_TRUE(orders.m_orders[0]->order().IsHelp) << "nobody has helped yet";

    // The neighbour helps with slot 0, the one wish still open; slot 1 was withdrawn and stays
    // without a helper.
    Do("help");
    EXPECT_EQ(orders.GetHelpPlayerId(0), neighbour);
    EXPECT_FALSE(orders.IsOrderBeHelped(1));
    const std::uint32_t coins = Coins();
    // The model and its pay are kept because closing puts another order in the slot.
    const auto before = orders.m_orders[0];
    const std::int32_t pays = before->recordRewards()[0].Num;
    ZORProtocol::Request_Q_HelpOrderClose(0);
    Update();
    EXPECT_EQ(Coins(), coins + pays);
    // An order that a neighbour fulfilled pays in full but doesn't use up the player's own orders
    // for the day.
    EXPECT_EQ(orders.m_dailyOrderCount, 0);
    EXPECT_NE(orders.m_orders[0], before) << "another, which may ask for the same";
    EXPECT_NE(Hanging(0), 0);
    EXPECT_FALSE(orders.IsOrderBeHelped(0));
}

TEST_F(Orders, AreFulfilledByFriendsInTurnButForTheDearest) {
    constexpr std::uint32_t mira = 900101;
    constexpr std::int32_t agree = 10611, firstOrder = 57000009;
    // Makes a second helper: the invitation is sent and then accepted in her name. After that the
    // two take turns, the neighbour for slot 0 and she for slot 1.
    Do(fmt::format("invite {}", mira));
    ZORProtocol::Send(agree, mira);
    Do("quest 9");
    const auto ask = [this](std::uint8_t slot) {
        ZORProtocol::Request_Q_HelpOrderAdd(slot);
        Update();
    };
    ask(0);
    ask(1);
    Do("help");
    EXPECT_EQ(std::pair(orders.GetHelpPlayerId(0), orders.GetHelpPlayerId(1)), std::pair(neighbour, mira));
    ZORProtocol::Request_Q_HelpOrderClose(0);
    Update();
    EXPECT_TRUE(PlayerData::Of<PlayerQuests>().GetQuest(firstOrder).IsComplete()) << "it counts like others";

    Do("day 1");
    ZORProtocol::Request_Q_GetOrderData();
    Update();
    // Gives the very order that hangs in slot 2 the quality 1. Help can't be asked for an order of
    // that quality, so the request leaves IsHelp off.
    SetTable<OrderList>(fmt::format("Pkey,OrderQuality\n{},1\n", Hanging(2) % 1'000'000));
    ask(2);
    EXPECT_FALSE(orders.m_orders[2]->order().IsHelp) << "grade S";
    Do("day 0");
}

TEST_F(Orders, OfTheNeighbourPayWhoeverHelps) {
    Visit();
    const auto wishes = orders.GetHelpOrders();
    ASSERT_TRUE(wishes.size() == 10 && wishes[0]);
    // A helper gets the AssistReward of the order's row, 100 coins and 7 experience, not what the
    // goods are worth.
    EXPECT_EQ(Told(wishes[0]->recordRewards()), (std::vector<std::string>{"3 0 100", "1 0 7"}));

    std::vector<bool> told;
    const auto help = [&] {
        ZORProtocol::Request_Q_HelpOrderAssist(neighbour, 0,
                                               {this, [&](const auto& answer) { told.push_back(!!answer); }});
        Update();
    };
    help();
    GiveAll();
    const std::uint32_t coins = Coins();
    help();
    help();
    EXPECT_THAT(told, ElementsAre(false, true, false)) << "without the things, then once";
    // Three tries, one payment: the coins and the wheat change once, from 50 to 45, and the
    // helper's number is remembered for the slot.
    EXPECT_EQ(Coins(), coins + 100);
    EXPECT_EQ(Count(wheat), 45);
    EXPECT_EQ(orders.GetVillageOrderHelpPlayerId(0), profile.PlayerId());

    // Whoever has left hears no more of it.
    orders.ClearVillageHelpOrders();
    // The list is asked for while still in the village, but the player is home again before the
    // answer comes. The callback then gets a refusal and the list stays empty, so the wishes of a
    // village left behind can't turn up later.
    ZORProtocol::Request_Q_HelpOrderGetList(neighbour,
                                            {this, [&](const auto& answer) { told.push_back(!!answer); }});
    CacheLoginData::VillageOwnerId = profile.PlayerId();
    Update();
    EXPECT_FALSE(told.back());
    EXPECT_THAT(orders.m_helpOrders, IsEmpty());
}

TEST_F(Orders, ChangeByNewsOfThisVillageOnly) {
    // One list for three kinds of event, so that their order can be checked: plain numbers for
    // help given, 100 and up for added wishes, 200 and up for removed ones.
    std::vector<int> heard;
    ZOREvent::Register<OnGetHelpOrderNotifyAssist>(this,
                                                   [&](const auto& e) { heard.push_back(e.OrderIndex); });
    ZOREvent::Register<OnHelpOrderNotifyAdd>(this,
                                             [&](const auto& e) { heard.push_back(100 + e.orderIndex); });
    ZOREvent::Register<OnHelpOrderNotifyRemove>(this,
                                                [&](const auto& e) { heard.push_back(200 + e.orderIndex); });
    const std::uint32_t self = profile.PlayerId(), stranger = 5;
    CacheLoginData::VillageOwnerId = neighbour;
    orders.m_assistPlayerIds = {0, 0, 0};
    const HelpOrder wish{4, 58000001};

    // News about the player's own orders counts even while they visit a neighbour. The list of
    // helpers grows from 3 to 8 places for slot 7, with 0 for nobody in between.
    orders.HelpOrderNotifyAssist(self, 7, stranger);
    EXPECT_THAT(orders.m_assistPlayerIds, ElementsAre(0, 0, 0, 0, 0, 0, 0, stranger));
    // Slot 4 makes the list of wishes five long, and the places before it stay null. Users of the
    // list have to expect that.
    orders.HelpOrderNotifyAdd(neighbour, wish);
    ASSERT_EQ(orders.m_helpOrders.size(), 5u);
    EXPECT_FALSE(orders.m_helpOrders[3]);
    orders.HelpOrderNotifyAssist(neighbour, 4, stranger);
    EXPECT_TRUE(orders.IsVillageOrderBeHelped(4));
    orders.HelpOrderNotifyRemove(neighbour, 4);
    EXPECT_FALSE(orders.GetHelpOrders()[4]);
    // Removing a wish beyond the end raises its event all the same but doesn't make the list
    // longer.
    orders.HelpOrderNotifyRemove(neighbour, 9);
    EXPECT_THAT(heard, ElementsAre(7, 104, 4, 204, 209));

    heard.clear();
    // The player is at the neighbour's, so added and removed wishes of any other village are
    // dropped, even those of their own.
    for (const std::uint32_t owner : {stranger, self}) {
        orders.HelpOrderNotifyAdd(owner, wish);
        orders.HelpOrderNotifyRemove(owner, 4);
    }
    orders.HelpOrderNotifyAssist(stranger, 4, stranger);
    // Slots past the board's ten, such as 200 and 10, are dropped before the lists grow, and no
    // event is raised.
    orders.HelpOrderNotifyAssist(self, 200, stranger);
    orders.HelpOrderNotifyAdd(neighbour, {10, 58000001});
    EXPECT_THAT(heard, IsEmpty());
    EXPECT_EQ(orders.m_assistPlayerIds.size(), 8u);
    EXPECT_EQ(orders.m_helpOrders.size(), 5u);

    // Before the board has come answers change nothing.
    orders.m_orders.clear();
    orders.SetSingleOrder({{}, 3, Asking({1})});
    orders.SetCompleteOrder({{}, 3, 9});
    EXPECT_FALSE(orders.GetPlayerSingleOrderData(3));
    EXPECT_EQ(orders.GetHelpPlayerId(255), 0u);
    EXPECT_THAT(heard, IsEmpty());
}

TEST_F(Orders, ForAnAdvertRestAfterIt) {
    const auto advert = [] { return PlayerData::Of<PlayerAdOrder>().adOrderData(); };
    // Without loaded adverts the order has no status. One frame later they are there and the order
    // can be taken.
    AdMobManager::Instance().Reset();
    EXPECT_EQ(advert()->OrderStatus(), eOrderStatus::None) << "no advert is loaded yet";
    Frame::Run(0.1, false);
    ASSERT_EQ(advert()->OrderStatus(), eOrderStatus::Active);

    int ended = 0;
    // The listener is added before the reset and the fresh PlayerAdOrder below and still hears the
    // end, so neither of them drops listeners.
    PlayerData::Of<PlayerAdOrder>().onAdOrderCooldownEndEvent.Add({this, [&] { ++ended; }});
    SetTable<VariableIntegerint>("Pkey,Value\n186,2\n");
    PlayerData::Of<PlayerAdOrder>().OnAdOrderComplete();
    EXPECT_EQ(advert()->OrderStatus(), eOrderStatus::Cooldown);
    // The id is saved because the reset forgets the profile, and the stored rest is looked up by
    // player.
    const std::uint32_t self = profile.PlayerId();
    PlayerData::Reset();
    PlayerData::Of<PlayerProfile>().data.PlayerId = self;
    // A fresh object knows nothing of the rest by itself, so the Cooldown that follows must come
    // from what was saved on the device.
    PlayerData::Of<PlayerAdOrder>() = {};
    EXPECT_EQ(advert()->OrderStatus(), eOrderStatus::Cooldown) << "this device remembers it";
    EXPECT_EQ(ended, 0);
    // 30 steps of 0.1 make 3 seconds, which is longer than the rest with the 2 set in row 186.
    for (int i = 0; i < 30; ++i) {
        Ivra::Call.Ivra_Update(0.1f);
        Frame::Run(0.1, false);
    }
    EXPECT_EQ(advert()->OrderStatus(), eOrderStatus::Active);
    EXPECT_GE(ended, 1);

    PlayerData::Of<PlayerProfile>().data.PlayerId = self + 1;
    PlayerData::Of<PlayerAdOrder>() = {};
    EXPECT_EQ(advert()->GaveUpCooldown(), 0u) << "each player has a rest of their own";

    constexpr std::uint64_t days = 1'000'000'000;
    // Saves an end of the rest that lies much too far ahead. When it is read back it is held to a
    // full rest from now, so a clock that was once wrong can't lock the order for years.
    advert()->SetGaveUpCooldown(AdOrderModel::EndOfRest() + days);
    PlayerData::Of<PlayerAdOrder>() = {};
    EXPECT_LE(advert()->GaveUpCooldown(), AdOrderModel::EndOfRest()) << "the device's clock was ahead then";
}

}  // namespace
