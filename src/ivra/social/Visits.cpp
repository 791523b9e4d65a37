// Who lets the player into their village.

#include "ivra/core/Network.h"
#include "protocol/records/SocialRecords.h"

namespace {

using Protocol::Outer::Social::A_CheckBlack;

constexpr std::uint32_t badger = 900111;  // wants no company at all

const network::On checkBlack(10627, "Q_CheckBlack", PackedSize<A_CheckBlack>, [](auto& request) {
    const bool isBlack = request.template Read<std::uint32_t>() == badger;
    network::Send(10628, A_CheckBlack{.IsBlack = isBlack});
});

}  // namespace
