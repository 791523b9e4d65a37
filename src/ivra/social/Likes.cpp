// Ten a day, one for each player.

#include "ivra/social/Likes.h"

#include <algorithm>
#include <map>

#include "ivra/core/Network.h"
#include "ivra/core/RecordJson.h"
#include "ivra/core/State.h"
#include "ivra/player/Profile.h"
#include "ivra/player/people/People.h"
#include "ivra/time/ServerTime.h"
#include "protocol/records/social/FriendshipRecords.h"

namespace {

using Protocol::eErrorId;
using namespace Protocol::Outer;
using namespace Friendship;

// Both directions for the player: Total, Today and Def for likes received, Atk and TodayAtk for
// those given.
A_QueryLikePush own;
std::map<std::uint32_t, std::uint32_t> given;  // to others, by player

const state::Part keptLikes(
    "likes", [] { return Json::array({ToJson(own)}); },
    [](const Json& json) {
        own = {};
        // The record is saved as the one element of an array. Anything else leaves own empty.
        if (json.is_array() && !json.empty()) FromJson(json[0], own);
    });
/// On which day somebody left one last
std::map<std::uint32_t, std::uint64_t> guests;

const state::Kept keptGiven("likesGiven", given);
const state::Kept keptGuests("likesReceived", guests);

// Go through this for whatever counts by the day: the first call on a new day clears Today and
// TodayAtk. Total and the lists Atk and Def go on.
A_QueryLikePush& Own() {
    if (own.LastRefreshTime != servertime::Today()) {
        own.LastRefreshTime = servertime::Today();
        own.Today = 0;
        own.TodayAtk = {};
    }
    return own;
}

const network::On question(13001, "Q_QueryLikePush", 0,
                           [](auto&) { network::Send(ePacketId::A_QueryLikePush, Own()); });

/// Whoever is in it already comes to its beginning; else whoever was there first goes.
void PutFirst(std::array<std::uint32_t, 10>& players, std::uint32_t player) {
    auto place = std::ranges::find(players, player);
    // For a newcomer the last place is the one to give up. The rotation moves everything before
    // that place back by one, and the front is then overwritten: 7, 8, 9 becomes 9, 7, 8 when 9
    // comes again.
    if (place == players.end()) --place;
    std::rotate(players.begin(), place, place + 1);
    players[0] = player;
}

eErrorId Like(std::uint32_t player) {
    if (people::Of(player).id == 0) return eErrorId::Friendship_NoTarget;
    auto& today = Own().TodayAtk;
    const auto free = std::ranges::find(today, 0u);
    // No free place and a second like for the same player on one day get the same error.
    if (free == today.end() || std::ranges::find(today, player) != today.end())
        return eErrorId::Friendship_LikePushNum;
    *free = player;
    PutFirst(Own().Atk, player);
    ++given[player];
    state::Changed();
    AddPlayPoints(1);
    return eErrorId::Success;
}

const network::On like(13003, "Q_LikePushPlayer", PackedSize<A_LikePushPlayer>, [](auto& request) {
    const auto player = request.template Read<std::uint32_t>();
    const eErrorId result = Like(player);
    // The total is taken after Like, so it already includes a like that was just accepted.
    network::Send(ePacketId::A_LikePushPlayer, A_LikePushPlayer{result, likes::TotalOf(player)});
});

const network::On total(13007, "Q_QueryTotalLikePushNum", PackedSize<A_QueryTotalLikePushNum>,
                        [](auto& request) {
                            const auto player = request.template Read<std::uint32_t>();
                            const bool isThere = people::CardOf(player).PlayerId != 0;
                            const eErrorId result =
                                isThere ? eErrorId::Success : eErrorId::Friendship_NoTarget;
                            network::Send(ePacketId::A_QueryTotalLikePushNum,
                                          A_QueryTotalLikePushNum{result, player, likes::TotalOf(player)});
                        });

}  // namespace

std::uint32_t likes::TotalOf(std::uint32_t player) {
    if (player == TheProfile().data.PlayerId) return own.Total;
    const people::Person person = people::Of(player);
    if (person.id == 0) return 0;
    const auto more = given.find(player);
    // Their likes are worked out from level and number, so they needn't be saved and grow with the
    // level. Number 123457 at level 20 has 60, and 5 for the tens digit; two likes from the player
    // make it 67.
    return 3 * person.level + player / 10 % 10 + (more == given.end() ? 0 : more->second);
}

void likes::Leave(std::uint32_t guest) {
    auto& last = guests[guest];
    // A new guest starts with 0, which is no day, and so counts. The day is written either way; a
    // second visit on the same day changes nothing and sends nothing.
    if (std::exchange(last, servertime::Today()) == servertime::Today()) return;
    ++Own().Total;
    ++Own().Today;
    PutFirst(Own().Def, guest);
    state::Changed();
    // The player gets the whole record unasked, in the same form as the answer to Q_QueryLikePush.
    network::Send(ePacketId::A_QueryLikePush, own);
}
