#pragma once

#include "native/NativeSingleton.h"
#include "protocol/records/social/RankRecords.h"
#include "session/MessageTable.h"

/// Takes leaderboards from the game library, which hands them over in parts.
class RankNativeManager : public NativeSingleton<RankNativeManager> {
public:
    /// Called by the library
    void AddRankList(const Protocol::Outer::Rank::A_QueryRank_Result& part);

private:
    MessageList<Protocol::Outer::Rank::sRankData> _tempRankDatas;
};
