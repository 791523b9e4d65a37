/*
 * Declares the trade point window, whose state is a single MapTradeDataManager::Data. The static
 * functions fetch it and open the window, Open stores it, and drawing and buttons both work from
 * it. Controls are grouped by page, and the page groups exclude each other.
 */
#pragma once

#include <string>
#include <vector>

#include "bigmap/trade/MapTradeDataManager.h"
#include "ui/UIBase.h"

class AutoRawImage;
class Button;
class OrderDataDeployTool;
class Text;
class TradeBaseDataDeployTool;
class TradeStationTimerCtrl;
class UIConfirmBoxPage;
class UIMapTradeItem;
class UIMapTradeRideItem;
class UIShopPlayerCurrencyValueItem;

/// A trade point of the big map. It has one of three pages: a market's order, a station and who rests there,
/// or the news that a town sells.
class UIMapTrade_M6 : public UIBase {
public:
    /// Opens it with what the server says of the place, or tells the player that there is nothing. `offset`
    /// puts it to the right edge.
    static void ShowUIMapTrade(Vector3 tradePos, std::uint32_t mapID, bool offset);
    // For a place known only from its table row; it works out the position and calls the overload
    // above.
    static void ShowUIMapTrade(const MapAreaStronghold& strongholdData, std::uint32_t mapID, bool offset);

    // Expects data that isn't empty, which ShowUIMapTrade checks before opening.
    void Open(MapTradeDataManager::Data data, bool offset);
    // Also closes an open tip when the window is hidden.
    bool Show(bool show, const Opening& open = nullptr) override;
    void Bind(Binder& bind) override;

protected:
    void RegisterEvent() override;

private:
    using Cells = std::vector<Ref<UIMapTradeItem>>;
    using RideViews = std::vector<Ref<UIMapTradeRideItem>>;

    void Place(bool offset);
    void Fill();
    void ShowPlace();
    // Activates at most one page and fills only that one.
    void ShowPages();
    void ShowCurrencies();

    // Pages (`TradePages.cpp`)
    void ShowOrder();
    void ShowRest();
    void AskAgain();
    void ShowStation();
    // Does nothing unless the place is a station.
    void RefreshStation();
    void RefreshNews();
    void ShowOwnStation(std::uint64_t closeTime,
                        const std::vector<Protocol::Data::sCaravanFullData>& caravans);
    void ShowForeignStation(const std::vector<Protocol::Data::sCaravanFullData>& caravans);
    static void ShowRides(const RideViews& views,
                          const std::vector<Protocol::Data::sCaravanFullData>& caravans);
    bool CanAskForNews() const;
    void ShowInfo();
    void ShowInfoCost();
    // Currency type first, then the amount; callers read both without checking the size.
    std::vector<std::int32_t> InfoCost() const;

    void OnTradeBtnClicked();
    void OnStayBtnClicked();
    void OpenDispatch();
    void OnInfoBtnClicked();
    // Runs after the player has agreed to the price, and checks the money before it sends the
    // request.
    void UseInfo();
    void OnCancelAuthorizeBtnClicked();
    void CancelStay();
    void OnCloseBtnClicked() { Close(); }
    void OnShareBtnClicked();
    void OnBookmarkBtnClicked();

    Ref<UIRect> rootRect;
    Ref<TradeBaseDataDeployTool> m_tradeBaseDataDeployTool;
    Ref<Object> _title;
    // Filled from the front; cells left over are hidden.
    std::vector<Ref<UIShopPlayerCurrencyValueItem>> _currencyItems;

    // m_orderGroup goes before m_stationGroup, and that before m_infoGroup, if a place qualifies
    // for more than one.
    Ref<Object> m_orderGroup, m_orderDetailObj, m_orderEmptyObj, m_orderBtn;
    Ref<AutoRawImage> m_orderHeadIcon;
    Ref<OrderDataDeployTool> m_orderDataDeployTool;
    Ref<Text> m_orderRestTime;
    Ref<Text> m_orderBtnText;

    Ref<Object> m_infoGroup, m_infoDetailObj, m_infoEmptyObj;
    Ref<Text> m_infoUseOpenedNumText, m_useInfoBtnTitleText, m_costText, m_countText;
    Ref<Button> m_useInfoBtnObj;
    Ref<AutoRawImage> m_costTypeRawImage;

    Ref<Object> m_stationGroup, m_stationTitleTextObj, m_stationEmptyObj, _stationDetailGroup_singleItem,
        _stationDetailGroup_singleRide, _stationDetailGroup_both, m_stationBtn_cancelAuthorize,
        m_stationBtn_canStay, m_stationBtn_needCost;
    Ref<TradeStationTimerCtrl> m_stationTimerCtrl;
    Ref<Text> m_stationTitleText, m_stationTitleText_cantStay, m_stationBtnText_needCost;
    Cells _stayStationRequestItems_single, _stayStationRequestItems_both;
    RideViews m_stayStationRideViews_single, m_stayStationRideViews_both;

    // Set by Open before anything is drawn, and handed on to the dispatch window.
    MapTradeDataManager::Data paramData;
};
