#pragma once

#include "engine/core/Binder.h"

class Animator;
class AutoRawImage;
class Text;

/// A day in a window of gifts.
class UICheckInItem : public Component {
public:
    enum class CheckItemState { Normal, Checked, Highlight, Expire };

    void SetInfo(std::int32_t rewardId, const std::string& rewardCover, std::int32_t index, bool today,
                 bool tomorrow);
    void ChangeState(CheckItemState state);
    void SetSelect(bool select);
    CheckItemState CurState() const { return curState; }
    std::int32_t RewardId() const { return rewardId; }

    /// The player chooses it.
    void BtnClick_OnSelect() { SelectItemCallback(dayPos, rewardId, curState == CheckItemState::Expire); }
    Callback<void(std::int32_t dayPos, std::int32_t rewardId, bool isExpire)> SelectItemCallback;

    void Bind(Binder& bind) override;

private:
    Ref<Text> textTitile;
    Ref<AutoRawImage> rawImageItem;
    Ref<Animator> rewardIconAni;  // a file may leave it out, and the next two
    Ref<Object> lightAniObj, expiredObj, finishObj, selectObj;
    std::int32_t dayPos = 0, rewardId = 0;
    CheckItemState curState = CheckItemState::Normal;
};
