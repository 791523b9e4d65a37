/*
 * Keeps the guilds and lets the player's own one live on. Guilds of the invented players are
 * worked out from their description at each look; once one is changed, its record is kept and
 * stands in for the description. The player's guild is among the kept ones, and GoOn brings it up
 * to the present, about once a second while connected and before each guild request. Other parts
 * of the guild join in through Share: they begin when the player enters or founds a guild, go on
 * with each GoOn and end when the player leaves.
 */
#include "ivra/guild/Guilds.h"

#include <algorithm>
#include <map>

#include "data/rows/MapRows.h"
#include "ivra/core/Library.h"
#include "ivra/core/RecordJson.h"
#include "ivra/core/State.h"
#include "ivra/player/Deeds.h"
#include "ivra/player/Profile.h"
#include "ivra/player/people/People.h"
#include "ivra/social/Chat.h"
#include "ivra/social/ChatLines.h"
#include "ivra/tables/Tables.h"
#include "ivra/time/ServerTime.h"

namespace guilds {
namespace {

/// What differs from how the guilds of the invented players begin.
struct Kept {
    // A record in here comes before the description with the same id. Guilds founded in play exist
    // only here.
    std::map<std::uint64_t, Record> changed;
    // 0 without a guild; otherwise the key of a record in the map above.
    std::uint64_t own = 0;
    std::map<std::uint32_t, std::uint64_t> lockedUntil;  // by player
    std::uint64_t week = 0;                              // of which the contributions are
    std::uint64_t shared = 0;                            // the others have given to each other up to then
};
Kept kept;

const state::Kept keptGuilds("guilds", kept, [] {
    servertime::MoveAlong(kept.shared);
    for (auto& [player, until] : kept.lockedUntil)
        servertime::MoveAlong(until);
});

const GuildLevel& LevelRow(std::int32_t level) {
    // Without a row all values are 0, so callers need no check: a level without a row has room for
    // nobody and cannot be left by experience. Level 0 is asked for too, as the one before the
    // first.
    static const GuildLevel none{};
    const auto* row = tables::Find<GuildLevel>(level);
    return row ? *row : none;
}

/// One deputy, then as many elders and keepers as the level allows.
eGuildRank RankAt(std::size_t place, const GuildLevel& level) {
    using enum eGuildRank;
    // With 3 elders and 5 keepers, places 2 to 4 are Minister, 5 to 9 Cadre, and from 10 on all
    // are Member.
    const auto elders = static_cast<std::size_t>(level.MemberR3);
    const auto keepers = static_cast<std::size_t>(level.MemberR4);
    return place == 0                     ? President
           : place == 1                   ? VicePresident
           : place < 2 + elders           ? Minister
           : place < 2 + elders + keepers ? Cadre
                                          : Member;
}

// Leaves the number of members and the president unset; Look and Count fill them in.
Record Beginning(const Guild& guild) {
    constexpr std::int32_t firstLanguage = 3'010'000;
    const auto level = static_cast<std::int32_t>(guild.level);
    const GuildLevel& row = LevelRow(level);
    Record record;
    record.data = {.Id = guild.Id(), .EmblemBack = guild.EmblemBack(), .EmblemFront = guild.EmblemFront()};
    record.data.Name = guild.name;
    record.data.Lv = level;
    // Halfway between the end of the level before and the end of this one: with 1000 and 3000 it
    // begins at 2000.
    record.data.Exp = static_cast<std::uint32_t>(LevelRow(level - 1).GuildExp + row.GuildExp) / 2;
    record.data.Style = guild.takes == Takes::Everybody ? eGuildStyle::Casual : eGuildStyle::Positive;
    record.data.Language = firstLanguage + static_cast<std::int32_t>(guild.language);
    record.data.Announcement = guild.words;
    record.data.JoinRule = eGuildJoinRule{static_cast<std::uint8_t>(guild.takes)};
    record.data.JoinLevel = static_cast<std::int32_t>(guild.fromLevel);
    record.data.Money = 300 * guild.level;
    for (const std::uint32_t player : guild.members) {
        const auto given = static_cast<std::int32_t>(100 + people::Draw(player, "given", 400));
        const auto thisWeek = static_cast<std::int32_t>(people::Draw(player, "given this week", 40));
        // The size before the new member is added is that member's place, so the first in the list
        // becomes President.
        record.members.push_back({player, RankAt(record.members.size(), row), given, thisWeek});
    }
    for (const GuildShopUnlock& goods : tables::Rows<GuildShopUnlock>())
        if (goods.UnlockGuildLevel < level) record.unlocked.push_back(goods.UnlockShopId);
    return record;
}

// Has to follow each change of the members, since their number and the president are stored beside
// the list. It also reports the change.
void Count(Record& guild) {
    guild.data.MemberCount = static_cast<std::int32_t>(guild.members.size());
    for (const GuildMemberData& member : guild.members)
        if (member.Rank == eGuildRank::President) guild.data.PresidentId = member.Id;
    state::Changed();
}

void Lock(std::uint32_t player) {
    constexpr std::uint64_t wait = servertime::day;
    // Locks that have run out are cleared here, so the map does not keep everybody who ever left a
    // guild.
    std::erase_if(kept.lockedUntil, [](const auto& lock) { return lock.second <= servertime::Now(); });
    kept.lockedUntil[player] = servertime::Now() + wait;
}

std::uint32_t PlayerId() {
    return TheProfile().data.PlayerId;
}

// Shares, and the time

struct Shared {
    void (*begin)(Record&);
    void (*goOn)(Record&, std::uint64_t);
    // May be null, and Leave checks for that. The other two are called without a check.
    void (*end)();
};
auto& Shares() {
    // Made at the first call. The Share objects of other files register themselves before main, in
    // an order that is not fixed between files, and a plain global might not exist yet by then.
    static std::vector<Shared> shares;
    return shares;
}

void Begin(std::uint64_t id) {
    // Set first, because the shares are handed Own() and may call it themselves. The record must
    // already be in the map.
    kept.own = id;
    // The gifts of the others count from now on and not from an earlier guild's time.
    kept.shared = servertime::Now();
    chat::ForgetGuild();
    for (const Shared& share : Shares())
        share.begin(*Own());
    state::Changed();
    deeds::Did(Protocol::eQuestCondition::GuildJoin);
}

constexpr std::uint64_t firstMonday = 4;  // the clock began on a Thursday

/// Mondays, all begin at nothing.
void BeginWeek(Record& guild) {
    // Days are counted from 0, a Thursday. Day 4, a Monday, gives 7 / 7 = 1, the Sunday after it,
    // day 10, still 1, and day 11 gives 2. The added 7 keeps the first days from going below 0.
    const std::uint64_t week = (servertime::Today() / servertime::day + 7 - firstMonday) / 7;
    const std::uint64_t before = std::exchange(kept.week, week);
    if (before == week || before == 0) return;  // at first they have given something already
    for (GuildMemberData& member : guild.members)
        member.ContributionOfWeek = 0;
    state::Changed();
}

/// Each of the others gives three things a day to the others, in turn.
void ShareAmongOthers(Record& guild, std::uint64_t now) {
    constexpr std::uint64_t aDay = 3;
    constexpr std::uint32_t money = 10;
    // All but the player, who has to be a member here.
    const std::uint64_t others = guild.members.size() - 1;
    // One alone has nobody to give to. The time still moves on, so no gifts pile up for when more
    // have joined.
    if (others < 2) {
        kept.shared = now;
        return;
    }
    // The time from one gift to the next in the whole guild: with ten others it is 48 minutes,
    // which makes thirty gifts a day.
    const std::uint64_t wait = servertime::day / aDay / others;
    const std::uint64_t gifts =
        now > kept.shared ? std::min<std::uint64_t>((now - kept.shared) / wait, 5000) : 0;
    if (gifts == 0) return;
    // The turn of BeginWeek's reckoning: week 1 gives day 4. Gifts made up for from before Monday
    // count for the total but not for this week.
    const std::uint64_t monday = (kept.week * 7 + firstMonday - 7) * servertime::day;
    // The gifts are numbered from the beginning of the clock and not from this call, so the turn
    // goes on where the last call stopped.
    for (std::uint64_t gift = kept.shared / wait; gift < kept.shared / wait + gifts; ++gift) {
        GuildMemberData& giver = guild.members[gift % guild.members.size()];
        if (giver.Id == PlayerId()) continue;
        ++giver.Contribution;
        if (gift * wait >= monday) ++giver.ContributionOfWeek;
    }
    // Moves on by whole gifts only, so the time left over counts towards the next one. When the
    // limit of 5000 has cut the number, the second value wins and the remainder is not made up for
    // later.
    kept.shared = std::max(kept.shared + gifts * wait, now - wait);
    guild.data.Money += static_cast<std::uint32_t>(gifts) * money;
    AddExp(static_cast<std::int32_t>(gifts));
}

const library::EachUpdate goesOn([](double seconds) {
    static double rest = 0;
    rest += seconds;
    // The seconds keep adding up without a connection, so the first update after connecting goes
    // on at once.
    if (rest < 1 || !network::IsConnected()) return;
    rest = 0;
    GoOn();
});

}  // namespace

// All guilds

bool Record::IsFull() const {
    return std::ssize(members) >= LevelRow(data.Lv).MemberMax;
}

template <class Members>
static auto* FindIn(Members& members, std::uint32_t player) {
    // Serves both Find methods: the pointer is const when the members are.
    const auto found = std::ranges::find(members, player, &GuildMemberData::Id);
    return found == members.end() ? nullptr : &*found;
}
const GuildMemberData* Record::Find(std::uint32_t player) const {
    return FindIn(members, player);
}
GuildMemberData* Record::Find(std::uint32_t player) {
    return FindIn(members, player);
}

GuildSimpleDataPacket Record::InList() const {
    return {data.Id,          data.EmblemBack,  data.EmblemFront, data.Name,     data.Lv,
            data.PresidentId, data.MemberCount, data.Language,    data.JoinRule, data.JoinLevel};
}

std::vector<std::uint64_t> AllIds() {
    std::vector<std::uint64_t> ids;
    std::ranges::transform(All(), std::back_inserter(ids), &Guild::Id);
    // The founded guilds have no description, so they are added from the kept ones; changed ones
    // that do have a description are in the list already.
    for (const auto& [id, record] : kept.changed)
        if (!guilds::Find(id)) ids.push_back(id);
    return ids;
}

// The result is a copy, so changes to it do not reach the kept guilds.
std::optional<Record> Look(std::uint64_t id) {
    const auto changed = kept.changed.find(id);
    if (changed != kept.changed.end()) return changed->second;
    const Guild* guild = guilds::Find(id);
    if (!guild) return std::nullopt;
    Record record = Beginning(*guild);
    record.data.MemberCount = static_cast<std::int32_t>(record.members.size());
    // The first member is the president, as RankAt gives that rank to place 0.
    record.data.PresidentId = record.members.empty() ? 0 : record.members[0].Id;
    return record;
}

// Kept records are searched first, as members may have come there from elsewhere. If a player's
// described guild is among the kept ones but no longer lists them, they have left it, and the
// answer is 0.
std::uint64_t GuildOf(std::uint32_t player) {
    for (const auto& [id, record] : kept.changed)
        if (record.Find(player)) return id;
    const Guild* guild = Of(player);
    return guild && !kept.changed.contains(guild->Id()) ? guild->Id() : 0;
}

Sign SignOf(std::uint32_t player) {
    const std::uint64_t id = GuildOf(player);
    const auto changed = kept.changed.find(id);
    if (changed != kept.changed.end()) {
        const GuildMainData& data = changed->second.data;
        return {id, data.Name, data.EmblemBack, data.EmblemFront};
    }
    // For an unchanged guild the description is enough; no record has to be worked out.
    const Guild* guild = guilds::Find(id);
    return guild ? Sign{id, std::string(guild->name), guild->EmblemBack(), guild->EmblemFront()} : Sign();
}

// Coming and going

std::uint64_t LockOf(std::uint32_t player) {
    const auto found = kept.lockedUntil.find(player);
    const std::uint64_t now = servertime::Now();
    // The time still to wait, in milliseconds, and 0 for somebody who is free to join.
    return found == kept.lockedUntil.end() || found->second <= now ? 0 : found->second - now;
}

std::uint32_t NextNewcomer(const Record& guild, const std::vector<std::uint32_t>& besides) {
    constexpr std::int32_t ofGuilds = 86;
    const std::int32_t least = std::max(guild.data.JoinLevel, tables::Variable(ofGuilds, 0));
    // Takes off what Beginning has added: 3'010'002 becomes language 2.
    const LangList language{guild.data.Language % 10'000};
    const auto wasHereToday = [](std::uint32_t player) {
        return people::IsOnline(player) || people::LastOnline(player) + servertime::day > servertime::Now();
    };
    const auto suits = [&](std::uint32_t player) {
        const people::Person person = people::Of(player);
        // The comparisons of level and language come first, as GuildOf goes through the members of
        // all kept guilds.
        return person.id != 0 && person.language == language && std::cmp_greater_equal(person.level, least) &&
               GuildOf(player) == 0 && LockOf(player) == 0 && wasHereToday(player) &&
               std::ranges::find(besides, player) == besides.end();
    };
    for (const std::uint32_t player : people::HomeCountry())
        if (suits(player)) return player;
    for (std::uint32_t square = 1; square <= people::squares; ++square)
        if (const std::uint32_t player = people::InSquare(1, square); player && suits(player)) return player;
    // 0 when nobody suits, since no person has that id.
    return 0;
}

void AddMember(Record& guild, std::uint32_t player) {
    guild.members.push_back({player, eGuildRank::Member});
    Count(guild);
}

void DropMember(Record& guild, std::uint32_t player) {
    std::erase_if(guild.members, [=](const GuildMemberData& member) { return member.Id == player; });
    // Puts the player under a lock, which also keeps NextNewcomer from choosing them again for a
    // day.
    Lock(player);
    Count(guild);
}

// The player's guild

Record* Own() {
    // The pointer stays good while other guilds are added to the map, but not after this guild is
    // erased.
    const auto found = kept.changed.find(kept.own);
    return found == kept.changed.end() ? nullptr : &found->second;
}

GuildMemberData& Self() {
    // Only for when Own() is not null and lists the player; neither is checked.
    return *Own()->Find(PlayerId());
}

void Enter(std::uint64_t id) {
    // From here on the guild lives in the kept records. The player is added before Begin, so the
    // shares already find them among the members.
    if (auto record = Look(id)) kept.changed.insert_or_assign(id, std::move(*record));
    AddMember(kept.changed.at(id), PlayerId());
    Begin(id);
    // Has to come after Begin, which makes the chat forget the guild's lines.
    chat::TellGuild(chat::isMember, TheProfile().looks.RoleName);
}

void Found(const GuildMainData& data) {
    Record& guild = kept.changed[data.Id];
    guild = {data};
    guild.members = {{PlayerId(), eGuildRank::President}};
    Count(guild);
    Begin(data.Id);
}

void Leave(bool hasToWait) {
    Record* guild = Own();
    if (!guild) return;
    // Not done by DropMember, since that would lock the player in any case, and here hasToWait
    // decides.
    std::erase_if(guild->members, [](const GuildMemberData& member) { return member.Id == PlayerId(); });
    Count(*guild);
    // Erased while kept.own still names the guild. Its pointer must not be used after this.
    if (guild->members.empty()) kept.changed.erase(kept.own);
    kept.own = 0;
    if (hasToWait) Lock(PlayerId());
    chat::ForgetGuild();
    // By now Own() is null, so an end function cannot use the guild any more.
    for (const Shared& share : Shares())
        if (share.end) share.end();
}

void AddExp(std::int32_t amount) {
    GuildMainData& data = Own()->data;
    data.Exp += static_cast<std::uint32_t>(amount);
    // Experience is a running total and is not used up by a level. If levels 3 and 4 end at 500
    // and 800, then 450 plus 400 makes 850 and leads from 3 to 5 in one go. A level with 0 or
    // without a row stops the climb.
    for (std::int32_t next = 0;
         (next = LevelRow(data.Lv).GuildExp) > 0 && std::cmp_greater_equal(data.Exp, next);)
        ++data.Lv;
    state::Changed();
}

eErrorId WhyNot() {
    return Own() ? eErrorId::Success : eErrorId::Guild_Common_PlayerNotGuildMember;
}

eErrorId WhyNot(AuthorityType right) {
    if (!Own()) return WhyNot();
    const auto* row = tables::Find<GuildAuthority>(static_cast<std::int32_t>(right));
    // A smaller number is a higher rank, so the row names the lowest rank that may. The president
    // needs no row.
    const eGuildRank rank = Self().Rank;
    const bool may =
        rank == eGuildRank::President || (row && static_cast<std::int32_t>(rank) <= row->AuthorityClass);
    return may ? eErrorId::Success : eErrorId::Guild_Manager_PermissionCheck_Permission;
}

Share::Share(void (*begin)(Record&), void (*goOn)(Record&, std::uint64_t), void (*end)()) {
    Shares().push_back({begin, goOn, end});
}

void GoOn() {
    const std::uint64_t now = servertime::Now();
    Record* guild = Own();
    if (!guild) return GoOnOutside(now);
    // The new week comes before the gifts. The other way round, gifts already given since Monday
    // would be wiped again.
    BeginWeek(*guild);
    ShareAmongOthers(*guild, now);
    for (const Shared& share : Shares())
        share.goOn(*guild, now);
}

// Requests

network::On Request(std::int32_t number, const char* name, network::Refusal refusal,
                    network::Handler handler) {
    // Time is brought up to the present before the handler runs, so it sees today's work and no
    // expired boxes.
    return {number, name, refusal, [handler = std::move(handler)](network::Request& request) {
                GoOn();
                handler(request);
            }};
}

network::On Request(std::int32_t number, const char* name, eErrorId (*act)(network::Request& request)) {
    return Request(number, name, PackedSize<eErrorId>, [=](network::Request& request) {
        const eErrorId result = act(request);
        // The answer's number is the one after the request's: 15066 is answered with 15067.
        network::Send(number + 1, result);
    });
}

}  // namespace guilds
