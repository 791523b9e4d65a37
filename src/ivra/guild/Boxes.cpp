// Bonus boxes, which each member takes one after the other, and the trunk that opens for their miles. The
// client adds experience and miles by itself: both sides reckon alike.

#include <algorithm>

#include "data/rows/MapRows.h"
#include "ivra/core/RecordJson.h"
#include "ivra/core/State.h"
#include "ivra/debug/Commands.h"
#include "ivra/guild/Guilds.h"
#include "ivra/player/things/Rewards.h"
#include "ivra/tables/Tables.h"
#include "ivra/time/ServerTime.h"

namespace guilds {
namespace {

using enum eErrorId;
using namespace Protocol::Outer::Guild;

// The time between boxes is half a day in milliseconds, like the server time. The other constant
// is in seconds because ExpiredTime is, which is why that field is multiplied by 1000 before it is
// compared with now.
constexpr std::uint64_t betweenBoxes = servertime::day / 2, aDay = servertime::day / 1000;  // seconds

struct Kept {
    // In the order of their ids, oldest first. A taken box stays until it expires; lastTaken alone
    // tells that it is gone.
    std::vector<GuildBonusData> boxes;
    std::int64_t lastId = 0, lastTaken = 0;
    // The version goes up with each new box, and newBoxes compares it with the one told last.
    std::int32_t version = 0, level = 1, exp = 0;
    std::uint64_t next = 0;
    // Index 0 means that there is no trunk.
    GuildMileData trunk;
    std::int32_t lastTrunk = 0, lastTrunkTaken = 0, miles = 0;
};
Kept kept;

const state::Kept keptGuildBoxes("guildBoxes", kept, [] {
    servertime::MoveAlong(kept.next, kept.trunk.ExpiredTime);
    for (GuildBonusData& box : kept.boxes)
        servertime::MoveAlong(box.ExpiredTime);
});

// Boxes

/// Each bonus level has better ones.
std::int32_t KindOf(std::int64_t id) {
    // The row follows from the bonus level, the column from the id. In group 3 the box with id 5
    // takes column 2, which gives 3. A missing level counts as group 1, and groups above 5 as 5.
    // Without a reward row the key is 0.
    constexpr std::int32_t kinds[][3] = {{1, 1, 2}, {1, 2, 2}, {1, 2, 3}, {2, 2, 3}, {2, 3, 3}};
    const auto* level = tables::Find<GuildBonusLevel>(kept.level);
    const auto group =
        std::clamp<std::size_t>(level ? static_cast<std::size_t>(level->BonusGroup) : 1, 1, std::size(kinds));
    const auto* row = tables::Find<GuildBonusReward>(kinds[group - 1][id % 3]);
    return row ? row->Pkey : 0;
}

/// For a day from then on.
void AddBox(std::uint64_t when) {
    constexpr std::int32_t mostBoxes = 126;
    const std::int64_t id = ++kept.lastId;
    // The time may lie in the past, when boxes are made up for later; their day runs from then.
    kept.boxes.push_back({id, KindOf(id), when / 1000 + aDay});
    // The front is the oldest. Dropping one is enough, as each call adds one.
    if (std::cmp_greater(kept.boxes.size(), tables::Variable(mostBoxes, 300)))
        kept.boxes.erase(kept.boxes.begin());
    ++kept.version;
    state::Changed();
}

void DropOld(std::uint64_t now) {
    std::erase_if(kept.boxes, [=](const GuildBonusData& box) { return box.ExpiredTime * 1000 <= now; });
    // The trunk goes when its day is over, taken or not, and the miles go with it. Gathering for
    // the next one then starts from nothing.
    if (kept.trunk.Index == 0 || kept.trunk.ExpiredTime * 1000 > now) return;
    kept.trunk = {};
    kept.miles = 0;
    state::Changed();
}

/// Three wait for a new member. Then somebody's purchase brings the next one, twice a day.
const Share share(
    [](Record&) {
        // Everything but the version begins anew. If it fell back to 0, three boxes would bring it
        // to 3, and a client last told of version 3 would not hear of them.
        kept = {.version = kept.version};
        for (int i = 0; i < 3; ++i)
            AddBox(servertime::Now());
        kept.next = servertime::Now() + betweenBoxes;
    },
    [](Record&, std::uint64_t now) {
        // After five days the time is moved on by ten steps less one day, to day four. The loop
        // then adds boxes for days 4, 4.5 and 5, and DropOld removes the first of them, which ends
        // just now.
        if (now > kept.next + 2 * servertime::day)  // none of those in between would still be there
            kept.next += (now - kept.next) / betweenBoxes * betweenBoxes - servertime::day;
        // It steps on from the last due time and not from now, so a late call does not shift the
        // rhythm.
        for (; kept.next <= now; kept.next += betweenBoxes)
            AddBox(kept.next);
        DropOld(now);
    });

std::int32_t toldVersion = 0;  // of the boxes; 0: the client has never asked

// The version is noted first, so newBoxes does not tell the same boxes again. The list goes out
// before the answer, and only to a member; the answer goes out in either case, with the reason if
// there is no guild.
void TellBoxes() {
    toldVersion = kept.version;
    if (Own()) network::SendList(ePacketId::N_BonusList, kept.boxes);
    network::Send(ePacketId::A_BonusList,
                  A_BonusList_Result{WhyNot(), kept.lastTaken, kept.version, kept.level, kept.exp});
}
const network::On list =
    Request(15053, "Q_BonusList", {PackedSize<A_BonusList_Result>, 15055}, [](auto&) { TellBoxes(); });
/// Whoever has looked at them hears of each new one.
const network::EachUpdate newBoxes([] {
    if (Own() && toldVersion != 0 && toldVersion != kept.version) TellBoxes();
});

/// One level for each box at most; what is too much stays.
void AddBonusExp(std::int32_t amount) {
    kept.exp += amount;
    const auto* level = tables::Find<GuildBonusLevel>(kept.level);
    const auto* next = tables::Find<GuildBonusLevel>(kept.level + 1);
    // BonusPoint is a running total, so the step is the difference of two rows. With 100 and 250
    // it takes 150: from 170 the level rises and 20 stay. At the last level there is no next row,
    // and the points just add up.
    const std::int32_t needed = level && next ? next->BonusPoint - level->BonusPoint : 0;
    if (needed <= 0 || kept.exp < needed) return;
    ++kept.level;
    kept.exp -= needed;
}

eErrorId Open(std::int32_t reward) {
    const auto* row = tables::Find<GuildBonusReward>(reward);
    if (!row) return Guild_Manager_GenerateGuildBonus_TDGuildBonusReward;
    // Room is checked before anything is given, so a refusal leaves all as it was and the callers
    // can let the box or trunk be taken later.
    if (!rewards::HaveRoom(row->RewardId)) return PlayerItem_Full;
    rewards::Give(row->RewardId);
    AddBonusExp(row->BonusExp);
    kept.miles += row->MileExp;
    state::Changed();
    return Success;
}

eErrorId TakeBox() {
    if (!Own()) return WhyNot();
    // The ids rise, so this finds the oldest box not yet taken; expired ones have been removed by
    // then.
    const auto box =
        std::ranges::find_if(kept.boxes, [](const GuildBonusData& one) { return one.Id > kept.lastTaken; });
    if (box == kept.boxes.end()) return Guild_Manager_QueryNowGuildBonus_NoGuildBonus;
    const eErrorId result = Open(box->PKey);
    // Marked only on success: with no room, the same box is offered again.
    if (result == Success) kept.lastTaken = box->Id;
    return result;
}
const network::On take = Request(15056, "Q_GetBonus", 12, [](auto&) {
    const eErrorId result = TakeBox();
    network::Send(ePacketId::A_GetBonus, result, kept.lastTaken);
});

// The trunk

const network::On miles = Request(15058, "Q_MileList", PackedSize<A_MileList_Result>, [](auto&) {
    constexpr std::int32_t neededMiles = 128;
    // A trunk appears when the client asks for the miles, not when they are reached, and its day
    // runs from that question. Its number is a new one, so it cannot equal the last one taken.
    if (Own() && kept.trunk.Index == 0 && kept.miles >= tables::Variable(neededMiles, 200'000)) {
        kept.trunk = {++kept.lastTrunk, servertime::Seconds() + aDay};
        state::Changed();
    }
    network::Send(ePacketId::A_MileList,
                  A_MileList_Result{WhyNot(), kept.lastTrunkTaken, kept.miles, {kept.trunk}});
});

eErrorId TakeTrunk() {
    constexpr std::int32_t whatItHolds = 125;
    if (!Own()) return WhyNot();
    if (kept.trunk.Index == 0) return Guild_Manager_QueryNowGuildMile_NoGuildMile;
    // The trunk stays in place after it is taken, until it expires. This comparison keeps it from
    // being opened twice.
    if (kept.trunk.Index == kept.lastTrunkTaken) return Guild_Mile_GuildBonusCountLimit;
    const eErrorId result = Open(tables::Variable(whatItHolds, 0));
    if (result == Success) kept.lastTrunkTaken = kept.trunk.Index;
    return result;
}
const network::On takeTrunk = Request(15060, "Q_GetMile", 8, [](auto&) {
    const eErrorId result = TakeTrunk();
    network::Send(ePacketId::A_GetMile, result, kept.lastTrunkTaken);
});

/// A member's purchase brings one now.
const Command box("guildbox", [](const Words&) {
    // The time of the next regular box does not change by this.
    if (Own()) AddBox(servertime::Now());
});

}  // namespace
}  // namespace guilds
