#pragma once

#include "activities/checkin/UICheckInWindow.h"

/// The gifts of the player's first seven days. One that was missed can be had for watching an advert.
class UIPersonalCheckIn : public UICheckInWindow {
public:
    /// None while it isn't loaded.
    static UIPersonalCheckIn* Instance() { return instance; }
    /// The chosen day, if its gift was missed; else -1.
    std::int32_t ExpireDayPos() const { return expireDayPos; }

    void Bind(Binder& bind) override;

protected:
    void Init() override;
    void RegisterEvent() override;

    void SetReward(std::int32_t dayPos, std::int32_t rewardId, bool isExpire) override;
    void SetRewardBtn() override;
    void Claim() override;

private:
    void ShowToday();
    void SetItems();
    void Event_OnGetPersonalCheckIn();
    void BtnClick_WatchAd();

    static inline Ref<UIPersonalCheckIn> instance;

    Ref<Button> watchAdButton;
    Ref<Object> goAdButtonGray;
    Ref<Text> txtWatchAd;
    std::int32_t expireDayPos = -1;
    std::int32_t _taken = 0;  // as shown, a bit for each day
};
