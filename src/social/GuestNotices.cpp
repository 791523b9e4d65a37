/*
 * Takes the notice of guest times into GuestCounts: a reset zeroes the kinds already counted,
 * otherwise Times replaces the count of one kind and isn't added to it.
 */
#include "player/PlayerData.h"
#include "session/protocol/MessageTable.h"
#include "session/protocol/PacketIds.h"
#include "social/GuestCounts.h"

namespace {

struct N_RefreshGuestTimes {
    Bool8 Reset;  // all counts begin anew; the rest means nothing then
    Protocol::eHelpActionType Type{};
    std::uint32_t Times = 0;
};
// 1 + 1 + 4 bytes, without padding.
static_assert(PackedSize<N_RefreshGuestTimes> == 6);

void Response_N_RefreshGuestTimes(const N_RefreshGuestTimes& guest) {
    auto& counts = PlayerData::Of<GuestCounts>();
    guest.Reset ? counts.ResetGuestCount() : counts.SetGuestCount(guest.Type, guest.Times);
}

const RegProtocol handlers[] = {
    {Protocol::Outer::Refresh::ePacketId::N_RefreshGuestTimes, &Response_N_RefreshGuestTimes}};

}  // namespace
