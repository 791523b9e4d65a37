/*
 * Keeps the player's professions, tool levels, action points and bonuses, saves them as one part
 * of the state and answers the client's questions about them. A change is made in the file-wide
 * variables first, then marked with state::Changed and, except for bonuses, told to the client. No
 * timer counts action points: RestorePoints works out what time has brought when somebody asks,
 * adds or pays, so it has to run before the points are read. One of the bonuses shortens the
 * period it counts with.
 */
#include "ivra/player/Progress.h"

#include <algorithm>
#include <map>

#include "data/rows/BuildingsRows.h"
#include "data/rows/SystemRows.h"
#include "ivra/core/Library.h"
#include "ivra/core/Network.h"
#include "ivra/core/RecordJson.h"
#include "ivra/core/State.h"
#include "ivra/core/Twin.h"
#include "ivra/tables/Tables.h"
#include "ivra/time/ServerTime.h"
#include "protocol/records/ProgressRecords.h"

namespace {

using Protocol::eErrorId;
using namespace Protocol::Outer;

constexpr std::uint8_t lastProfession = 4;

struct Progress {
    // Type t sits at index t - 1, which each lookup here relies on. A new player has all four at
    // level 1.
    std::array<sProfessionInfo, lastProfession> professions{{{1, 1, 0}, {2, 1, 0}, {3, 1, 0}, {4, 1, 0}}};
    Protocol::Data::sActionPtInfo points;
};
Progress progress;
std::map<std::int32_t, std::int32_t> toolLevels, buffValues;

const state::Part keptProgress(
    "progress",
    [] {
        return Json{
            {"skills", ToJson(progress)}, {"tools", ToJson(toolLevels)}, {"buffs", ToJson(buffValues)}};
    },
    [](const Json& json) {
        // The old values are cleared before the JSON is read, so that none of them outlives the
        // load. The action points begin at the same limit that RestorePoints uses, counted from
        // now.
        progress = {};
        progress.points = {static_cast<std::uint32_t>(tables::Variable(45, 100)), servertime::Seconds()};
        toolLevels.clear();
        buffValues.clear();
        FromJson(json, "skills", progress);
        // Has to come after the skills are read, since it is given the LastRecoverTime that was
        // kept with them.
        servertime::MoveAlong(progress.points.LastRecoverTime);
        FromJson(json, "tools", toolLevels);
        FromJson(json, "buffs", buffValues);
    });

// Professions

struct ProfessionManager : Twin {
    // Found comes back as 1 or 0. For a type outside 1 to 4, info stays as the caller had it.
    void GetDataByType(std::int32_t& type, sProfessionInfo& info, std::int32_t& found) {
        found = type >= 1 && type <= lastProfession;
        if (found) info = progress.professions[static_cast<std::size_t>(type - 1)];
    }
    void Q_QuerySelf() { Tell(); }

    /// The client reads them anew.
    static void Tell() {
        // The manager is looked up when the delayed call runs, not now, so one that isn't there by
        // then is passed over.
        library::Later([] {
            if (const Twin* manager = FindTwin("ProfessionManager"))
                manager->CallBlock("UpdateUICS", nullptr);
        });
    }
};
TWIN(ProfessionManager) {
    twins.Function("GetDataByType", &ProfessionManager::GetDataByType);
    twins.Function("Q_QuerySelf", &ProfessionManager::Q_QuerySelf);
}

/// All the experience that a level needs; 0 when there is no such level.
std::uint32_t ExpToLevel(std::int32_t profession, std::uint32_t level) {
    for (const TalentLevel& row : tables::Rows<TalentLevel>())
        if (row.Talentid == profession && static_cast<std::uint32_t>(row.Talentlv) == level)
            return static_cast<std::uint32_t>(row.Talentexp);
    // AddExp takes this 0 as the end of the climb, so a row for a level that can be reached has to
    // ask for more than 0.
    return 0;
}

// Tools

const network::On toolList(6024, "Q_Tool", {PackedSize<eErrorId>, Information::ePacketId::A_Tool},
                           [](network::Request&) {
                               std::vector<Protocol::Data::PlayerTool> tools;
                               for (const auto& [tool, level] : toolLevels)
                                   tools.push_back({tool, static_cast<std::int16_t>(level)});
                               network::SendList(Information::ePacketId::A_ToolList, tools);
                               network::Send(Information::ePacketId::A_Tool, eErrorId::Success);
                           });

// Action points

/// What time has restored since the last look.
void RestorePoints() {
    // Both names refer into progress itself, so what is written to them is the kept state.
    auto& [points, since] = progress.points;
    const auto most = static_cast<std::uint32_t>(tables::Variable(45, 100));
    const std::int64_t period = tables::Variable(46, 300) -
                                buffs::Value(static_cast<std::int32_t>(eBuffType::Buff_ActionPtRestoreSec));
    // A bonus as large as the whole period would leave 0 to divide by, and a larger one a negative
    // number that the cast makes huge. Nothing is restored then.
    if (period <= 0) return;
    // If the kept time lies ahead of the clock, max makes the difference 0 instead of letting the
    // unsigned subtraction wrap.
    const std::uint64_t periods =
        (std::max(servertime::Seconds(), since) - since) / static_cast<std::uint64_t>(period);
    // Moves on by whole periods, so that the rest still counts: with a period of 300, 700 seconds
    // give 2 points and move it by 600, which leaves 100 for the next point. It also moves when
    // the points are full, so no time is saved up.
    since += periods * static_cast<std::uint64_t>(period);
    // Points above the limit, which Add can give, are left as they are and not cut down.
    if (points < most) points = static_cast<std::uint32_t>(std::min<std::uint64_t>(points + periods, most));
}

const network::On pointsQuestion(13011, "Q_QueryActionPt", 16, [](network::Request&) {
    RestorePoints();
    network::Send(Friendship::ePacketId::A_QueryActionPt, eErrorId::Success, progress.points);
});

// Bonuses

const network::On buffList(16601, "Q_BuffInfo", 804, [](network::Request&) {
    Buff::A_BuffInfo answer;
    std::size_t place = 0;
    // The map is sorted, so the lowest types go first, and what finds no place in the answer is
    // left out.
    for (const auto& [type, value] : buffValues)
        if (place < answer.buffData.size()) answer.buffData[place++] = {type, value};
    network::Send(Buff::ePacketId::A_BuffInfo, answer);
});

// What begins anew each day

/// The next time that the server's clock shows that hour.
std::uint64_t NextTimeOf(std::int32_t hour) {
    constexpr std::uint64_t hours = 60 * 60 * 1000;
    const std::uint64_t today = servertime::Today() + static_cast<std::uint64_t>(hour) * hours;
    // For hour 5, 03:00 gives 05:00 today, while 05:00 sharp already gives 05:00 tomorrow.
    return today > servertime::Now() ? today : today + servertime::day;
}

const network::On fixedEvent(14601, "Q_FixedEvent", 16, [](network::Request& request) {
    const auto type = request.Read<Protocol::eFixedEvent>();
    const auto* row = tables::Find<FixEventList>(static_cast<std::int32_t>(type));
    // An event without a row begins anew at hour 0 and is still answered with success.
    const std::uint64_t next = NextTimeOf(row ? row->ResetTime : 0);
    network::Send(FixedEvent::ePacketId::A_FixedEvent,
                  FixedEvent::A_FixedEvent{eErrorId::Success, type, next});
});

}  // namespace

std::uint32_t professions::Level(std::int32_t type) {
    return type < 1 || type > lastProfession ? 0
                                             : progress.professions[static_cast<std::size_t>(type - 1)].Level;
}

void professions::AddExp(std::int32_t type, std::uint32_t amount) {
    if (type < 1 || type > lastProfession) return;
    auto& profession = progress.professions[static_cast<std::size_t>(type - 1)];
    const std::uint32_t before = profession.Level;
    profession.Exp += amount;
    // One gain can be worth several levels, and Exp is a running total that a new level doesn't
    // use up. If level 2 needs 100 and level 3 needs 250, a gain of 300 from nothing leads from
    // level 1 to 3.
    for (;;) {
        const std::uint32_t next = ExpToLevel(type, profession.Level + 1);
        if (next == 0 || profession.Exp < next) break;
        ++profession.Level;
    }
    state::Changed();
    ProfessionManager::Tell();
    if (profession.Level != before)
        network::Send(Refresh::ePacketId::N_RefreshProfession, profession.Type, profession.Level);
}

// A tool gets into the map only when its level is set; until then it counts as level 1 and is
// missing from the list that the client gets.
std::int32_t tools::Level(std::int32_t tool) {
    const auto found = toolLevels.find(tool);
    return found == toolLevels.end() ? 1 : found->second;
}

void tools::SetLevel(std::int32_t tool, std::int32_t level) {
    toolLevels[tool] = level;
    state::Changed();
    network::Send(Refresh::ePacketId::N_RefreshPlayerTool, tool, static_cast<std::int16_t>(level));
}

void actionpoints::Add(std::int32_t points) {
    // The time that has passed must count at the old amount, because nothing is restored above the
    // limit. With a limit of 100, 98 points and 2 periods waiting, adding 10 gives 110; without
    // this step it would give 108.
    RestorePoints();
    // Summed with a sign in 64 bits: 3 points and -5 give -2, which becomes 0, where unsigned
    // numbers would wrap to a huge amount.
    progress.points.ActionPt = static_cast<std::uint32_t>(
        std::max<std::int64_t>(std::int64_t{progress.points.ActionPt} + points, 0));
    state::Changed();
    network::Send(Friendship::ePacketId::N_ActionPt, progress.points);
}

bool actionpoints::Pay(std::int32_t points) {
    RestorePoints();
    // A negative price is refused, since Add would pay it out to the player.
    if (points < 0 || static_cast<std::uint32_t>(points) > progress.points.ActionPt) return false;
    Add(-points);
    return true;
}

std::int32_t buffs::Value(std::int32_t type) {
    const auto found = buffValues.find(type);
    return found == buffValues.end() ? 0 : found->second;
}

void buffs::Set(std::int32_t type, std::int32_t value) {
    // A 0 is erased and not stored, as Value answers 0 for a missing type anyway and the entry
    // would take up a place in the answer to Q_BuffInfo.
    if (value == 0)
        buffValues.erase(type);
    else
        buffValues[type] = value;
    state::Changed();
}
