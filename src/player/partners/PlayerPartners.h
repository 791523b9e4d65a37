#pragma once

#include <map>
#include <optional>
#include <span>
#include <vector>

#include "data/rows/CreaturesRows.h"
#include "engine/core/life/Signal.h"
#include "protocol/records/PartnerRecords.h"
#include "protocol/records/PlayerRecords.h"

/// The player's partners and rides, and what they have rented: `PlayerData::Of<PlayerPartners>()`. Which of
/// the partners have settled in the village is in `player/partners/PartnerShowing.h`.
class PlayerPartners {
public:
    using PartnerData = Protocol::Data::PartnerData;
    using PartnerCareData = Protocol::Data::PartnerCareData;
    using RentData = Protocol::Data::RentData;
    using eRentType = Protocol::eRentType;

    /// All of them, in the order of their coming.
    std::vector<PartnerData> partners;

    // An id also tells the partner's type.

    std::vector<PartnerData> GetPartnerDatas(PartnerType type) const;
    bool HasPartner(PartnerType type) const { return !GetPartnerDatas(type).empty(); }
    bool CheckHasPartnerByPartnerId(std::int32_t partnerId) const { return TryGetPartnerData(partnerId); }
    /// By the key of any of its levels.
    bool CheckHasPartnerByPKey(std::int32_t pkey) const {
        return TryGetPartnerData(PartnerData::GetPartnerId(pkey));
    }
    /// Null for one that the player hasn't got.
    const PartnerData* TryGetPartnerData(std::int32_t partnerId) const;
    std::optional<PartnerData> GetPartnerData(std::int32_t partnerId) const;
    std::optional<PartnerData> GetRideData(std::int32_t partnerId) const { return GetPartnerData(partnerId); }

    // How far and how fast a ride goes with goods, with the player's bonus for all rides if that counts, and
    // with the one for a terrain (full key of `MapAreaTerrain`) where the ride is at home

    static float GetRideDist(const RideList& rideData, bool withVip_HorseDistUp,
                             std::int32_t terrainPkey = -1);
    static float GetRideTradeSpeed(const RideList& rideData, bool withVip_HorseSpeedUp,
                                   std::int32_t terrainPkey = -1, bool* haveAdaptEnvirenment = nullptr);

    // What rides are doing

    /// The one that is saddled.
    static bool CheckRideEquiped(std::int32_t rideGroup);
    /// As the player's caravans have it. False, and as the server keeps it, when that can't be told.
    static bool TryCheckPlayerRideState(const PartnerData& playerRideData, Protocol::eRideState& state);
    /// False and `Idle` for a ride that the player hasn't got.
    bool TryCheckPlayerRideState(std::int32_t rideGroup, Protocol::eRideState& state) const;

    struct RideUse {
        bool isTrading = false;  // loading, under way or at a station
        bool isEquiped = false;  // saddled, or to be so when the partner window closes
        bool isShowing = false;  // has settled in the village, or will then
    };
    static RideUse CheckRideState(const PartnerData& playerRideData);
    RideUse CheckRideState(std::int32_t rideGroup) const;
    /// Those that can be sent out.
    std::vector<PartnerData> GetTradeRideDatas() const;

    // What the server says

    /// All of them anew.
    void SetPartnerDatas(std::span<const PartnerData> partnerDatas);
    /// Ignored before the first list, which brings it.
    void UpdatePartnerData(Protocol::ePartnerUpdate type, const PartnerData& data);

    /// How often they may still be cared for today; none before the server has told.
    std::optional<std::map<PartnerType, PartnerCareData>> partnerCareDatas;
    void SetPartnerCareDatas(std::span<const PartnerCareData> datas);
    void UpdatePartnerCareDatas(const PartnerCareData& data);
    Signal<PartnerCareData> OnUpdateParnerCareDataEvent;
    bool HasPartnerCareData(PartnerType type) const {
        return partnerCareDatas && partnerCareDatas->contains(type);
    }
    std::optional<PartnerCareData> TryGetPartnerCareData(PartnerType type) const;

    /// Which ride the player has, how it looks, and whether they are on it. It is part of their looks.
    void SetRideEquipState(std::int32_t rideGroup, std::int32_t biologyListPkey, bool rideState);
    Signal<> OnUpdateRideEquipStateEvent;

    // Rents. Their keys are row ids; any key will do here.

    std::vector<RentData> rents;

    std::vector<RentData> RentDataList(eRentType type) const;
    void ClearRentData() { rents.clear(); }
    void AddRentData(RentData rent);
    void RemoveRentData(eRentType type, std::int32_t pkey);
    /// Null when it isn't rented.
    const RentData* TryGetRentData(eRentType type, std::int32_t pkey) const;
    /// When it ends; 0 when it isn't rented.
    std::uint64_t HaveRentData(eRentType type, std::int32_t pkey) const;
    /// Whether a rent with that end still runs, now or at a server time.
    static bool CheckRentDataAvilable(std::uint64_t rentEndTime, std::uint64_t serverTime = 0);
    struct RentState {
        RentData rent;
        bool isTimeOut = false;  // now or at a server time
    };
    /// None for what isn't rented.
    std::optional<RentState> CheckRentState(eRentType type, std::int32_t pkey,
                                            std::uint64_t serverTime = 0) const;
    /// It is rented, and its time is over.
    bool IsRentOver(eRentType type, std::int32_t pkey) const;

    struct RentedRide : RideUse {
        RentData rent;
        bool isAvilable = false;  // the rent runs
    };
    /// The rented ride that the player has now: its rent runs, or it is still in use.
    std::optional<RentedRide> TryGetUsingRideRentData() const;

private:
    bool _isListed = false;
};
