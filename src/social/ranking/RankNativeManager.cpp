/*
 * Gathers the parts of a leaderboard and hands them to `RankManager` as one list, or as an empty
 * one marked as failed.
 */
#include "social/ranking/RankNativeManager.h"

#include "native/Read.h"
#include "session/SysPluginNet.h"
#include "social/ranking/RankManager.h"

COMPONENT(RankNativeManager);

using Protocol::Outer::Rank::sRankData;

REACHED_BY_LIBRARY(RankNativeManager) {
    table.Function("AddRankList", &RankNativeManager::AddRankList);
}

/// A list that failed isn't shown, nor what came of it before.
void RankNativeManager::AddRankList(const Protocol::Outer::Rank::A_QueryRank_Result& part) {
    const bool isSuccess = SysPluginNet::CheckSuccess(part.Res);
    _tempRankDatas.Add({}, ListOf<sRankData>(part.RankDatas));
    // Waits for more only while there are rows: an empty start ends the list even if `Finish`
    // isn't 1.
    if (isSuccess && !_tempRankDatas.SoFar().empty() && part.Finish != 1) return;
    auto rows = _tempRankDatas.Take();
    if (!isSuccess) rows.clear();
    Rankings().SetRankData(part.Type, part.Begin, rows, isSuccess);
}
