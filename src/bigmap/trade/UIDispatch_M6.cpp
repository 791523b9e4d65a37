/*
 * Runs the window that sends a ride to a trade point, for an order or to stay at a station. Open
 * stores the target; Fill checks it, describes the place, lists the rides and chooses one, and the
 * window closes if that fails. Changes to caravans, partners, stay rights, weather or the day lead
 * back through HandleRidesChanged, which lists and judges the rides anew. A start passes
 * WhyNotTrade, then the cost check, then Send, which needs a caravan and a path before it makes a
 * request.
 */
#include "bigmap/trade/UIDispatch_M6.h"

#include <algorithm>

#include "bigmap/BigMapPathFindComponent.h"
#include "bigmap/places/BigMapRegion.h"
#include "bigmap/trade/TradeDeployTools.h"
#include "bigmap/trade/TradeWarService.h"
#include "bigmap/trade/UIMapTradeItems.h"
#include "bigmap/view/BigMapView.h"
#include "data/GameDataManager.h"
#include "data/StringReader.h"
#include "engine/core/Log.h"
#include "engine/ui/graphics/Picture.h"
#include "engine/ui/graphics/Text.h"
#include "events/BigMapEvents.h"
#include "events/PartnerEvents.h"
#include "events/RenderRequests.h"
#include "events/SessionEvents.h"
#include "player/PlayerData.h"
#include "player/caravans/CaravanRequests.h"
#include "player/caravans/PlayerCaravans.h"
#include "player/partners/PartnerService.h"
#include "player/partners/PlayerPartners.h"
#include "render/Render3DModel.h"
#include "session/TimeComponent.h"
#include "session/clock/Countdown.h"
#include "ui/confirm/CheckItemCostUtility.h"
#include "ui/confirm/UIConfirmBox.h"
#include "ui/dialog/UIPromptMessage.h"
#include "ui/look/AutoRawImage.h"
#include "ui/tips/TipOperate.h"

// The chosen ride is in DispatchRide.cpp.

COMPONENT(UIDispatch_M6);

using Protocol::eRentType;
using Protocol::eRideState;
using Protocol::Data::PartnerData;
using Protocol::Data::sSendCaravanData;

namespace {

const PlayerPartners& Partners() {
    return PlayerData::Of<PlayerPartners>();
}
const PlayerCaravans& Caravans() {
    return PlayerData::Of<PlayerCaravans>();
}

}  // namespace

void UIDispatch_M6::Bind(Binder& bind) {
    UIBase::Bind(bind);
    BIND_FIELDS(bind, _terrainIconRawImages, _terrainIconTips, _3dModelRawImage, _rideScroll, _rideItemSample,
                _rideNameText, _rideLevelText, _tradeSpeedText, _tradeSpeedTipOperate, _tradeLoadText,
                _tradeLoadTipOperate, _tradeDistanceText, _tradeDistanceTipOperate, _ridePosNameText,
                _rideEquipedTag, _startBtn, _baseDataDeployTool);
    BIND_FIELDS(bind, _orderDetailGroup, _orderDataDeployTool, _needTimeObj, _needTimeText,
                _stationDetailGroup, _canStayGroup, _canStayTimeText, _cantStayGroup,
                _stayStationRequestItems);
    BIND_HANDLERS(bind, OnStartTradeBtnClicked, OnCloseBtnClicked);
}

void UIDispatch_M6::Init() {
    constexpr std::int32_t speed = 1880038, load = 1880036, distance = 1880037;
    m_renderTexture = Render3DModel::MakeTexture(*_3dModelRawImage);
    _rideScroll.SetUp(this, _rideItemSample, &UIDispatch_M6::OnScrollRideItemChangeIndex);
    const auto explain = [](TipOperate& tip, std::int32_t text) {
        tip.UpdateTipData(TipType::Text_OnlyContent, "", StringReader::GetString(text));
    };
    explain(*_tradeSpeedTipOperate, speed);
    explain(*_tradeLoadTipOperate, load);
    explain(*_tradeDistanceTipOperate, distance);
}

void UIDispatch_M6::RegisterEvent() {
    // This is what closes the window after an order was sent, since Send passes no reply handler
    // for orders. A trip to a station closes it in its own reply.
    Listen<OnTradePointOrderStarted>(&UIDispatch_M6::OnCloseBtnClicked);
    Listen<OnCaravanUpdated, OnPlayerPartnerRefresh>(&UIDispatch_M6::HandleRidesChanged);
    Listen<OnNewDay>(&UIDispatch_M6::AskAgain);
    TimeComponent::weatherChange.Add({WhileShown(), [this] {
                                          DescribePlace();
                                          HandleRidesChanged();  // it takes them longer, or not
                                      }});
    PlayerData::Of<PlayerCaravans>().onStayDataUpdateEvent.Add({WhileShown(), [this] {
                                                                    // A changed right switches the station part between
                                                                    // the time left and the price. For an order there is
                                                                    // no such part, but the rides are still judged
                                                                    // again.
                                                                    if (IsStation()) deployStation();
                                                                    HandleRidesChanged();
                                                                }});
}

void UIDispatch_M6::UnregisterEvent() {
    ZOREvent::Raise(RequestCancelRender3DModel{});
    // The choice is cleared because a chosen ride that is still in the list would be kept at the
    // next opening instead of a fresh pick for the new target.
    _selectedPlayerRideData = {};
    m_nowSelectRideData.reset();
}

// Opening

void UIDispatch_M6::Open(MapTradeDataManager::Data target, Callback<void()> onOpened) {
    _paramData = std::move(target);
    // onOpened runs only if the window could be filled; otherwise it closes without that call.
    if (!Fill()) return Close();
    onOpened();
}

/// False when nobody can go there at all.
bool UIDispatch_M6::Fill() {
    constexpr std::int32_t tooMany = 1810338, giveUpAnother = 1810339;
    const auto fail = [](std::string_view why) {
        Log::Error("{}", why);
        return false;
    };
    // These checks must come before DescribePlace, which reads the base data without a check of
    // its own. At least one of order and station must be there; which one is settled by the type
    // below.
    if (!_paramData) return fail("Param is error : ");
    if (!_paramData->tradeBaseData || (!_paramData->orderData && !_paramData->stationData))
        return fail("必須具有 Server 傳來的貿易資料才可外派貿易！");
    DescribePlace();
    // Must run before updateRideDatas, which leaves out the rides found here. Later refreshes use
    // the same list, so a ride whose rent ends while the window is open stays visible and is
    // refused by WhyNotTrade.
    FindTimeOutRides();
    switch (_paramData->tradeType()) {
        case eTradeBaseType::DynamicStronghold:
        case eTradeBaseType::FixedStronghold:
            if (!_paramData->orderData) return fail("FixedStronghold 類型的據點，必須具有 orderData！");
            break;
        case eTradeBaseType::StrongholdCanStay:
            if (!_paramData->stationData) return fail("FixedStronghold 類型的據點，必須具有 stationData！");
            // A player who may already stay here gets through even with the greatest number of
            // stations. Only a further station is refused, with a box that asks to give up
            // another.
            if (Caravans().checkCanStay(TargetGrid()) || !Caravans().checkCanStayStationCountIsMax()) break;
            UIConfirmBox::Show_Text_Text_1Btn(tooMany, false, giveUpAnother,
                                              ConfirmBoxUI::BtnData_Text::OkBtnWithCloseFunc());
            return false;
        default:
            Log::Error("例外的據點類型：{}", static_cast<int>(_paramData->tradeType()));
            return false;
    }
    if (!updateRideDatas()) return false;
    _orderDetailGroup->SetActive(!IsStation());
    _stationDetailGroup->SetActive(IsStation());
    IsStation() ? deployStation() : ShowOrder();
    return true;
}

void UIDispatch_M6::DescribePlace() {
    // The tool reads the weather at the moment of the call, which is why a change of weather calls
    // this again.
    _baseDataDeployTool->deploy(_paramData->coordinateData.mapAreaLayout, *_paramData->tradeBaseData,
                                _paramData->coordinateData.tradePos);
}

void UIDispatch_M6::ShowOrder() {
    const auto& order = *_paramData->orderData;
    _orderDataDeployTool->deploy(*order.tradeMissionData, order.tradeMissionSourceDatas,
                                 *order.tradeMissionRewardDatas);
}

/// The market has other prices now, and the weather changes the way. One that travels may have left
/// overnight.
void UIDispatch_M6::AskAgain() {
    const auto show = [this](const MapTradeDataManager::Data& data) {
        if (!data) {
            UIPromptMessage::CenterMsg(MapTradeDataManager::cantBeReached);
            return Close();
        }
        // The new order is shown before the rides are judged again, as the cargo needed may differ
        // and a ride that could go before may now be too weak.
        DescribePlace();
        if (!IsStation()) ShowOrder();
        HandleRidesChanged();
    };
    PlayerData::Of<MapTradeDataManager>().renew(_paramData, {WhileShown(), show});
}

bool UIDispatch_M6::IsStation() const {
    return _paramData && _paramData->tradeType() == eTradeBaseType::StrongholdCanStay;
}

void UIDispatch_M6::deployStation() {
    const auto* right = Caravans().tryGetStayUnitData(TargetGrid());
    // Having a record isn't enough, it must also still hold. When the countdown ends this method
    // runs again, finds the right expired and switches to the price by itself.
    const bool mayStay = right && PlayerCaravans::checkCanStay(*right);
    _canStayGroup->SetActive(mayStay);
    _cantStayGroup->SetActive(!mayStay);
    if (mayStay)
        Countdown::Show(_canStayTimeText, right->CloseTime * 1000, {this, &UIDispatch_M6::deployStation});
    else
        OrderDataDeployTool::DeploySourceItems(_stayStationRequestItems,
                                               _paramData->stationData->tradeMissionSourceDatas);
}

// The rides

void UIDispatch_M6::FindTimeOutRides() {
    _timeOutRides.clear();
    // A ride whose rent is over is left out only if it is free. One that is still trading,
    // equipped or on show stays in the list.
    for (const PartnerData& ride : Partners().GetPartnerDatas(PartnerType::Ride)) {
        const auto use = PlayerPartners::CheckRideState(ride);
        if (Partners().IsRentOver(eRentType::Ride, ride.PKey) && !use.isTrading && !use.isEquiped &&
            !use.isShowing)
            _timeOutRides.push_back(ride.PartnerId);
    }
}

bool UIDispatch_M6::updateRideDatas() {
    auto rides = Partners().GetPartnerDatas(PartnerType::Ride);
    // A ride that already rests at this station can't be sent there. For orders the whole list
    // remains.
    if (IsStation())
        std::erase_if(rides, [this](const PartnerData& ride) {
            return TradeWarService::getRideGrid(ride.PartnerId) == TargetGrid();
        });
    return cloneAndSetRidesAndAutoSelectRide(std::move(rides));
}

/// The chosen one stays chosen, unless it has gone: it was borrowed, or rests here by now.
bool UIDispatch_M6::cloneAndSetRidesAndAutoSelectRide(std::vector<PartnerData> rides) {
    constexpr std::int32_t nobodyCanGo = 1810292;
    std::erase_if(rides, [this](const PartnerData& ride) {
        return std::ranges::find(_timeOutRides, ride.PartnerId) != _timeOutRides.end();
    });
    // False leads the callers to close the window, so the message is given here, and the list is
    // emptied first.
    if (rides.empty()) {
        _rideScroll.Show({});
        UIPromptMessage::CenterMsg(nobodyCanGo);
        return false;
    }
    const std::int32_t chosen = _selectedPlayerRideData.PartnerId;
    // A refresh shouldn't change the player's choice. The ride must still be listed before it is
    // selected again; a failed selection falls through to a new pick.
    if (std::ranges::count(rides, chosen, &PartnerData::PartnerId) > 0 && setSelectRide(chosen)) {
        _rideScroll.Change(std::move(rides));
        return true;
    }
    // This test also selects. The search stops at the first ride that can go and can be selected,
    // which is then the chosen one: if the first is too weak and the second fit, the second is
    // chosen and the third isn't tried.
    const auto canGo = [this](const PartnerData& ride) {
        return checkCanTrade(ride) && setSelectRide(ride.PartnerId);
    };
    // If no ride can go, the first is selected anyway, so that the window has one to show; the
    // start button will tell what is wrong with it.
    if (std::ranges::none_of(rides, canGo) && !setSelectRide(rides.front().PartnerId)) {
        Log::Error("沒有任何馬可以自動選擇！");
        return false;
    }
    // Comes after the selection, because entries are marked by comparing them with the chosen ride
    // as they are filled.
    _rideScroll.Show(std::move(rides));
    return true;
}

void UIDispatch_M6::OnScrollRideItemChangeIndex(UIDispatchRideItem& item, const PartnerData& ride) {
    const auto row = PlayerData::Of<PartnerService>().rideData.GetListData(ride);
    // An entry without a partner or without a row is hidden rather than left with the ride it
    // showed before.
    item.object->SetActive(ride.PartnerId != 0 && row);
    if (!row) return;
    // Display goes first, since SetState reads the row that it stores in the entry.
    item.Display(*this, *row);
    item.SetSelect(ride.PartnerId == _selectedPlayerRideData.PartnerId);
    item.SetState(ride.PartnerId, ride.FixRideState(), checkCanTrade(ride));
}

void UIDispatch_M6::OnRideIconClicked(const UIDispatchRideItem& item) {
    const std::int32_t id = PartnerData::GetPartnerId(item.rideData.Pkey);
    // Stands before the return below, so that a click on the ride already chosen does this too.
    Caravans().checkToGetTradeReward(id);
    if (id == _selectedPlayerRideData.PartnerId || !setSelectRide(id)) return;
    // Fills the visible entries again, which takes the mark from the old ride and gives it to the
    // new one.
    _rideScroll.Refresh();
}

void UIDispatch_M6::HandleRidesChanged() {
    if (!updateRideDatas()) Close();
}

// Gives the first reason found, as a text for the player; an empty one means that the ride may go.
// The row is checked first, since cargo and range are read from it further down.
std::string UIDispatch_M6::WhyNotTrade(const PartnerData& ride) const {
    const auto text = [](std::int32_t key) { return StringReader::GetString(key); };
    const auto row = PlayerData::Of<PartnerService>().rideData.GetListData(ride);
    if (!row || row->Pkey == 0) return "data error";

    constexpr std::int32_t allAreOut = 1810135, allAreOutYet = 1810356, most = 4;
    const std::int32_t allowed = PlayerCaravans::maxCaravanCount();
    // The limit holds only for rides without a caravan. With 4 allowed and 4 in use, a ride
    // resting at a station may still leave with its own, while one at home is refused. Below a
    // limit of 4 another text is used.
    if (Caravans().getCaravanCount() >= allowed &&
        !Caravans().TryGetPlayerCaravanDataByRideGroup(ride.PartnerId))
        return text(allowed >= most ? allAreOut : allAreOutYet);

    constexpr std::int32_t rentIsOver = 1811276, borrowed = 1811387;
    // A rented ride may serve orders until its rent ends, but it is refused for a station even
    // while the rent runs.
    if (Partners().TryGetRentData(eRentType::Ride, ride.PKey)) {
        if (Partners().IsRentOver(eRentType::Ride, ride.PKey)) return text(rentIsOver);
        if (IsStation()) return text(borrowed);
    }

    constexpr std::int32_t isLoading = 1800321, isTrading = 1800320;
    const eRideState state = ride.FixRideState();
    if (state == eRideState::Load) return text(isLoading);
    if (state == eRideState::TradingTrip) return text(isTrading);
    // States up to TradingTrip that weren't refused above may go on. Higher ones are unknown here,
    // so they are logged and refused instead of being let through.
    if (state > eRideState::TradingTrip) {
        Log::Error("例外的座騎狀態：{}", static_cast<std::uint32_t>(state));
        return "state error";
    }

    constexpr std::int32_t tooHeavy = 1900119, tooFar = 1811049, rightHasEnded = 1810345;
    // A load equal to what is needed is enough.
    if (row->Cargo < _paramData->cargoReqire()) return text(tooHeavy);
    const float distance =
        TradeWarService::MathDistance(TradeWarService::getRideGrid(ride.PartnerId), TargetGrid());
    // Both numbers are cut to whole cells: with a range of 12, a distance of 12.9 is within reach
    // and 13.0 is too far. The distance counts from the station where the ride rests, or else from
    // the village.
    if (static_cast<int>(RangeOf(*row)) < static_cast<int>(distance)) return text(tooFar);
    return Caravans().checkRideAtTimeoutTrade(ride.PartnerId) ? text(rightHasEnded) : "";
}

// Sending

/// None when the tables have none, which is told in the log.
std::optional<UIDispatch_M6::Cost> UIDispatch_M6::CostOfTrip() const {
    // An empty cost means that the trip is free, as the player has the right to stay. It differs
    // from no cost at all, which keeps the trip from starting.
    if (IsStation() && Caravans().checkCanStay(TargetGrid())) return Cost();
    if (IsStation() && _paramData->stationData) return _paramData->stationData->tradeMissionSourceDatas;
    if (!IsStation() && _paramData->orderData) return _paramData->orderData->tradeMissionSourceDatas;
    Log::Error("沒有需求物品資料設定！");
    return std::nullopt;
}

void UIDispatch_M6::OnStartTradeBtnClicked() {
    // Asked again at the click, as a rent may have ended or a caravan left since the list was
    // filled.
    if (const std::string why = WhyNotTrade(_selectedPlayerRideData); !why.empty())
        return UIPromptMessage::CenterMsg(why);
    // Send runs only as the callback of the cost check, so nothing is requested before that
    // agrees.
    if (const auto cost = CostOfTrip())
        CheckItemCostUtility::Check(*cost, true, true, {WhileShown(), [this] { Send(); }});
}

void UIDispatch_M6::Send() {
    constexpr std::int32_t allAreOut = 1810135;
    BigMapView* map = BigMapView::instance();
    if (!map) return;
    const PartnerData& ride = _selectedPlayerRideData;
    std::uint8_t caravan = TradeWarService::GetIdleCaravanInHomeIndex();
    std::uint32_t from = TradeWarService::VillageGrid();
    const auto* own = Caravans().TryGetPlayerCaravanDataByRideGroup(ride.PartnerId);
    // A resting ride leaves with the caravan it has, from the cell where it rests. This replaces
    // the idle caravan found above, so it can leave even if none is idle at home; the check for
    // noCaravan must therefore come after it.
    if (own && ride.FixRideState() == eRideState::Stay) {
        caravan = own->MoveData.Idx;
        from = own->StayGrid;
    }
    if (caravan == TradeWarService::noCaravan) {
        UIPromptMessage::CenterMsg(allAreOut);
        return Log::Error("No idle caravan");
    }
    // The old path is cleared before the new one is traced. If there is no way to the target, the
    // trip ends here and no request is made.
    map->ClearPathFindData();
    if (!map->PathFind()->Trace(BigMapRegion::UnitGridToPos(from, 0),
                                BigMapRegion::UnitGridToPos(TargetGrid(), 0)))
        return Log::Error("Find path null");

    const sSendCaravanData data{TargetGrid(), caravan, ride.PartnerId, ride.Level};
    if (!IsStation()) return ZORProtocol::Request_Q_SendCaravanTrade(data);
    ZORProtocol::Request_Q_SendCaravanStay(data, {WhileShown(), [this](bool isDone, const auto&) {
                                                      // After a refusal the window stays open and the
                                                      // player can try again. On success the stay records
                                                      // are requested anew, as the trip may have changed
                                                      // them, and the window closes.
                                                      if (!isDone) return;
                                                      ZORProtocol::Request_Q_QueryStayUnit({});
                                                      Close();
                                                  }});
}
