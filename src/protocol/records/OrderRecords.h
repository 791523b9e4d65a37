#pragma once

#include <array>

#include "native/Packed.h"
#include "protocol/Constant.h"
#include "protocol/ErrorId.h"
#include "protocol/enums/PlayerEnums.h"

// Boards of orders, and orders for which a player asks help. Slots count from 0, times are the server's in
// milliseconds.

namespace Protocol::Data {

/// One thing that an order asks for.
struct OrderCondition {
    std::int32_t PKeyDrop = 0;  // `DropList`, 0 for none
    Bool8 Finish;
};
static_assert(PackedSize<OrderCondition> == 5);

using OrderConditions = std::array<OrderCondition, Constant::cOrderConditionMax>;

/// A slot of the player's board.
struct Order {
    std::int32_t PKeyOrder = 0;        // `OrderList`, 0 for no order
    std::uint64_t GaveUpCooldown = 0;  // until then the slot stays empty; 0 unless an order was given up
    OrderConditions OrderConditon{};
    Bool8 IsHelp;                            // the player asks help for it
    eCurrencyType AutoRewardCurrencyType{};  // paid beside coins; `Coin` for none
};
static_assert(PackedSize<Order> == 47);

struct PlayerOrderData {
    std::uint16_t DailyOrderCount = 0;  // fulfilled today
    std::uint64_t NextDailyResetTime = 0;
    std::array<Order, Constant::cPlayerMaxOrder> OrderList{};
    std::uint16_t HelpTimes = 0;  // asked for help today
};
static_assert(PackedSize<PlayerOrderData> == 482);

/// An order for which another player asks help.
struct HelpOrder {
    std::uint8_t OrderIndex = 0;  // the owner's slot
    std::int32_t PKeyOrder = 0;   // `OrderList`, 0 or less for no order
    OrderConditions OrderConditon{};
    std::uint32_t AssistPlayerId = 0;  // who has fulfilled it; 0 for nobody yet
    eCurrencyType AutoRewardCurrencyType{};
};
static_assert(PackedSize<HelpOrder> == 43);

}  // namespace Protocol::Data

namespace Protocol::Outer::Order {

/// The whole board.
struct GetOrderData {
    eErrorId ErrorId{};
    Data::PlayerOrderData PlayerOrderData;
    std::array<std::uint32_t, Constant::cPlayerMaxOrder> AssistPlayerList{};  // who has helped, by slot
};
static_assert(PackedSize<GetOrderData> == 526);

struct RequestNewOrder {
    eErrorId ErrorId{};
    std::uint8_t OrderIndex = 0;
    Data::Order OrderData;
    std::uint64_t RefreshTime = 0;  // when the next day begins
};
static_assert(PackedSize<RequestNewOrder> == 60);

struct RequestAbortOrder {
    eErrorId ErrorId{};
    std::uint8_t OrderIndex = 0;
    std::uint64_t GiveupOrder = 0;  // when the slot is free again
};
static_assert(PackedSize<RequestAbortOrder> == 13);

struct CompleteOrder {
    eErrorId ErrorId{};
    std::uint8_t OrderIndex = 0;
    std::uint8_t DailyOrderCount = 0;  // with this one
};
static_assert(PackedSize<CompleteOrder> == 6);

struct RemoveCoolDownOrder {
    eErrorId ErrorId{};
    std::uint8_t OrderIndex = 0;
};
static_assert(PackedSize<RemoveCoolDownOrder> == 5);

// Help, as its owner hears of it

struct A_HelpOrderAdd {
    eErrorId ErrorId{};
    std::uint8_t OrderIndex = 0;
    std::uint16_t HelpOrderTimes = 0;  // asked for help today, with this one
};
static_assert(PackedSize<A_HelpOrderAdd> == 7);

struct A_HelpOrderRemove {
    eErrorId ErrorId{};
    std::uint8_t OrderIndex = 0;
};
static_assert(PackedSize<A_HelpOrderRemove> == 5);

struct A_HelpOrderClose {
    eErrorId ErrorId{};
    std::uint8_t OrderIndex = 0;
};
static_assert(PackedSize<A_HelpOrderClose> == 5);

// Help, as a visitor hears of it

struct A_HelpOrderAssist {
    eErrorId ErrorId{};
    std::uint32_t TargetPlayerId = 0;  // the owner
    std::uint8_t OrderIndex = 0;
};
static_assert(PackedSize<A_HelpOrderAssist> == 9);

struct A_HelpOrderGetList {
    eErrorId ErrorId{};
    std::uint32_t PlayerId = 0;  // the owner
    std::array<Data::HelpOrder, Constant::cPlayerMaxOrder> HelpOrderList{};
};
static_assert(PackedSize<A_HelpOrderGetList> == 438);

// News of them, for the owner and for whoever is in the owner's village

struct N_HelpOrderNotifyAssist {
    std::uint32_t OwnerPlayerId = 0;
    std::uint8_t OrderIndex = 0;
    std::uint32_t HelpPlayerId = 0;
};
static_assert(PackedSize<N_HelpOrderNotifyAssist> == 9);

struct N_HelpOrderNotifyAdd {
    std::uint32_t OwnerPlayerId = 0;
    Data::HelpOrder Data;
};
static_assert(PackedSize<N_HelpOrderNotifyAdd> == 47);

struct N_HelpOrderNotifyRemove {
    std::uint32_t OwnerPlayerId = 0;
    std::uint8_t OrderIndex = 0;
};
static_assert(PackedSize<N_HelpOrderNotifyRemove> == 5);

}  // namespace Protocol::Outer::Order
