// Orders for which the neighbour asks help. One that a visitor has fulfilled is taken off after a while, and
// later another one hangs there.

#include "data/rows/QuestsRows.h"
#include "ivra/core/Library.h"
#include "ivra/core/Network.h"
#include "ivra/core/RecordJson.h"
#include "ivra/core/State.h"
#include "ivra/player/Cost.h"
#include "ivra/player/People.h"
#include "ivra/player/Profile.h"
#include "ivra/player/Rewards.h"
#include "ivra/quests/orders/Orders.h"
#include "ivra/session/Village.h"
#include "ivra/tables/Tables.h"
#include "ivra/time/ServerTime.h"

namespace {

using Protocol::eErrorId;
using Protocol::Data::HelpOrder;
using namespace Protocol::Outer::Order;

// All three count in thousandths of a second, so they can be added to servertime::Now() as they
// are: 20 000 and 180 000.
constexpr std::uint64_t second = 1000, tookOffAfter = 20 * second, nextAfter = 180 * second;

/// A slot in which the neighbour may ask for something.
struct Wish {
    HelpOrder order;
    std::uint64_t changes = 0;  // when the order is taken off, or the next one comes
};
std::array<Wish, 3> wishes;

const state::Part kept(
    "neighbourOrders", [] { return ToJson(wishes); },
    [](const Json& json) {
        // Cleared before reading, so that no order of whoever was loaded before stays in a slot.
        wishes = {};
        FromJson(json, wishes);
    });

/// True when another order hangs there, or none any more.
bool Change(std::uint8_t index) {
    auto& [order, changes] = wishes[index];
    const std::uint64_t now = servertime::Now();
    if (changes > now || (order.PKeyOrder != 0 && order.AssistPlayerId == 0)) return false;
    // From here on each path alters the slot, even when no order is found, because then the date
    // moves.
    state::Changed();
    if (order.PKeyOrder != 0) {
        order = {};
        changes = now + nextAfter;
        return true;
    }
    // This slot is empty by now and adds only a 0; the keys of the other two keep the same order
    // from hanging twice.
    std::vector<std::int32_t> hanging;
    for (const Wish& wish : wishes)
        hanging.push_back(wish.order.PKeyOrder);
    const auto next = orders::Draw(hanging);
    order = {index, next.PKeyOrder, next.OrderConditon};
    // Without a fitting order the next try waits, so that the table isn't searched at each update.
    changes = next.PKeyOrder == 0 ? now + nextAfter : now;
    return next.PKeyOrder != 0;
}

[[maybe_unused]] const bool changes = [] {
    library::EachUpdate([](double) {
        // Dates are points in time, so one that passes while the player is at home is caught up
        // with on the next visit.
        if (!network::IsConnected() || village::IsHome()) return;
        for (std::uint8_t index = 0; index < wishes.size(); ++index) {
            if (!Change(index)) continue;
            const HelpOrder& order = wishes[index].order;
            if (order.PKeyOrder != 0)
                network::Send(ePacketId::N_HelpOrderNotifyAdd, N_HelpOrderNotifyAdd{people::robin, order});
            else
                network::Send(ePacketId::N_HelpOrderNotifyRemove,
                              N_HelpOrderNotifyRemove{people::robin, index});
        }
    });
    return true;
}();

const network::On list(10217, "Q_HelpOrderGetList", PackedSize<A_HelpOrderGetList>,
                       [](network::Request& asked) {
                           A_HelpOrderGetList answer{eErrorId::Success, asked.Read<std::uint32_t>()};
                           if (people::Of(answer.PlayerId).id == 0)
                               answer.ErrorId = eErrorId::Order_TargetPlayerDataNotFound;
                           for (std::uint8_t index = 0; index < answer.HelpOrderList.size(); ++index) {
                               answer.HelpOrderList[index].OrderIndex = index;
                               if (answer.PlayerId != people::robin || index >= wishes.size()) continue;
                               // The result isn't needed, as the list itself shows the change, and
                               // the updates find the slot settled and don't announce it again.
                               Change(index);
                               // An emptied order has lost its index, so copying it would
                               // overwrite the one set above.
                               if (wishes[index].order.PKeyOrder != 0)
                                   answer.HelpOrderList[index] = wishes[index].order;
                           }
                           network::Send(ePacketId::A_HelpOrderGetList, answer);
                       });

// All that can refuse comes before the payment, so a refusal leaves things, reward and slot as
// they were.
eErrorId Assist(std::uint32_t owner, std::uint8_t index) {
    if (owner != people::robin || village::IsHome()) return eErrorId::Order_TargetPlayerDataNotFound;
    if (index >= wishes.size()) return eErrorId::Order_ErrIndex;
    auto& [order, changes] = wishes[index];
    const auto* row = tables::Find<OrderList>(order.PKeyOrder);
    if (!row) return eErrorId::Order_NotAddHelp;
    // A fulfilled order hangs on for 20 seconds; this keeps it from being rewarded twice.
    if (order.AssistPlayerId != 0) return eErrorId::Order_AlreadyAssistHelp;
    const Cost wants(orders::WantsOf(order.OrderConditon));
    if (wants.WhyNotPay() != eErrorId::Success) return eErrorId::Order_CompleteConditionFail;
    if (!rewards::HaveRoom(row->AssistReward)) return eErrorId::Order_CheckRewardFail;
    wants.Pay();
    rewards::Give(row->AssistReward);
    order.AssistPlayerId = TheProfile().data.PlayerId;
    changes = servertime::Now() + tookOffAfter;
    state::Changed();
    return eErrorId::Success;
}

const network::On assist(
    10213, "Q_HelpOrderAssist", PackedSize<A_HelpOrderAssist>, [](network::Request& asked) {
        // Read in statements of their own, because the order of the reads must follow the message.
        const auto owner = asked.Read<std::uint32_t>();
        const auto index = asked.Read<std::uint8_t>();
        network::Send(ePacketId::A_HelpOrderAssist, A_HelpOrderAssist{Assist(owner, index), owner, index});
    });

}  // namespace
