/*
 * Shows one leaderboard at a time with the player's own row below it. Choosing a tab sets
 * `_rankPage`; `updateRankData` then either asks the server for the list or shows the one that
 * `RankManager` still has. `_shown` follows in `settingRankData`, so until an answer comes the
 * rows on screen may belong to another board than the page. Answers arrive as events, and their
 * handlers pass over those that don't concern the page.
 */
#include "social/ranking/UIRank.h"

#include "data/StringReader.h"
#include "engine/core/Log.h"
#include "engine/ui/controls/Toggle.h"
#include "engine/ui/graphics/Text.h"
#include "events/PlayerEvents.h"
#include "events/SessionEvents.h"
#include "events/SocialEvents.h"
#include "events/WorldEvents.h"
#include "player/PlayerProfile.h"
#include "player/PlayerRequests.h"
#include "player/ranking/RankItem.h"
#include "social/ranking/RankManager.h"
#include "social/ranking/RankMine.h"
#include "social/ranking/RankRequests.h"
#include "ui/lists/InfiniteScrollBase.h"

COMPONENT(UIRank);

namespace {

/// What a leaderboard says of itself.
struct Words {
    std::int32_t title, score, description;
};
// The place in the table is the number of the `eRankType`, so its rows must keep the order of the
// enum.
constexpr Words words[] = {
    {1811001, 1811011, 1811021},
    {1811002, 1811012, 1811022},
    {1811003, 1811013, 1811023},
    {1811005, 1811015, 1811025},
};
Words WordsOf(eRankType board) {
    if (board <= eRankType::PlayPoint) return words[static_cast<std::size_t>(board)];
    Log::Error("例外的類型：{}", TextOf(board));
    return {};
}

std::int32_t OwnPlace(eRankType board) {
    return Rankings().GetRankIndexByID(board, OwnId());
}

}  // namespace

void UIRank::Bind(Binder& bind) {
    UIBase::Bind(bind);
    BIND_FIELDS(bind, TitleName, ScoreName, ScoreDescription, TabToggleList, RankScrolls, RankItemObjs,
                RankScoreInfo, RankMine);
    BIND_HANDLERS(bind, OnToggleRankPlayerLv, OnToggleRankDecorate, OnToggleRankLikePush,
                  OnToggleRankPlayPoint, BtnClick_OpenScoreInfo, BtnClick_CloseScoreInfo, BtnClick_Close);
}

// Its life

void UIRank::Init() {
    RankScrolls->Initial({this, &UIRank::OnRankUpdated}, 0, RankItemObjs);
}

void UIRank::RegisterEvent() {
    Listen(&UIRank::HandleRankUpdate);
    Listen(&UIRank::HandleRefreshRankUI);
    Listen(&UIRank::HandleGetDecorative);
    Listen<OnReadyGame>(&UIRank::updateRankData);  // the old connection took the lists along
    // The page's own type is passed on so that the handler's check lets it through; a new level
    // then reaches the list as fresh names do.
    ZOREvent::Register<OnLevelChanged>(WhileShown(), [this] {
        RankMine->UpdatePlayer();
        HandleRefreshRankUI({_rankPage});
    });
}

bool UIRank::Show(bool show, const Opening& open) {
    return UIBase::Show(
        show, open ? open : [](UIBase& window) { static_cast<UIRank&>(window).Open(); });
}

void UIRank::Open(eRankType board) {
    _rankPage = board;
    // Set quietly, since `updateRankData` below loads the board anyway.
    for (std::size_t i = 0; i < TabToggleList.size(); ++i)
        TabToggleList[i]->SetValueQuietly(i == static_cast<std::size_t>(board));
    RankMine->UpdatePlayer();  // the last board leaves it as it is
    updateRankData();
    ZORProtocol::Request_Q_GetDecorativePoint();
}

// The leaderboard

void UIRank::ChooseBoard(eRankType board, bool isOn) {
    // The tab that goes off reports as well; the one that goes on decides.
    if (!isOn) return;
    _rankPage = board;
    updateRankData();
}

/// Until a new list has come, the rows of the one before stay.
void UIRank::updateRankData() {
    constexpr std::uint32_t most = 100;
    TitleName->SetText(StringReader::GetString(WordsOf(_rankPage).title));
    ScoreName->SetText(StringReader::GetString(WordsOf(_rankPage).score));
    // Nothing but the titles changes yet: the rows follow in `HandleRankUpdate`, the player's own
    // row in `HandleRefreshRankUI`.
    if (Rankings().CheckCanGetNewData(_rankPage))
        return ZORProtocol::Request_Q_QueryRank(_rankPage, 1, most, true);
    // Comes before the two calls below, because it can add or move the player's row and they read
    // the size and the place. The 0 is no score: those of these boards are known.
    Rankings().CheckPlayerSelfInRank(_rankPage, 0);
    settingRankData();
    updateSelfRank();
}

void UIRank::settingRankData() {
    // Set before the list is touched, since `OnRankUpdated` takes its rows from `_shown`.
    _shown = _rankPage;
    RankScrolls->SetContentSize(static_cast<int>(Rankings().GetRankData(_shown).size()));
    RankScrolls->ResetToBegining();
}

void UIRank::OnRankUpdated(int index, Object& row) {
    const auto& rows = Rankings().GetRankData(_shown);
    // The list may ask for a row past the end: with 5 rows, index 4 is filled and index 5 is
    // hidden.
    const bool isThere = index >= 0 && index < std::ssize(rows);
    row.SetActive(isThere);
    if (isThere) row.Get<RankPlayerItem>()->UpdateRankData(index, rows[static_cast<std::size_t>(index)]);
}

void UIRank::updateSelfRank() {
    // Places count from 0 and ranks from 1: place 0 gives rank 1, and -1, for a player who isn't
    // there, gives 0, which the row shows as no rank.
    RankMine->UpdateData(_rankPage, OwnPlace(_rankPage) + 1, RankManager::OwnScore(_rankPage),
                         {this, &UIRank::clickMineChangeScrollIndex});
}

void UIRank::clickMineChangeScrollIndex() {
    const std::int32_t place = OwnPlace(_rankPage);
    // While the rows are still those of another board, the place would point at the wrong one.
    if (place >= 0 && _shown == _rankPage) RankScrolls->JumpToData(place);
}

void UIRank::BtnClick_OpenScoreInfo() {
    RankScoreInfo->SetActive(true);
    ScoreDescription->SetText(StringReader::GetString(WordsOf(_rankPage).description));
}

void UIRank::BtnClick_CloseScoreInfo() {
    RankScoreInfo->SetActive(false);
}

// What comes

void UIRank::HandleRankUpdate(const OnRankDataUpdate& info) {
    // A list for a board that the player has left meanwhile stays in `RankManager` until that tab
    // is chosen.
    if (info.RankType == _rankPage) settingRankData();
}

/// More names are there, and maybe the player's own row.
void UIRank::HandleRefreshRankUI(const OnRefreshRankUI& info) {
    if (info.RankType != _rankPage) return;
    Rankings().CheckPlayerSelfInRank(_rankPage, 0);
    updateSelfRank();
    if (_shown != _rankPage) return;  // the list itself is about to come
    // The size is set again because the player's row may just have been added; the list isn't sent
    // back to its beginning as it is for a new one.
    RankScrolls->SetContentSize(static_cast<int>(Rankings().GetRankData(_shown).size()));
    RankScrolls->Refresh();
}

void UIRank::HandleGetDecorative(const OnGetDecorativePoint& info) {
    if (_rankPage == eRankType::Decorate) RankMine->UpdateScore(info.DecorativePoint);
}
