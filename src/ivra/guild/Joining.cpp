// A player without a guild: finding one, founding one, asking, being asked.

#include <algorithm>
#include <string_view>

#include "data/rows/MapRows.h"
#include "data/rows/SystemRows.h"
#include "ivra/core/RecordJson.h"
#include "ivra/core/State.h"
#include "ivra/debug/Commands.h"
#include "ivra/guild/Guilds.h"
#include "ivra/guild/Settings.h"
#include "ivra/player/Profile.h"
#include "ivra/player/people/People.h"
#include "ivra/player/things/Money.h"
#include "ivra/social/Chat.h"
#include "ivra/tables/Tables.h"
#include "ivra/time/ServerTime.h"

namespace guilds {
namespace {

using namespace Protocol::Outer::Guild;

// Handles a player's way into a guild: searches, requests, invitations and founding. `kept` holds
// the requests sent and the invitations received. A packet handler checks first and then either
// lets the player in at once or leaves a request with a time for its answer; GoOnOutside, called
// as time passes, gives that answer and brings new invitations. Join and Create both empty the two
// lists before the player becomes a member, so nothing old is left to be answered.
constexpr std::uint64_t second = 1000;
// A key for tables::Variable, not the level itself.
constexpr std::int32_t leastLevel = 86;  // variable

/// A guild that lets people in by request.
struct Asked {
    std::uint64_t guild = 0;
    // Server time in milliseconds from which GoOnOutside may answer.
    std::uint64_t answers = 0;  // at that time
};
struct Kept {
    std::vector<Asked> asked;
    // Counts the answers given so far; every third is a refusal.
    std::uint32_t answered = 0;
    std::vector<std::uint64_t> invitedBy;
    std::uint64_t nextInvitation = 0;
};
Kept kept;

const state::Part keptGuildRequests(
    "guildRequests", [] { return ToJson(kept); },
    [](const Json& json) {
        // Starts from defaults, so nothing of an earlier state remains. The invitation time has to
        // be set before FromJson, or it would overwrite the one loaded; left at 0, it would let
        // GoOnOutside invite at once.
        kept = {};
        kept.nextInvitation = servertime::Today() + servertime::day;
        FromJson(json, kept);
        servertime::MoveAlong(kept.nextInvitation);
        for (Asked& asked : kept.asked)
            servertime::MoveAlong(asked.answers);
    });

bool IsLevelTooLow() {
    return std::cmp_less(TheProfile().data.Level, tables::Variable(leastLevel, 0));
}

// Finding

char Small(char letter) {
    // Changes only A to Z. Other bytes, such as those of letters beyond ASCII, stay as they are
    // and must match exactly.
    return letter >= 'A' && letter <= 'Z' ? static_cast<char>(letter - 'A' + 'a') : letter;
}
// Finds a part anywhere in the name, whatever the case: "wolf" is in "Grey Wolf". An empty part
// finds nothing, because the range found is then empty too.
bool Has(std::string_view name, std::string_view part) {
    return !std::ranges::search(name, part, {}, Small, Small).empty();
}

// Goes through all guilds, and tests the full data, though only the short form is returned.
template <class Test>
std::vector<GuildSimpleDataPacket> ListOf(const Test& test) {
    std::vector<GuildSimpleDataPacket> found;
    for (const std::uint64_t id : AllIds())
        if (const auto guild = Look(id); guild && test(guild->data)) found.push_back(guild->InList());
    return found;
}

/// Reads a T, and tells of the guilds that pass.
template <class T>
network::On Search(std::int32_t number, const char* name,
                   bool (*test)(const GuildMainData& guild, const T& wanted)) {
    // Number and test are captured by value because the handler runs long after Search has
    // returned. The list goes out before the answer, even when empty, and the answer has the next
    // number: 15003 is answered by 15004.
    return Request(number, name, PackedSize<eErrorId>, [=](network::Request& request) {
        const auto wanted = request.Read<T>();
        network::SendList(ePacketId::N_SearchResult,
                          ListOf([&](const GuildMainData& guild) { return test(guild, wanted); }));
        network::Send(number + 1, eErrorId::Success);
    });
}
const network::On searches[] = {
    Search<FixedText<25>>(
        15003, "Q_NameSearch",
        +[](const GuildMainData& guild, const FixedText<25>& name) { return Has(guild.Name, name); }),
    Search<std::uint64_t>(
        15005, "Q_IdSearch",
        +[](const GuildMainData& guild, const std::uint64_t& id) { return guild.Id == id; }),
    Search<std::int32_t>(
        15007, "Q_RecommendSearch",
        +[](const GuildMainData& guild, const std::int32_t& language) { return guild.Language == language; }),
};

// `field` says how to get the id from an entry: a member pointer for requests, the identity for
// invitations, which are plain ids. Guilds that no longer exist are passed over.
std::vector<GuildSimpleDataPacket> InLists(const auto& entries, auto field) {
    std::vector<GuildSimpleDataPacket> list;
    for (const auto& entry : entries)
        if (const auto guild = Look(std::invoke(field, entry))) list.push_back(guild->InList());
    return list;
}
const network::On lists[] = {
    Request(15017, "Q_GetPlayerJoinList", {4, 15019},
            [](auto&) {
                network::SendList(ePacketId::N_PlayerJoinList, InLists(kept.asked, &Asked::guild));
                network::Send(ePacketId::A_GetPlayerJoinList, eErrorId::Success);
            }),
    Request(15020, "Q_GetPlayerInviteList", {4, 15022},
            [](auto&) {
                network::SendList(ePacketId::N_PlayerInviteList, InLists(kept.invitedBy, std::identity()));
                network::Send(ePacketId::A_GetPlayerInviteList, eErrorId::Success);
            }),
};

// At game entry

const network::On entry = Request(6038, "Q_Guild", PackedSize<A_Guild>, [](auto&) {
    A_Guild answer;
    // Self needs a member, so it is only called inside this branch. The assignment replaces the
    // whole of GuildInfoData, so the mark for invitations has to be set after it.
    if (const Record* guild = Own())
        answer.GuildInfoData = {guild->data.Id, Self().Rank, HasApplicants(), false, guild->data.Name};
    answer.GuildInfoData.HaveInviteToPlayer = !kept.invitedBy.empty();
    network::Send(Protocol::Outer::Information::ePacketId::A_Guild, answer);
});

// Joining

/// Nobody wants the player any longer, nor the other way round.
void Join(std::uint64_t guild) {
    kept.asked.clear();
    kept.invitedBy.clear();
    Enter(guild);
}

// Gives the first reason that applies. Being invited lifts none of these checks, since they run
// before the invitation is looked at. With 5 requests waiting, a sixth is refused.
eErrorId WhyNotAsk(std::uint64_t id) {
    using enum eErrorId;
    constexpr std::size_t mostRequests = 5;
    if (Own()) return Guild_JoinRequest_PlayerAlreadyHaveGuild;
    if (IsLevelTooLow()) return Guild_JoinRequest_PlayerLevelNotEnough;
    if (LockOf(TheProfile().data.PlayerId) != 0) return Guild_JoinRequest_HaveJoinLock;
    const auto guild = Look(id);
    if (!guild) return Guild_JoinRequest_GetGuildDataFail;
    if (std::ranges::find(kept.asked, id, &Asked::guild) != kept.asked.end())
        return Guild_JoinRequest_AlreadyHaveJoinRequestOnUser;
    if (guild->data.JoinRule == eGuildJoinRule::Close) return Guild_JoinRequest_JoinRuleIsClose;
    if (std::cmp_less(TheProfile().data.Level, guild->data.JoinLevel))
        return Guild_JoinRequest_PlayerLevelNotMatchJoinLevel;
    if (guild->IsFull()) return Guild_JoinRequest_MemberFull;
    if (kept.asked.size() >= mostRequests) return Guild_JoinRequest_PlayerSendJoinCountReachLimit;
    return Success;
}

const network::On ask =
    Request(15015, "Q_JoinRequest", PackedSize<A_JoinRequest>, [](network::Request& request) {
        constexpr std::uint64_t wait = 20 * second;
        const auto id = request.Read<std::uint64_t>();
        A_JoinRequest answer{WhyNotAsk(id), id};
        if (answer.Result == eErrorId::Success) {
            // An invitation, or a guild that is free to join, makes the player a member at once.
            // Otherwise the request waits 20 seconds for GoOnOutside. Look can be used without a
            // check here because WhyNotAsk has just found the guild.
            const bool isWanted = std::ranges::find(kept.invitedBy, id) != kept.invitedBy.end();
            answer.BecomeMember = isWanted || Look(id)->data.JoinRule == eGuildJoinRule::Free;
            if (answer.BecomeMember)
                Join(id);
            else
                kept.asked.push_back({id, servertime::Now() + wait});
            state::Changed();
        }
        answer.JoinLockTimeLength = LockOf(TheProfile().data.PlayerId);
        network::Send(ePacketId::A_JoinRequest, answer);
    });

const network::On cancel = Request(15023, "Q_CancelJoinRequest", 12, [](network::Request& request) {
    const auto id = request.Read<std::uint64_t>();
    // The number removed decides the answer: 0 means that there was no such request, for instance
    // because it has been answered meanwhile.
    const auto gone = std::erase_if(kept.asked, [=](const Asked& asked) { return asked.guild == id; });
    state::Changed();
    network::Send(ePacketId::A_CancelJoinRequest,
                  gone ? eErrorId::Success : eErrorId::Guild_CancelJoinRequest_JoinRequestNotExistOnUser, id);
});

// A full guild matters only to somebody who accepts. The invitation then stays, and can be
// accepted once there is a place; declining removes it in either case.
eErrorId AnswerInvitation(std::uint64_t id, bool isAccepted) {
    const auto place = std::ranges::find(kept.invitedBy, id);
    const auto guild = Look(id);
    if (place == kept.invitedBy.end() || !guild)
        return eErrorId::Guild_PlayerAnswerInvite_GuildInviteNotExistOnUser;
    if (isAccepted && guild->IsFull()) return eErrorId::Guild_Manager_CreateMemberVerify_MemberFull;
    kept.invitedBy.erase(place);
    state::Changed();
    if (isAccepted) Join(id);
    return eErrorId::Success;
}
const network::On answerInvitation =
    Request(15037, "Q_PlayerAnswerInvite", {13, 15038, 9}, [](network::Request& request) {
        const auto asked = request.Read<Q_PlayerAnswerInvite>();
        const eErrorId result = AnswerInvitation(asked.InviteGuildId, asked.Accept);
        network::Send(ePacketId::A_PlayerAnswerInvite,
                      A_PlayerAnswerInvite{asked.InviteGuildId, asked.Accept, result});
    });

// Founding

bool IsNameTaken(std::string_view name) {
    // Equal length and one containing the other means equal but for case: "Wolf" takes "wolf", but
    // not "Wolfs".
    return !ListOf([=](const GuildMainData& guild) {
                const std::string_view other = guild.Name;
                return other.size() == name.size() && Has(other, name);
            }).empty();
}

// Paying is the last step that can fail, so a refused name, emblem or setting costs nothing. Until
// then only the local `data` is filled, and a failure leaves no trace of the guild.
eErrorId Create(const Q_CreateGuild& wanted) {
    using enum eErrorId;
    // Again a key for tables::Variable, not the amount.
    constexpr std::int32_t price = 87;
    if (Own()) return Guild_Manager_CreateGuildVerify_PlayerAlreadyHaveGuild;
    if (IsLevelTooLow()) return Guild_Manager_CreateGuildVerify_PlayerLevelNotEnough;
    if (LockOf(TheProfile().data.PlayerId) != 0) return Guild_CreateGuild_HaveJoinLock;
    const std::string_view name = wanted.Name;
    // True for an empty name as well as for one of spaces alone.
    if (name.find_first_not_of(' ') == name.npos) return Guild_Manager_CreateGuildVerify_NameIsEmpty;
    if (IsNameTaken(name)) return Guild_Manager_CreateGuildVerify_NameHaveSensitiveWord;
    GuildMainData data{.Id = TheProfile().data.PlayerId, .Name = wanted.Name, .Lv = 1};
    // Starts with the player's id and goes up to the first free one: if 500 and 501 are guilds
    // already, 500 becomes 502.
    while (Look(data.Id))
        ++data.Id;
    if (const eErrorId why = Put(wanted.GuildEmblem, data); why != Success) return why;
    if (const eErrorId why = Put(wanted.GuildSetting, data); why != Success) return why;
    if (!money::Pay(Protocol::eCurrencyType::Cash, tables::Variable(price, 0)))
        return PlayerCurrency_NotEnough;
    kept.asked.clear();
    kept.invitedBy.clear();
    Found(data);
    return Success;
}
const network::On create =
    Request(15001, "Q_CreateGuild", PackedSize<A_CreateGuild_Result>, [](network::Request& request) {
        A_CreateGuild_Result answer{Create(request.Read<Q_CreateGuild>())};
        // The player's guild is there to be read only once Found has made it; a refusal leaves
        // MainData at its defaults.
        if (answer.Result == eErrorId::Success) answer.MainData = Own()->data;
        answer.JoinLockTimeLength = LockOf(TheProfile().data.PlayerId);
        network::Send(ePacketId::A_CreateGuild, answer);
    });

// The others

/// The first guild of the player's language that has a place, and hasn't invited yet.
bool Invite() {
    const std::int32_t language = static_cast<std::int32_t>(chat::PlayersLanguage());
    for (const std::uint64_t id : AllIds()) {
        const auto guild = Look(id);
        const GuildMainData& data = guild->data;
        // Only the last four digits of the guild's language are compared: 30,007 counts as 7. Look
        // needs no check, as the id has just come from AllIds.
        if (data.Language % 10'000 != language || data.JoinRule == eGuildJoinRule::Close || guild->IsFull() ||
            std::cmp_less(TheProfile().data.Level, data.JoinLevel) ||
            std::ranges::find(kept.invitedBy, id) != kept.invitedBy.end())
            continue;
        kept.invitedBy.push_back(id);
        state::Changed();
        return true;
    }
    return false;
}

// Invites at once, without regard to the daily time, the limit of three, the least level or the
// wait after leaving a guild.
const Command invitation("guildinvitation", [](const Words&) {
    if (!Own()) Invite();
});

}  // namespace

/// Two of three guilds agree. One that has no place left by then doesn't.
void GoOnOutside(std::uint64_t now) {
    constexpr std::size_t mostInvitations = 3;
    // Answers one request per call and then returns, whether it was accepted or not; others that
    // are due wait for the next call.
    if (const auto due =
            std::ranges::find_if(kept.asked, [=](const Asked& asked) { return asked.answers <= now; });
        due != kept.asked.end()) {
        // The id has to be copied before the erasing, which makes `due` invalid.
        const std::uint64_t id = due->guild;
        kept.asked.erase(due);
        state::Changed();
        const auto guild = Look(id);
        // The count goes up first, so an answer from a full or vanished guild counts too. Answers
        // 1 and 2 let the player in, 3 doesn't. A refusal sends nothing; the request is just gone.
        if (++kept.answered % 3 == 0 || !guild || guild->IsFull()) return;
        Join(id);
        return network::Send(ePacketId::N_NotifyJoinGuild, eGuildEventJoinType::GuildAcceptJoinRequest, id);
    }
    // Leaves the time as it is when level or wait stand in the way, so the invitation comes as
    // soon as they no longer do.
    if (kept.nextInvitation > now || IsLevelTooLow() || LockOf(TheProfile().data.PlayerId) != 0) return;
    // Set before it is known whether anybody invites: with three invitations open, or no fitting
    // guild, the chance is used up until the next day.
    kept.nextInvitation = servertime::Today() + servertime::day;
    state::Changed();
    if (kept.invitedBy.size() < mostInvitations) Invite();
}

}  // namespace guilds
