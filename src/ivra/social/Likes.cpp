// Likes: ten a day, one for each player.

#include <algorithm>
#include <map>
#include <optional>

#include "ivra/core/Network.h"
#include "ivra/core/RecordJson.h"
#include "ivra/core/State.h"
#include "ivra/player/People.h"
#include "ivra/player/Profile.h"
#include "ivra/time/ServerTime.h"
#include "protocol/records/FriendshipRecords.h"

namespace {

using Protocol::eErrorId;
using namespace Protocol::Outer;
using namespace Friendship;

A_QueryLikePush own;
std::map<std::uint32_t, std::uint32_t> given;  // to others, by player

const state::Part kept(
    "likes", [] { return Json::array({ToJson(own)}); },
    [](const Json& json) {
        own = {};
        if (json.is_array() && !json.empty()) FromJson(json[0], own);
    });
const state::Part keptGiven(
    "likesGiven", [] { return ToJson(given); },
    [](const Json& json) {
        given.clear();
        FromJson(json, given);
    });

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

/// What that player has received in all; none for a stranger.
std::optional<std::uint32_t> TotalOf(std::uint32_t player) {
    if (player == TheProfile().data.PlayerId) return own.Total;
    const people::Person person = people::Of(player);
    if (person.id == 0) return std::nullopt;
    const auto more = given.find(player);
    return 3 * person.level + player / 10 % 10 + (more == given.end() ? 0 : more->second);
}

eErrorId Like(std::uint32_t player) {
    if (people::Of(player).id == 0) return eErrorId::Friendship_NoTarget;
    auto& today = Own().TodayAtk;
    const auto free = std::ranges::find(today, 0u);
    if (free == today.end() || std::ranges::find(today, player) != today.end())
        return eErrorId::Friendship_LikePushNum;
    *free = player;
    auto& all = Own().Atk;  // the newest first
    auto place = std::ranges::find(all, player);
    if (place == all.end()) --place;
    std::rotate(all.begin(), place, place + 1);
    all[0] = player;
    ++given[player];
    state::Changed();
    return eErrorId::Success;
}

const network::On like(13003, "Q_LikePushPlayer", PackedSize<A_LikePushPlayer>, [](auto& request) {
    const auto player = request.template Read<std::uint32_t>();
    const eErrorId result = Like(player);
    network::Send(ePacketId::A_LikePushPlayer, A_LikePushPlayer{result, TotalOf(player).value_or(0)});
});

const network::On total(13007, "Q_QueryTotalLikePushNum", PackedSize<A_QueryTotalLikePushNum>,
                        [](auto& request) {
                            const auto player = request.template Read<std::uint32_t>();
                            const auto total = TotalOf(player);
                            const eErrorId result = total ? eErrorId::Success : eErrorId::Friendship_NoTarget;
                            network::Send(ePacketId::A_QueryTotalLikePushNum,
                                          A_QueryTotalLikePushNum{result, player, total.value_or(0)});
                        });

}  // namespace
