#pragma once

#include "native/Packed.h"
#include "protocol/ErrorId.h"

// Records of the messages that let the player into the game and out of it.

namespace Protocol {

/// Why the server ends the session.
enum class eKickPlayerType : std::uint32_t { GM, RepeatedLogin, ServerMaintain, Max };

}  // namespace Protocol

namespace Protocol::Data {

/// One question about the player's state, by the number of its own message.
struct EnquireData {
    std::uint16_t Type = 0;  // 0 in an unused place
    std::int32_t Param = 0;
};
static_assert(PackedSize<EnquireData> == 6);

}  // namespace Protocol::Data

namespace Protocol::Outer::Information {

/// The questions in use come first.
struct Q_Enquire {
    std::array<Protocol::Data::EnquireData, 50> Data{};
};
static_assert(PackedSize<Q_Enquire> == 300);

}  // namespace Protocol::Outer::Information

namespace Protocol::Outer::Login {

struct A_EnterGame {
    eErrorId Result{};
};
using A_CreateRole = A_EnterGame;
using A_CreateVillage = A_EnterGame;
static_assert(PackedSize<A_EnterGame> == 4);

struct Q_ReadyGame {
    std::uint64_t JuxId = 0;
    std::uint64_t JuxGameId = 0;
    FixedText<64> Mac;    // hardware address
    FixedText<12> verNo;  // the client's version
};
static_assert(PackedSize<Q_ReadyGame> == 92);

/// In which language the server writes to the player.
struct Q_SetLanguage {
    std::uint16_t nLanguage = 0;
};
static_assert(PackedSize<Q_SetLanguage> == 2);

}  // namespace Protocol::Outer::Login

namespace Protocol::Outer::Common {

struct A_PacketQueueBlock {
    std::uint64_t PacketQueueSize = 0;
    std::uint16_t LastPacketSn = 0;
};
static_assert(PackedSize<A_PacketQueueBlock> == 10);

}  // namespace Protocol::Outer::Common
