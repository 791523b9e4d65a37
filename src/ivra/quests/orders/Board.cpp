// The player's order board: ten slots, of which the player's level opens some. An order that is given up
// leaves its slot empty for a while. Friends may be asked to fulfil a small one, and do so in turn.

#include <algorithm>
#include <map>

#include "data/rows/BuildingsRows.h"
#include "data/rows/ItemsRows.h"
#include "data/rows/Prices.h"
#include "data/rows/QuestsRows.h"
#include "ivra/core/Library.h"
#include "ivra/core/Network.h"
#include "ivra/core/RecordJson.h"
#include "ivra/core/State.h"
#include "ivra/debug/Commands.h"
#include "ivra/farm/SpeedUp.h"
#include "ivra/player/Deeds.h"
#include "ivra/player/Profile.h"
#include "ivra/player/Progress.h"
#include "ivra/player/people/People.h"
#include "ivra/player/things/Cost.h"
#include "ivra/player/things/Money.h"
#include "ivra/player/things/Rewards.h"
#include "ivra/quests/orders/Orders.h"
#include "ivra/tables/Tables.h"
#include "ivra/time/ServerTime.h"

namespace {

using Protocol::eCurrencyType;
using Protocol::eErrorId;
using Protocol::eQuestCondition;
using namespace Protocol::Outer;
using Protocol::Data::Order;
using namespace Protocol::Outer::Order;

// Runs the player's order board from drawing an order to its reward, with the whole state in
// `board`. A slot is filled by Hang, then delivered, given up for a rest, or opened to friends,
// whose help the player closes by taking the reward. The client's requests name a slot by its
// index, and WhyNot checks index and order before most actions. Empty clears a slot and remembers
// its order, so whoever still needs the order copies it first. The daily counts must be reached
// through Today(), which resets them when the day changes.
constexpr std::uint64_t second = 1000, minute = 60 * second;
// In milliseconds, like the server's time: 300000 and 600000.
constexpr std::uint64_t restAfterGivingUp = 5 * minute, friendsNeed = 10 * minute;

struct Board {
    // A PKeyOrder of 0 means an empty slot. A GaveUpCooldown other than 0 means the order was
    // given up, even when that time has passed. The arrays of helpers and asking times go by the
    // same index.
    std::array<Order, 10> slots;
    std::array<std::uint32_t, 10> helpers{};  // who has fulfilled the order; 0 for nobody
    // Empty leaves this as it is; Help looks at it only while IsHelp is set, and AskForHelp writes
    // it anew.
    std::array<std::uint64_t, 10> askedAt{};  // when friends were asked
    std::uint64_t day = 0;                    // on which the next two were counted
    std::uint16_t fulfilled = 0, asked = 0;
    bool isBeginner = false;                            // a new player, up to the first order
    std::uint64_t hungOn = 0;                           // the day whose orders hang there
    // The newest comes first; 0 where nothing has come down yet.
    std::array<std::int32_t, 10> latest{};              // that came down, which don't come back at once
    std::map<std::uint32_t, std::uint64_t> lastHelp{};  // by friend, the day
};
Board board;

const state::Part keptOrders(
    "orders", [] { return ToJson(board); },
    [](const Json& json) {
        board = {};
        // Set before the saved board is read, so that what was saved goes on top of it.
        board.isBeginner = state::IsNewcomer();
        FromJson(json, board);
        for (std::size_t slot = 0; slot < board.slots.size(); ++slot)
            servertime::MoveAlong(board.slots[slot].GaveUpCooldown, board.askedAt[slot]);
    });

Board& Today() {
    // The exchange stores the new day and gives back the old one, so the counts fall to 0 at the
    // first call of a day and stay untouched after it.
    const std::uint64_t before = std::exchange(board.day, servertime::Today());
    if (before != board.day) board.fulfilled = board.asked = 0;
    return board;
}

bool IsResting(const Order& slot) {
    return slot.GaveUpCooldown > servertime::Now();
}
void Empty(std::uint8_t index) {
    if (board.slots[index].PKeyOrder != 0) {
        // The rotation brings the oldest key to the front, where it is overwritten. With 7, 5 at
        // the front and order 9 coming down, the list begins 9, 7, 5. An empty slot leaves the
        // list alone.
        std::ranges::rotate(board.latest, board.latest.end() - 1);
        board.latest.front() = board.slots[index].PKeyOrder;
    }
    board.slots[index] = {};
    board.helpers[index] = 0;
    state::Changed();
}

/// What a bonus comes to; 0 without it.
std::int32_t ValueOf(eBuffType bonus) {
    // A negative bonus counts as none, so callers can add or subtract the value without checking
    // its sign.
    return std::max(buffs::Value(static_cast<std::int32_t>(bonus)), 0);
}

/// Why nothing can be done with the slot's order.
eErrorId WhyNot(std::uint8_t index) {
    // Comes first, since callers use the index on the slots once they have Success.
    if (index >= board.slots.size()) return eErrorId::Order_ErrIndex;
    const Order& slot = board.slots[index];
    // Asks for any cooldown, not just one still running: an order that was given up can't be
    // delivered after its rest either.
    return slot.PKeyOrder == 0 || slot.GaveUpCooldown != 0 ? eErrorId::Order_OrderIsInvalid
                                                           : eErrorId::Success;
}

// The board and its orders

/// A new day brings others, but leaves what somebody has been asked for, or the player has together.
void TakeDownOld() {
    // Marks today as done in the same step, so the board is gone through once a day, when the
    // client first asks for it.
    if (std::exchange(board.hungOn, servertime::Today()) == servertime::Today()) return;
    const auto level = static_cast<std::int32_t>(TheProfile().data.Level);
    for (std::uint8_t index = 0; index < board.slots.size(); ++index) {
        const Order& slot = board.slots[index];
        const auto* row = tables::Find<OrderList>(slot.PKeyOrder);
        const bool isOutgrown = row && level > row->LvBlockOrderGroupMaximun;
        const bool isReady = Cost(orders::WantsOf(slot.OrderConditon)).WhyNotPay() == eErrorId::Success;
        // An order that friends were asked for stays even if outgrown. One that the player could
        // pay for now stays only while the level still suits it.
        if (!slot.IsHelp && (isOutgrown || !isReady)) Empty(index);
    }
    state::Changed();
}

const network::On all(6030, "Q_Order", PackedSize<GetOrderData>, [](auto&) {
    TakeDownOld();
    for (Order& slot : board.slots)
        if (slot.GaveUpCooldown != 0 && !IsResting(slot)) slot = {};
    GetOrderData answer;
    // Today() must be called before `asked` is read, or yesterday's count could go out. Values in
    // braces are evaluated from left to right, so the order of the fields ensures it.
    answer.PlayerOrderData = {Today().fulfilled, orders::NextDay(), board.slots, board.asked};
    answer.AssistPlayerList = board.helpers;
    network::Send(Information::ePacketId::A_Order, answer);
});

eErrorId Hang(std::uint8_t index) {
    const auto* level = tables::Find<LevelList>(static_cast<std::int32_t>(TheProfile().data.Level));
    if (index >= board.slots.size()) return eErrorId::Order_ErrIndex;
    // With an OrderPushQuant of 4, slots 0 to 3 are open.
    if (!level || index >= level->OrderPushQuant) return eErrorId::Order_OrderCountLimit;
    if (IsResting(board.slots[index])) return eErrorId::Order_OrderIsLock;
    // An order that hangs there and can be used is sent again instead of being replaced, so
    // repeating the request doesn't bring a new one.
    if (WhyNot(index) == eErrorId::Success) return eErrorId::Success;  // it has missed the answer
    // Gathered before Empty, so that the order just given up in this slot is among those to avoid
    // in every draw.
    std::vector<std::int32_t> hanging;
    for (const Order& slot : board.slots)
        hanging.push_back(slot.PKeyOrder);
    Empty(index);
    // Of those that came down, the latest stay away the longest.
    const std::size_t others = hanging.size();
    hanging.insert(hanging.end(), board.latest.begin(), board.latest.end());
    Order& slot = board.slots[index];
    // Each failed draw lets go of the last key, the one that came down longest ago. The list
    // shrinks from 20 keys to 10, which makes eleven tries at most, and the orders of the board
    // itself stay excluded throughout. If none succeeds, the slot stays empty and the result is
    // still Success.
    for (; slot.PKeyOrder == 0 && hanging.size() >= others; hanging.pop_back())
        slot = orders::Draw(hanging, board.isBeginner);
    return eErrorId::Success;
}

const network::On request(10201, "Q_RequestOrder", PackedSize<RequestNewOrder>, [](network::Request& asked) {
    const auto index = asked.Read<std::uint8_t>();
    RequestNewOrder answer{Hang(index), index, {}, orders::NextDay()};
    // The slot is copied only now, after Hang in the line above has filled it.
    if (answer.ErrorId == eErrorId::Success) answer.OrderData = board.slots[index];
    network::Send(ePacketId::A_RequestOrder, answer);
});

const network::On abort(10203, "Q_AbortOrder", PackedSize<RequestAbortOrder>, [](network::Request& asked) {
    const auto index = asked.Read<std::uint8_t>();
    RequestAbortOrder answer{WhyNot(index), index};
    // Once friends have been asked, the order must be withdrawn before it can be given up.
    if (answer.ErrorId == eErrorId::Success && board.slots[index].IsHelp)
        answer.ErrorId = eErrorId::Order_InHelp;
    if (answer.ErrorId == eErrorId::Success) {
        constexpr std::int32_t whole = 1000;  // the bonus comes in tenths of percent
        // Capped at the whole, because the subtraction below must not go under zero. A bonus of
        // 200 leaves 800 of 1000, so the rest of 5 minutes becomes 4.
        const std::int32_t less = std::min(ValueOf(eBuffType::Buff_AbortOrderCDDown), whole);
        answer.GiveupOrder = servertime::Now() + restAfterGivingUp * (whole - less) / whole;
        // The order's key stays in the slot during the rest; when Empty clears the slot later, the
        // key moves to `latest`.
        board.slots[index].GaveUpCooldown = answer.GiveupOrder;
        state::Changed();
    }
    network::Send(ePacketId::A_AbortOrder, answer);
});

eErrorId PayForRest(std::uint8_t index) {
    if (index >= board.slots.size()) return eErrorId::Order_ErrIndex;
    const std::uint64_t end = board.slots[index].GaveUpCooldown;
    if (end == 0) return eErrorId::Order_NoCooldown;
    if (end <= servertime::Now()) return eErrorId::Order_CooldownOver;
    // The price goes by the time that is left, not by the whole rest. Payment is the last check,
    // so a refusal leaves both money and slot as they were.
    if (!money::Pay(eCurrencyType::Cash, SpeedUpCost(end - servertime::Now())))
        return eErrorId::Order_CashNotEnough;
    Empty(index);
    return eErrorId::Success;
}

const network::On pass(10207, "Q_PassCooldown", PackedSize<RemoveCoolDownOrder>, [](network::Request& asked) {
    const auto index = asked.Read<std::uint8_t>();
    network::Send(ePacketId::A_PassCooldown, RemoveCoolDownOrder{PayForRest(index), index});
});

// Delivery

/// The one that raises what orders pay in it.
eBuffType BonusOf(eCurrencyType currency) {
    // Coins, and whatever currency has no case of its own, go by the bonus for coins.
    switch (currency) {
        case eCurrencyType::TradeGrass:
            return eBuffType::Buff_OrderRewardGrass;
        case eCurrencyType::TradeSand:
            return eBuffType::Buff_OrderRewardSand;
        case eCurrencyType::TradeIce:
            return eBuffType::Buff_OrderRewardIce;
        default:
            return eBuffType::Buff_OrderRewardCoin;
    }
}

/// With the player's bonuses.
void Pay(eCurrencyType currency, std::int64_t amount, std::int64_t times) {
    const std::int32_t more =  // in tenths of percent
        ValueOf(eBuffType::Buff_OrderRewardCurrency) + ValueOf(BonusOf(currency));
    // Rounded down before it is multiplied: 90 with a bonus of 150 gives 103, and twice that is
    // 206, not 207.
    money::Add(currency, amount * (1000 + more) / 1000 * times);
}

/// What the things are worth, and what the order brings beside that.
void Reward(const Order& order, std::int64_t times) {
    // When this is Coin, the order pays only the worth of its things, and nothing is added up in
    // `beside`.
    const eCurrencyType shells = order.AutoRewardCurrencyType;
    std::int64_t coins = 0, exp = 0, beside = 0;
    for (const ItemData& want : orders::WantsOf(order.OrderConditon)) {
        const auto* item = tables::Find<Itemlist>(want.PKeyItem);
        if (!item) continue;
        coins += std::int64_t{item->ItemPrice} * want.Num;
        exp += std::int64_t{item->ItemExp} * want.Num;
        const auto* prices = tables::Find<ItemPrice>(item->ItemBuyPriceId);
        // Things without a price in that currency add nothing to it, but still count for coins and
        // experience.
        if (prices && shells != eCurrencyType::Coin)
            beside += std::int64_t{Prices::BuyPrice(*prices, shells).value_or(0)} * want.Num;
    }
    Pay(eCurrencyType::Coin, coins, times);
    if (shells != eCurrencyType::Coin) Pay(shells, beside, times);
    // Experience is multiplied like the money but gets none of the currency bonuses.
    AddPlayerExp(static_cast<std::uint32_t>(exp * times));
    const auto* row = tables::Find<OrderList>(order.PKeyOrder);
    // Uses up `times`, so this must stay behind everything else that multiplies by it. A doubled
    // order gives its table reward twice.
    for (; row && times > 0; --times)
        rewards::Give(row->OrderReward);
}

/// For all that count orders, whoever has brought the things.
void Count(const Order& order) {
    constexpr std::int32_t trading = 4;
    // Given even if the order has no row in the table; only the deeds below need one.
    professions::AddExp(trading, 1);
    const auto* row = tables::Find<OrderList>(order.PKeyOrder);
    if (!row) return;
    deeds::Did(eQuestCondition::OrderType, row->OrderType);
    deeds::Did(eQuestCondition::OrderQuality, row->OrderQuality);
}

// False also when the order has no row, so such an order can be neither delivered nor closed.
bool HasRoomForReward(const Order& order) {
    const auto* row = tables::Find<OrderList>(order.PKeyOrder);
    return row && rewards::HaveRoom(row->OrderReward);
}

// Nothing changes until all checks have passed; then the things are paid, the slot is cleared and
// the reward given.
eErrorId Deliver(std::uint8_t index, bool isDouble) {
    if (const eErrorId why = WhyNot(index); why != eErrorId::Success) return why;
    // A copy, because Empty wipes the slot before Reward and Count read the order.
    const Order order = board.slots[index];
    if (order.IsHelp) return eErrorId::Order_InHelp;
    // Today() also resets the count if the day has changed, so the increment below adds to the
    // right day.
    if (Today().fulfilled >= tables::Variable(31, 0)) return eErrorId::Order_DailyLimit;
    const Cost wants(orders::WantsOf(order.OrderConditon));
    if (wants.WhyNotPay() != eErrorId::Success) return eErrorId::Order_CompleteConditionFail;
    if (!HasRoomForReward(order)) return eErrorId::Order_CheckRewardFail;

    wants.Pay();
    Empty(index);
    ++board.fulfilled;
    // Later draws for the board are told that the player is no longer a beginner.
    board.isBeginner = false;
    Reward(order, isDouble ? Protocol::Constant::cOrderAdRewardScale : 1);
    Count(order);
    return eErrorId::Success;
}

const network::On complete(10205, "Q_CompleteOrder", PackedSize<CompleteOrder>, [](network::Request& asked) {
    const auto index = asked.Read<std::uint8_t>();
    // Kept apart from the answer, so that the count below is read after the delivery has raised
    // it.
    const eErrorId result = Deliver(index, asked.Read<bool>());
    // The answer has one byte for the count: 300 would go out as 255 rather than wrap to 44.
    const auto count = static_cast<std::uint8_t>(std::min<std::uint16_t>(Today().fulfilled, UINT8_MAX));
    network::Send(ePacketId::A_CompleteOrder, CompleteOrder{result, index, count});
});

// Help

/// The dearest are the player's own business.
bool IsSmall(const Order& order) {
    constexpr std::int32_t gradeB = 3;
    const auto* row = tables::Find<OrderList>(order.PKeyOrder);
    // A higher number is a lesser grade, so 3 and above may be asked for. An order without a row
    // may not.
    return row && row->OrderQuality >= gradeB;
}

eErrorId AskForHelp(std::uint8_t index) {
    if (const eErrorId why = WhyNot(index); why != eErrorId::Success) return why;
    // The bonus is a plain number of extra requests here, not a share.
    const std::int32_t most = tables::Variable(81, 0) + ValueOf(eBuffType::Buff_HelpOrderTimes);
    if (board.slots[index].IsHelp) return eErrorId::Order_AlreadyAddHelp;
    // The daily limit and an order too dear for friends get the same answer.
    if (Today().asked >= most || !IsSmall(board.slots[index])) return eErrorId::Order_HelpOrderTimes;
    board.slots[index].IsHelp = true;
    board.askedAt[index] = servertime::Now();
    // Withdraw doesn't lower this again, so a request that was taken back still counts for the
    // day.
    ++board.asked;
    state::Changed();
    return eErrorId::Success;
}

eErrorId Withdraw(std::uint8_t index) {
    if (const eErrorId why = WhyNot(index); why != eErrorId::Success) return why;
    if (!board.slots[index].IsHelp) return eErrorId::Order_NotAddHelp;
    // Once a friend has brought the things, only taking the reward frees the slot.
    if (board.helpers[index] != 0) return eErrorId::Order_AlreadyAssistHelp;
    board.slots[index].IsHelp = false;
    state::Changed();
    return eErrorId::Success;
}

// The friend has brought the things, so the player pays nothing here. The order doesn't count
// towards the daily deliveries either, and its reward is never doubled.
eErrorId TakeReward(std::uint8_t index) {
    if (const eErrorId why = WhyNot(index); why != eErrorId::Success) return why;
    const Order order = board.slots[index];
    if (!order.IsHelp) return eErrorId::Order_NotAddHelp;
    if (board.helpers[index] == 0) return eErrorId::Order_NotAssistHelp;
    if (!HasRoomForReward(order)) return eErrorId::Order_CheckRewardFail;
    // The order was copied above, as this clears the slot and its helper.
    Empty(index);
    Reward(order, 1);
    Count(order);
    return eErrorId::Success;
}

const network::On add(10209, "Q_HelpOrderAdd", PackedSize<A_HelpOrderAdd>, [](network::Request& asked) {
    const auto index = asked.Read<std::uint8_t>();
    const eErrorId result = AskForHelp(index);
    // Read after AskForHelp, so the number includes the request just made.
    network::Send(ePacketId::A_HelpOrderAdd, A_HelpOrderAdd{result, index, Today().asked});
});

const network::On remove(
    10211, "Q_HelpOrderRemove", PackedSize<A_HelpOrderRemove>, [](network::Request& asked) {
        const auto index = asked.Read<std::uint8_t>();
        network::Send(ePacketId::A_HelpOrderRemove, A_HelpOrderRemove{Withdraw(index), index});
    });

const network::On close(10215, "Q_HelpOrderClose", PackedSize<A_HelpOrderClose>, [](network::Request& asked) {
    const auto index = asked.Read<std::uint8_t>();
    network::Send(ePacketId::A_HelpOrderClose, A_HelpOrderClose{TakeReward(index), index});
});

/// The neighbour or another friend: each once a day, first who hasn't helped for the longest. 0 when all
/// have.
std::uint32_t NextHelper() {
    std::vector<std::uint32_t> all(people::Friends().begin(), people::Friends().end());
    // The neighbour is added unless already among the friends or blocked. Standing in front
    // matters: among equals min_element takes the first, so on a new board the neighbour helps
    // before the others.
    if (!std::ranges::count(all, people::robin) && !people::IsBlocked(people::robin))
        all.insert(all.begin(), people::robin);
    const auto lastHelp = [](std::uint32_t player) {
        const auto found = board.lastHelp.find(player);
        // Who has never helped counts as day 0 and so comes before everybody who has.
        return found == board.lastHelp.end() ? 0 : found->second;
    };
    const auto next = std::ranges::min_element(all, {}, lastHelp);
    // If even the one who has waited longest helped today, so did all the others. The check for an
    // empty list must come first, before `next` is dereferenced.
    return next == all.end() || lastHelp(*next) == servertime::Today() ? 0 : *next;
}

/// Friends come by and bring what was asked for so long ago.
void Help(std::uint64_t askedBefore) {
    for (std::uint8_t index = 0; index < board.slots.size(); ++index) {
        if (!board.slots[index].IsHelp || board.helpers[index] != 0 || board.askedAt[index] > askedBefore)
            continue;
        const std::uint32_t helper = NextHelper();
        // Nobody is left for the later slots either, so the rest needn't be looked at.
        if (helper == 0) return;
        // Noted before the next slot is looked at, so that another friend takes that one.
        board.lastHelp[helper] = servertime::Today();
        board.helpers[index] = helper;
        state::Changed();
        network::Send(ePacketId::N_HelpOrderNotifyAssist,
                      N_HelpOrderNotifyAssist{TheProfile().data.PlayerId, index, helper});
    }
}

// An order asked for at 12:00 is helped at the first update from 12:10 on, if a friend is still
// free that day.
const network::EachUpdate friendsHelp([] { Help(servertime::Now() - friendsNeed); });

/// Friends help now.
const Command helpNow("help", [](const Words&) { Help(servertime::Now()); });

}  // namespace

std::uint32_t orders::OwnOpenForHelp() {
    std::uint32_t count = 0;
    // Orders already fulfilled by a friend but not yet closed are left out.
    for (std::size_t index = 0; index < board.slots.size(); ++index)
        if (board.slots[index].IsHelp && board.helpers[index] == 0) ++count;
    return count;
}
