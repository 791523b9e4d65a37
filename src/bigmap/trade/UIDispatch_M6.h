#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "bigmap/trade/MapTradeDataManager.h"
#include "bigmap/trade/UIDispatchRideItem.h"
#include "ui/UIBase.h"
#include "ui/lists/LongList.h"

class Graphic;
class OrderDataDeployTool;
class Picture;
class RenderTexture;
class TipOperate;
class TradeBaseDataDeployTool;
class UIMapTradeItem;

/// Sends a caravan to a trade point, or to a stay station: which animal goes, whether it gets there, and how
/// long it takes.
class UIDispatch_M6 : public UIBase {
public:
    using PartnerData = Protocol::Data::PartnerData;

    /// With what the server has told of the place. `onOpened` is called once the window is filled.
    void Open(MapTradeDataManager::Data target, Callback<void()> onOpened);

    void OnStartTradeBtnClicked();
    void OnCloseBtnClicked() { Close(); }
    void OnRideIconClicked(const UIDispatchRideItem& item);

    /// What keeps a ride from going there, as the player reads it; empty for nothing.
    std::string WhyNotTrade(const PartnerData& ride) const;
    bool checkCanTrade(const PartnerData& ride) const { return WhyNotTrade(ride).empty(); }
    std::int32_t m_nowSelectRideGroup() const;

    void Bind(Binder& bind) override;

protected:
    void Init() override;
    void RegisterEvent() override;
    void UnregisterEvent() override;

private:
    using Cost = std::vector<ResData>;

    bool Fill();
    void DescribePlace();
    bool IsStation() const;
    std::uint32_t TargetGrid() const { return _paramData->coordinateData.tradeGrid; }
    std::optional<MapAreaTerrain> Terrain() const;
    float RangeOf(const RideList& ride) const;

    // The rides
    void FindTimeOutRides();
    bool updateRideDatas();
    bool cloneAndSetRidesAndAutoSelectRide(std::vector<PartnerData> rides);
    void OnScrollRideItemChangeIndex(UIDispatchRideItem& item, const PartnerData& ride);
    void HandleRidesChanged();

    // The chosen one
    bool setSelectRide(std::int32_t partnerID);
    void ShowName(bool isOther);
    void ShowTerrains();
    void ShowAbilities();
    void ShowPlace();

    void deployStation();
    void ShowOrder();
    void AskAgain();
    std::optional<Cost> CostOfTrip() const;
    void Send();

    std::vector<Ref<AutoRawImage>> _terrainIconRawImages;
    std::vector<Ref<TipOperate>> _terrainIconTips;
    Ref<Picture> _3dModelRawImage;
    LongList<UIDispatchRideItem, PartnerData> _rideScroll;
    Ref<Object> _rideItemSample, _rideEquipedTag;
    Ref<Graphic> _startBtn;  // grey while the chosen one can't go; a tap says why
    Ref<Text> _rideNameText, _rideLevelText, _tradeSpeedText, _tradeLoadText, _tradeDistanceText,
        _ridePosNameText;
    Ref<TipOperate> _tradeSpeedTipOperate, _tradeLoadTipOperate, _tradeDistanceTipOperate;
    Ref<TradeBaseDataDeployTool> _baseDataDeployTool;
    Ref<Object> _orderDetailGroup, _needTimeObj, _stationDetailGroup, _canStayGroup, _cantStayGroup;
    Ref<OrderDataDeployTool> _orderDataDeployTool;
    Ref<Text> _needTimeText, _canStayTimeText;
    std::vector<Ref<UIMapTradeItem>> _stayStationRequestItems;

    MapTradeDataManager::Data _paramData;
    std::vector<std::int32_t> _timeOutRides;  // whose rent is over: they aren't offered any more
    PartnerData _selectedPlayerRideData;      // empty for none
    std::optional<RideList> m_nowSelectRideData;
    std::shared_ptr<RenderTexture> m_renderTexture;
};
