/*
 * Shows how often the chosen partner can still be fed or stroked, and handles the clicks on both.
 * Changes of the selection, the care data or the caravan lead to `onChangeSelectPartnerDataEvent`,
 * which sets the counts, then whether the buttons can be used, then the alert that tells why a
 * ride is busy. A click on feed opens the feed page, while a click on touch sends a request whose
 * answer plays the animation.
 */
#include "partners/window/UIPartnerPanel_Interact.h"

#include <algorithm>

#include "data/GameDataManager.h"
#include "data/StringReader.h"
#include "engine/core/Log.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Text.h"
#include "events/BigMapEvents.h"
#include "events/PartnerEvents.h"
#include "events/ZOREvent.h"
#include "partners/UIPartnerNew.h"
#include "player/PlayerData.h"
#include "player/partners/PartnerRequests.h"
#include "player/partners/PlayerPartners.h"
#include "ui/dialog/UIPromptMessage.h"

COMPONENT(UIPartnerInteractBtnItem);
COMPONENT(UIPartnerPanel_Interact);

using Protocol::eRideState;

void UIPartnerInteractBtnItem::Bind(Binder& bind) {
    BIND_FIELDS(bind, _btn, _text);
}

void UIPartnerInteractBtnItem::setData(std::uint32_t left, std::int32_t maxCountPKey) {
    count = left;
    // `maxCountPKey` is the key of the variable that holds the maximum, not the maximum.
    _text->SetText(StringReader::GetSomeOfAll(count, GameDataManager::GetVariableInteger(maxCountPKey, 0)));
    SetUsable(count != 0);
}

void UIPartnerInteractBtnItem::SetUsable(bool isUsable) {
    _btn->SetUsable(isUsable);
}

void UIPartnerPanel_Interact::Bind(Binder& bind) {
    BIND_FIELDS(bind, _foodBtn, _touchBtn, _alertObj, _alertText);
    BIND_HANDLERS(bind, onClickBtn_feed, onClickBtn_touch);
}

void UIPartnerPanel_Interact::Shown() {
    UIPartnerData& data = partnerUI()->nowData;
    // Takes whatever arguments an event brings, so that one handler fits three different events.
    const auto showPartner = [this](const auto&...) { onChangeSelectPartnerDataEvent(); };
    ZOREvent::Register<OnResponse_A_Stroke>(WhileShown(), [this] { PlayStroke(); });
    ZOREvent::Register<OnCaravanUpdated>(WhileShown(), showPartner);
    PlayerData::Of<PlayerPartners>().OnUpdateParnerCareDataEvent.Add({WhileShown(), showPartner});
    data.onChangePartnerTypeEvent.Add({WhileShown(), [this] { onChangePartnerTypeEvent(); }});
    data.onChangeSelectPartnerDataEvent.Add({WhileShown(), showPartner});
    // Registering draws nothing by itself, so both handlers are run once for the partner that is
    // chosen already.
    onChangePartnerTypeEvent();
    onChangeSelectPartnerDataEvent();
}

void UIPartnerPanel_Interact::onChangePartnerTypeEvent() {
    const PartnerType type = partnerUI()->nowData.partnerType;
    // An empty list hides both buttons, whatever the type.
    setShowInteractBtns({});
    if (type == PartnerType::Ride)
        Log::Warning("目前版本都先不開啟互動");
    else
        Log::Error("例外的夥伴類型：{}", static_cast<std::int32_t>(type));
}

// Gives the text key for `setShowAlert`. The caller leaves out `Idle`, which would count as
// unexpected here; the 0 for such states hides the alert.
static std::int32_t WhyBusy(eRideState state) {
    switch (state) {
        case eRideState::Load:
            return 1800328;
        case eRideState::Stay:
            return 1800327;
        case eRideState::TradingTrip:
            return 1800326;
        default:
            Log::Error("例外的座騎狀態：{}", static_cast<std::uint32_t>(state));
            return 0;
    }
}

void UIPartnerPanel_Interact::onChangeSelectPartnerDataEvent() {
    const UIPartnerData& data = partnerUI()->nowData;
    const auto left = PlayerData::Of<PlayerPartners>()
                          .TryGetPartnerCareData(data.partnerType)
                          .value_or(Protocol::Data::PartnerCareData());
    // Hidden first, since the partner before may have been busy and this one may not be.
    setShowAlert(0);
    switch (data.partnerType) {
        case PartnerType::Npc:
            _foodBtn->setData(left.Gift, 106);
            break;
        case PartnerType::Ride:
            _foodBtn->setData(left.Gift, 105);
            _touchBtn->setData(left.Stroke, 104);
            break;
        case PartnerType::Pet:
            _foodBtn->setData(left.Gift, 103);
            _touchBtn->setData(left.Stroke, 102);
            break;
    }
    const auto* ride = data.partnerType == PartnerType::Ride ? data.selectPlayerPartnerData() : nullptr;
    // `Idle` merely fills in when there is no ride; the checks below test `ride` as well.
    const eRideState state = ride ? ride->FixRideState() : eRideState::Idle;
    // Comes after `setData` and overrides what that set from the count. An idle ride with 0 left
    // therefore has usable buttons, and the click handlers answer with a message. Without a ride
    // both are unusable and no alert is shown.
    setInteractBtnsInteractable(ride && state == eRideState::Idle);
    if (ride && state != eRideState::Idle) setShowAlert(WhyBusy(state));
}

void UIPartnerPanel_Interact::setShowInteractBtns(std::initializer_list<InteractBtnEnum> enums) {
    // The captured list refers to the caller's array, which lives until this call is over, so the
    // lambda must not be kept longer.
    const auto isShown = [enums](InteractBtnEnum one) {
        return std::ranges::find(enums, one) != enums.end();
    };
    _foodBtn->object->SetActive(isShown(InteractBtnEnum::Food));
    _touchBtn->object->SetActive(isShown(InteractBtnEnum::Touch));
}

void UIPartnerPanel_Interact::setShowAlert(std::int32_t text) {
    _alertObj->SetActive(text != 0);
    if (text != 0) _alertText->SetText(StringReader::GetString(text));
}

void UIPartnerPanel_Interact::setInteractBtnsInteractable(bool interactable) {
    _foodBtn->SetUsable(interactable);
    _touchBtn->SetUsable(interactable);
}

// Care

/// Whether or not its time is over.
bool UIPartnerPanel_Interact::WarnOfRent() const {
    constexpr std::int32_t isRented = 1811388;
    const UIPartnerData& data = partnerUI()->nowData;
    const auto end =
        data.partnerType == PartnerType::Ride
            ? PlayerData::Of<PlayerPartners>().HaveRentData(Protocol::eRentType::Ride, data.selectPartnerPKey)
            : 0;
    // Both click handlers stop when this returns true. A partner that is no ride has `end` 0 and
    // so passes 0, for no message.
    return UIPromptMessage::Refuse(end != 0 ? isRented : 0);
}

void UIPartnerPanel_Interact::onClickBtn_feed() {
    // Asked before the count, so a rented ride is refused for its rent even when no gifts are
    // left.
    if (WarnOfRent()) return;
    if (_foodBtn->count != 0) return partnerUI()->showFeedMode();
    UIPromptMessage::CenterMsg(UIPartnerNew::NoGiftsLeft(partnerUI()->nowData.partnerType));
}

void UIPartnerPanel_Interact::onClickBtn_touch() {
    constexpr std::int32_t noneLeft = 1900074;
    const UIPartnerData& data = partnerUI()->nowData;
    if (WarnOfRent()) return;
    // The count isn't lowered here; the button shows a new one when the care data is updated.
    if (_touchBtn->count != 0) return ZORProtocol::Request_Q_Stroke(data.selectPartnerId);
    // `onChangeSelectPartnerDataEvent` sets no touch count for an `Npc`, so a click on touch isn't
    // expected for one.
    if (data.partnerType == PartnerType::Npc)
        return Log::Error("例外的夥伴類型：{}", static_cast<std::int32_t>(data.partnerType));
    UIPromptMessage::CenterMsg(noneLeft);
}

void UIPartnerPanel_Interact::PlayStroke() {
    constexpr std::int32_t stroked = 113;
    partnerUI()->play3DModelAnim(stroked, "Effect/SystemFeatures/Closeness/FX_Closeness_Lv2");
}
