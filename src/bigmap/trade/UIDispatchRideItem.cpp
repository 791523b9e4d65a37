/*
 * Draws one ride in the list of the dispatch window and hands clicks back to that window. Display
 * has to come first, because it stores the window and the ride's row; SetState then reads that row
 * to check the rent. If a rent runs out while the entry is shown, its countdown turns it grey
 * without a call from the window.
 */
#include "bigmap/trade/UIDispatchRideItem.h"

#include "bigmap/trade/UIDispatch_M6.h"
#include "data/GameDataManager.h"
#include "engine/core/Log.h"
#include "engine/ui/graphics/Text.h"
#include "player/PlayerData.h"
#include "player/partners/PartnerStateIcon.h"
#include "player/partners/PlayerPartners.h"
#include "session/clock/Countdown.h"
#include "ui/look/AutoRawImage.h"
#include "ui/widgets/UIGray.h"

COMPONENT(UIDispatchRideItem);

using Protocol::eRentType;
using Protocol::Data::PartnerData;

void UIDispatchRideItem::Bind(Binder& bind) {
    BIND_FIELDS(bind, _rideIcon, _selectImage, _stateIcon, _levelText, _setColorObjs, _rentTimeObj,
                _rentTimeText);
    BIND_HANDLERS(bind, OnClick);
}

void UIDispatchRideItem::Display(UIDispatch_M6& dispatchUi, const RideList& ride) {
    _dispatchUi = &dispatchUi;
    // Stored before the check below, so a click or SetState refers to this ride even if its
    // creature is missing.
    rideData = ride;
    const auto creature = GameDataManager::GetData<BiologyList>(ride.BiologyId, Key::Full);
    if (!creature) return Log::Error("No BiologyList data");
    _levelText->SetText(std::to_string(PartnerData::GetPartnerLevel(ride.Pkey)));
    _rideIcon->Reload(creature->BiologyIcon._String());
    ShowRent();
}

/// Each counts to its own end.
void UIDispatchRideItem::ShowRent() {
    constexpr std::int32_t timeIsOver = 1811276;
    // 0 means that the ride isn't rented. The countdown is then stopped, as an entry given another
    // ride would otherwise count on for the old one and turn grey at its end.
    const std::uint64_t end = PlayerData::Of<PlayerPartners>().HaveRentData(eRentType::Ride, rideData.Pkey);
    _rentTimeObj->SetActive(end != 0);
    if (end != 0)
        Countdown::Show(_rentTimeText, end, {this, [this] { SetColor(false); }}, timeIsOver);
    else
        Countdown::Stop(_rentTimeText);
}

void UIDispatchRideItem::SetState(std::int32_t partnerID, Protocol::eRideState state, bool canTrade) {
    rideState = state;
    // The rent is checked here as well, so a later refresh can't give colour back to a ride whose
    // countdown has ended.
    SetColor(canTrade && !PlayerData::Of<PlayerPartners>().IsRentOver(eRentType::Ride, rideData.Pkey));
    _stateIcon->setPlayerPartnerData(PartnerType::Ride, partnerID);
}

void UIDispatchRideItem::SetColor(bool canTrade) {
    for (const auto& part : _setColorObjs)
        UIGray::SetUIGray(part, true, !canTrade);
}

void UIDispatchRideItem::SetSelect(bool isSelect) {
    _selectImage->SetActive(isSelect);
}

void UIDispatchRideItem::OnClick() {
    // There is no window until Display has run; a click before that does nothing.
    if (_dispatchUi) _dispatchUi->OnRideIconClicked(*this);
}
