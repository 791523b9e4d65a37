#pragma once

#include <map>
#include <span>
#include <vector>

#include "engine/core/life/Signal.h"
#include "protocol/records/bigmap/CaravanRecords.h"

/// The player's caravans, and the stations at which they may stay: `PlayerData::Of<PlayerCaravans>()`.
/// Events: `BigMapEvents.h`.
class PlayerCaravans {
public:
    using sCaravanFullData = Protocol::Data::sCaravanFullData;
    using sStayUnitData = Protocol::Data::sStayUnitData;

    // Caravans. Their place in the list is their number, and so their badge.

    const std::vector<sCaravanFullData>& GetPlayerCaravanFullDatas() const {
        return m_playerCaravanFullDatas;
    }
    /// How many the player may have in use, and has.
    static std::int32_t maxCaravanCount();
    std::int32_t getCaravanCount() const;
    /// How many rest at each cell of the map.
    const std::map<std::uint32_t, std::uint32_t>& gridUnitCount() const { return m_gridUnitCount; }

    /// Null for none. The same without `Try` gives an empty record then.
    const sCaravanFullData* TryGetPlayerCaravanDataByIndex(std::int32_t index) const;
    sCaravanFullData GetPlayerCaravanDataByIndex(std::int32_t index) const;
    /// By the ride's `PartnerId`.
    const sCaravanFullData* TryGetPlayerCaravanDataByRideGroup(std::int32_t group) const;
    sCaravanFullData GetPlayerCaravanDataByRideGroup(std::int32_t group) const;

    /// The ride's caravan is where it may no longer stay.
    bool checkRideAtTimeoutTrade(std::int32_t partnerId) const;
    /// Collects what the ride's caravan has brought, if it is back. False when nothing was asked for; the
    /// player is told when there is no room.
    bool checkToGetTradeReward(std::int32_t partnerId) const;

    // Stations

    static constexpr std::size_t CAN_STAY_STATION_COUNT = 4;

    /// Null for none.
    const sStayUnitData* tryGetStayUnitData(std::uint32_t grid) const;
    std::size_t stayUnitDataCount() const { return _stayUnitMap_grid_data.size(); }
    std::vector<sStayUnitData> getCanStayDatas() const;
    bool checkCanStayStationCountIsMax() const { return stayUnitDataCount() >= CAN_STAY_STATION_COUNT; }
    /// Whether it is open, now or at a server time in milliseconds.
    static bool checkCanStay(const sStayUnitData& data, std::uint64_t serverTime = 0);
    bool checkCanStay(std::uint32_t grid, std::uint64_t serverTime = 0) const;
    Signal<> onStayDataUpdateEvent;

    // What the server says

    void SetPlayerCaravanFullDatas(std::span<const sCaravanFullData> datas);
    /// One of them.
    void UpdatePlayerCaravanFullData(const sCaravanFullData& data);
    void setCanStayUnitDatas(std::span<const sStayUnitData> stayUnitDatas);
    /// Drops the stations whose time is over.
    void checkStayUnitTimeOut();

    /// Asks for the caravans whenever the badge `SystemID::CaravanData` lights up: at the first entry after
    /// each connection. Once the badges have been linked.
    static void AddSystemEvent();

private:
    void UpdateGridUnitCount();

    std::vector<sCaravanFullData> m_playerCaravanFullDatas;
    std::map<std::uint32_t, std::uint32_t> m_gridUnitCount;
    std::map<std::uint32_t, sStayUnitData> _stayUnitMap_grid_data;
};
