/*
 * Keeps a table from leaderboard type to scoring function and answers the client's questions about
 * ranks from it. Each Ranking object enters its function into that table when it is constructed.
 * No sorted board is stored: RowsOf gathers the players, scores and sorts them anew for every list
 * and every rank that is asked for. Scores come from the profile, the name cards, likes and
 * beauty, so a rank follows them at once.
 */
#include "ivra/social/Rankings.h"

#include <algorithm>
#include <map>
#include <vector>

#include "ivra/core/HandOver.h"
#include "ivra/player/Profile.h"
#include "ivra/player/people/People.h"
#include "ivra/social/Likes.h"
#include "ivra/time/ServerTime.h"
#include "ivra/world/Beauty.h"
#include "protocol/records/social/RankRecords.h"

namespace {

using Protocol::eErrorId;
using namespace Protocol::Outer::Rank;

// The map is made on first use, because Ranking objects may be static ones in other source files,
// and the order in which those are constructed across files isn't fixed.
std::map<eRankType, Ranking::ScoreOf>& Boards() {
    static std::map<eRankType, Ranking::ScoreOf> boards;
    return boards;
}

std::uint32_t LevelOf(std::uint32_t player) {
    return people::CardOf(player).PlayerLevel;
}

/// The others' change from day to day.
std::uint32_t PlayPointsOf(std::uint32_t player) {
    if (player == TheProfile().data.PlayerId) return TheProfile().data.PlayPoint;
    const auto today = static_cast<std::uint32_t>(servertime::Today() / servertime::day);
    // The second part moves up by one each day and starts over after sixty. Player 1234 at level
    // 30 on day 20,000 has 600 + (123 + 20,000) % 60 = 623 points.
    return 20 * LevelOf(player) + (player / 10 + today) % 60;
}

// Nobody reads this array; constructing its elements is what enters the four boards.
const Ranking ofPlayers[] = {
    {eRankType::PlayerLv, &LevelOf},
    {eRankType::Decorate, &BeautyOf},
    {eRankType::LikePush, &likes::TotalOf},
    {eRankType::PlayPoint, &PlayPointsOf},
};

/// The best first; empty for a leaderboard that there isn't. Whoever has as much as the player stands before
/// them.
std::vector<sRankData> RowsOf(eRankType type) {
    std::vector<sRankData> rows;
    const auto scoreOf = Boards().find(type);
    if (scoreOf == Boards().end()) return rows;
    const auto add = [&](std::uint32_t player) { rows.push_back({player, scoreOf->second(player)}); };
    std::ranges::for_each(people::MadeByHand(), add);
    const auto others = people::HomeCountry();
    for (std::size_t i = 0; i < others.size(); i += 4)
        add(others[i]);
    // Added last on purpose: the stable sort keeps equal scores in the order of adding, which is
    // how the others come to stand before the player.
    add(TheProfile().data.PlayerId);
    std::ranges::stable_sort(rows, std::greater(), &sRankData::Score);
    return rows;
}

// Type and Begin go back with every answer, a refusal too, which has no rows.
void Answer(const Q_QueryRank& asked, eErrorId result, const std::vector<sRankData>& rows = {}) {
    HandOver("RankNativeManager", "AddRankList", rows, result, asked.Type, asked.Begin);
}

const network::On list(
    14201, "Q_QueryRank",
    [](network::Request& request, eErrorId why) { Answer(request.Read<Q_QueryRank>(), why); },
    [](network::Request& request) {
        const auto asked = request.Read<Q_QueryRank>();
        if (!Boards().contains(asked.Type)) return Answer(asked, eErrorId::Rank_Type);
        // Begin counts from 1. A zero must be turned away here, since Begin - 1 is used below.
        if (asked.Begin == 0 || asked.Size == 0) return Answer(asked, eErrorId::Rank_QueryParam);
        auto rows = RowsOf(asked.Type);
        // With 35 rows, Begin 11 and Size 10, this drops ten rows and the resize keeps ranks 11 to
        // 20. The bound keeps the erasing inside the rows: a Begin past the end gives an empty
        // list and still Success.
        rows.erase(rows.begin(), rows.begin() + std::min<std::ptrdiff_t>(asked.Begin - 1, std::ssize(rows)));
        rows.resize(std::min<std::size_t>(rows.size(), asked.Size));
        Answer(asked, eErrorId::Success, rows);
    });

const network::On totals(14203, "Q_QueryRankInfo", PackedSize<A_QueryRankInfo_Result>, [](auto& request) {
    A_QueryRankInfo_Result answer{.TargetId = request.template Read<std::uint32_t>()};
    // A card with PlayerId 0 means that there is no such player. The answer then still names the
    // one asked for.
    if (people::CardOf(answer.TargetId).PlayerId == 0)
        answer.Result = eErrorId::Rank_NoPlayerData;
    else
        answer = {eErrorId::Success, answer.TargetId, likes::TotalOf(answer.TargetId),
                  PlayPointsOf(answer.TargetId), BeautyOf(answer.TargetId)};
    network::Send(ePacketId::A_QueryRankInfo, answer);
});

const network::On own(14205, "Q_QuerySelfRank", 9, [](auto& request) {
    // Only the low byte of the number counts as the type: 257 is read as 1.
    const auto type = eRankType{static_cast<std::uint8_t>(request.template Read<std::uint32_t>())};
    const eErrorId result = Boards().contains(type) ? eErrorId::Success : eErrorId::Rank_Type;
    // RankOf may be called for an unknown type as well: RowsOf is empty then, and the rank is 0.
    network::Send(ePacketId::A_QuerySelfRank, result, type,
                  Ranking::RankOf(type, TheProfile().data.PlayerId));
});

struct RankNativeManager : Twin {};
TWIN(RankNativeManager) {}

}  // namespace

Ranking::Ranking(eRankType type, ScoreOf scoreOf) {
    // If a type is entered twice, the first function stays.
    Boards().emplace(type, scoreOf);
}

// Builds and sorts the whole board for this one number, so it is not a cheap call.
std::uint32_t Ranking::RankOf(eRankType type, std::uint32_t player) {
    const auto rows = RowsOf(type);
    const auto row = std::ranges::find(rows, player, &sRankData::PlayerId);
    return row == rows.end() ? 0 : static_cast<std::uint32_t>(row - rows.begin()) + 1;
}
