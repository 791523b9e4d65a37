/*
 * Shows one partner of the list: picture, level, state, red point and, for the rented ride, the
 * time left. The window hands over an id through setData, which looks up the rows again and resets
 * what an earlier partner left behind. A click goes back to the window's data as a new choice.
 */
#include "partners/window/UIPartnerItem.h"

#include "data/TableTool.h"
#include "engine/core/Log.h"
#include "engine/ui/graphics/Text.h"
#include "partners/UIPartnerNew.h"
#include "player/PlayerData.h"
#include "player/caravans/PlayerCaravans.h"
#include "player/partners/PartnerStateIcon.h"
#include "session/clock/TradeStationTimerCtrl.h"
#include "ui/badges/RedPointKinds.h"
#include "ui/dialog/UIPromptMessage.h"
#include "ui/look/AutoRawImage.h"

COMPONENT(UIPartnerItem);

void UIPartnerItem::Bind(Binder& bind) {
    BIND_FIELDS(bind, headIcon, lvObj, lvText, selectObj, _dontHaveObj, _redPoint, _stateIcon, _rentTimeObj,
                _rentTimeText);
    BIND_HANDLERS(bind, OnClick);
}

void UIPartnerItem::setData(UIPartnerNew& window, std::int32_t partner) {
    const UIPartnerData& data = window.nowData;
    _partnerUI = &window;
    // Items are used again for other partners, so the former countdown has to end before anything
    // else, even if the new id turns out to be unknown.
    _counting.reset();
    _rentTimeObj->SetActive(false);
    const auto rows = UIPartnerData::CheckContainToGetListData(data.partnerType, partner);
    partnerId = rows ? partner : -1;
    _playerContainPartner = rows && rows->playerPartnerData;
    object->SetActive(rows.has_value());
    if (!rows) return;
    headIcon->Reload(rows->biologyList ? rows->biologyList->BiologyIcon._String() : "");

    const bool isChosen = partnerId == data.selectPartnerId;
    selectObj->SetActive(isChosen);
    // The mark of the chosen partner is cleared before it is read for display, so looking at it
    // counts as having seen it.
    if (isChosen && RedPointPartner::GetStatusForCall(partnerId))
        RedPointPartner::SetStatusForCall(partnerId, false);
    _redPoint->SetActive(RedPointPartner::GetStatusForCall(partnerId));

    lvObj->SetActive(_playerContainPartner);
    _dontHaveObj->SetActive(!_playerContainPartner);
    if (_playerContainPartner) lvText->SetText(std::to_string(rows->playerPartnerData->Level));
    _stateIcon->setPlayerPartnerData(data.partnerType, partnerId);  // none for one that isn't the player's

    const auto& rent = window.rentRideData();
    // The key of the rent is made a full one first, as the row's key is full.
    if (rent && rows->rideListData && TableTool<RideList>::MakeFullID(rent->PKey) == rows->rideListData->Pkey)
        ShowRentTime(window.timerCtrl());
}

void UIPartnerItem::ShowRentTime(TradeStationTimerCtrl* timer) {
    if (!timer) return Log::Error("有試用座騎但沒有倒數物件！");
    _rentTimeObj->SetActive(true);
    _counting.emplace();
    const auto show = [this, timer] { timer->setText(_rentTimeText); };
    // Shown at once, or the label would keep its old text until the timer's next update.
    show();
    timer->onUpdateEvent.Add({&*_counting, show});
}

void UIPartnerItem::OnClick() {
    constexpr std::int32_t notYours = 1900066;
    // One that the player lacks can't be chosen; the click ends with a message.
    if (!_playerContainPartner) return UIPromptMessage::CenterMsg(notYours);
    PlayerData::Of<PlayerCaravans>().checkToGetTradeReward(partnerId);
    _partnerUI->nowData.setSelectPartner(partnerId, false);
}
