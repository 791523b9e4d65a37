/*
 * Shows a race's ranking, the player's own place and the points missing to the next better range
 * of places. Open stores type, score and ranges and chooses a view; updateRankData then either
 * asks the server or draws what Rankings() holds. Answers come as events, which are dropped if
 * they are for another rank type. rankIndex counts places from 1, while the rows count from 0.
 */
#include "activities/races/UIEvent_Rank.h"

#include <algorithm>

#include "activities/races/UIEvent_RankMine.h"
#include "activities/races/UIEvent_RankRewardBox.h"
#include "data/GameDataManager.h"
#include "engine/ui/controls/Toggle.h"
#include "events/SessionEvents.h"
#include "events/SocialEvents.h"
#include "player/PlayerProfile.h"
#include "player/ranking/RankItem.h"
#include "social/ranking/RankManager.h"
#include "social/ranking/RankRequests.h"
#include "ui/lists/InfiniteScrollBase.h"

COMPONENT(UIEvent_Rank);

void UIEvent_Rank::Bind(Binder& bind) {
    UIBase::Bind(bind);
    BIND_FIELDS(bind, TabToggleList, RankScrollObjs, RankItemObjs, RankScrolls, RankMine, RankRewardBox);
    BIND_HANDLERS(bind, OnToggleRankAll, OnToggleRankGuild, OnToggleRankPlayer, BtnClick_Close,
                  BtnClick_OpenScoreInfo, BtnClick_CloseScoreInfo);
}

void UIEvent_Rank::Init() {
    // Each view has its own scroll and sample row, but they share one callback, since they all
    // draw the ranks of _rankType.
    for (std::size_t view = 0; view < RankScrolls.size(); ++view)
        RankScrolls[view]->Initial({this, &UIEvent_Rank::OnRankUpdated}, 0, RankItemObjs.at(view));
}

void UIEvent_Rank::RegisterEvent() {
    Listen(&UIEvent_Rank::HandleRankUpdate);
    Listen(&UIEvent_Rank::HandleRefreshRankUI);
    Listen(&UIEvent_Rank::HandleGetSelfRankData);
    Listen<OnNewDay>(&UIEvent_Rank::AskForRanks);  // the race may have ended
}

void UIEvent_Rank::Open(eRankType rankType, std::uint32_t rankScore, std::int32_t rankGroup) {
    _rankType = rankType;
    _rankScore = rankScore;
    rankList.clear();
    GameDataManager::LoopTable<ActivityRank>([&](const ActivityRank& range) {
        // Table order is kept, and _updateSelfRank relies on it: the range before the player's own
        // has to be the next better one.
        if (range.RankGroup == rankGroup) rankList.push_back(range);
    });
    BtnClick_CloseScoreInfo();
    // Set quietly because the view is chosen by hand on the next line.
    if (!TabToggleList.empty()) TabToggleList.front()->SetValueQuietly(true);
    ChooseView(RankScrollViewType::Player, true);
    updateRankData();  // the view has just asked, too
}

// The list

void UIEvent_Rank::ChooseView(RankScrollViewType view, bool isOn) {
    // The call for a toggle going off is ignored; the one going on does the switch.
    if (!isOn || static_cast<std::size_t>(view) >= RankScrollObjs.size()) return;
    // Stored before updateRankData, since settingRankData picks the scroll by it.
    rankPage = view;
    for (std::size_t i = 0; i < RankScrollObjs.size(); ++i)
        RankScrollObjs[i]->SetActive(i == static_cast<std::size_t>(view));
    updateRankData();
}

void UIEvent_Rank::AskForRanks() {
    constexpr std::uint32_t most = 100;
    ZORProtocol::Request_Q_QueryRank(_rankType, 1, most, true);
}

void UIEvent_Rank::updateRankData() {
    // When new data may be fetched, nothing is drawn here; that is left to the handlers of the
    // answers.
    if (Rankings().CheckCanGetNewData(_rankType)) return AskForRanks();
    // The own score is passed on before the list and the own place are read from Rankings() below.
    Rankings().CheckPlayerSelfInRank(_rankType, _rankScore);
    settingRankData();
    updateSelfRank();
}

void UIEvent_Rank::settingRankData() {
    InfiniteScrollVertical& list = *RankScrolls.at(static_cast<std::size_t>(rankPage));
    list.SetContentSize(static_cast<int>(Rankings().GetRankData(_rankType).size()));
    list.ResetToBegining();
}

void UIEvent_Rank::OnRankUpdated(int index, Object& row) {
    const auto& rows = Rankings().GetRankData(_rankType);
    const bool isThere = index >= 0 && index < std::ssize(rows);
    row.SetActive(isThere);
    if (isThere) row.Get<RankPlayerItem>()->UpdateRankData(index, rows[static_cast<std::size_t>(index)]);
}

// The player's own place

void UIEvent_Rank::updateSelfRank() {
    const std::int32_t place = Rankings().GetRankIndexByID(_rankType, OwnId());
    // A negative index means the player isn't among the loaded rows, so the server is asked for
    // the place and HandleGetSelfRankData goes on from there.
    if (place < 0) return ZORProtocol::Request_Q_QuerySelfRank(_rankType);
    rankIndex = place + 1;
    _updateSelfRank();
}

/// What is missing to the next better places: to their last one.
void UIEvent_Rank::_updateSelfRank() {
    const auto own = std::ranges::find_if(rankList, [this](const ActivityRank& range) {
        return range.RangeMin <= rankIndex && rankIndex <= range.RangeMax;
    });
    // Cleared first, so that no old number stays when there is no better range or its score has
    // yet to come.
    RankMine->UpdateRankNextScore(0);
    // With ranges 1-1, 2-10 and 11-50, place 23 lies in the third and the target is place 10. In
    // the first range, or with no ranges, it is 0. A place outside all ranges leaves own at the
    // end, so the target is the last range's final place.
    const std::int32_t target = own == rankList.begin() ? 0 : own[-1].RangeMax;
    const auto& rows = Rankings().GetRankData(_rankType);
    // A target beyond the loaded rows is asked for singly, and HandleRankUpdate takes the answer.
    // Otherwise place 10 is read from rows[9].
    if (target > std::ssize(rows))
        ZORProtocol::Request_Q_QueryRank(_rankType, static_cast<std::uint32_t>(target), 1, false);
    else if (target > 0)
        UpdateRankNextScore(rows[static_cast<std::size_t>(target - 1)].RankScore);
    RankMine->UpdateBaseData(rankIndex, _rankScore, own == rankList.end() ? 0 : own->RangeTitle);
}

void UIEvent_Rank::UpdateRankNextScore(std::uint32_t score) {
    // One point more than a tie: with 500 against 620 it is 620 - 500 + 1 = 121. The 64-bit
    // subtraction keeps a lower target score from wrapping round.
    RankMine->UpdateRankNextScore(std::int64_t{score} - _rankScore + 1);
}

// What comes

void UIEvent_Rank::HandleRankUpdate(const OnRankDataUpdate& info) {
    if (info.RankType != _rankType) return;
    // One event serves two answers: with the flag the list is redrawn, without it the first entry
    // of RankArea() gives the score to beat.
    if (info.RefreshListFlag) return settingRankData();
    const auto& part = Rankings().RankArea();
    if (part && part->GetRankDataCount() > 0) UpdateRankNextScore(part->GetRankDatas().front().RankScore);
}

void UIEvent_Rank::HandleRefreshRankUI(const OnRefreshRankUI& info) {
    if (info.RankType != _rankType) return;
    Rankings().CheckPlayerSelfInRank(_rankType, _rankScore);
    settingRankData();
    updateSelfRank();
}

void UIEvent_Rank::HandleGetSelfRankData(const OnGetSelfRankData& info) {
    if (info.rankType != _rankType) return;
    // The place is taken as it comes, without the + 1 that updateSelfRank adds to a row index.
    rankIndex = info.rank;
    _updateSelfRank();
}

// What the places bring

void UIEvent_Rank::BtnClick_OpenScoreInfo() {
    RankRewardBox->object->SetActive(true);
    RankRewardBox->SetInfo(rankList);
}

void UIEvent_Rank::BtnClick_CloseScoreInfo() {
    RankRewardBox->object->SetActive(false);
}
