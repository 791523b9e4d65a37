#pragma once

#include "activities/checkin/UICheckInWindow.h"

/// The gifts of the present cycle of days, of which today's can be taken.
class UIDailyLogin : public UICheckInWindow {
protected:
    void RegisterEvent() override;

    void SetRewardBtn() override;
    void Claim() override;

private:
    void SetItems();
    void Event_OnGetDailylCheckIn();

    bool isTodayChecked = false;
};
