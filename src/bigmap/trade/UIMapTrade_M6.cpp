/*
 * Opens the window of a trade point and handles its buttons. A tapped unit or a table row leads to
 * ShowUIMapTrade, which asks MapTradeDataManager for the place and opens the window only if data
 * comes back. Open stores that data in paramData before Fill draws from it, and the later handlers
 * read the same copy. The order and station buttons pass it on to UIDispatch_M6, while news is
 * paid for from here after a confirmation. Events redraw single parts as long as the window is
 * shown.
 */
#include "bigmap/trade/UIMapTrade_M6.h"

#include <algorithm>

#include "bigmap/places/BigMapRegion.h"
#include "bigmap/trade/TradeDeployTools.h"
#include "bigmap/trade/UIDispatch_M6.h"
#include "bigmap/trade/UIMapTradeItems.h"
#include "bigmap/units/BigMapEntity.h"
#include "bigmap/view/BigMapView.h"
#include "bigmap/windows/bookmarks/UIAddBookmark.h"
#include "data/GameDataManager.h"
#include "data/StringReader.h"
#include "engine/core/Log.h"
#include "engine/ui/UIRect.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Text.h"
#include "events/BigMapEvents.h"
#include "events/SessionEvents.h"
#include "native/Read.h"
#include "player/PlayerData.h"
#include "player/PlayerMoney.h"
#include "player/caravans/CaravanRequests.h"
#include "player/caravans/PlayerCaravans.h"
#include "player/caravans/PlayerTrade.h"
#include "protocol/BigMapGrid.h"
#include "session/TimeComponent.h"
#include "session/clock/TradeStationTimerCtrl.h"
#include "ui/UIManager.h"
#include "ui/confirm/UIConfirmBox.h"
#include "ui/confirm/UIConfirmBoxPage.h"
#include "ui/dialog/UIHint.h"
#include "ui/dialog/UIPromptMessage.h"
#include "ui/look/AutoRawImage.h"
#include "ui/tips/UITips.h"
#include "ui/widgets/UIShopPlayerCurrencyValueItem.h"

COMPONENT(UIMapTrade_M6);

using ConfirmBoxUI::BtnData_Text;
using Protocol::eCurrencyType;

static constexpr std::int32_t cantBeReached = MapTradeDataManager::cantBeReached;

// Registered below for both kinds of trade unit. Param_1 is the row key of the trade table;
// without such a row, or while the unit isn't known yet, it logs an error and opens nothing. The
// stronghold comparison is only logged and doesn't decide anything.
static void OpenFor(BigMapEntity& unit) {
    const std::int32_t key = unit.SelfUnit.Param_1;
    if (!GameDataManager::GetData<TradeBaseList>(key, Key::Row, false))
        return Log::Error("TradeBaseList does not have PKey = {}", key);
    if (!unit.IsTradeKnown()) return Log::Error("use info does not open = {}", key);
    if (const auto stronghold = unit.strongholdData()) {
        const auto row = GameDataManager::HalfKey(stronghold->Variable), own = GameDataManager::HalfKey(key);
        Log::Info("{} {} {}", row, row == own ? "==" : "!=", own);
    }
    UIMapTrade_M6::ShowUIMapTrade(unit.position(), unit.MapId, false);
}
// Constructing these entries is what registers them: each constructor writes its function into the
// map that BigMapEntity::ShowUI searches.
static const RegUnitWindow windows[] = {{eBigMapUnitType::Trade, &OpenFor},
                                        {eBigMapUnitType::DynTrade, &OpenFor}};

void UIMapTrade_M6::Bind(Binder& bind) {
    UIBase::Bind(bind);
    BIND_FIELDS(bind, rootRect, m_tradeBaseDataDeployTool, _title, _currencyItems);
    BIND_FIELDS(bind, m_orderGroup, m_orderDetailObj, m_orderEmptyObj, m_orderRestTime, m_orderHeadIcon,
                m_orderDataDeployTool, m_orderBtn, m_orderBtnText);
    BIND_FIELDS(bind, m_infoGroup, m_infoDetailObj, m_infoEmptyObj, m_infoUseOpenedNumText, m_useInfoBtnObj,
                m_useInfoBtnTitleText, m_costTypeRawImage, m_costText, m_countText);
    BIND_FIELDS(bind, m_stationGroup, m_stationTitleTextObj, m_stationTitleText, m_stationTitleText_cantStay,
                m_stationEmptyObj, _stationDetailGroup_singleItem, _stayStationRequestItems_single,
                _stationDetailGroup_singleRide, m_stayStationRideViews_single, _stationDetailGroup_both,
                _stayStationRequestItems_both, m_stayStationRideViews_both, m_stationBtn_cancelAuthorize,
                m_stationBtn_canStay, m_stationBtn_needCost, m_stationBtnText_needCost);
    BIND_HANDLERS(bind, OnTradeBtnClicked, OnInfoBtnClicked, OnCancelAuthorizeBtnClicked, OnStayBtnClicked,
                  OnCloseBtnClicked, OnShareBtnClicked, OnBookmarkBtnClicked);
}

// Opening

void UIMapTrade_M6::ShowUIMapTrade(Vector3 tradePos, std::uint32_t mapID, bool offset) {
    // Runs when the data is there, so it captures offset by value. It is bound to the UIManager
    // and not to a window, since none needs to be open yet.
    const auto open = [offset](const MapTradeDataManager::Data& data) {
        if (data) {
            UIManager::CloseUI<UIMapTrade_M6>();  // it may show another place
            return UIManager::OpenUI<UIMapTrade_M6>(data, offset);
        }
        UIPromptMessage::CenterMsg(cantBeReached);
        if (BigMapView* view = BigMapView::instance()) view->UpdateCameraPosition(true);
    };
    PlayerData::Of<MapTradeDataManager>().getTradeData(tradePos, mapID, true, {UIManager::instance(), open});
}

// Turns the table's coordinates into a position and goes on with the other overload. An unknown
// region or fewer than two numbers ends in the same message as a place without data.
void UIMapTrade_M6::ShowUIMapTrade(const MapAreaStronghold& strongholdData, std::uint32_t mapID,
                                   bool offset) {
    const auto place = ListOf<std::int32_t>(strongholdData.StrongholdCoordinate);  // counted from 1
    const BigMapRegion* region = BigMapRegion::FindRegion(mapID, true);
    if (place.size() < 2 || !region) return UIPromptMessage::CenterMsg(cantBeReached);
    // The table counts from 1 and positions from 0: {12, 7} lies 11 along x and 6 along z from the
    // region's corner position.
    ShowUIMapTrade(region->pos + Vector3(place[0] - 1, 0, place[1] - 1), mapID, offset);
}

void UIMapTrade_M6::RegisterEvent() {
    // WhileShown ties the handlers to the time the window is visible, so a hidden window isn't
    // redrawn.
    PlayerData::Of<PlayerCaravans>().onStayDataUpdateEvent.Add({WhileShown(), [this] { RefreshStation(); }});
    Listen<OnGetCaravanSucceed, OnCaravanUpdated>(&UIMapTrade_M6::RefreshStation);
    Listen<OnTradeUseInfoSuccessed>(&UIMapTrade_M6::RefreshNews);
    Listen<OnNewDay>(&UIMapTrade_M6::AskAgain);  // with other prices
    TimeComponent::weatherChange.Add({WhileShown(), [this] { ShowPlace(); }});
}

void UIMapTrade_M6::RefreshStation() {
    // The caravan events reach this window whatever place it shows, so other types of trade point
    // must be sorted out here.
    if (paramData->tradeType() == eTradeBaseType::StrongholdCanStay) ShowStation();
}

/// News hold until midnight.
void UIMapTrade_M6::RefreshNews() {
    // Only the page that ShowPages has chosen may be filled again; the news page is inactive when
    // an order or a station took its place.
    if (m_infoGroup->IsShownItself()) ShowInfo();
}

void UIMapTrade_M6::Open(MapTradeDataManager::Data data, bool offset) {
    // Must come first: everything that Fill calls dereferences paramData without a check.
    paramData = std::move(data);
    Place(offset);
    Fill();
}

void UIMapTrade_M6::Fill() {
    ShowPlace();
    ShowPages();
    ShowCurrencies();
}

/// With its weather.
void UIMapTrade_M6::ShowPlace() {
    m_tradeBaseDataDeployTool->deploy(paramData->coordinateData.mapAreaLayout, *paramData->tradeBaseData,
                                      paramData->coordinateData.tradePos);
}

bool UIMapTrade_M6::Show(bool show, const Opening& open) {
    // A tip isn't part of this window and would stay on the screen after it.
    if (!show) UITips::CloseTip();
    return UIBase::Show(show, open);
}

// Anchors the window to the middle, or to the right edge with offset. There it moves left by half
// its width, for example by 400 when it is 800 wide, which puts a centred pivot's right side on
// the edge. The height is kept.
void UIMapTrade_M6::Place(bool offset) {
    const Vector2 anchor(offset ? 1 : 0.5f, 0.5f);
    rootRect->SetAnchors(anchor, anchor);
    rootRect->SetAnchoredPosition({offset ? -0.5f * rootRect->Size().x : 0, rootRect->AnchoredPosition().y});
    // The title bar isn't moved by rootRect, so it takes over the new x. This has to follow the
    // anchoring above, or it would copy the old place.
    Vector3 bar = _title->transform.LocalPosition();
    bar.x = rootRect->object->transform.LocalPosition().x;
    _title->transform.SetLocalPosition(bar);
}

/// One of them; the table says which.
void UIMapTrade_M6::ShowPages() {
    std::string shown;
    // Called for all three pages, even after one was found, because it also hides those that lose.
    // The first wanted page wins; a second one is logged as an error and stays hidden. So a
    // station row that also has an OrderGroup shows its order and not its station.
    const auto show = [&](Object& page, const char* name, bool isWanted) {
        if (isWanted && !shown.empty()) Log::Error("已顯示 {} 頁面，不能再顯示 {}", shown, name);
        const bool isFirst = isWanted && shown.empty();
        page.SetActive(isFirst);
        if (isFirst) shown = name;
        return isFirst;
    };
    const bool isStation = paramData->tradeType() == eTradeBaseType::StrongholdCanStay;
    if (show(*m_orderGroup, "orderGroup", paramData->tradeBaseData->OrderGroup != 0)) ShowOrder();
    if (show(*m_stationGroup, "stationGroup", isStation)) ShowStation();
    // News comes last, so it is shown only where there is neither an order nor a station.
    if (show(*m_infoGroup, "infoGroup", CanAskForNews())) ShowInfo();
    if (shown.empty())
        Log::Error("沒有任何頁面可顯示");
    else
        Log::Info("正常顯示頁面：{}", shown);
}

/// What can be paid with here: shells, if any are asked for.
void UIMapTrade_M6::ShowCurrencies() {
    std::vector<ResData> costs;
    const eTradeBaseType type = paramData->tradeType();
    // A station's costs come from stationData and a market's from its order. A place with neither
    // leaves the list empty and shows no currencies.
    if (type == eTradeBaseType::StrongholdCanStay)
        costs = paramData->stationData->tradeMissionSourceDatas;
    else if (paramData->orderData)
        costs = paramData->orderData->tradeMissionSourceDatas;
    _title->SetActive(true);
    // All cells are hidden first, since the ones used below may be fewer than before.
    for (const auto& item : _currencyItems)
        item->object->SetActive(false);
    if (costs.empty()) return;
    const auto isShells = [](const ResData& cost) {
        return cost.resType() == ResType::TradeGrass || cost.resType() == ResType::TradeSand ||
               cost.resType() == ResType::TradeIce;
    };
    using Currencies = std::vector<eCurrencyType>;
    // One cost in shells is enough to show all three kinds, even if the others aren't asked for.
    // Costs without shells show Cash and Coin instead.
    const Currencies currencies =
        std::ranges::any_of(costs, isShells)
            ? Currencies{eCurrencyType::TradeGrass, eCurrencyType::TradeSand, eCurrencyType::TradeIce}
            : Currencies{eCurrencyType::Cash, eCurrencyType::Coin};
    // The smaller size limits the loop: with three cells, Cash and Coin fill two and the third
    // stays hidden.
    for (std::size_t i = 0; i < std::min(currencies.size(), _currencyItems.size()); ++i) {
        _currencyItems[i]->object->SetActive(true);
        _currencyItems[i]->setData(currencies[i]);
    }
}

// Buttons

void UIMapTrade_M6::OnTradeBtnClicked() {
    constexpr std::int32_t caravan = 1810343;
    // A market may have no order at the moment; the player then gets a message box in place of the
    // dispatch window.
    if (paramData->orderData) return OpenDispatch();
    UIConfirmBox::Show_Text_Text_1Btn(caravan, false, cantBeReached, BtnData_Text::OkBtnWithCloseFunc());
}

void UIMapTrade_M6::OnStayBtnClicked() {
    OpenDispatch();
}

void UIMapTrade_M6::OpenDispatch() {
    // This window closes through the callback, which the dispatch window calls once it is filled.
    // Until then the player still sees this one.
    UIManager::OpenUI<UIDispatch_M6>(paramData, Callback<void()>(this, [this] { Close(); }));
}

void UIMapTrade_M6::OnInfoBtnClicked() {
    constexpr std::int32_t tradeNews = 1810291, moreToHear = 1810269, goOn = 1880031;
    constexpr std::int32_t thingAndCount = 1811080;
    if (!BigMapView::instance()) return;
    // The first purchase is recognised by the empty list of opened strongholds. It gets no title
    // and another question than later ones.
    const bool isFirst = PlayerData::Of<PlayerTrade>().TradeUseInfoOpenStrongholds.empty();
    // The first number is the currency's type and the second the amount, here and in UseInfo.
    const auto cost = InfoCost();
    const auto price = ResData::NewCurrency(eCurrencyType{static_cast<std::uint32_t>(cost[0])}, cost[1]);
    // Nothing is paid yet: the hint only names the price, and UseInfo runs when the player agrees.
    UIHint::ShowHint(HintType::YesNo, isFirst ? "" : StringReader::GetString(tradeNews),
                     StringReader::GetString(thingAndCount, price.displayName(), price.count) + "\n" +
                         StringReader::GetString(isFirst ? goOn : moreToHear),
                     {this, &UIMapTrade_M6::UseInfo});
}

void UIMapTrade_M6::UseInfo() {
    constexpr std::int32_t notEnough = 1880018;
    // Read again rather than kept from the question, so that the money is compared with the price
    // as it is at this moment.
    const auto cost = InfoCost();
    const auto currency = eCurrencyType{static_cast<std::uint32_t>(cost[0])};
    if (!PlayerData::Of<PlayerMoney>().HasEnoughCurrency(currency, cost[1]))
        return UIPromptMessage::CenterMsg(notEnough);
    ZORProtocol::Request_Q_UseInfo(paramData->coordinateData.tradeGrid);
    // Doesn't wait for the answer. The units on the map listen for the success event themselves
    // and load their models anew.
    Close();
}

void UIMapTrade_M6::OnCancelAuthorizeBtnClicked() {
    constexpr std::int32_t leave = 1811215, giveUp = 1810335;
    // The box's OK button has no closing of its own here, unlike the cancel button, so the page is
    // closed by hand before the request goes out.
    const auto cancel = [this](UIConfirmBoxPage& page) {
        page.closePage();
        CancelStay();
    };
    UIConfirmBox::Show_Text_Text_2Btn(leave, false, giveUp, BtnData_Text::CancelBtnWithCloseFunc(),
                                      BtnData_Text::OkBtn({this, cancel}));
}

void UIMapTrade_M6::CancelStay() {
    // The plus turns the lambda into a plain function pointer. It captures nothing, so the answer
    // can arrive after the window is gone. Only success is told to the player.
    const auto tell = +[](bool isDone, ZORProtocol::StayUnits) {
        constexpr std::int32_t givenUp = 1810336;
        if (isDone) UIPromptMessage::CenterMsg(givenUp);
    };
    ZORProtocol::Request_Q_CancelStayUnit(paramData->coordinateData.tradeGrid, tell);
}

void UIMapTrade_M6::OnShareBtnClicked() {
    const MapTradeCoordinateData& place = paramData->coordinateData;
    const TradeBaseList& row = *paramData->tradeBaseData;
    Close();
    // Grid places count from 0 and shared ones from 1, the reverse of the step in ShowUIMapTrade:
    // x 11 is sent as 12.
    ZOREvent::Raise(RequestShareCoordinate{
        StringReader::GetLevel(row.EnterLevel) + " " + StringReader::GetString(row.Tradebasetitle),
        place.mapRegion->nID, BigMapGrid::XOf(place.tradeGrid) + 1, BigMapGrid::ZOf(place.tradeGrid) + 1});
}

void UIMapTrade_M6::OnBookmarkBtnClicked() {
    Close();
    // Takes the position itself and the bare title, while sharing sends grid numbers and puts the
    // level in front.
    UIAddBookmark::Ask(paramData->coordinateData.tradePos,
                       StringReader::GetString(paramData->tradeBaseData->Tradebasetitle));
}
