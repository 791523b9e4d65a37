/*
 * Builds the record of a trade point and takes the server's answers into it. `Create` settles the
 * place, which needs a region and an area row, and leaves the rest empty. Later
 * `setTradeMissionData` finds the point's type in the tables, makes an order or a station record
 * to suit, and stores it only when it is complete. `tradeType` then decides which of the two
 * counts.
 */
#include "bigmap/trade/MapTradeFullData.h"

#include "bigmap/places/BigMapRegion.h"
#include "data/GameDataManager.h"
#include "engine/core/Log.h"
#include "engine/core/time/Clock.h"
#include "player/PlayerData.h"
#include "player/PlayerUnit.h"
#include "session/TimeComponent.h"

using Protocol::Data::sTradeMissionData;

// Where it is

std::optional<MapTradeCoordinateData> MapTradeCoordinateData::Create(Vector3 tradePos,
                                                                     const BigMapRegion& region) {
    const std::int32_t area = BigMapRegion::GetAreaKey(tradePos.x, tradePos.z);
    const auto layout = GameDataManager::GetData<MapAreaLayout>(area, Key::Row, false);
    if (!layout) {
        Log::Error("沒有 MapArea 資料 areaKey = {}", area);
        return std::nullopt;
    }
    // Compared once, when the record is made; it doesn't follow a later change of the player's
    // `MapId`.
    const bool isPlayers = region.nID == PlayerData::Of<PlayerUnit>().MapId;
    return MapTradeCoordinateData{&region, isPlayers, tradePos, BigMapRegion::UnitPosToGrid(tradePos),
                                  *layout};
}

// What it asks for

bool AMapTradeMissionData::setData(const sTradeMissionData& mission) {
    // Needs a new object, as both `TryCreate` methods give it: the things are appended to the
    // list, which is never cleared here. An order without a row fails the whole record.
    if (mission.OrderPKey == 0) {
        Log::Error("據點資料 OrderPKey 為 0 !");
        return false;
    }
    orderListData = GameDataManager::GetData<OrderList>(mission.OrderPKey, Key::Any, false);
    if (!orderListData) {
        Log::Error("sTradeMissionData (Stronghold = {}) 中的 Order 資料無法取得 OrderList 表資料：{}",
                   mission.StrongholdPkey, mission.OrderPKey);
        return false;
    }
    // A price of 0 adds no money entry, so the list then begins with the things. A mission key
    // without a `DropList` row is passed over without failing the record.
    if (mission.Price != 0)
        tradeMissionSourceDatas.push_back(
            ResData::NewCurrency(mission.CurrencyType, static_cast<std::int32_t>(mission.Price)));
    for (const std::int32_t goods : {mission.Mission1, mission.Mission2, mission.Mission3, mission.Mission4})
        if (const auto drop = GameDataManager::GetData<DropList>(goods, Key::Any, false))
            tradeMissionSourceDatas.push_back(ResData::NewDropData(*drop));
    tradeMissionData = mission;
    // Set last, so a record that was refused doesn't claim to be available.
    dataAvailable = true;
    return true;
}

// `OpenTime` is in seconds and the server's clock in milliseconds. With an `OpenTime` of 1000 and
// a clock at 940000, 60000 are left. The comparison comes before the subtraction because unsigned
// numbers would wrap around once the time has passed.
std::uint64_t AMapTradeMissionData::TimeLeft() const {
    const std::uint64_t now = TimeComponent::GetServerTime();
    const std::uint64_t end = tradeMissionData ? tradeMissionData->OpenTime * 1000 : 0;
    return end > now ? end - now : 0;
}

// `order` is filled in place and emptied again on failure, so it holds a value exactly when this
// returns true. Unlike a station, an order also needs a row for its reward.
bool MapTradeMissionData_Order::TryCreate(const sTradeMissionData& mission,
                                          std::optional<MapTradeMissionData_Order>& order) {
    order.emplace();
    if (order->setData(mission)) {
        order->tradeMissionRewardDatas =
            GameDataManager::GetData<RewardList>(mission.Reward, Key::Any, false);
        if (order->tradeMissionRewardDatas) return true;
        Log::Error("sTradeMissionData (Stronghold = {}) 中的 Reward 資料無法取得 RewardList 表資料：{}",
                   mission.StrongholdPkey, mission.Reward);
    }
    order.reset();
    return false;
}

bool MapTradeMissionData_Station::TryCreate(const sTradeMissionData& mission,
                                            std::optional<MapTradeMissionData_Station>& station) {
    station.emplace();
    if (station->setData(mission)) return true;
    station.reset();
    return false;
}

// All of it

static eTradeBaseType TypeOf(const TradeBaseList& row) {
    // The number comes from a table, so it is checked before the cast. Anything below 0 or above
    // `StrongholdCanStay` becomes `None`, which the switches below treat as an error.
    const bool isOne =
        row.Type >= 0 && row.Type <= static_cast<std::int32_t>(eTradeBaseType::StrongholdCanStay);
    return isOne ? static_cast<eTradeBaseType>(row.Type) : eTradeBaseType::None;
}

eTradeBaseType MapTradeFullData::tradeType() const {
    return tradeBaseData ? TypeOf(*tradeBaseData) : eTradeBaseType::None;
}

// Gives 0 when there is no usable record, and such a point asks nothing of a ride's load. Before
// the first answer is taken the type is `None`, so a call then also logs an error.
std::int32_t MapTradeFullData::cargoReqire() const {
    const AMapTradeMissionData* mission = nullptr;
    switch (tradeType()) {
        case eTradeBaseType::DynamicStronghold:
        case eTradeBaseType::FixedStronghold:
            mission = orderData ? &*orderData : nullptr;
            break;
        case eTradeBaseType::StrongholdCanStay:
            mission = stationData ? &*stationData : nullptr;
            break;
        default:
            Log::Error("錯誤的據點類型：{}", static_cast<std::int32_t>(tradeType()));
    }
    return mission && mission->orderListData ? mission->orderListData->CargoReqire : 0;
}

bool MapTradeFullData::setTradeMissionData(const OnGetTradeStrongholdInfoSucceed& answer) {
    // Stamped even if the answer is refused below, so a point that the tables don't know isn't
    // asked about again for every unforced call. A question without an answer never gets here and
    // leaves the time alone.
    updateTime = static_cast<float>(Clock::Now());
    // The order's key goes first and the station's is used only if that is 0. The row found with
    // it, not the side that the key came from, decides which record is read.
    const std::int32_t key = answer.OrderMissionData.TradePkey != 0 ? answer.OrderMissionData.TradePkey
                                                                    : answer.StationMissionData.TradePkey;
    if (key == 0) Log::Warning("Mission Data 沒有 StrongholdPkey 資料");
    const auto row = GameDataManager::GetData<TradeBaseList>(key, Key::Any, false);
    if (!row) {
        Log::Warning("Server 傳來的 TradeBasePKey 找不到資料（可能是駐點車隊回家） {}", key);
        return false;
    }
    // Made aside: what is shown stays whole when this is refused.
    std::optional<MapTradeMissionData_Order> order;
    std::optional<MapTradeMissionData_Station> station;
    switch (TypeOf(*row)) {
        case eTradeBaseType::DynamicStronghold:
        case eTradeBaseType::FixedStronghold:
            if (!MapTradeMissionData_Order::TryCreate(answer.OrderMissionData, order)) return false;
            // A record of the other kind from an earlier answer isn't cleared, so readers must go
            // by `tradeType()` as `cargoReqire` does.
            orderData = std::move(order);
            break;
        case eTradeBaseType::StrongholdCanStay:
            if (!MapTradeMissionData_Station::TryCreate(answer.StationMissionData, station)) return false;
            stationData = std::move(station);
            break;
        default:
            Log::Error("錯誤的據點類型設定：{}", row->Type);
            return false;
    }
    // Past the last refusal: the type changes only together with the record that belongs to it.
    tradeBaseData = row;
    available = true;
    return true;
}

std::optional<MapTradeFullData> MapTradeFullData::Create(Vector3 tradePos, std::uint32_t regionID) {
    return Create(tradePos, BigMapRegion::FindRegion(regionID, true));
}

std::optional<MapTradeFullData> MapTradeFullData::Create(Vector3 tradePos, const BigMapRegion* region) {
    if (!region) {
        Log::Error("沒有指定世界！");
        return std::nullopt;
    }
    auto place = MapTradeCoordinateData::Create(tradePos, *region);
    if (!place) return std::nullopt;
    MapTradeFullData data;
    data.coordinateData = std::move(*place);
    return data;
}
