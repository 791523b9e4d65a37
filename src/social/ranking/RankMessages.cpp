// Questions about leaderboards. The lists themselves come through `RankNativeManager`.

#include "engine/core/Log.h"
#include "events/SocialEvents.h"
#include "events/ZOREvent.h"
#include "protocol/PacketIds.h"
#include "session/MessageTable.h"
#include "session/SysPluginNet.h"
#include "session/ZORProtocol.h"
#include "social/ranking/RankManager.h"
#include "social/ranking/RankRequests.h"

using Protocol::eErrorId;
using namespace Protocol::Outer::Rank;

// The flag is noted before the question goes out, under the same type and first rank, so that the
// answer can be told to be the whole list or a part. `updatelist` itself isn't sent.
void ZORProtocol::Request_Q_QueryRank(eRankType type, std::uint32_t rankBegin, std::uint32_t getSize,
                                      bool updatelist) {
    Rankings().SetFlag(type, rankBegin, updatelist);
    Send(ePacketId::Q_QueryRank, Q_QueryRank{type, rankBegin, getSize});
}

void ZORProtocol::Request_Q_QueryRankInfo(std::uint32_t targetID) {
    Send(ePacketId::Q_QueryRankInfo, targetID);
}

void ZORProtocol::Request_Q_QuerySelfRank(eRankType type) {
    Log::Info("Request_Q_QuerySelfRank");
    // The type goes out as a plain 32-bit number and comes back with the answer, so a listener can
    // tell which leaderboard the rank belongs to.
    Send(ePacketId::Q_QuerySelfRank, static_cast<std::uint32_t>(type));
}

namespace {

/// Whoever shows it looks at the result.
void Response_A_QueryRankInfo(const A_QueryRankInfo_Result& answer) {
    ZOREvent::Raise(OnGetTargetRankInfo{answer});
}

/// Without success the player has no rank.
void Response_A_QuerySelfRank(eErrorId result, eRankType type, std::uint32_t rank) {
    Log::Info("Response_A_QuerySelfRank v1:{} ,v2:{}", static_cast<int>(type), rank);
    // A rank that comes with a failure is dropped: success with 7 raises 7, failure with 7 raises
    // 0, which lies below the first rank.
    const bool isRanked = SysPluginNet::CheckSuccess(result);
    ZOREvent::Raise(OnGetSelfRankData{type, isRanked ? static_cast<std::int32_t>(rank) : 0});
}

const RegProtocol handlers[] = {
    {ePacketId::A_QueryRankInfo, &Response_A_QueryRankInfo},
    {ePacketId::A_QuerySelfRank, &Response_A_QuerySelfRank},
};

}  // namespace
