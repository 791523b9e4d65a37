#pragma once

#include <optional>

#include "engine/core/life/Callback.h"
#include "native/Packed.h"
#include "protocol/ErrorId.h"
#include "protocol/enums/PlayerEnums.h"

namespace Protocol::Outer::Order {

struct OrderCondition {
    std::int32_t PKeyDrop = 0;  // row of `DropList`, 0 for none
    Bool8 Finish;
};
static_assert(PackedSize<OrderCondition> == 5);

/// An order for which another player asks help.
struct HelpOrder {
    std::uint8_t OrderIndex = 0;  // the owner's slot
    std::int32_t PKeyOrder = 0;   // row of `OrderList`; 0 or less for none
    std::array<OrderCondition, 6> OrderConditon{};
    std::uint32_t AssistPlayerId = 0;  // who has fulfilled it; 0 for nobody yet
    eCurrencyType AutoRewardCurrencyType{};
};
static_assert(PackedSize<HelpOrder> == 43);

struct RequestAbortOrder {
    eErrorId ErrorId{};
    std::uint8_t OrderIndex = 0;
    std::uint64_t GiveupOrder = 0;  // server time in milliseconds at which the slot is free again
};
static_assert(PackedSize<RequestAbortOrder> == 13);

struct A_HelpOrderAssist {
    eErrorId ErrorId{};
    std::uint32_t TargetPlayerId = 0;
    std::uint8_t OrderIndex = 0;
};
static_assert(PackedSize<A_HelpOrderAssist> == 9);

struct A_HelpOrderGetList {
    eErrorId ErrorId{};
    std::uint32_t PlayerId = 0;
    std::array<HelpOrder, 10> HelpOrderList{};
};
static_assert(PackedSize<A_HelpOrderGetList> == 438);

}  // namespace Protocol::Outer::Order

// Orders whose requester waits for the answer: it gets the answer, or none after a failure.
namespace ZORProtocol {

template <class Answer>
using OrderListener = Callback<void(std::optional<Answer>)>;

void Request_Q_AbortOrder(std::uint8_t orderIndex,
                          OrderListener<Protocol::Outer::Order::RequestAbortOrder> onCallEndFunc);
/// Fulfils another player's order.
void Request_Q_HelpOrderAssist(std::uint32_t playerId, std::uint8_t orderIndex,
                               OrderListener<Protocol::Outer::Order::A_HelpOrderAssist> onCallEndFunc);
void Request_Q_HelpOrderGetList(std::uint32_t playerId,
                                OrderListener<Protocol::Outer::Order::A_HelpOrderGetList> onCallEndFunc);

}  // namespace ZORProtocol
