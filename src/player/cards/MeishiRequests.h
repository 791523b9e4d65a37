#pragma once

#include <cstdint>
#include <vector>

/// What players' plain cards are asked for. Each list that shows players has a purpose of its own, which
/// comes with the list.
enum class eMeishiGenericType : std::int32_t {
    None,
    GetMeishi = 26,  // OnGetMeishi for each card
};

/// What another player's card is asked for, and so which event brings it.
enum class eMeishiSocialType : std::int32_t {
    None,
    SearchPlayer,       // OnSearchMeishi
    OrderHelp,          // OnGetHelpPlayerMeishiSuccess
    EnterOtherViliage,  // OnEnterOtherViliage
};

void SendServerToGetGeneric(eMeishiGenericType sendType, std::vector<std::uint32_t> playerIDs);
/// Asks how the players stand to the own one. The first one's card comes as an event.
void SendServerToGetSocial(eMeishiSocialType sendType, std::vector<std::uint32_t> playerIDs);
