/*
 * Declares one ride of the list in the dispatch window, which keeps the row it shows so that the
 * window can tell from a clicked entry which ride is meant.
 */
#pragma once

#include <vector>

#include "data/rows/CreaturesRows.h"
#include "engine/core/Binder.h"
#include "protocol/records/PartnerRecords.h"

class AutoRawImage;
class Graphic;
class PartnerStateIcon;
class Text;
class UIDispatch_M6;

/// A ride in the dispatch window.
class UIDispatchRideItem : public Component {
public:
    // Set by Display. The rent checks and the window's click handling go by its key.
    RideList rideData{};
    Protocol::eRideState rideState{};

    void Display(UIDispatch_M6& dispatchUi, const RideList& ride);
    void SetState(std::int32_t partnerID, Protocol::eRideState state, bool canTrade);
    void SetSelect(bool isSelect);
    void OnClick();

    void Bind(Binder& bind) override;

private:
    void ShowRent();
    void SetColor(bool canTrade);

    Ref<AutoRawImage> _rideIcon;
    Ref<Object> _selectImage, _rentTimeObj;
    Ref<PartnerStateIcon> _stateIcon;
    Ref<Text> _levelText, _rentTimeText;
    std::vector<Ref<Graphic>> _setColorObjs;  // grey while the ride can't go

    // Receives the clicks; set by Display.
    Ref<UIDispatch_M6> _dispatchUi;
};
