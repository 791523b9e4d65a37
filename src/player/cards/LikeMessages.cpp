// Likes: one is sent after the other, then the player's own record is asked for anew.

#include "engine/core/Log.h"
#include "engine/core/time/Timers.h"
#include "events/RegEvent.h"
#include "events/SessionEvents.h"
#include "events/SocialEvents.h"
#include "player/PlayerPart.h"
#include "player/cards/FriendshipRequests.h"
#include "player/cards/PlayerLikes.h"
#include "protocol/PacketIds.h"
#include "session/MessageTable.h"
#include "session/SysPluginNet.h"
#include "session/ZORProtocol.h"

PLAYER_PART(PlayerLikes);

namespace Friendship = Protocol::Outer::Friendship;
using Friendship::ePacketId;

void ZORProtocol::Q_QueryLikePush() {
    Log::Info("Q_QueryLikePush");
    Send(ePacketId::Q_QueryLikePush);
}

void ZORProtocol::Q_QueryTotalLikePushNum(std::uint32_t playerID) {
    Log::Info("Q_QueryTotalLikePushNum");
    Send(ePacketId::Q_QueryTotalLikePushNum, Friendship::Q_QueryTotalLikePushNum{playerID});
}

/// Forgets them all when no answer comes: a late one would be taken for the next player's.
static DelayedCall patience;

// Sends the like at the head of the queue but leaves it there until its answer comes, so a queue
// that isn't empty means one is under way. With likes for 7 and 8, 7 goes out at once and 8 after
// the answer for 7; the answer for 8 empties the queue, and the record is asked for.
void ZORProtocol::Q_LikePushPlayer() {
    const auto& waiting = PlayerData::Of<PlayerLikes>().likePushPlayers;
    // Otherwise the timer of the like before could still fire and clear the queue while this one
    // waits for its answer.
    patience.Cancel();
    if (waiting.empty()) return Q_QueryLikePush();
    Log::Info("Q_LikePushPlayer");
    Send(ePacketId::Q_LikePushPlayer, Friendship::Q_LikePushPlayer{waiting.front()});
    patience = CallLater({Forever(),
                          [] {
                              PlayerData::Of<PlayerLikes>().likePushPlayers.clear();
                              Q_QueryLikePush();
                          }},
                         10);
}

void ZORProtocol::Q_LikePushPlayer(std::uint32_t playerID) {
    auto& waiting = PlayerData::Of<PlayerLikes>().likePushPlayers;
    waiting.push_back(playerID);
    // More than one entry means that an answer is still awaited, and `A_LikePushPlayer` will go on
    // from there.
    if (waiting.size() == 1) Q_LikePushPlayer();
}

namespace {

// Replaces the whole record, so changes made here since the last answer give way to the server's.
void A_QueryLikePush(const Friendship::A_QueryLikePush& answer) {
    Log::Info("A_QueryLikePush");
    PlayerData::Of<PlayerLikes>().likePush = answer;
    ZOREvent::Raise(OnLikePushChanged{});
}

void A_LikePushPlayer(const Friendship::A_LikePushPlayer& answer) {
    Log::Info("A_LikePushPlayer");
    auto& waiting = PlayerData::Of<PlayerLikes>().likePushPlayers;
    if (!waiting.empty()) {
        // Whom the answer is for is taken from the queue's order, which is why only one like may
        // be under way. The number is copied before the pop destroys it.
        const std::uint32_t player = waiting.front();
        waiting.pop_front();
        // The entry is gone by now whatever the result, so a refused like doesn't hold up those
        // behind it.
        if (SysPluginNet::CheckSuccess(answer.Res)) {
            PlayerData::Of<PlayerLikes>().AddLikedToday(player);
            ZOREvent::Raise(OnTotalLikePushNumChange{player, answer.Total});
        }
    }
    ZORProtocol::Q_LikePushPlayer();
}

void A_QueryTotalLikePushNum(const Friendship::A_QueryTotalLikePushNum& answer) {
    Log::Info("A_QueryTotalLikePushNum");
    if (SysPluginNet::CheckSuccess(answer.Result))
        ZOREvent::Raise(OnTotalLikePushNumChange{answer.TargetId, answer.Total});
}

const RegProtocol handlers[] = {
    {ePacketId::A_QueryLikePush, &A_QueryLikePush},
    {ePacketId::A_LikePushPlayer, &A_LikePushPlayer},
    {ePacketId::A_QueryTotalLikePushNum, &A_QueryTotalLikePushNum},
};

/// Their answers won't come any more.
void ForgetLikes(const OnConnectionLost&) {
    // Without this the timer would later ask for the record on its own.
    patience.Cancel();
    PlayerData::Of<PlayerLikes>().likePushPlayers.clear();
}
void BeginDay(const OnDayOver&) {
    auto& likes = PlayerData::Of<PlayerLikes>().likePush;
    likes.Today = 0;
    likes.TodayAtk = {};
    ZOREvent::Raise(OnLikePushChanged{});
}
const RegEvent listeners[] = {&ForgetLikes, &BeginDay};

}  // namespace
