#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "protocol/enums/SocialEnums.h"
#include "protocol/records/social/MeishiRecords.h"

/// One player's card. When it isn't there it is asked for, and `OnGetMeishi` brings it.
///
///     if (const auto card = CardOf(owner)) ShowOwner(*card);
std::optional<Protocol::Outer::Meishi::MeishiGeneric> CardOf(std::uint32_t playerID);

/// Asks for players' plain cards. They go to whoever takes the cards of that purpose: a `MeishiReceiver`.
/// Those for `GetMeishi` go to the `MeishiManager`, and each raises `OnGetMeishi`.
void SendServerToGetGeneric(eMeishiGenericType sendType, std::vector<std::uint32_t> playerIDs);
/// Asks how the players stand to the own one. The first one's card comes as an event: `OnSearchMeishi`,
/// `OnGetHelpPlayerMeishiSuccess` or `OnEnterOtherViliage`.
void SendServerToGetSocial(eMeishiSocialType sendType, std::vector<std::uint32_t> playerIDs);

/// Enters who takes the cards that were asked for with a purpose, as long as the program runs:
///
///     using enum eMeishiGenericType;
///     const MeishiReceiver receivers[] = {
///         {GuildMember, &SetMemberDetailDatas},
///         {Rank_PlayerLv, Rank_Activity5, &SetRankDetailData},  // all from the first to the last of them
///     };
///
/// Ten players are asked for at a time, so a long list comes in several answers. They may hold empty cards.
/// Throws, and so ends the program at once, for a purpose that has a receiver already.
struct MeishiReceiver {
    using Type = eMeishiGenericType;
    using Card = Protocol::Outer::Meishi::MeishiGeneric;
    using Cards = std::vector<Card>;

    MeishiReceiver(Type type, void (*take)(const Cards& cards));
    MeishiReceiver(Type first, Type last, void (*take)(Type type, const Cards& cards));
    /// Takes the first card only; no answer without a card.
    MeishiReceiver(Type first, Type last, void (*take)(Type type, const Card& card));
};

namespace ZORProtocol {

void Request_Q_Generic(const Protocol::Outer::Meishi::RequestSendMeishi& sendData);
void Request_Q_Social(const Protocol::Outer::Meishi::RequestSendMeishi& sendData);

}  // namespace ZORProtocol
