#pragma once

#include <vector>

#include "activities/checkin/UICheckInItem.h"
#include "ui/UIBase.h"
#include "ui/look/CloneList.h"

class Button;
class UIMissionRewardIcon;

/// Gifts of several days, what is in one of them, and the button that takes today's. When it closes, the next
/// thing after the login has its turn.
class UICheckInWindow : public UIBase {
public:
    void Bind(Binder& bind) override;

protected:
    void Init() override;
    void UnregisterEvent() override;

    /// Shows what is in a day's gift, and whether it can be had.
    virtual void SetReward(std::int32_t dayPos, std::int32_t rewardId, bool isExpire);
    virtual void SetRewardBtn() = 0;
    virtual void Claim() = 0;

    /// Null for a day that isn't shown.
    UICheckInItem* ItemAt(std::int64_t day) const;
    void Delegate_OnSelectItem(std::int32_t dayPos, std::int32_t rewardId, bool isExpire);
    /// Else the player is told, and the window may give way to the question for more room.
    bool HasRoom();
    void BtnClick_GetReward();

    Ref<Button> rewardButton;
    std::vector<Ref<UICheckInItem>> checkInItems;
    std::int32_t rewardDayPos = 0, todayPos = 0, rewardId = 0;

private:
    static constexpr std::size_t MAX_REWARD_COUNT = 6;

    Ref<Text> textTodayReward;
    CloneList<UIMissionRewardIcon> rewardIcon;
};
