// Friends, invitations and blocked players. The others have habits: most agree to be friends after a while,
// and some invite the player.

#include <algorithm>
#include <map>
#include <span>
#include <vector>

#include "ivra/core/HandOver.h"
#include "ivra/core/RecordJson.h"
#include "ivra/core/State.h"
#include "ivra/debug/Commands.h"
#include "ivra/player/Deeds.h"
#include "ivra/player/Profile.h"
#include "ivra/player/Progress.h"
#include "ivra/player/people/People.h"
#include "ivra/time/ServerTime.h"
#include "protocol/records/social/SocialRecords.h"

namespace {

using Protocol::eErrorId;
using namespace Protocol::Outer;
using enum Social::ePacketId;
using Ids = std::vector<std::uint32_t>;

// Who has a will of their own. Mr. Badger has blocked everybody.
constexpr std::uint32_t oldTom = 900102;     // has friends enough
constexpr std::uint32_t pepper = 900103;     // invites the player
constexpr std::uint32_t captainJo = 900104;  // says no
constexpr std::uint32_t fritz = 900110;      // has too many invitations

// The values index kept.lists, notices and most, so those three keep this same order.
enum List { Friend, Black, InviteSend, InviteRecv };
constexpr Social::ePacketId notices[] = {N_UpdateFriend, N_UpdateBlack, N_UpdateInviteSend,
                                         N_UpdateInviteRecv};
// How many each list may hold, as IsFull reads it. Put doesn't look at it, so whoever adds
// somebody asks IsFull first.
constexpr std::array<std::size_t, 4> most{50, 20, 20, 50};

struct Kept {
    std::array<Ids, 4> lists;
    // In milliseconds of server time. Somebody on InviteSend without an entry here doesn't answer,
    // and the invitation stays until the player cancels it or blocks them.
    std::map<std::uint32_t, std::uint64_t> answers;  // when those whom the player has invited answer, if ever
    // A number stays here when the invitation is refused or the friendship ends, which keeps
    // LiveOn from bringing the same invitation back at the next update.
    Ids asked;                                       // they have invited the player: once is enough
    std::uint64_t day = 0;                           // on which the last of the home country did
};
Kept kept;
// While this is false the lists still change and are kept, but no notices go out. Subscribing
// hands over the full lists, so nothing is missed.
bool isSubscribed = false;

const state::Part keptFriends(
    "friends", [] { return ToJson(kept); },
    [](const Json& json) {
        isSubscribed = false;
        // Today is set before the record is read: if the record brings no day of its own,
        // InviteOfTheDay waits for the next day.
        kept = {.day = servertime::Today()};
        FromJson(json, kept);
        for (auto& [player, when] : kept.answers)
            servertime::MoveAlong(when);
    });

bool IsOn(List list, std::uint32_t player) {
    return std::ranges::count(kept.lists.at(list), player) != 0;
}
bool IsFull(List list) {
    return kept.lists.at(list).size() >= most.at(list);
}

// Apart from loading, lists change only here, so that saving and notices go with each change. If
// the player is already on or off as wanted, nothing happens: there are no duplicates and no
// second notice, and callers may take somebody off without looking first.
void Put(List list, std::uint32_t player, bool on) {
    if (IsOn(list, player) == on) return;
    if (on)
        kept.lists.at(list).push_back(player);
    else
        std::erase(kept.lists.at(list), player);
    // Without this, an invitation that was cancelled or ended by a block would still be answered,
    // and Answer would make a friend of somebody no longer invited.
    if (list == InviteSend && !on) kept.answers.erase(player);
    state::Changed();
    using enum Social::eListChange;
    if (isSubscribed) network::Send(notices[list], Social::N_UpdateList{on ? Joined : Left, player});
}

// The caller has made sure that there is room among the friends. Either side may have invited, so
// both invitations are cleared; Put passes over the one that isn't there.
void Befriend(std::uint32_t player) {
    Put(InviteSend, player, false);
    Put(InviteRecv, player, false);
    Put(Friend, player, true);
    deeds::Did(Protocol::eQuestCondition::FriendCount);
}

// What the player does

eErrorId WhyNotInvite(std::uint32_t player) {
    using enum eErrorId;
    const people::Person person = people::Of(player);
    if (person.id == 0) return SocialInvite_InvalidPlayerId;
    // This asks people::IsFriend and not the list, because greta is a friend without being on it.
    if (people::IsFriend(player)) return SocialInvite_Friend;
    if (IsOn(Black, player)) return SocialInvite_BlackA;
    if (IsOn(InviteSend, player)) return SocialInvite_AlreadyInviteA;
    if (IsOn(InviteRecv, player)) return SocialInvite_AlreadyInviteB;
    // Invitations under way don't count as friends here. With 49 friends the player can still
    // invite several, and Answer has to look again when they agree.
    if (IsFull(Friend)) return SocialInvite_FriendFullA;
    if (IsFull(InviteSend)) return SocialInvite_InviteSendFull;
    if (person.hasBlockedPlayer) return SocialInvite_BlackB;
    if (player == oldTom) return SocialInvite_FriendFullB;
    return player == fritz ? SocialInvite_InviteRecvFull : Success;
}

eErrorId Invite(std::uint32_t player) {
    const eErrorId why = WhyNotInvite(player);
    if (why != eErrorId::Success) return why;
    Put(InviteSend, player, true);
    const bool isByHand = std::ranges::count(people::MadeByHand(), player) != 0;
    // Those made by hand take 10 seconds, the others 10 and whatever is drawn: a draw of 7 gives
    // 17 seconds, kept as 17000 milliseconds from now.
    const std::uint64_t seconds = 10 + (isByHand ? 0 : people::Draw(player, "hesitates", 51));
    // Of the others, whoever draws 0 gets no time and so leaves the invitation open.
    if (isByHand || people::Draw(player, "answers", 4) != 0)
        kept.answers[player] = servertime::Now() + seconds * 1000;
    return eErrorId::Success;
}

eErrorId Agree(std::uint32_t player) {
    if (!IsOn(InviteRecv, player)) return eErrorId::SocialInviteAgree_NotExist;
    // The invitation is left where it is, so the player can agree later, after making room.
    if (IsFull(Friend)) return eErrorId::SocialInviteAgree_FriendFullA;
    Befriend(player);
    return eErrorId::Success;
}

eErrorId Block(std::uint32_t player) {
    if (player == people::greta || people::Of(player).id == 0)
        return eErrorId::SocialBlackAdd_InvalidPlayerId;
    if (IsOn(Black, player)) return eErrorId::SocialBlackAdd_AddBlackFailed;
    // This comes before anything is taken off, so a refused block leaves friends and invitations
    // as they were.
    if (IsFull(Black)) return eErrorId::SocialBlackAdd_BlackFull;
    // A blocked player is on no other list. Taking them off InviteSend also drops their pending
    // answer.
    for (const List list : {Friend, InviteSend, InviteRecv})
        Put(list, player, false);
    Put(Black, player, true);
    return eErrorId::Success;
}

// List and error are template arguments so that each use is a plain function of one number, which
// is what Request takes.
template <List list, eErrorId notThere>
eErrorId TakeOff(std::uint32_t player) {
    if (!IsOn(list, player)) return notThere;
    Put(list, player, false);
    return eErrorId::Success;
}

// The answer has the number after the request's: 10609 is answered with 10610. The lambda copies
// number and act because it runs long after this function has returned.
network::On Request(std::int32_t number, const char* name, eErrorId (*act)(std::uint32_t player)) {
    return {number, name, PackedSize<eErrorId>, [=](network::Request& request) {
                const eErrorId result = act(request.Read<std::uint32_t>());
                network::Send(number + 1, result);
            }};
}
const network::On requests[] = {
    Request(10609, "Q_Invite", &Invite),
    Request(10611, "Q_InviteAgree", &Agree),
    Request(10613, "Q_InviteRefuse", &TakeOff<InviteRecv, eErrorId::SocialInviteRefuse_NotExist>),
    Request(10615, "Q_InviteCancel", &TakeOff<InviteSend, eErrorId::SocialInviteCancel_NotExist>),
    Request(10617, "Q_FriendDel", &TakeOff<Friend, eErrorId::SocialFriendDel_NotExist>),
    Request(10619, "Q_BlackAdd", &Block),
    Request(10621, "Q_BlackDel", &TakeOff<Black, eErrorId::SocialBlackDel_NotExist>),
};

const network::On subscribe(10601, "Q_SocialSubscribe", PackedSize<eErrorId>, [](auto&) {
    isSubscribed = true;
    const auto tell = [](const char* method, List list) {
        HandOver("FriendNativeManager", method, kept.lists.at(list));
    };
    tell("AddFriendList", Friend);
    tell("AddInviteSendList", InviteSend);
    tell("AddInviteRecvList", InviteRecv);
    tell("AddBlackList", Black);
    network::Send(A_SocialSubscribe, eErrorId::Success);
});
const network::On unsubscribe(10603, "Q_SocialUnsubscribe", PackedSize<eErrorId>, [](auto&) {
    isSubscribed = false;
    network::Send(A_SocialUnsubscribe, eErrorId::Success);
});

struct FriendNativeManager : Twin {};
TWIN(FriendNativeManager) {}

// What the others do

bool IsStranger(std::uint32_t player) {
    return !IsOn(Friend, player) && !IsOn(Black, player) && !IsOn(InviteSend, player) &&
           !IsOn(InviteRecv, player);
}

void InvitesPlayer(std::uint32_t player) {
    // If the list is full, the number isn't put into asked, so an invitation that LiveOn repeats
    // gets through once there is room.
    if (!IsStranger(player) || std::ranges::count(kept.asked, player) != 0 || IsFull(InviteRecv)) return;
    kept.asked.push_back(player);
    Put(InviteRecv, player, true);
}

void Answer(std::uint32_t player) {
    // She refuses whether or not there is room. Put also removes the time of her answer, so she
    // isn't asked again at the next update.
    if (player == captainJo) return Put(InviteSend, player, false);
    if (!IsFull(Friend)) return Befriend(player);
    constexpr std::uint64_t later = 60'000;
    // With no room among the friends the invitation stays and the answer is tried again a minute
    // later, until there is room or the player cancels.
    kept.answers[player] = servertime::Now() + later;
}

/// Each day somebody of the home country, until some wait.
void InviteOfTheDay() {
    constexpr std::size_t enough = 5;
    if (kept.day == servertime::Today()) return;
    // The day is marked before the number of those waiting is looked at. A day with five
    // invitations open passes without a new one, and none is made up for later.
    kept.day = servertime::Today();
    state::Changed();
    if (kept.lists[InviteRecv].size() >= enough) return;
    const auto all = people::HomeCountry();
    // The number of the day, small enough for 32 bits where the milliseconds are not. It is the
    // same all day.
    const auto today = static_cast<std::uint32_t>(servertime::Today() / servertime::day);
    // The search runs from the drawn place to the end of the list and stops at the first who may
    // invite. Those who have asked before are passed over here already; otherwise InvitesPlayer
    // would turn them down and the day's turn would be lost.
    for (std::uint32_t i = people::Draw(today, "invites", 100); i < all.size(); ++i)
        if (IsStranger(all[i]) && std::ranges::count(kept.asked, all[i]) == 0) return InvitesPlayer(all[i]);
}

void LiveOn() {
    const auto isDue = [](const auto& answer) { return answer.second <= servertime::Now(); };
    const auto due = std::ranges::find_if(kept.answers, isDue);
    // One answer an update, that of the lowest number among those due; the rest follow in the next
    // updates. Answer may erase this very entry, which does no harm since it gets the number by
    // value.
    if (due != kept.answers.end()) Answer(due->first);
    constexpr std::int32_t lastFavourBefore = 25;
    constexpr std::uint32_t peppersLevel = 5;
    // These two are tried at every update once their condition holds; asked makes it happen once.
    if (quests::IsDone(lastFavourBefore)) InvitesPlayer(people::robin);
    if (TheProfile().data.Level >= peppersLevel) InvitesPlayer(pepper);
    InviteOfTheDay();
}

const network::EachUpdate friendsLive(&LiveOn);

/// Whoever has that number invites the player.
const Command invites("invite", [](const Words& words) {
    const auto player = static_cast<std::uint32_t>(NumberAt(words, 1));
    if (people::Of(player).id == 0 || !IsStranger(player)) return;
    // Forgetting that they have asked lets the command repeat an invitation that was refused. A
    // full list still stops it.
    std::erase(kept.asked, player);
    InvitesPlayer(player);
});

// Name cards

using namespace Meishi;

MeishiSocial SocialCardOf(std::uint32_t player) {
    return {people::CardOf(player), people::IsFriend(player), IsOn(InviteSend, player),
            IsOn(InviteRecv, player), IsOn(Black, player)};
}

/// One for each player known of the ten that are asked for.
template <class Card>
network::On Cards(std::int32_t number, const char* name, Card (*cardOf)(std::uint32_t player)) {
    constexpr std::size_t head = 12;
    return {number, name, head, [=](network::Request& request) {
                const auto purpose = request.Read<std::int32_t>();
                std::vector<Card> cards;
                // The places are read after the purpose, in the order of the request. Unknown
                // numbers are left out, so the answer can hold fewer than ten cards, and they
                // don't line up with the places asked for.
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

bool people::IsFriend(std::uint32_t player) {
    // Since greta is a friend without a place on the list, she doesn't count towards the fifty and
    // can't be deleted.
    return player == people::greta || IsOn(Friend, player);
}
bool people::IsBlocked(std::uint32_t player) {
    return IsOn(Black, player);
}
std::span<const std::uint32_t> people::Friends() {
    // A view of the list itself, good only until a friend is added or removed or the state is
    // loaded.
    return kept.lists[Friend];
}
