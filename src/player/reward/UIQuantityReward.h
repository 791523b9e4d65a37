#pragma once

#include <vector>

#include "engine/core/time/Routine.h"
#include "ui/UIBase.h"
#include "ui/look/CloneList.h"

class AutoRawImage;
class GridLayout;
class Image;
class ResData;
class ScrollView;
class Text;
class TipOperate;
struct Reward;

/// One thing in the list of what the player got.
class UIQuantityReward_Item : public Component {
public:
    void setData(const ResData& reward);
    /// Also a tool, as it will be then. False for what has no look.
    bool setData(const Reward& reward);
    void Bind(Binder& bind) override;

private:
    Ref<AutoRawImage> _icon;
    Ref<Text> _num, _name;
    Ref<TipOperate> _tip;
};

/// Shows what the player got, one thing after the other; a tap shows the rest at once:
///
///     UIQuantityReward::ShowRewards(rewards, {this, &UIQuest::Continue});
class UIQuantityReward : public UIBase {
public:
    /// The same things are added up. While another list is on show, this one waits until that is closed.
    /// `actionFinish` is called once the player has closed the list, or at once when there is nothing to
    /// show.
    static void ShowRewards(std::vector<ResData> rewards, Callback<void()> actionFinish = {});
    static void ShowRewards(const std::vector<Reward>& rewards, Callback<void()> actionFinish = {});

    /// Shows the list that has waited longest. Without one the window stays closed.
    bool Show(bool show, const Opening& open = nullptr) override;

    void Bind(Binder& bind) override;

protected:
    void Update() override;

private:
    void ShowRows(const std::vector<ResData>& rewards);
    void ClearRows();
    Routine ShowRewardObjFx();
    void cancleShowItemFx();
    void BtnClick_Close() { Show(false); }

    Ref<ScrollView> _scrollRect;
    Ref<Image> _scrollRectImage;  // takes touches only while there is more than fits in
    Ref<GridLayout> _layoutGroup;
    CloneList<UIQuantityReward_Item> _rewardObjSample;
    std::vector<Ref<Object>> _showingRewardObjs;
    float _startShowRewardDelaySec = 1, _showRewardObjSpaceSec = 0.5f;
    float _tallest = 0;  // height of the panel in its file; few things make it lower
    RoutineHandle _showing;
    Callback<void()> actionFinish;
};
