#pragma once

#include <vector>

#include "data/rows/QuestsRows.h"
#include "protocol/enums/SocialEnums.h"
#include "ui/UIBase.h"

class InfiniteScrollVertical;
class Toggle;
class UIEvent_RankMine;
class UIEvent_RankRewardBox;
struct OnGetSelfRankData;
struct OnRankDataUpdate;
struct OnRefreshRankUI;

/// The ranking of a race: who is ahead, where the player stands, and what the places bring.
class UIEvent_Rank : public UIBase {
public:
    /// `rankGroup` names the rows of `ActivityRank`, `rankScore` is the player's own.
    void Open(eRankType rankType = eRankType::Activity1, std::uint32_t rankScore = 0,
              std::int32_t rankGroup = 0);
    void Bind(Binder& bind) override;

protected:
    void Init() override;
    void RegisterEvent() override;

private:
    /// Lists of the file; it may have one alone.
    enum class RankScrollViewType { Player, Guild };

    void OnToggleRankAll(bool isOn) { ChooseView(RankScrollViewType::Player, isOn); }
    void OnToggleRankGuild(bool isOn) { ChooseView(RankScrollViewType::Guild, isOn); }
    void OnToggleRankPlayer(bool isOn) { ChooseView(RankScrollViewType::Player, isOn); }
    void ChooseView(RankScrollViewType view, bool isOn);
    void BtnClick_Close() { Close(); }
    void BtnClick_OpenScoreInfo();
    void BtnClick_CloseScoreInfo();

    void AskForRanks();
    void updateRankData();
    void settingRankData();
    void OnRankUpdated(int index, Object& row);
    void updateSelfRank();
    void _updateSelfRank();
    void UpdateRankNextScore(std::uint32_t score);

    void HandleRankUpdate(const OnRankDataUpdate& info);
    void HandleRefreshRankUI(const OnRefreshRankUI& info);
    void HandleGetSelfRankData(const OnGetSelfRankData& info);

    std::vector<Ref<Toggle>> TabToggleList;
    std::vector<Ref<Object>> RankScrollObjs, RankItemObjs;
    std::vector<Ref<InfiniteScrollVertical>> RankScrolls;
    Ref<UIEvent_RankMine> RankMine;
    Ref<UIEvent_RankRewardBox> RankRewardBox;

    eRankType _rankType = eRankType::Activity1;
    std::uint32_t _rankScore = 0;
    std::int32_t rankIndex = 0;  // the player's place, from 1 on
    RankScrollViewType rankPage = RankScrollViewType::Player;
    std::vector<ActivityRank> rankList;  // from the best places to the worst
};
