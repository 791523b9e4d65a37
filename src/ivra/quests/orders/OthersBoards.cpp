// Orders for which others ask help: Robin always, of the rest one of three. One that a visitor has fulfilled
// is taken off after a while, and later another one hangs there.

#include <map>

#include "data/rows/QuestsRows.h"
#include "ivra/core/Library.h"
#include "ivra/core/Network.h"
#include "ivra/core/RecordJson.h"
#include "ivra/core/State.h"
#include "ivra/player/Profile.h"
#include "ivra/player/people/People.h"
#include "ivra/player/things/Cost.h"
#include "ivra/player/things/Rewards.h"
#include "ivra/quests/orders/Orders.h"
#include "ivra/session/Village.h"
#include "ivra/tables/Tables.h"
#include "ivra/time/ServerTime.h"
#include "protocol/records/social/HintRecords.h"

namespace {

using Protocol::eErrorId;
using Protocol::Data::HelpOrder;
using namespace Protocol::Outer::Order;
using Protocol::Outer::Hint::A_PlayerHint;

// An order fulfilled at 100 s may go from 120 s on; if it goes just then, the next may come from
// 300 s on. Nothing happens at those moments by itself: a slot moves only when Change is called
// for it.
constexpr std::uint64_t second = 1000, tookOffAfter = 20 * second, nextAfter = 180 * second;

/// A slot in which somebody may ask for something.
struct Wish {
    HelpOrder order;
    // Zero is long past, so a new slot draws its first order as soon as somebody looks.
    std::uint64_t changes = 0;  // when the order is taken off, or the next one comes
};
// There are three slots for everybody. Whoever asks for fewer uses the first ones, as many as
// WishesOf says, and the rest stay empty.
struct Board {
    std::uint64_t day = 0;  // on which it was seen last
    std::array<Wish, 3> wishes{};
};
/// Those that the player has seen. Whoever isn't visited for a day hangs up other orders.
std::map<std::uint32_t, Board> boards;

const state::Kept keptOthersOrders("othersOrders", boards, [] {
    for (auto& [player, board] : boards)
        for (Wish& wish : board.wishes)
            servertime::MoveAlong(wish.changes);
    // Days are compared, not hours: a board seen late yesterday goes too, however short a time ago
    // that was.
    std::erase_if(boards, [](const auto& board) { return board.second.day != servertime::Today(); });
});

/// How many orders somebody asks help with at a time.
std::uint8_t WishesOf(std::uint32_t owner) {
    constexpr std::uint8_t most = 3;
    if (owner == people::robin) return most;
    // Nobody known and nobody in need both give 0, which keeps the callers from making a board for
    // them.
    if (people::Of(owner).id == 0 || people::Draw(owner, "needs help", 3) != 0) return 0;
    // Draws of 0, 1 or 2 make 1, 2 or 3 orders, which is as many as a board has slots. The count
    // isn't stored, so callers rely on getting the same one when they ask again.
    return static_cast<std::uint8_t>(1 + people::Draw(owner, "orders", most));
}

// Makes the board at the first look and marks it as seen today. The reference stays good when
// others are added, as a map doesn't move its entries.
Board& Open(std::uint32_t owner) {
    Board& board = boards[owner];
    board.day = servertime::Today();
    return board;
}

/// True when another order hangs there, or none any more.
bool Change(Board& board, std::uint8_t index) {
    auto& [order, changes] = board.wishes[index];
    const std::uint64_t now = servertime::Now();
    // An order that nobody has fulfilled stays whatever its date says; the date counts only for
    // empty slots and fulfilled orders.
    if (changes > now || (order.PKeyOrder != 0 && order.AssistPlayerId == 0)) return false;
    state::Changed();
    if (order.PKeyOrder != 0) {
        order = {};
        changes = now + nextAfter;
        return true;
    }
    // Only this board is compared, so two people may ask for the same order at once.
    std::vector<std::int32_t> hanging;
    for (const Wish& wish : board.wishes)
        hanging.push_back(wish.order.PKeyOrder);
    const auto next = orders::Draw(hanging);
    // The index is set anew because emptying the slot wiped it, and the helper is left unset,
    // which makes the order open.
    order = {index, next.PKeyOrder, next.OrderConditon};
    changes = next.PKeyOrder == 0 ? now + nextAfter : now;
    return next.PKeyOrder != 0;
}

const network::EachUpdate changes([] {
    if (!village::IsGuest()) return;
    const std::uint32_t owner = village::Host();
    for (std::uint8_t index = 0; index < WishesOf(owner); ++index) {
        // Opened again at each update, so that a visit that lasts past the end of a day still
        // counts as seen today.
        Board& board = Open(owner);
        if (!Change(board, index)) continue;
        const HelpOrder& order = board.wishes[index].order;
        // Change was true for two reasons, and the key tells them apart: a new order has one, an
        // emptied slot has 0.
        if (order.PKeyOrder != 0)
            network::Send(ePacketId::N_HelpOrderNotifyAdd, N_HelpOrderNotifyAdd{owner, order});
        else
            network::Send(ePacketId::N_HelpOrderNotifyRemove, N_HelpOrderNotifyRemove{owner, index});
    }
});

const network::On list(10217, "Q_HelpOrderGetList", PackedSize<A_HelpOrderGetList>,
                       [](network::Request& asked) {
                           A_HelpOrderGetList answer{eErrorId::Success, asked.Read<std::uint32_t>()};
                           if (people::Of(answer.PlayerId).id == 0)
                               answer.ErrorId = eErrorId::Order_TargetPlayerDataNotFound;
                           const std::uint8_t count = WishesOf(answer.PlayerId);
                           for (std::uint8_t index = 0; index < answer.HelpOrderList.size(); ++index) {
                               answer.HelpOrderList[index].OrderIndex = index;
                               // Comes before the board is looked up, since the lookup would make
                               // one for somebody who asks for nothing.
                               if (index >= count) continue;
                               Board& board = boards[answer.PlayerId];
                               board.day = servertime::Today();
                               // Asking for the list is enough to fill a new board, even before a
                               // visit.
                               Change(board, index);
                               if (board.wishes[index].order.PKeyOrder != 0)
                                   answer.HelpOrderList[index] = board.wishes[index].order;
                           }
                           network::Send(ePacketId::A_HelpOrderGetList, answer);
                       });

/// As many as the board shows to a visitor now.
std::uint32_t OpenOrdersOf(std::uint32_t owner) {
    if (owner == TheProfile().data.PlayerId) return orders::OwnOpenForHelp();
    const std::uint8_t count = WishesOf(owner);
    const auto board = boards.find(owner);
    // A board not seen yet has only slots that are due, so each one it will use counts as an
    // order.
    if (board == boards.end()) return count;
    // Counts without changing anything. An empty slot counts once it is due, because opening the
    // list would draw for it. With one order open, one fulfilled and one slot due in a minute this
    // gives 1, and after that minute 2.
    return static_cast<std::uint32_t>(std::count_if(
        board->second.wishes.begin(), board->second.wishes.begin() + count, [](const Wish& wish) {
            return wish.order.PKeyOrder != 0 ? wish.order.AssistPlayerId == 0
                                             : wish.changes <= servertime::Now();
        }));
}

const network::On hint(14001, "Q_PlayerHint", PackedSize<A_PlayerHint>, [](network::Request& asked) {
    A_PlayerHint answer{eErrorId::Success, asked.Read<std::uint32_t>()};
    answer.HintDatas[0] = {Protocol::ePlayerHintType::HelpOrder, OpenOrdersOf(answer.TargetPlayerId)};
    network::Send(Protocol::Outer::Hint::ePacketId::A_PlayerHint, answer);
});

eErrorId Assist(std::uint32_t owner, std::uint8_t index) {
    const auto board = boards.find(owner);
    // Looked up with find, so that a wrong owner doesn't leave an empty board behind. Help is
    // possible only for the host of the village the player is in.
    if (owner != village::Host() || board == boards.end()) return eErrorId::Order_TargetPlayerDataNotFound;
    if (index >= WishesOf(owner)) return eErrorId::Order_ErrIndex;
    // The check above also keeps the index inside the array, as WishesOf never exceeds its three
    // slots.
    auto& [order, changes] = board->second.wishes[index];
    const auto* row = tables::Find<OrderList>(order.PKeyOrder);
    if (!row) return eErrorId::Order_NotAddHelp;
    if (order.AssistPlayerId != 0) return eErrorId::Order_AlreadyAssistHelp;
    const Cost wants(orders::WantsOf(order.OrderConditon));
    if (wants.WhyNotPay() != eErrorId::Success) return eErrorId::Order_CompleteConditionFail;
    // Room is judged before the payment, so places that the payment would free don't count.
    if (!rewards::HaveRoom(row->AssistReward)) return eErrorId::Order_CheckRewardFail;
    wants.Pay();
    rewards::Give(row->AssistReward);
    constexpr std::uint32_t fun = 3;
    AddPlayPoints(fun);
    // The helper's id is what lets Change take the order off, and the new date gives the visitor
    // 20 seconds to see it fulfilled.
    order.AssistPlayerId = TheProfile().data.PlayerId;
    changes = servertime::Now() + tookOffAfter;
    state::Changed();
    return eErrorId::Success;
}

const network::On assist(
    10213, "Q_HelpOrderAssist", PackedSize<A_HelpOrderAssist>, [](network::Request& asked) {
        const auto owner = asked.Read<std::uint32_t>();
        const auto index = asked.Read<std::uint8_t>();
        network::Send(ePacketId::A_HelpOrderAssist, A_HelpOrderAssist{Assist(owner, index), owner, index});
    });

}  // namespace
