// Members, and who wants to be one: applicants, invitations, ranks, dismissals.

#include <algorithm>
#include <utility>

#include "data/rows/MapRows.h"
#include "ivra/core/RecordJson.h"
#include "ivra/core/State.h"
#include "ivra/debug/Commands.h"
#include "ivra/guild/Guilds.h"
#include "ivra/guild/Settings.h"
#include "ivra/player/Profile.h"
#include "ivra/player/people/People.h"
#include "ivra/social/Chat.h"
#include "ivra/social/ChatLines.h"
#include "ivra/tables/Tables.h"
#include "ivra/time/ServerTime.h"

namespace guilds {
namespace {

using enum eErrorId;
using namespace Protocol::Outer::Guild;

// Times in these lists are in milliseconds: 10 * second is 10,000 and 60 * minute is 3,600,000.
constexpr std::uint64_t second = 1000, minute = 60 * second;

/// A player who has asked the guild, or whom it has invited.
struct Waiting {
    std::uint32_t player = 0;
    std::uint64_t until = 0;
};
// The player's guild is watched through this one saved record. The clock adds to the lists and
// empties them, and the requests further down read and change the same lists.
struct Kept {
    std::vector<Waiting> applicants, invited;
    // Counts the invitations that have run their time, to choose who agrees. It outlives a change
    // of guild.
    std::uint32_t answered = 0;
    std::uint32_t came = 0;  // since the player has been a member
    std::uint64_t next = 0;  // then somebody else wants to join
};
Kept kept;

// Every point in time that is kept has to be handed to MoveAlong here, so a new time field in Kept
// or Waiting needs its own call.
const state::Kept keptGuildMembers("guildMembers", kept, [] {
    servertime::MoveAlong(kept.next);
    for (auto* waiting : {&kept.applicants, &kept.invited})
        for (Waiting& one : *waiting)
            servertime::MoveAlong(one.until);
});

// Removes every entry of the player and tells whether there was one. It marks the state as changed
// only then, so a caller that merely takes somebody out needn't do it again.
bool Take(std::vector<Waiting>& list, std::uint32_t player) {
    const auto gone = std::erase_if(list, [=](const Waiting& one) { return one.player == player; });
    if (gone) state::Changed();
    return gone > 0;
}
// Takes out those whose time has come, a time equal to now included, and returns them in the order
// of the list.
std::vector<std::uint32_t> TakeDue(std::vector<Waiting>& list, std::uint64_t now) {
    std::vector<std::uint32_t> players;
    for (const Waiting& one : list)
        if (one.until <= now) players.push_back(one.player);
    // The players are gathered first because Take erases from the list, which would break a loop
    // that is still running over it.
    for (const std::uint32_t player : players)
        Take(list, player);
    return players;
}
bool Has(const std::vector<Waiting>& list, std::uint32_t player) {
    return std::ranges::find(list, player, &Waiting::player) != list.end();
}

/// The list, then the answer that closes it.
void SendPlayers(std::int32_t number, const std::vector<Waiting>& list) {
    std::vector<std::uint32_t> players;
    // Without the right to let people in, the player gets an empty list, and the answer carries
    // the reason.
    const eErrorId result = WhyNot(AuthorityType::JoinMember);
    if (result == Success) std::ranges::transform(list, std::back_inserter(players), &Waiting::player);
    network::SendList(number, players);
    network::Send(number + 1, result);
}

// By the clock

bool hasNews = false;  // of applicants, for those who may let them in

// Doesn't look whether there is room. Each caller has to ask IsFull before, and once more for the
// next player, since this one may have taken the last place.
void LetIn(Record& guild, std::uint32_t player) {
    AddMember(guild, player);
    chat::TellGuild(chat::isMember, people::NameOf(player));
}

/// As the guild's rule has it. A request that the player doesn't answer is answered by others who may.
void Come(Record& guild, std::uint64_t when) {
    constexpr std::size_t mostApplicants = 10;
    constexpr std::uint64_t othersAnswer = 60 * minute;
    // Ten waiting applicants hold up newcomers under any rule, even where everybody may join
    // freely.
    if (guild.IsFull() || guild.data.JoinRule == eGuildJoinRule::Close ||
        kept.applicants.size() >= mostApplicants)
        return;
    // Whoever is on either list is passed over, so nobody asks twice or asks while an invitation
    // is open.
    std::vector<std::uint32_t> besides;
    for (const auto* list : {&kept.applicants, &kept.invited})
        for (const Waiting& one : *list)
            besides.push_back(one.player);
    const std::uint32_t player = NextNewcomer(guild, besides);
    if (player == 0) return;
    // Counted for those who join at once and for those who only ask, but not when nobody came.
    // Wait reads it, so a full or closed guild doesn't use up the quick arrivals.
    ++kept.came;
    if (guild.data.JoinRule == eGuildJoinRule::Free) return LetIn(guild, player);
    // The hour runs from the moment the player came, not from now. Somebody who came three hours
    // ago, while the clock was catching up, is already due in the same run.
    kept.applicants.push_back({player, when + othersAnswer});
    hasNews = true;
}

/// A guild of the player's own soon has company.
std::uint64_t Wait(const Record& guild) {
    constexpr std::uint32_t first = 5;
    // With the player at its head, a new guild has arrivals after 2, 4, 6, 8 and 10 minutes if
    // each finds somebody. The fifth makes came 5, and from then on the wait is a day.
    return guild.data.PresidentId == TheProfile().data.PlayerId && kept.came < first ? 2 * minute
                                                                                     : servertime::day;
}

// Ranks count downwards: the head has the smallest number, and AuthorityClass is the last rank
// that has the right. The player is left out because their own answer comes by request. Without a
// row for the right, nobody else answers.
bool IsAnsweredByOthers(const Record& guild) {
    const auto* right = tables::Find<GuildAuthority>(static_cast<std::int32_t>(AuthorityType::JoinMember));
    return right && std::ranges::any_of(guild.members, [=](const GuildMemberData& member) {
               return member.Id != TheProfile().data.PlayerId &&
                      static_cast<std::int32_t>(member.Rank) <= right->AuthorityClass;
           });
}

void GoOnWithMembers(Record& guild, std::uint64_t now) {
    // Makes up for the time that has passed, one arrival at a time, each with the moment it was
    // due. Sixty rounds at most keep a long absence from filling the guild or holding up the
    // update.
    for (int days = 0; kept.next <= now && days < 60; ++days) {
        Come(guild, kept.next);
        // Wait comes after Come, since an arrival may have raised came and so changed the length
        // of the wait.
        kept.next += Wait(guild);
        state::Changed();
    }
    // Still behind after sixty rounds: the rest is skipped and the next arrival is counted from
    // now.
    if (kept.next <= now) kept.next = now + Wait(guild);

    // If nobody else has the right, requests stay on the list past their time until the player
    // answers them.
    if (IsAnsweredByOthers(guild))
        for (const std::uint32_t player : TakeDue(kept.applicants, now)) {
            // Asked anew for each player, as the one before may have filled the guild. Those who
            // find no room are off the list all the same, because TakeDue has already removed
            // them.
            if (!guild.IsFull()) LetIn(guild, player);
            hasNews = true;
        }
    // Two of three agree.
    for (const std::uint32_t player : TakeDue(kept.invited, now))
        if (++kept.answered % 3 != 0 && !guild.IsFull()) LetIn(guild, player);

    // Without being asked: it lights the badge.
    if (std::exchange(hasNews, false) && WhyNot(AuthorityType::JoinMember) == Success)
        SendPlayers(static_cast<std::int32_t>(ePacketId::N_GuildJoinList), kept.applicants);
}

const Share share(
    [](Record& guild) {
        const std::uint32_t answered = kept.answered;
        // Clears both lists and came for the guild but carries answered over, so that the row of
        // two yes and one no goes on where it was.
        kept = {.answered = answered};
        // Has to follow the reset, because Wait looks at came: at the head of the guild the player
        // now waits 2 minutes, elsewhere a day.
        kept.next = servertime::Now() + Wait(guild);
    },
    &GoOnWithMembers);

// Lists

const network::On members = Request(15012, "Q_GetMemberList", {4, 15014}, [](auto&) {
    // Without a guild there is no list, but the answer still goes out and says why.
    if (Own()) network::SendList(ePacketId::N_MemberList, Own()->members);
    network::Send(ePacketId::A_GetMemberList, WhyNot());
});

// The list is given as a pointer to a member, so each question reads what kept holds at that
// moment.
template <std::vector<Waiting> Kept::*list>
network::On PlayersIn(std::int32_t number, const char* name) {
    // Three numbers in a row belong together: 15027 asks, 15028 brings the list and 15029 closes
    // it. SendPlayers adds the last step itself.
    return Request(number, name, {4, number + 2}, [=](auto&) { SendPlayers(number + 1, kept.*list); });
}
const network::On lists[] = {
    PlayersIn<&Kept::applicants>(15027, "Q_GetGuildJoinList"),
    PlayersIn<&Kept::invited>(15030, "Q_GetGuildInviteList"),
};

// Who wants to join

eErrorId WhyNotInvite(std::uint32_t player) {
    // The number of a variable in the tables, not a level. The level is looked up below, and a
    // player who has exactly that level may be invited.
    constexpr std::int32_t leastLevel = 86;
    constexpr std::size_t mostInvitations = 10;
    // Stands first because Own() is used further down without a test, which relies on WhyNot
    // having turned away a player without a guild.
    if (const eErrorId why = WhyNot(AuthorityType::JoinMember); why != Success) return why;
    const people::Person person = people::Of(player);
    // A region of 0 is taken to mean that there is no such person.
    if (person.region == 0) return Guild_InvitePlayer_InvalidTargetPlayerId;
    if (GuildOf(player) != 0) return Guild_InvitePlayer_TargetHaveGuild;
    if (std::cmp_less(person.level, tables::Variable(leastLevel, 0)))
        return Guild_InvitePlayer_TargetPlayerLevelNotEnough;
    if (Has(kept.invited, player)) return Guild_InvitePlayer_TargetPlayerAlreadyInvite;
    if (LockOf(player) != 0) return Guild_InvitePlayer_HaveJoinLock;
    if (person.hasBlockedPlayer) return Guild_InvitePlayer_PlayerRecvInviteCountReachLimit;
    if (Own()->IsFull()) return Guild_InvitePlayer_MemberFull;
    // The tenth invitation still goes out, with nine on the list. The eleventh is refused until
    // one is answered or cancelled.
    return kept.invited.size() < mostInvitations ? Success : Guild_InvitePlayer_SendInviteCountReachLimit;
}

const network::On invite =
    Request(15025, "Q_InvitePlayer", PackedSize<A_InvitePlayer>, [](network::Request& request) {
        const auto player = request.Read<std::uint32_t>();
        // The reason and the lock are worked out before anything changes, so the answer tells how
        // things stood when the player asked.
        A_InvitePlayer answer{WhyNotInvite(player), player, false, LockOf(player)};
        if (answer.Result == Success) {
            // Whoever has already applied needs no invitation and joins at once. Anybody else is
            // put on the list and decides in the first run of the clock after ten seconds.
            answer.BecomeMember = Take(kept.applicants, player);
            if (answer.BecomeMember)
                LetIn(*Own(), player);
            else
                kept.invited.push_back({player, servertime::Now() + 10 * second});
            state::Changed();
        }
        network::Send(ePacketId::A_InvitePlayer, answer);
    });

const network::On cancel = Request(15033, "Q_CancelInvitePlayer", 8, [](network::Request& request) {
    const auto player = request.Read<std::uint32_t>();
    eErrorId result = WhyNot(AuthorityType::JoinMember);
    // Take runs only when the right is there, so a refused request leaves the invitation as it
    // was.
    if (result == Success && !Take(kept.invited, player)) result = Guild_CancelInvitePlayer_InviteNotExist;
    network::Send(ePacketId::A_CancelInvitePlayer, result, player);
});

eErrorId AnswerApplicant(std::uint32_t player, bool isAccepted) {
    if (const eErrorId why = WhyNot(AuthorityType::JoinMember); why != Success) return why;
    if (!Has(kept.applicants, player)) return Guild_GuildAnswerJoin_JoinRequestNotExist;
    // Checked before the applicant is taken off the list: with a full guild they go on waiting and
    // can be accepted later. Turning somebody down works in a full guild too.
    if (isAccepted && Own()->IsFull()) return Guild_Manager_CreateMemberVerify_MemberFull;
    Take(kept.applicants, player);
    if (isAccepted) LetIn(*Own(), player);
    return Success;
}
const network::On answer = Request(15035, "Q_GuildAnswerJoin", {9, 15036, 5}, [](network::Request& request) {
    const auto asked = request.Read<Q_GuildAnswerJoin>();
    const eErrorId result = AnswerApplicant(asked.JoinPlayerId, asked.Accept);
    network::Send(ePacketId::A_GuildAnswerJoin, A_GuildAnswerJoin{asked.JoinPlayerId, asked.Accept, result});
});

// Who is one

/// Somebody of a lower rank, for those who have that right.
eErrorId WhyNotRule(AuthorityType right, std::uint32_t player, eErrorId notMember) {
    // The right is checked first, then membership, then rank. The caller brings its own error for
    // a stranger, since each request has a different one.
    if (const eErrorId why = WhyNot(right); why != Success) return why;
    const GuildMemberData* member = Own()->Find(player);
    if (!member) return notMember;
    // Strictly higher: an elder can't touch another elder, and nobody passes this test for
    // themselves.
    return Self().Rank < member->Rank ? Success : Guild_Manager_PermissionCheck_Permission;
}

/// One deputy, and as many elders and keepers as the level allows.
bool HasPlace(const Record& guild, eGuildRank rank) {
    const auto* level = tables::Find<GuildLevel>(guild.data.Lv);
    // The order of the cases matters: one deputy and any number of plain members are allowed even
    // if the level has no row, while the ranks between then get no place.
    const std::int32_t most = rank == eGuildRank::VicePresident ? 1
                              : rank == eGuildRank::Member      ? INT32_MAX
                              : !level                          ? 0
                              : rank == eGuildRank::Minister    ? level->MemberR3
                                                                : level->MemberR4;
    return std::ranges::count(guild.members, rank, &GuildMemberData::Rank) < most;
}

eErrorId SetRank(std::uint32_t player, eGuildRank rank) {
    // The head's rank is never given here. It changes hands only through HandOver, which keeps
    // PresidentId in step.
    if (rank <= eGuildRank::President || rank > eGuildRank::Member)
        return Guild_Manager_PermissionCheck_InvalidRank;
    const eErrorId why = WhyNotRule(AuthorityType::RankSetting, player,
                                    Guild_Manager_SetMemberRankVerify_MemberNotBelongGuild);
    if (why != Success) return why;
    // The new rank has to be below the player's own as well, so a deputy can't make another
    // deputy.
    if (rank <= Self().Rank) return Guild_Manager_PermissionCheck_Permission;
    // Find can't fail here, because WhyNotRule has just found the same player.
    GuildMemberData& member = *Own()->Find(player);
    // Comes before the count of places, where the member would stand in their own way: naming the
    // only deputy a deputy again gives NoChange, not a lack of room.
    if (member.Rank == rank) return Guild_Manager_SetMemberRankVerify_NoChange;
    if (!HasPlace(*Own(), rank)) return Guild_Manager_SetMemberRankVerify_RankNotSupport;
    member.Rank = rank;
    state::Changed();
    return Success;
}
const network::On setRank = Request(15047, "Q_SetRank", 12, [](network::Request& request) {
    // Read in statements of their own, because the order of the fields in the message counts and
    // C++ doesn't fix the order in which arguments are evaluated.
    const auto player = request.Read<std::uint32_t>();
    const auto rank = request.Read<eGuildRank>();
    const eErrorId result = SetRank(player, rank);
    network::Send(ePacketId::A_SetRank, result, player, rank);
});

eErrorId Dismiss(std::uint32_t player) {
    // Asked before the rank, which would also refuse the player but with a less fitting error.
    if (player == TheProfile().data.PlayerId) return Guild_Manager_KickMemberVerify_CantKickSelf;
    const eErrorId why =
        WhyNotRule(AuthorityType::RemoveMember, player, Guild_Manager_KickMemberVerify_KickMemberIsNotMember);
    if (why != Success) return why;
    DropMember(*Own(), player);
    chat::TellGuild(chat::hasLeft, people::NameOf(player));
    return Success;
}
const network::On dismiss = Request(15043, "Q_KickMember", {8, 15044, 4}, [](network::Request& request) {
    const auto player = request.Read<std::uint32_t>();
    const eErrorId result = Dismiss(player);
    network::Send(ePacketId::A_KickMember, player, result);
});

bool IsPresident() {
    return Self().Rank == eGuildRank::President;
}

eErrorId HandOver(std::uint32_t player) {
    // Has to come before IsPresident, which looks at the player's own entry in the guild.
    if (!Own()) return WhyNot();
    if (!IsPresident()) return Guild_Manager_PermissionCheck_Permission;
    GuildMemberData* member = Own()->Find(player);
    if (!member || player == TheProfile().data.PlayerId)
        return Guild_Manager_ChangePresidentVerify_NotSameGuild;
    // The old head becomes a plain member, not a deputy. Both ranks and PresidentId change
    // together: IsPresident goes by the rank, Wait by the id.
    Self().Rank = eGuildRank::Member;
    member->Rank = eGuildRank::President;
    Own()->data.PresidentId = player;
    state::Changed();
    return Success;
}
const network::On handOver = Request(15039, "Q_ChangePresident", 8, [](network::Request& request) {
    const auto player = request.Read<std::uint32_t>();
    const eErrorId result = HandOver(player);
    network::Send(ePacketId::A_ChangePresident, result, player);
});

// The plus turns each lambda into a plain function pointer. These handlers return their result
// instead of sending it themselves.
const network::On ends[] = {
    Request(
        15045, "Q_MemberLeave",
        +[](network::Request&) {
            if (!Own()) return WhyNot();
            // The head has to hand over first, or disband the guild once nobody else is in it.
            if (IsPresident()) return Guild_Manager_MemberLeaveVerify_PresidentCanNotLeave;
            Leave();
            return Success;
        }),
    Request(
        15041, "Q_DisbandGuild",
        +[](network::Request&) {
            if (!Own()) return WhyNot();
            if (!IsPresident()) return Guild_Manager_PermissionCheck_Permission;
            if (Own()->members.size() > 1) return Guild_Manager_DisbandGuildVerify_MemberExist;
            Leave(false);
            return Success;
        }),
};

// To try it

/// Somebody asks the guild, whatever its rule.
const Command applicant("guildapplicant", [](const Words&) {
    if (!Own()) return;
    // The rule is changed only for this call, so a closed guild takes the request and a free one
    // doesn't let the player straight in. A full guild or ten applicants still stop it.
    const eGuildJoinRule rule = std::exchange(Own()->data.JoinRule, eGuildJoinRule::NeedConfirm);
    Come(*Own(), servertime::Now());
    Own()->data.JoinRule = rule;
    state::Changed();
});
/// The player has another rank, from 1 for the head to 5. Nobody tells.
const Command ownRank("guildrank", [](const Words& words) {
    if (!Own()) return;
    // For 3 this gives 2, two ranks below the head. Numbers outside the range end at the nearest
    // rank, so 9 counts as 5.
    const std::int32_t below = std::clamp(NumberAt(words, 1), 1, 5) - 1;
    Self().Rank = static_cast<eGuildRank>(static_cast<std::int32_t>(eGuildRank::President) + below);
    state::Changed();
});
/// The player is sent out. Nobody tells.
const Command dismissal("guilddismissal", [](const Words&) { Leave(); });

}  // namespace

// Doesn't ask whether the player may let them in. That is for the caller to check.
bool HasApplicants() {
    return !kept.applicants.empty();
}

}  // namespace guilds
