/*
 * Declares a list entry that remembers its partner and window between setData and a click, and
 * follows the rent timer meanwhile.
 */
#pragma once

#include "engine/core/Binder.h"

class AutoRawImage;
class PartnerStateIcon;
class Text;
class TradeStationTimerCtrl;
class UIPartnerNew;
class UIRedPointCount;

/// A partner in the window's list.
class UIPartnerItem : public Component {
public:
    void setData(UIPartnerNew& partnerUI, std::int32_t partnerId);
    void OnClick();

    void Bind(Binder& bind) override;

protected:
    // Once disabled, it needs another setData to count again.
    void Disabled() override { _counting.reset(); }

private:
    void ShowRentTime(TradeStationTimerCtrl* timer);

    Ref<AutoRawImage> headIcon;
    Ref<Object> lvObj, selectObj, _dontHaveObj, _redPoint, _rentTimeObj;
    Ref<Text> lvText, _rentTimeText;
    Ref<PartnerStateIcon> _stateIcon;

    Ref<UIPartnerNew> _partnerUI;
    std::int32_t partnerId = -1;
    // Set by setData, and decides whether a click may choose.
    bool _playerContainPartner = false;
    std::optional<Tracked> _counting;  // while it shows the window's countdown
};
