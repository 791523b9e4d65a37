/*
 * Counts how often the player has helped others today, by kind, and the friendship points that
 * this earned. Give does the counting: it raises the number, earns the points, marks the state as
 * changed and tells the client both what was done and what is left. Everything works on the one
 * Given, which is kept with the state and loses its daily part at the first update of a new day.
 * The questions only read it.
 */
#include "ivra/player/people/Help.h"

#include <algorithm>

#include "data/rows/BuildingsRows.h"
#include "ivra/core/Library.h"
#include "ivra/core/Network.h"
#include "ivra/core/RecordJson.h"
#include "ivra/core/State.h"
#include "ivra/player/Profile.h"
#include "ivra/player/Progress.h"
#include "ivra/tables/Tables.h"
#include "ivra/time/ServerTime.h"
#include "protocol/enums/PlayerEnums.h"

namespace {

using Protocol::eErrorId;
using Protocol::eHelpActionType;
using namespace Protocol::Outer;
using Protocol::Data::PlayerGuestTimes;
using Protocol::Data::sHelpActionNumInfo;

struct Given {
    std::uint64_t day = 0;                    // on which it was
    std::array<std::uint32_t, 5> times{};     // by kind, from 1 on
    std::uint32_t points = 0, allPoints = 0;  // friendship points of the day, and of all days
};
Given given;

const state::Part keptHelp(
    "help", [] { return ToJson(given); },
    [](const Json& json) {
        // The counts start from nothing before the JSON is read. If an older day comes out of it,
        // beginsAnew sees that at the next update.
        given = {.day = servertime::Today()};
        FromJson(json, given);
    });

const network::EachUpdate beginsAnew([] {
    if (given.day == servertime::Today()) return;
    // Only the points of all days are carried over; the members that aren't named here go back to
    // 0.
    given = {.day = servertime::Today(), .allPoints = given.allPoints};
    state::Changed();
    network::Send(Refresh::ePacketId::N_RefreshGuestTimes, Bool8{true}, PlayerGuestTimes{});
});

std::uint32_t& TimesOf(eHelpActionType kind) {
    // Kind 1 sits at index 0. Kind 0 wraps to a huge index, and at() throws for it as for a kind
    // above 5, instead of reaching past the array.
    return given.times.at(static_cast<std::size_t>(kind) - 1);
}

/// With the player's other data
const network::On guest(6057, "Q_Guest", {PackedSize<eErrorId>, Information::ePacketId::A_Guest}, [](auto&) {
    std::vector<PlayerGuestTimes> all;
    for (std::uint8_t kind = 1; const std::uint32_t times : given.times)
        all.push_back({eHelpActionType{kind++}, times});
    network::SendList(Information::ePacketId::A_GuestList, all);
    network::Send(Information::ePacketId::A_Guest, eErrorId::Success);
});

const network::On question(13005, "Q_QueryHelpActionNum", 0, [](auto&) {
    Friendship::A_QueryHelpActionNum answer;
    // Tells what is left, where A_GuestList tells what was done. The answer can have five places
    // at most, since Left ends in TimesOf, which throws beyond that.
    for (std::uint8_t kind = 1; sHelpActionNumInfo & info : answer.HelpActionNum) {
        info = {eHelpActionType{kind}, help::Left(eHelpActionType{kind})};
        ++kind;
    }
    answer.NextResetTime = servertime::Tomorrow();
    network::Send(Friendship::ePacketId::A_QueryHelpActionNum, answer);
});

const network::On points(13009, "Q_QueryFriendShipPt", 0, [](auto&) {
    using Protocol::Outer::Friendship::A_QueryFriendShipPt;
    network::Send(13010,
                  A_QueryFriendShipPt{eErrorId::Success, given.allPoints, given.points, given.allPoints});
});

/// Help earns friendship points, so many a day.
void Earn(eHelpActionType kind) {
    const auto* visit = tables::Find<PlayerVisit>(static_cast<std::int32_t>(kind));
    if (!visit) return;
    // With a limit of 100 a day and 95 points earned, the room is 5, so help worth 10 brings 5. It
    // is kept from going below 0 because clamp needs an upper bound that isn't under its lower
    // one.
    const auto room = std::max<std::int64_t>(std::int64_t{tables::Variable(44, 0)} - given.points, 0);
    const auto earned = static_cast<std::uint32_t>(std::clamp<std::int64_t>(visit->PlayerFp, 0, room));
    given.points += earned;
    given.allPoints += earned;
    AddPlayPoints(earned);
}

}  // namespace

std::uint8_t help::Left(eHelpActionType kind) {
    const auto* visit = tables::Find<PlayerVisit>(static_cast<std::int32_t>(kind));
    std::int64_t most = visit ? visit->Limit : 0;
    if (kind == eHelpActionType::Harvest)
        most += buffs::Value(static_cast<std::int32_t>(eBuffType::Buff_GuestTimesHarvest));
    // More may have been done than is allowed now, for instance after a bonus has ended: 5 allowed
    // and 7 done give -2, which becomes 0. The upper end is what one byte holds.
    return static_cast<std::uint8_t>(std::clamp<std::int64_t>(most - TimesOf(kind), 0, 255));
}

void help::Give(eHelpActionType kind) {
    // Nothing here asks whether any help is left, so a caller that has to keep to the limit must
    // ask Left before.
    const std::uint32_t times = ++TimesOf(kind);
    Earn(kind);
    state::Changed();
    network::Send(Refresh::ePacketId::N_RefreshGuestTimes, Bool8{false}, PlayerGuestTimes{kind, times});
    network::Send(Friendship::ePacketId::N_HelpActionNum, sHelpActionNumInfo{kind, Left(kind)});
}
