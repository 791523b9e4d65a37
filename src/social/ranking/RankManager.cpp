/*
 * Keeps the leaderboards: whole lists by type in _rankDict, and one stretch of ranks in _rankArea,
 * which the next stretch replaces. SetFlag must note before an answer arrives whether it will be a
 * whole list. A whole list replaces the old one, may gain the player's own row and then asks for
 * the cards of its players; SetRankDetailData fills them in and raises OnRefreshRankUI. With no
 * players to ask for, or after a failure, that event is raised at once, so that windows don't wait
 * in vain.
 */
#include "social/ranking/RankManager.h"

#include <algorithm>

#include "engine/core/Log.h"
#include "events/RegEvent.h"
#include "events/SessionEvents.h"
#include "events/SocialEvents.h"
#include "events/ZOREvent.h"
#include "player/PlayerPart.h"
#include "player/PlayerProfile.h"
#include "player/cards/MeishiRequests.h"
#include "player/cards/PlayerLikes.h"
#include "player/cards/ProfilePicture.h"
#include "player/guild/GuildData.h"
#include "session/TimeComponent.h"

PLAYER_PART(RankManager);

namespace {

/// What the cards of a leaderboard's players are asked for: the numbers stand in the same order.
constexpr auto firstPurpose = static_cast<std::int32_t>(eMeishiGenericType::Rank_PlayerLv);

bool IsKnown(eRankType type) {
    if (type < eRankType::Max) return true;
    Log::Error("例外的類型：{}", TextOf(type));
    return false;
}
// Relies on the order of the enumerators: a type placed before PlayPoint counts as a players'
// board and needs its case in OwnScore, or its score is 0.
bool IsOfPlayers(eRankType type) {
    return type <= eRankType::PlayPoint;
}

const MeishiReceiver receivers[] = {
    {eMeishiGenericType::Rank_PlayerLv, eMeishiGenericType::Rank_Activity5,
     +[](eMeishiGenericType type, const MeishiReceiver::Cards& cards) {
         Rankings().SetRankDetailData(type, cards);
     }},
};

const RegEvent listeners[] = {+[](const OnConnectionLost&) { Rankings().Clear(); }};

}  // namespace

// Rows

void RankInfo::ResetRankDatas(std::span<const Row> rows) {
    for (const Row& row : rows) {
        // An id that is listed already only gets its new score, so no player stands there twice.
        // New rows keep the order in which they came.
        if (RankData* known = GetRankData(row.PlayerId))
            known->UpdateScore(row.Score);
        else
            _rankDatas.emplace_back(row);
    }
    // CheckCanGetNewData says no until this time has passed.
    UpdateTime = TimeComponent::GetServerTime() + REFRESH_RANK_ADD_MILLISECONDS;
}

RankData* RankInfo::GetRankData(std::uint32_t id) {
    const std::int32_t place = GetRankIndex(id);
    return place < 0 ? nullptr : &_rankDatas[static_cast<std::size_t>(place)];
}

std::int32_t RankInfo::GetRankIndex(std::uint32_t id) const {
    const auto found = std::ranges::find(_rankDatas, id, &RankData::ID);
    return found == _rankDatas.end() ? -1 : static_cast<std::int32_t>(found - _rankDatas.begin());
}

void RankInfo::ReSort(bool highFirst) {
    // Stable, so equal scores keep their order: a row of 80 added to 90, 80, 80 comes last.
    std::ranges::stable_sort(_rankDatas, [highFirst](const RankData& one, const RankData& other) {
        return highFirst ? one.RankScore > other.RankScore : one.RankScore < other.RankScore;
    });
}

void RankInfo::AddNewRankData(RankData row) {
    // The vector may move its rows here, so pointers got from GetRankData before no longer hold.
    _rankDatas.push_back(std::move(row));
    ReSort(true);
}

// What the server says

void RankManager::SetFlag(eRankType type, std::uint32_t begin, bool flag) {
    RefreshListFlag[GetRankQuaryRequestID(type, begin)] = flag;
}

void RankManager::SetRankData(eRankType type, std::uint32_t begin, std::span<const RankInfo::Row> rows,
                              bool isSuccess) {
    // Looked up with find, since an answer with no flag noted counts as a stretch and shouldn't
    // add an entry.
    const auto asked = RefreshListFlag.find(GetRankQuaryRequestID(type, begin));
    const bool isWhole = asked != RefreshListFlag.end() && asked->second;
    if (!isWhole) {
        _rankArea.emplace();
        _rankArea->rankType = type;
        _rankArea->_beginRank = begin;
        _rankArea->ResetRankDatas(rows);
    } else if (isSuccess) {
        // ResetRankDatas only adds and updates; without a fresh RankInfo, players who have dropped
        // out would stay.
        _rankDict[type] = {};
        _rankDict[type].ResetRankDatas(rows);
        // Comes before the cards are asked for, so that a newly added own row is among them. The 0
        // is replaced by OwnScore.
        if (IsOfPlayers(type)) CheckPlayerSelfInRank(type, 0);
        SendUIDToGetDetailData(type);
    } else {
        ZOREvent::Raise(OnRefreshRankUI{type});  // windows wait for it
    }
    ZOREvent::Raise(OnRankDataUpdate{type, isWhole});
}

void RankManager::SendUIDToGetDetailData(eRankType type) {
    std::vector<std::uint32_t> players;
    if (IsKnown(type))
        for (const RankData& row : GetRankData(type))
            players.push_back(row.ID);
    if (players.empty()) return ZOREvent::Raise(OnRefreshRankUI{type});
    // The type's number is added to the first purpose and taken off again in SetRankDetailData:
    // type 2 goes out as firstPurpose + 2 and comes back as 2.
    SendServerToGetGeneric(eMeishiGenericType{static_cast<std::int32_t>(type) + firstPurpose}, players);
}

void RankManager::SetRankDetailData(eMeishiGenericType sendType,
                                    std::span<const Protocol::Outer::Meishi::MeishiGeneric> cards) {
    const std::int32_t number = static_cast<std::int32_t>(sendType) - firstPurpose;
    const auto type = number >= 0 ? eRankType{static_cast<std::uint8_t>(number)} : eRankType::Invalid;
    const auto list = IsKnown(type) ? _rankDict.find(type) : _rankDict.end();
    // Cards for a list that is no longer kept, as after Clear, are dropped without an event.
    if (list == _rankDict.end()) return;
    for (const auto& card : cards)
        if (RankData* row = list->second.GetRankData(card.PlayerId)) row->UpdateRankPlayerDetail(card);
    ZOREvent::Raise(OnRefreshRankUI{type});
}

// The player's own row

std::uint32_t RankManager::OwnScore(eRankType type) {
    const auto& data = PlayerData::Of<PlayerProfile>().data;
    switch (type) {
        case eRankType::PlayerLv:
            return data.Level;
        case eRankType::Decorate:
            return data.DecorativePoint;
        case eRankType::LikePush:
            return PlayerData::Of<PlayerLikes>().likePush.Total;
        case eRankType::PlayPoint:
            return data.PlayPoint;
        default:
            return 0;
    }
}

void RankManager::CheckPlayerSelfInRank(eRankType type, std::uint32_t score) {
    constexpr int most = 100;
    const auto found = _rankDict.find(type);
    if (found == _rankDict.end()) return;
    RankInfo& list = found->second;
    // The caller's score counts only for the other boards.
    if (IsOfPlayers(type)) score = OwnScore(type);
    // A list below 100 rows takes the player at any score, so GetLastRankData is asked only when
    // there is a last row. With 100 rows and 40 at the end, a score of 41 gets in and 40 doesn't.
    if (RankData* own = list.GetRankData(OwnId()))
        own->UpdateScore(score);
    else if (list.GetRankDataCount() < most || list.GetLastRankData()->RankScore < score)
        addSelfToRank(type, score);
}

void RankManager::addSelfToRank(eRankType type, std::uint32_t score) {
    if (!IsOfPlayers(type)) return Log::Error("例外的類型：{}", TextOf(type));
    const auto& player = PlayerData::Of<PlayerProfile>();
    _rankDict[type].AddNewRankData({player.PlayerId(), score, player.data.Level, player.looks.RoleName,
                                    PlayerData::Of<GuildData>().PlayerGuild.GuildName,
                                    AddressOfProfile(player.resume.PKeyProfile)});
}

// Questions

const RankInfo* RankManager::Find(eRankType type) const {
    const auto found = _rankDict.find(type);
    return found == _rankDict.end() ? nullptr : &found->second;
}

const std::vector<RankData>& RankManager::GetRankData(eRankType type) const {
    // Static, because a reference to it is returned.
    static const std::vector<RankData> none;
    const RankInfo* list = Find(type);
    return list ? list->GetRankDatas() : none;
}

const RankData* RankManager::GetRankDataByID(eRankType type, std::uint32_t id) const {
    const std::int32_t place = GetRankIndexByID(type, id);
    return place < 0 ? nullptr : &GetRankData(type)[static_cast<std::size_t>(place)];
}

std::int32_t RankManager::GetRankIndexByID(eRankType type, std::uint32_t id) const {
    const RankInfo* list = Find(type);
    return list ? list->GetRankIndex(id) : -1;
}

bool RankManager::CheckCanGetNewData(eRankType type) const {
    const RankInfo* list = Find(type);
    return !list || list->UpdateTime < TimeComponent::GetServerTime();
}

std::uint32_t RankManager::GetRankScoreByIndex(eRankType type, std::uint32_t index) const {
    const auto scoreAt = [](const std::vector<RankData>& rows, std::uint32_t place) {
        return place < rows.size() ? rows[place].RankScore : 0;
    };
    if (index < GetRankData(type).size()) return scoreAt(GetRankData(type), index);
    // The last test also keeps the unsigned subtraction below from wrapping round. With _beginRank
    // 200, index 205 reads row 5 of the stretch, and index 199 gives 0.
    if (!_rankArea || _rankArea->rankType != type || index < _rankArea->_beginRank) return 0;
    return scoreAt(_rankArea->GetRankDatas(), index - _rankArea->_beginRank);
}
