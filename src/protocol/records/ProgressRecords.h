#pragma once

#include "native/Packed.h"
#include "protocol/ErrorId.h"
#include "protocol/enums/PlayerEnums.h"

/// How far the player is in a profession.
struct sProfessionInfo {
    std::uint8_t Type = 0;
    std::uint32_t Level = 0;
    std::uint32_t Exp = 0;
};
static_assert(PackedSize<sProfessionInfo> == 9);

namespace Protocol::Data {

struct BuffData {
    std::int32_t buffPKey = 0;  // an eBuffType; 0 marks an empty place
    std::int32_t value = 0;
};
static_assert(PackedSize<BuffData> == 8);

struct PlayerTool {
    std::int32_t PKeyTool = 0;
    std::int16_t Level = 0;
};
static_assert(PackedSize<PlayerTool> == 6);

struct sActionPtInfo {
    std::uint32_t ActionPt = 0;
    std::uint64_t LastRecoverTime = 0;  // in server seconds
};
static_assert(PackedSize<sActionPtInfo> == 12);

}  // namespace Protocol::Data

namespace Protocol::Outer::Friendship {

struct A_QueryActionPt {
    eErrorId Result{};
    Data::sActionPtInfo ActionPtInfo;
};
static_assert(PackedSize<A_QueryActionPt> == 16);

/// They have changed.
struct N_ActionPt {
    Data::sActionPtInfo ActionPtInfo;
};
static_assert(PackedSize<N_ActionPt> == 12);

}  // namespace Protocol::Outer::Friendship

namespace Protocol::Outer::Buff {

struct A_BuffInfo {
    eErrorId Res{};
    std::array<Data::BuffData, 100> buffData{};
};
static_assert(PackedSize<A_BuffInfo> == 804);

}  // namespace Protocol::Outer::Buff

namespace Protocol::Outer::FixedEvent {

struct A_FixedEvent {
    eErrorId ErrorId{};
    eFixedEvent Type{};
    std::uint64_t Time = 0;  // by the server's clock
};
static_assert(PackedSize<A_FixedEvent> == 16);

}  // namespace Protocol::Outer::FixedEvent
