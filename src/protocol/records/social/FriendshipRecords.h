#pragma once

#include "native/Packed.h"
#include "protocol/ErrorId.h"

// What players do for each other: likes, and help that guests give in a village.

namespace Protocol {

enum class eHelpActionType : std::uint8_t { None, Harvest, Watering, Fishing, Collect, Gacha, Max };

}  // namespace Protocol

namespace Protocol::Data {

struct sHelpActionNumInfo {
    eHelpActionType Type{};
    std::uint8_t LaveNum = 0;  // actions left
};
static_assert(PackedSize<sHelpActionNumInfo> == 2);

struct PlayerGuestTimes {
    eHelpActionType Type{};
    std::uint32_t Times = 0;  // so often has the player helped today
};
static_assert(PackedSize<PlayerGuestTimes> == 5);

}  // namespace Protocol::Data

namespace Protocol::Outer::Friendship {

/// How often may the player help in that one's village?
struct Q_QueryHelpActionNum {
    std::uint32_t Target = 0;
};
static_assert(PackedSize<Q_QueryHelpActionNum> == 4);

struct A_QueryHelpActionNum {
    std::array<Data::sHelpActionNumInfo, 5> HelpActionNum{};
    std::uint64_t NextResetTime = 0;  // server time in seconds
};
static_assert(PackedSize<A_QueryHelpActionNum> == 18);

/// The same for one kind of help, when it has changed.
struct N_HelpActionNum {
    Data::sHelpActionNumInfo HelpActionNumInfo;
};
static_assert(PackedSize<N_HelpActionNum> == 2);

/// What the player gets for helping others.
struct A_QueryFriendShipPt {
    eErrorId Result{};
    std::uint32_t TotalPt = 0, TodayPt = 0;
    std::uint32_t Wallet = 0;  // not spent yet
};
static_assert(PackedSize<A_QueryFriendShipPt> == 16);

/// Likes given and received. Empty places of the lists hold 0.
struct A_QueryLikePush {
    std::uint32_t Total = 0, Today = 0;   // received
    std::uint64_t LastRefreshTime = 0;    // when today began, by the server's clock
    std::array<std::uint32_t, 10> Atk{};  // players whom the player liked
    std::array<std::uint32_t, 10> Def{};  // who liked the player
    std::array<std::uint32_t, 10> TodayAtk{};
};
static_assert(PackedSize<A_QueryLikePush> == 136);

struct Q_LikePushPlayer {
    std::uint32_t Target = 0;
};
static_assert(PackedSize<Q_LikePushPlayer> == 4);

struct A_LikePushPlayer {
    eErrorId Res{};
    std::uint32_t Total = 0;  // likes of that player
};
static_assert(PackedSize<A_LikePushPlayer> == 8);

struct Q_QueryTotalLikePushNum {
    std::uint32_t TargetId = 0;
};
static_assert(PackedSize<Q_QueryTotalLikePushNum> == 4);

struct A_QueryTotalLikePushNum {
    eErrorId Result{};
    std::uint32_t TargetId = 0, Total = 0;
};
static_assert(PackedSize<A_QueryTotalLikePushNum> == 12);

/// Gifts of energy between friends. Empty places of the lists hold 0.
struct A_ActionPtGiftInfo_Result {
    eErrorId Result{};
    std::uint64_t LastResetTime = 0;             // when today began, by the server's clock
    std::array<std::uint32_t, 5> ReceiveGift{};  // friends whose gift waits to be taken
    std::int32_t DefGiftTimes = 0;               // gifts received today
    std::array<std::uint32_t, 5> TodayAtk{};     // friends whom the player sent one today
};
static_assert(PackedSize<A_ActionPtGiftInfo_Result> == 56);

}  // namespace Protocol::Outer::Friendship
