// Likes: ten a day, one for each player.

#include <algorithm>
#include <optional>

#include "ivra/core/Network.h"
#include "ivra/core/RecordJson.h"
#include "ivra/core/State.h"
#include "ivra/player/Profile.h"
#include "ivra/time/ServerTime.h"
#include "ivra/world/Neighbour.h"
#include "protocol/records/FriendshipRecords.h"

namespace {

using Protocol::eErrorId;
using namespace Protocol::Outer;
using namespace Friendship;

struct Likes {
    A_QueryLikePush own;
    std::uint32_t neighbours = 7;  // what the neighbour has received in all
};
Likes likes;

const state::Part kept(
    "likes", [] { return ToJson(likes); },
    [](const Json& json) {
        likes = {};
        FromJson(json, likes);
    });

A_QueryLikePush& Own() {
    if (likes.own.LastRefreshTime != servertime::Today()) {
        likes.own.LastRefreshTime = servertime::Today();
        likes.own.Today = 0;
        likes.own.TodayAtk = {};
    }
    return likes.own;
}

const network::On question(13001, "Q_QueryLikePush", 0,
                           [](auto&) { network::Send(ePacketId::A_QueryLikePush, Own()); });

/// What that player has received in all; none for a stranger.
std::optional<std::uint32_t> TotalOf(std::uint32_t player) {
    if (player == neighbour::id) return likes.neighbours;
    if (player == TheProfile().data.PlayerId) return likes.own.Total;
    return std::nullopt;
}

eErrorId Like(std::uint32_t player) {
    if (player != neighbour::id) return eErrorId::Friendship_NoTarget;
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
    ++likes.neighbours;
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
