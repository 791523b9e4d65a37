/*
 * Shows lists of rewards one after another in a single window. ShowRewards puts a list with its
 * callback into a queue and opens the window; Show takes the oldest list out, lays out its rows
 * and starts the routine that reveals them. Closing clears the rows, calls the callback and opens
 * the window again if more lists wait. The queue lies with the player's data and not in the
 * window, so the static methods can fill it before the window is open.
 */
#include "player/reward/UIQuantityReward.h"

#include <algorithm>
#include <queue>
#include <utility>

#include "data/resources/ResData.h"
#include "engine/core/Log.h"
#include "engine/core/time/Timers.h"
#include "engine/input/Input.h"
#include "engine/ui/Interface.h"
#include "engine/ui/UIRect.h"
#include "engine/ui/controls/ScrollView.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Text.h"
#include "engine/ui/layout/GridLayout.h"
#include "player/PlayerPart.h"
#include "ui/UIManager.h"
#include "ui/look/AutoRawImage.h"
#include "ui/tips/TipOperate.h"

COMPONENT(UIQuantityReward);
COMPONENT(UIQuantityReward_Item);

namespace {

/// What this player got and hasn't been shown yet.
struct WaitingRewards {
    struct List {
        std::vector<ResData> rewards;
        Callback<void()> actionFinish;
    };
    std::queue<List> lists;
};

}  // namespace

// The window

void UIQuantityReward::Bind(Binder& bind) {
    UIBase::Bind(bind);
    BIND_FIELDS(bind, _scrollRect, _scrollRectImage, _layoutGroup, _rewardObjSample, _startShowRewardDelaySec,
                _showRewardObjSpaceSec);
    BIND_HANDLERS(bind, BtnClick_Close);
}

void UIQuantityReward::ShowRewards(const std::vector<Reward>& rewards, Callback<void()> actionFinish) {
    ShowRewards(ResData::NewRewards(rewards, true), std::move(actionFinish));
}

void UIQuantityReward::ShowRewards(std::vector<ResData> rewards, Callback<void()> actionFinish) {
    if (rewards.empty()) {
        Log::Error("沒有可顯示的獎勵物品");
        return actionFinish();
    }
    ResData::MargeSameData(rewards);
    PlayerData::Of<WaitingRewards>().lists.push({std::move(rewards), std::move(actionFinish)});
    UIManager::OpenUI<UIQuantityReward>();
}

bool UIQuantityReward::Show(bool show, const Opening&) {
    // Opening the window while it is on show changes nothing, so a list that has just been queued
    // stays there until this one is closed.
    if (show == isShow()) return show;
    UIBase::Show(show);
    auto& waiting = PlayerData::Of<WaitingRewards>().lists;
    if (show) {
        if (waiting.empty()) return UIBase::Show(false);
        // Moved out before pop destroys the entry.
        const auto next = std::move(waiting.front());
        waiting.pop();
        ShowRows(next.rewards);
        if (!next.rewards.empty()) _showing = StartRoutine(ShowRewardObjFx());
        actionFinish = next.actionFinish;
        return true;
    }
    ClearRows();
    // The member is emptied before the call. The callback may itself show new rewards, which sets
    // a new actionFinish that must not be wiped afterwards.
    std::exchange(actionFinish, {})();
    if (!waiting.empty())
        CallLater(
            +[] { UIManager::OpenUI<UIQuantityReward>(); }, 0);
    // Asked anew, because the callback may have opened the window again.
    return isShow();
}

// Rows

void UIQuantityReward::ClearRows() {
    // The routine walks through the rows, so it stops before they go.
    _showing.Stop();
    _showingRewardObjs.clear();
    _rewardObjSample.clear();
}

/// The rows get their places once, while all are shown, and keep them when they are hidden.
void UIQuantityReward::ShowRows(const std::vector<ResData>& rewards) {
    _rewardObjSample.fill(rewards, [this](UIQuantityReward_Item& row, const ResData& reward) {
        row.setData(reward);
        _showingRewardObjs.push_back(row.object);
    });
    UIRect& panel = *_scrollRectImage->object->Parent()->Rect();
    // Read only the first time, as later lists may find the panel already lowered.
    if (_tallest == 0) _tallest = panel.Size().y;
    // Back to full height before measuring, or a long list after a short one would get the small
    // view.
    panel.SetSize({panel.Size().x, _tallest});
    Interface::LayoutNow(*object);  // the view has its size from here on
    UIRect& content = *_layoutGroup->object->Rect();
    float viewHeight = _scrollRect->object->Rect()->Size().y;
    _layoutGroup->SetOn(true);
    const float height = _layoutGroup->SizeOfChildren()->y;
    if (height < viewHeight) {  // few things don't get lost in a large window
        // With a panel of 600, a view of 400 and rows of 150, the panel loses the 250 left over
        // and becomes 350 high.
        panel.SetSize({panel.Size().x, _tallest - (viewHeight - height)});
        viewHeight = height;
    }
    content.SetSize({content.Size().x, std::max(height, viewHeight)});
    Interface::LayoutNow(*content.object);
    _layoutGroup->SetOn(false);
    _scrollRect->SetPlace({0, 1});
    _scrollRectImage->touchable = height > viewHeight;
}

Routine UIQuantityReward::ShowRewardObjFx() {
    for (Object* row : _showingRewardObjs)
        row->SetActive(false);
    // With the defaults, three rows appear after 1, 1.5 and 2 seconds.
    co_await Seconds(_startShowRewardDelaySec);
    for (std::size_t i = 0; i < _showingRewardObjs.size(); ++i) {
        _showingRewardObjs[i]->SetActive(true);
        co_await Seconds(_showRewardObjSpaceSec);
    }
}

void UIQuantityReward::Update() {
    // Only while the routine runs; later touches are left to the list and its buttons.
    if (_showing.IsRunning() && Input::WentDown()) cancleShowItemFx();
}

void UIQuantityReward::cancleShowItemFx() {
    _showing.Stop();
    for (Object* row : _showingRewardObjs)
        row->SetActive(true);
}

// One row

void UIQuantityReward_Item::Bind(Binder& bind) {
    BIND_FIELDS(bind, _icon, _num, _name, _tip);
}

void UIQuantityReward_Item::setData(const ResData& reward) {
    _icon->Reload(reward.iconPath());
    _num->SetText(std::to_string(reward.count));
    _name->SetText(reward.displayName());
    _tip->UpdateTipItemData(TipType::Text_ItemPKey, reward.itemListPKey());
}

bool UIQuantityReward_Item::setData(const Reward& reward) {
    // A tool is shown straight from the reward, with no number and a tip that has only a title.
    if (reward.RewardType == eRewardType::PlayerTool) {
        _icon->Reload(reward.GetRewardIconPath());
        _num->SetText("");
        _name->SetText(reward.GetRewardName());
        _tip->UpdateTipData(TipType::Text_OnlyTitle, reward.GetRewardName(), "");
        return true;
    }
    const ResData shown = ResData::NewReward(reward, true);
    // A reward that gives no valid ResData leaves the row as it was, and the caller learns it from
    // the result.
    if (shown) setData(shown);
    return static_cast<bool>(shown);
}
