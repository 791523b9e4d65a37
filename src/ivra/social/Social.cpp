// How the neighbour stands to the player: a friend, invited, on the black list, or a stranger.

#include <array>
#include <vector>

#include "ivra/core/Library.h"
#include "ivra/core/Network.h"
#include "ivra/core/RecordJson.h"
#include "ivra/core/State.h"
#include "ivra/core/Twin.h"
#include "ivra/player/Deeds.h"
#include "ivra/player/People.h"
#include "protocol/ErrorId.h"
#include "protocol/records/MeishiRecords.h"

namespace {

using Protocol::eErrorId;
using namespace Protocol::Outer;
using namespace Meishi;

struct FriendNativeManager : Twin {};
TWIN(FriendNativeManager) {}

struct RankNativeManager : Twin {};
TWIN(RankNativeManager) {}

/// The player's lists, and the notice of each.
enum List { Friends, Black, InviteSend, InviteRecv };
// Indexed by List, as isOn is: the order here must be that of the enum.
constexpr Social::ePacketId notices[] = {Social::ePacketId::N_UpdateFriend, Social::ePacketId::N_UpdateBlack,
                                         Social::ePacketId::N_UpdateInviteSend,
                                         Social::ePacketId::N_UpdateInviteRecv};
std::array<bool, 4> isOn{};  // the neighbour

void Put(List list, bool on) {
    // Without a change there is neither a notice nor anything to save, so callers may switch a
    // list off without asking whether it was on.
    if (isOn.at(list) == on) return;
    isOn.at(list) = on;
    state::Changed();
    constexpr std::uint32_t joined = 0, left = 1;
    network::Send(notices[list], on ? joined : left, people::robin);
}

/// Nobody likes to wait for a friend.
void AgreeSoon() {
    library::After(10, [] {
        // Block may have withdrawn the invitation in the meantime; without this test a blocked
        // neighbour would become a friend.
        if (!isOn[InviteSend]) return;
        // The invitation ends before the friendship begins, so the neighbour is never in both
        // lists at once.
        Put(InviteSend, false);
        Put(Friends, true);
        deeds::Did(Protocol::eQuestCondition::FriendCount);
    });
}

const state::Part kept(
    "social", [] { return ToJson(isOn); },
    [](const Json& json) {
        // Cleared first, so that nothing from before remains where the saved state has no value.
        // The flags are set directly, not by Put, so loading sends no notices.
        isOn = {};
        FromJson(json, isOn);
        // Only the flags are saved, not the pending call. An open invitation needs a new one, or
        // it would never be accepted.
        if (isOn[InviteSend]) AgreeSoon();
    });

// Only the neighbour can be invited. The order of the tests decides which error is reported when
// several apply.
eErrorId Invite(std::uint32_t player) {
    if (player != people::robin) return eErrorId::SocialInvite_InvalidPlayerId;
    if (isOn[Black]) return eErrorId::SocialInvite_BlackA;
    if (isOn[Friends]) return eErrorId::SocialInvite_Friend;
    if (isOn[InviteSend]) return eErrorId::SocialInvite_AlreadyInviteA;
    // The flag must be on before AgreeSoon, whose delayed call does nothing without it.
    Put(InviteSend, true);
    AgreeSoon();
    return eErrorId::Success;
}

eErrorId Block(std::uint32_t player) {
    if (player != people::robin) return eErrorId::SocialBlackAdd_InvalidPlayerId;
    if (isOn[Black]) return eErrorId::SocialBlackAdd_AddBlackFailed;
    // The black list excludes the other three. Each list that was on sends its own notice, and
    // switching InviteSend off also stops an acceptance that is still pending.
    for (const List list : {Friends, InviteSend, InviteRecv})
        Put(list, false);
    Put(Black, true);
    return eErrorId::Success;
}

// Makes a handler for requests that carry one player number and want just a result. The answer's
// number is the next one: 10609 is answered with 10610.
network::On Request(std::int32_t number, const char* name, eErrorId (*act)(std::uint32_t player)) {
    return {number, name, PackedSize<eErrorId>, [=](network::Request& request) {
                const eErrorId result = act(request.Read<std::uint32_t>());
                network::Send(number + 1, result);
            }};
}
const network::On requests[] = {
    Request(10609, "Q_Invite", &Invite),
    Request(10619, "Q_BlackAdd", &Block),
};

// Name cards

MeishiSocial SocialCardOf(std::uint32_t player) {
    // The flags in isOn concern the neighbour alone, so anybody else's card goes out with the
    // flags at their defaults.
    if (player != people::robin) return {.MeishiBase = people::CardOf(player)};
    return {people::CardOf(player), isOn[Friends], isOn[InviteSend], isOn[InviteRecv], isOn[Black]};
}

/// One for each player known of the ten that are asked for.
template <class Card>
network::On Cards(std::int32_t number, const char* name, Card (*cardOf)(std::uint32_t player)) {
    constexpr std::size_t head = 12;
    return {number, name, head, [=](network::Request& request) {
                const auto purpose = request.Read<std::int32_t>();
                std::vector<Card> cards;
                // Unknown players are passed over, so there may be fewer cards than numbers asked
                // for. Meishi_NotFound is sent only when no card is left; the purpose goes back
                // unchanged.
                for (const std::uint32_t player : request.Read<std::array<std::uint32_t, 10>>())
                    if (people::CardOf(player).PlayerId != 0) cards.push_back(cardOf(player));
                network::SendList(number + 1, cards,
                                  cards.empty() ? eErrorId::Meishi_NotFound : eErrorId::Success, purpose);
            }};
}
const network::On questions[] = {
    Cards(9601, "Q_Generic", &people::CardOf),
    Cards(9603, "Q_Social", &SocialCardOf),
};

}  // namespace

// Only the neighbour can be a friend here, so any other number gives false.
bool people::IsFriend(std::uint32_t player) {
    return player == people::robin && isOn[Friends];
}
