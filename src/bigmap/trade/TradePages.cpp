// The three pages of a trade point.

#include <optional>
#include <string>

#include <fmt/format.h>

#include "bigmap/places/BigMapRegion.h"
#include "bigmap/trade/TradeDeployTools.h"
#include "bigmap/trade/UIMapTradeItems.h"
#include "bigmap/trade/UIMapTrade_M6.h"
#include "bigmap/view/BigMapView.h"
#include "data/GameDataManager.h"
#include "data/StringReader.h"
#include "data/resources/Reward.h"
#include "data/rows/CreaturesRows.h"
#include "engine/core/Log.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Text.h"
#include "native/Read.h"
#include "player/PlayerData.h"
#include "player/PlayerProfile.h"
#include "player/caravans/PlayerCaravans.h"
#include "player/caravans/PlayerTrade.h"
#include "player/partners/PartnerService.h"
#include "player/partners/PlayerPartners.h"
#include "player/progress/ProfessionManager.h"
#include "session/clock/Countdown.h"
#include "session/clock/TradeStationTimerCtrl.h"
#include "ui/dialog/UIPromptMessage.h"
#include "ui/look/AutoRawImage.h"

using Protocol::Data::sCaravanFullData;

// The order

void UIMapTrade_M6::ShowOrder() {
    // An order that is cooling down still exists here, yet it counts as not there: the empty part
    // is shown and ShowRest adds the time left.
    const auto& order = paramData->orderData;
    const bool isThere = order && order->tradeMissionData && !order->cding();
    m_orderDetailObj->SetActive(isThere);
    m_orderEmptyObj->SetActive(!isThere);
    m_orderBtn->SetActive(isThere);
    // Has to come before the early return, because a resting order is one of the cases that return
    // there.
    ShowRest();
    if (!isThere) return;
    m_orderHeadIcon->Reload(paramData->tradeBaseData->StrongholdIcon._String());
    m_orderDataDeployTool->deploy(*order->tradeMissionData, order->tradeMissionSourceDatas,
                                  *order->tradeMissionRewardDatas);
    m_orderBtnText->SetText(
        StringReader::GetSomeOfAll(order->tradeMissionData->Count, paramData->tradeBaseData->Ordercount));
}

/// How long the market rests. Then the window asks what it wants next.
void UIMapTrade_M6::ShowRest() {
    const auto& order = paramData->orderData;
    const bool rests = order && order->cding();
    m_orderRestTime->object->SetActive(rests);
    // The page can be filled again after a rest. Stopping here keeps a countdown begun by an
    // earlier call from running on and asking again.
    if (!rests) return Countdown::Stop(m_orderRestTime);
    // OpenTime is multiplied by 1000 to match the finer unit in which the countdown takes its end.
    // When it runs out, AskAgain fetches the next order.
    Countdown::Show(m_orderRestTime, order->tradeMissionData->OpenTime * 1000,
                    {WhileShown(), [this] { AskAgain(); }});
}

/// What the market wants, and what it pays, is another now. One that travels may have left overnight.
void UIMapTrade_M6::AskAgain() {
    // With data the whole window is filled anew, not just this page. Without data the player is
    // told why and the window closes, so that no outdated order stays on screen.
    const auto show = [this](const MapTradeDataManager::Data& data) {
        if (data) return Fill();
        UIPromptMessage::CenterMsg(MapTradeDataManager::cantBeReached);
        Close();
    };
    PlayerData::Of<MapTradeDataManager>().renew(paramData, {WhileShown(), show});
}

// The station

void UIMapTrade_M6::ShowStation() {
    // The cell of the trade point ties everything together here: caravans belong to this page if
    // their StayGrid equals it, and the player's right to stay is looked up by it.
    const std::uint32_t grid = paramData->coordinateData.tradeGrid;
    const auto& player = PlayerData::Of<PlayerCaravans>();
    std::vector<sCaravanFullData> caravans;
    for (const sCaravanFullData& caravan : player.GetPlayerCaravanFullDatas())
        if (caravan.StayGrid == grid) caravans.push_back(caravan);
    const auto* stay = player.tryGetStayUnitData(grid);
    // Each part is paired with the case in which it shows. With a stay record the cancel button,
    // the stay button and the title appear and the cost button goes; without one it is the other
    // way round.
    for (const auto& [part, isForOwn] : {std::pair(m_stationBtn_cancelAuthorize, true),
                                         {m_stationBtn_canStay, true},
                                         {m_stationBtn_needCost, false},
                                         {m_stationTitleTextObj, true}})
        part->SetActive(isForOwn == (stay != nullptr));
    m_stationTitleText_cantStay->object->SetActive(!stay);
    // All four groups go off first, since the branch below switches on just one of them. Otherwise
    // the group from an earlier fill would remain visible beside the new one.
    for (const auto& part : {m_stationEmptyObj, _stationDetailGroup_singleItem,
                             _stationDetailGroup_singleRide, _stationDetailGroup_both})
        part->SetActive(false);
    stay ? ShowOwnStation(stay->CloseTime, caravans) : ShowForeignStation(caravans);
}

void UIMapTrade_M6::ShowOwnStation(std::uint64_t closeTime, const std::vector<sCaravanFullData>& caravans) {
    // The timer is added on first use and kept, so filling the page again gives the same timer a
    // new end instead of adding a second one.
    if (!m_stationTimerCtrl) m_stationTimerCtrl = object->Add<TradeStationTimerCtrl>();
    m_stationTimerCtrl->setData(closeTime * 1000, m_stationTitleText);
    (caravans.empty() ? m_stationEmptyObj : _stationDetailGroup_singleRide)->SetActive(true);
    // Runs for an empty list as well: it then only hides the views that an earlier fill may have
    // left visible.
    ShowRides(m_stayStationRideViews_single, caravans);
}

/// The player would have to pay for a place. Those who still rest there have to leave.
void UIMapTrade_M6::ShowForeignStation(const std::vector<sCaravanFullData>& caravans) {
    constexpr std::int32_t holdsFor = 1811213;
    const auto& cost = paramData->stationData->tradeMissionSourceDatas;
    const auto length = static_cast<std::uint64_t>(paramData->tradeBaseData->TransportCd);
    m_stationTitleText_cantStay->SetText(StringReader::GetString(holdsFor) +
                                         StringReader::GetCountDownTime(length));
    constexpr std::size_t most = PlayerCaravans::CAN_STAY_STATION_COUNT;
    // The number taken is capped before the subtraction because both are unsigned. With 3 places
    // and 4 taken, the plain difference would wrap round to a huge number; with the cap it shows 0
    // of 3.
    const std::size_t taken = PlayerData::Of<PlayerCaravans>().stayUnitDataCount();
    m_stationBtnText_needCost->SetText(StringReader::GetSomeOfAll(most - std::min(taken, most), most));
    (caravans.empty() ? _stationDetailGroup_singleItem : _stationDetailGroup_both)->SetActive(true);
    // The price has its own set of cells in either group, so the cells must be chosen by the same
    // test as the group above.
    OrderDataDeployTool::DeploySourceItems(
        caravans.empty() ? _stayStationRequestItems_single : _stayStationRequestItems_both, cost);
    ShowRides(m_stayStationRideViews_both, caravans);
}

/// Says why one can't be shown.
static std::string ShowRide(const std::vector<Ref<UIMapTradeRideItem>>& views, std::size_t place,
                            const sCaravanFullData& caravan) {
    // Every check comes before the first change to the view. A caravan that fails one leaves its
    // view hidden and free for the next caravan; an empty result means that it is shown.
    const std::int32_t partner = caravan.MoveData.PartnerId;
    const auto* ride = PlayerData::Of<PlayerPartners>().TryGetPartnerData(partner);
    const auto row = ride ? PlayerData::Of<PartnerService>().rideData.GetListData(*ride) : std::nullopt;
    if (!row) return fmt::format("玩家車隊資料錯誤！Group: {}, Level: {}", partner, ride ? ride->Level : 0);
    // Places count from 0, so with 3 views place 3 is already too many. This must stay ahead of
    // the access to views below.
    if (place >= views.size()) return fmt::format("駐點車隊資料超出界面顯示數量！{}", place);
    const auto creature = GameDataManager::GetData<BiologyList>(row->BiologyId, Key::Full);
    if (!creature) return fmt::format("車隊沒有生物資料：{}", row->BiologyId);
    UIMapTradeRideItem& view = *views[place];
    view.Level->SetText(std::to_string(ride->Level));
    view.GotGoodsTagIcon->SetActive(caravan.Reward != 0);
    view.RideIcon->Reload(creature->BiologyIcon._String());
    view.MainObj->SetActive(true);
    return "";
}

void UIMapTrade_M6::ShowRides(const RideViews& views, const std::vector<sCaravanFullData>& caravans) {
    // Views beyond the number of caravans must not keep a ride from an earlier fill, so all are
    // hidden and ShowRide brings back those it needs.
    for (const auto& view : views)
        view->MainObj->SetActive(false);
    std::size_t place = 0;
    for (const sCaravanFullData& caravan : caravans) {
        // The place moves on only after a success, which leaves no gaps: if the second of three
        // caravans fails, the third takes the second view. A failure is logged and doesn't stop
        // the rest.
        const std::string failure = ShowRide(views, place, caravan);
        if (failure.empty())
            ++place;
        else
            Log::Error("顯示駐點車隊失敗！Mes: {}", failure);
    }
}

// News

/// What the player must be able to do to understand them.
bool UIMapTrade_M6::CanAskForNews() const {
    constexpr std::int32_t playerLevel = 1, skill = 2;
    const TradeBaseList& row = *paramData->tradeBaseData;
    // The list holds two numbers: the key of a profession and the level needed. For the player's
    // own level the first is ignored, so 0 and 20 with InfoType 1 ask for player level 20. A
    // shorter list means that nobody can ask.
    const auto needed = ListOf<std::int32_t>(row.InfoValue);
    if (needed.size() < 2) return false;
    if (row.InfoType == playerLevel) return needed[1] <= OwnLevel();
    // An InfoType other than the two known ones gives no profession and therefore the answer no,
    // as does a profession without data.
    const auto profession = row.InfoType == skill ? ProfessionManager::GetData(needed[0]) : std::nullopt;
    return profession && needed[1] <= static_cast<std::int32_t>(profession->Level);
}

/// Currency and amount.
std::vector<std::int32_t> UIMapTrade_M6::InfoCost() const {
    auto cost = ListOf<std::int32_t>(paramData->tradeBaseData->InfoCost);
    // Makes it certain that callers can read both numbers. Missing ones become 0, so an empty list
    // reads as currency 0 with amount 0; anything after the second is dropped.
    cost.resize(2);
    return cost;
}

void UIMapTrade_M6::ShowInfo() {
    constexpr std::int32_t askAround = 1810300, refresh = 1810304, known = 1810289, today = 1810301;
    if (!BigMapView::instance()) return;
    const auto& trade = PlayerData::Of<PlayerTrade>();
    // The number of points opened so far decides both which half of the page shows and whether the
    // button offers a first inquiry or a refresh.
    const std::size_t opened = trade.TradeUseInfoOpenStrongholds.size();
    // Only the uses left count for the button here; the level or skill needed and the price play
    // no part in it.
    m_useInfoBtnObj->SetUsable(trade.CurrentTradeInfoUseNum >= 1);
    m_infoDetailObj->SetActive(opened > 0);
    m_infoEmptyObj->SetActive(opened == 0);
    m_useInfoBtnTitleText->SetText(StringReader::GetString(opened > 0 ? refresh : askAround));
    m_infoUseOpenedNumText->SetText(
        StringReader::GetString(known, opened, paramData->tradeBaseData->UseNumber));
    m_countText->SetText(
        StringReader::GetString(today, trade.CurrentTradeInfoUseNum, trade.TradeInfoUseMaxNum));
    ShowInfoCost();
}

void UIMapTrade_M6::ShowInfoCost() {
    const auto cost = InfoCost();
    // An unknown currency is logged and leaves the key at 0. If the lookup then finds no item,
    // icon and amount are both blanked, so that no amount stands there without its currency.
    std::int32_t key = 0;
    switch (cost[0]) {
        case 0:
            key = Reward::COIN_ITEM_PKEY;
            break;
        case 1:
            key = Reward::DIAMOND_ITEM_PKEY;
            break;
        case 2:
            key = Reward::COUPON_ITEM_PKEY;
            break;
        default:
            Log::Error("例外的開啟情報站貨幣類型：{}", cost[0]);
    }
    const auto item = GameDataManager::GetData<Itemlist>(key, Key::Full);
    m_costTypeRawImage->Reload(item ? item->ItemIcon._String() : "");
    m_costText->SetText(item ? std::to_string(cost[1]) : "");
}
