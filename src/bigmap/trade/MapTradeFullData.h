#pragma once

#include <cstdint>
#include <limits>
#include <optional>
#include <vector>

#include "data/resources/ResData.h"
#include "data/rows/ItemsRows.h"
#include "data/rows/MapRows.h"
#include "data/rows/QuestsRows.h"
#include "engine/math/Vector.h"
#include "events/BigMapEvents.h"
#include "protocol/enums/TradeBaseType.h"

class BigMapRegion;

/// Where a trade point is.
struct MapTradeCoordinateData {
    const BigMapRegion* mapRegion = nullptr;
    bool isPlayerStayRegion = false;  // the player's village is in that region, too
    Vector3 tradePos{0};              // as it was asked for
    std::uint32_t tradeGrid = 0;
    MapAreaLayout mapAreaLayout{};

    /// None for a place without an area.
    static std::optional<MapTradeCoordinateData> Create(Vector3 tradePos, const BigMapRegion& region);
};

/// What a trade point asks for. Base of both kinds, which begin with a record that the tables know.
class AMapTradeMissionData {
public:
    bool dataAvailable = false;
    std::optional<Protocol::Data::sTradeMissionData> tradeMissionData;
    std::optional<OrderList> orderListData;
    /// The money first, then the things.
    std::vector<ResData> tradeMissionSourceDatas;

protected:
    AMapTradeMissionData() = default;
    bool setData(const Protocol::Data::sTradeMissionData& mission);
    /// Milliseconds until the record's time.
    std::uint64_t TimeLeft() const;
};

/// An order.
class MapTradeMissionData_Order : public AMapTradeMissionData {
public:
    std::optional<RewardList> tradeMissionRewardDatas;

    /// The next order isn't there yet.
    bool cding() const { return cdMSec() > 0; }
    std::uint64_t cdMSec() const { return TimeLeft(); }

    static bool TryCreate(const Protocol::Data::sTradeMissionData& mission,
                          std::optional<MapTradeMissionData_Order>& order);
};

/// What it costs to stay at a station.
class MapTradeMissionData_Station : public AMapTradeMissionData {
public:
    bool opening() const { return openMSec() > 0; }
    std::uint64_t openMSec() const { return TimeLeft(); }

    static bool TryCreate(const Protocol::Data::sTradeMissionData& mission,
                          std::optional<MapTradeMissionData_Station>& station);
};

/// A trade point, as the server last told of it: `MapTradeDataManager` has them.
class MapTradeFullData {
public:
    /// Of the last answer, in seconds since the start.
    float updateTime = -std::numeric_limits<float>::infinity();
    bool available = false;  // the server has told
    MapTradeCoordinateData coordinateData;
    std::optional<MapTradeMissionData_Order> orderData;      // markets have one
    std::optional<MapTradeMissionData_Station> stationData;  // stations this
    std::optional<TradeBaseList> tradeBaseData;

    eTradeBaseType tradeType() const;
    /// How much a ride must be able to carry.
    std::int32_t cargoReqire() const;

    /// Takes what the server says. False, and all stays as it is, when the tables don't know it.
    bool setTradeMissionData(const OnGetTradeStrongholdInfoSucceed& answer);

    static std::optional<MapTradeFullData> Create(Vector3 tradePos, std::uint32_t regionID);
    static std::optional<MapTradeFullData> Create(Vector3 tradePos, const BigMapRegion* region);
};
