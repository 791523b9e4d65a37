#pragma once

#include <cstdint>
#include <vector>

/// What another player's card is asked for, and so which event brings it.
enum class eMeishiSocialType : std::int32_t {
    None,
    SearchPlayer,       // OnSearchMeishi
    OrderHelp,          // OnGetHelpPlayerMeishiSuccess
    EnterOtherViliage,  // OnEnterOtherViliage
};

/// Asks how the players stand to the own one. The first one's card comes as an event.
void SendServerToGetSocial(eMeishiSocialType sendType, std::vector<std::uint32_t> playerIDs);
