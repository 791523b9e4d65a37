#pragma once

#include <algorithm>
#include <deque>

#include "protocol/records/social/FriendshipRecords.h"

/// Likes that the player has given and received: `PlayerData::Of<PlayerLikes>()`.
struct PlayerLikes {
    static constexpr int aDay = 10;

    Protocol::Outer::Friendship::A_QueryLikePush likePush;
    /// Those whom the player has liked since; the first one's answer is awaited.
    std::deque<std::uint32_t> likePushPlayers;

    int GivenToday() const { return aDay - static_cast<int>(std::ranges::count(likePush.TodayAtk, 0u)); }
    bool HasLikedToday(std::uint32_t player) const {
        return std::ranges::find(likePush.TodayAtk, player) != likePush.TodayAtk.end();
    }
    /// Until the next record says so, too.
    void AddLikedToday(std::uint32_t player) {
        const auto free = std::ranges::find(likePush.TodayAtk, 0u);
        if (free != likePush.TodayAtk.end()) *free = player;
    }
    /// The same, or the answer is awaited.
    bool IsLiked(std::uint32_t player) const {
        return HasLikedToday(player) || std::ranges::find(likePushPlayers, player) != likePushPlayers.end();
    }
};
