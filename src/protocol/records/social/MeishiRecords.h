#pragma once

#include "native/Packed.h"
#include "protocol/ErrorId.h"
#include "protocol/PktVariableHeader.h"

// Name cards of players.

namespace Protocol::Outer::Meishi {

struct MeishiGeneric {
    std::uint32_t PlayerId = 0;  // 0 marks an empty card
    std::uint32_t VillageId = 0;
    std::uint32_t PlayerLevel = 0;
    std::int32_t PKeyProfile = 0;  // picture: a row of `ProfileList`
    FixedText<33> RoleName;
    FixedText<25> GuildName;       // empty without a guild
    std::uint64_t LastOnline = 0;  // server time in milliseconds; 0 while online
    std::uint32_t Gender = 0;
    std::uint32_t VIPLevel = 0;
    std::int32_t GuildEmblemBack = 0;
    std::int32_t GuildEmblemFront = 0;
};
static_assert(PackedSize<MeishiGeneric> == 98);

/// A card, and how its owner stands to the player.
struct MeishiSocial {
    MeishiGeneric MeishiBase;
    Bool8 IsFriend;
    Bool8 IsInviteSend;  // invited by the player
    Bool8 IsInviteRecv;  // has invited the player
    Bool8 IsBlack;       // on the player's black list
};
static_assert(PackedSize<MeishiSocial> == 102);

/// Asks for the cards of ten players.
struct RequestSendMeishi {
    std::int32_t SendServerType = 0;                   // what for; comes back with the answer
    std::array<std::uint32_t, 10> RequestPlayerIds{};  // 0 for nobody
};
static_assert(PackedSize<RequestSendMeishi> == 44);

/// Cards follow.
struct A_Generic_Result {
    eErrorId Result{};
    std::int32_t SendServerType = 0;
    PktVariableHeader Meishis;
};
static_assert(PackedSize<A_Generic_Result> == 12);
using A_Social_Result = A_Generic_Result;

}  // namespace Protocol::Outer::Meishi
