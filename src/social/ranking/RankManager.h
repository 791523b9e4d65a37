#pragma once

#include <cstdint>
#include <map>
#include <optional>
#include <span>
#include <string>
#include <utility>
#include <vector>

#include "player/PlayerData.h"
#include "player/ranking/RankData.h"
#include "protocol/enums/SocialEnums.h"

/// The rows of a leaderboard, in the server's order.
class RankInfo {
public:
    using Row = Protocol::Outer::Rank::sRankData;

    /// A player who is there already only gets the new score.
    void ResetRankDatas(std::span<const Row> rows);

    /// Null for a player who isn't there.
    RankData* GetRankData(std::uint32_t id);
    /// From 0 on; -1 for a player who isn't there.
    std::int32_t GetRankIndex(std::uint32_t id) const;
    const std::vector<RankData>& GetRankDatas() const { return _rankDatas; }
    int GetRankDataCount() const { return static_cast<int>(_rankDatas.size()); }
    /// Null for an empty list.
    const RankData* GetLastRankData() const { return _rankDatas.empty() ? nullptr : &_rankDatas.back(); }
    /// By score.
    void ReSort(bool highFirst);
    /// Behind all who have as much.
    void AddNewRankData(RankData row);

    /// Server time in milliseconds; later the list is old.
    std::uint64_t UpdateTime = 0;

private:
    static constexpr std::uint64_t REFRESH_RANK_ADD_MILLISECONDS = 30'000;

    std::vector<RankData> _rankDatas;
};

/// Part of a leaderboard, from some rank on.
struct RankAreaInfo : RankInfo {
    eRankType rankType = eRankType::Invalid;
    std::uint32_t _beginRank = 0;  // counts from 1
};

/// The leaderboards as they came last: `Rankings()`. They outlast a lost connection.
///
///     if (Rankings().CheckCanGetNewData(type)) ZORProtocol::Request_Q_QueryRank(type, 1, 100, true);
///
/// Then `OnRankDataUpdate` tells that the list is there, and `OnRefreshRankUI` each time that more of its
/// players' names are.
class RankManager {
public:
    /// By list and first rank
    using RequestID = std::pair<eRankType, std::uint32_t>;
    static RequestID GetRankQuaryRequestID(eRankType type, std::uint32_t begin) { return {type, begin}; }

    /// Whether what is asked for will be the whole list, or else the part that `RankArea` has.
    void SetFlag(eRankType type, std::uint32_t begin, bool flag);
    /// An answer that failed leaves the whole list as it is.
    void SetRankData(eRankType type, std::uint32_t begin, std::span<const RankInfo::Row> rows,
                     bool isSuccess = true);
    /// The player's own row gets its present score, or its place when there is one for it. `score` is that of
    /// an activity; the other scores are known.
    void CheckPlayerSelfInRank(eRankType type, std::uint32_t score);
    void SendUIDToGetDetailData(eRankType type);
    void SetRankDetailData(eMeishiGenericType sendType,
                           std::span<const Protocol::Outer::Meishi::MeishiGeneric> cards);

    /// The player's own score in one of the players' leaderboards; 0 in others.
    static std::uint32_t OwnScore(eRankType type);

    /// Empty for a leaderboard that hasn't come.
    const std::vector<RankData>& GetRankData(eRankType type) const;
    const RankData* GetRankDataByID(eRankType type, std::uint32_t id) const;
    std::int32_t GetRankIndexByID(eRankType type, std::uint32_t id) const;
    /// There is no list, or an old one.
    bool CheckCanGetNewData(eRankType type) const;
    /// Of a place from 0 on in the whole list, or else of a rank in the part; 0 when neither has it.
    std::uint32_t GetRankScoreByIndex(eRankType type, std::uint32_t index) const;
    const std::optional<RankAreaInfo>& RankArea() const { return _rankArea; }

    /// What was asked for won't come any more.
    void Clear() { RefreshListFlag.clear(); }

private:
    const RankInfo* Find(eRankType type) const;
    void addSelfToRank(eRankType type, std::uint32_t score);

    std::map<eRankType, RankInfo> _rankDict;
    std::map<RequestID, bool> RefreshListFlag;
    std::optional<RankAreaInfo> _rankArea;
};

inline RankManager& Rankings() {
    return PlayerData::Of<RankManager>();
}
