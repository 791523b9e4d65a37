#pragma once

#include "native/Packed.h"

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

}  // namespace Protocol::Outer::Meishi
