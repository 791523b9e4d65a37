// How often the player has helped in others' villages, as the server says.

#include "engine/core/Log.h"
#include "events/RegEvent.h"
#include "events/SessionEvents.h"
#include "player/PlayerPart.h"
#include "protocol/PacketIds.h"
#include "session/MessageTable.h"
#include "session/SysPluginNet.h"
#include "social/friends/GuestCounts.h"

// Three ways lead to the numbers in GuestCounts: the list at entry sets them kind by kind, a
// refresh sets one kind or zeroes them all, and the end of a day zeroes them without asking the
// server. A_Guest changes no count, it only logs a failure.
PLAYER_PART(GuestCounts);

using Protocol::eErrorId;
using Protocol::Data::PlayerGuestTimes;
using Protocol::Outer::Information::ePacketId;

namespace {

/// As the player enters the game
void Response_A_GuestList(const Protocol::PktVariableHeader&, const std::vector<PlayerGuestTimes>& part) {
    Log::Info("A_GuestList");
    // A kind the list doesn't name keeps the count it had, as nothing is cleared first.
    for (const auto& [type, times] : part)
        PlayerData::Of<GuestCounts>().SetGuestCount(type, times);
}
void Response_A_Guest(eErrorId result) {
    if (!SysPluginNet::CheckSuccess(result)) Log::Error("A_Guest Has Error : {}", NameOf(result));
}

struct N_RefreshGuestTimes {
    Bool8 Reset;  // all counts begin anew; the rest means nothing then
    PlayerGuestTimes Guest;
};
// The struct is laid over the message, so a field that changes its size stops the build here.
static_assert(PackedSize<N_RefreshGuestTimes> == 6);

void Response_N_RefreshGuestTimes(const N_RefreshGuestTimes& news) {
    auto& counts = PlayerData::Of<GuestCounts>();
    news.Reset ? counts.ResetGuestCount() : counts.SetGuestCount(news.Guest.Type, news.Guest.Times);
}

const RegProtocol handlers[] = {
    {ePacketId::A_GuestList, &Response_A_GuestList},
    {ePacketId::A_Guest, &Response_A_Guest},
    {Protocol::Outer::Refresh::ePacketId::N_RefreshGuestTimes, &Response_N_RefreshGuestTimes},
};

void BeginDay(const OnDayOver&) {
    PlayerData::Of<GuestCounts>().ResetGuestCount();
}
const RegEvent listeners[] = {&BeginDay};

}  // namespace
