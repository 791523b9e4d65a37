#pragma once

#include "native/Packed.h"
#include "protocol/ErrorId.h"

// What the client and the server tell each other of people who move. Places are the world's x and z; whoever
// reads them takes the height from the ground.

namespace Protocol::Outer::Action {

struct PacketVector2 {
    float x = 0, y = 0;
};

struct Q_PlayerMove {
    PacketVector2 Target;
    float TimeLeft = 0;  // seconds until it is there
};
static_assert(PackedSize<Q_PlayerMove> == 12);

struct A_PlayerMove {
    eErrorId Result{};
    PacketVector2 Position;
    float Time = 0;  // nobody reads it
};
static_assert(PackedSize<A_PlayerMove> == 16);

struct Q_PlayerAction {
    std::int32_t ActionId = 0;  // row id of `MotionList`, 0 to stand
    float Direction = 0;        // degrees
    float X = 0, Y = 0;
    float ActionTime = 0;  // seconds to that place
};
static_assert(PackedSize<Q_PlayerAction> == 20);

struct N_PlayerAction {
    std::uint32_t ExecutePlayerId = 0;
    std::int32_t ActionId = 0;
    float Diraction = 0;
    float X = 0, Y = 0;
    float ActionTime = 0;
};
static_assert(PackedSize<N_PlayerAction> == 24);

}  // namespace Protocol::Outer::Action

namespace Protocol::Outer::AOI {

enum class eAOIStatus : std::uint16_t { None, Enter, Leave, Move, AvatarChange };

/// Somebody who is near.
struct N_AOIUpdate {
    std::uint32_t OtherPlayerId = 0;
    float X = 0, Y = 0;
    float MoveTime = 0;  // seconds to that place; 0 or less: is there now
    eAOIStatus Status{};
    std::uint64_t LookUpdateTime = 0;
};
static_assert(PackedSize<N_AOIUpdate> == 26);

}  // namespace Protocol::Outer::AOI
