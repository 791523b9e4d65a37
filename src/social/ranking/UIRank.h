/*
 * Declares a window whose tabs all lead to `ChooseBoard`, and which keeps no rows of its own: it
 * reads them from `RankManager` by leaderboard. Two fields carry its state, the page that was
 * chosen and the board whose rows are on screen. Code that deals with single rows must go by
 * `_shown`, and what concerns titles, scores and questions by `_rankPage`.
 */
#pragma once

#include <vector>

#include "protocol/enums/SocialEnums.h"
#include "ui/UIBase.h"

class InfiniteScrollVertical;
class RankMine;
class Text;
class Toggle;
struct OnGetDecorativePoint;
struct OnRankDataUpdate;
struct OnRefreshRankUI;

/// The four leaderboards of players, and the player's own place.
class UIRank : public UIBase {
public:
    void Open(eRankType board = eRankType::PlayerLv);
    /// Without arguments it begins with the levels.
    bool Show(bool show, const Opening& open = nullptr) override;

    void Bind(Binder& bind) override;

protected:
    void Init() override;
    void RegisterEvent() override;

private:
    void OnToggleRankPlayerLv(bool isOn) { ChooseBoard(eRankType::PlayerLv, isOn); }
    void OnToggleRankDecorate(bool isOn) { ChooseBoard(eRankType::Decorate, isOn); }
    void OnToggleRankLikePush(bool isOn) { ChooseBoard(eRankType::LikePush, isOn); }
    void OnToggleRankPlayPoint(bool isOn) { ChooseBoard(eRankType::PlayPoint, isOn); }
    void ChooseBoard(eRankType board, bool isOn);
    void BtnClick_OpenScoreInfo();
    void BtnClick_CloseScoreInfo();
    void BtnClick_Close() { Close(); }

    void updateRankData();
    void settingRankData();
    void updateSelfRank();
    void OnRankUpdated(int index, Object& row);
    void clickMineChangeScrollIndex();

    void HandleRankUpdate(const OnRankDataUpdate& info);
    void HandleRefreshRankUI(const OnRefreshRankUI& info);
    void HandleGetDecorative(const OnGetDecorativePoint& info);

    Ref<Text> TitleName, ScoreName, ScoreDescription;
    // Toggle i belongs to the leaderboard with the number i; `Open` relies on it.
    std::vector<Ref<Toggle>> TabToggleList;  // by leaderboard
    Ref<InfiniteScrollVertical> RankScrolls;
    Ref<Object> RankItemObjs, RankScoreInfo;
    // `class` is needed because the field has the same name as its type.
    Ref<class RankMine> RankMine;
    // `Open` and `ChooseBoard` set it before they load anything.
    eRankType _rankPage = eRankType::Decorate;
    eRankType _shown = eRankType::Invalid;  // whose rows the list has, until those of the page have come
};
