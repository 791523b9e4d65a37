// Who lets the player into their village.

#include "ivra/core/Network.h"
#include "ivra/player/people/People.h"
#include "protocol/records/social/SocialRecords.h"

namespace {

using Protocol::Outer::Social::A_CheckBlack;

// The request carries one player's number. The answer tells whether that one has blocked the
// player, not whether the player has blocked them.
const network::On checkBlack(10627, "Q_CheckBlack", PackedSize<A_CheckBlack>, [](auto& request) {
    const bool isBlack = people::Of(request.template Read<std::uint32_t>()).hasBlockedPlayer;
    network::Send(10628, A_CheckBlack{.IsBlack = isBlack});
});

}  // namespace
