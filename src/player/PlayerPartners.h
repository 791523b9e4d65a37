#pragma once

#include <map>
#include <vector>

#include "data/rows/CreaturesRows.h"
#include "engine/core/life/Signal.h"
#include "protocol/records/PartnerRecords.h"
#include "protocol/records/PlayerRecords.h"

/// The player's partners and rides, and what they have rented: `PlayerData::Of<PlayerPartners>()`.
class PlayerPartners {
public:
    std::vector<Protocol::Data::PartnerData> partners;

    bool CheckHasPartnerByPartnerId(std::int32_t partnerId) const { return Find(partnerId); }
    /// By the key of any of its levels.
    bool CheckHasPartnerByPKey(std::int32_t pkey) const { return Find(pkey / 100); }

    // How far and how fast a ride goes with goods, with the player's bonus for all rides if that counts

    static float GetRideDist(const RideList& rideData, bool withVip_HorseDistUp);
    static float GetRideTradeSpeed(const RideList& rideData, bool withVip_HorseSpeedUp);

    // What the server says

    /// All of them anew.
    void SetPartnerDatas(const std::vector<Protocol::Data::PartnerData>& partnerDatas);
    void UpdatePartnerData(Protocol::ePartnerUpdate type, const Protocol::Data::PartnerData& data);
    /// By the partners' type.
    std::map<std::uint32_t, Protocol::Data::PartnerCareData> partnerCareDatas;
    void UpdatePartnerCareDatas(const Protocol::Data::PartnerCareData& data);
    Signal<Protocol::Data::PartnerCareData> OnUpdateParnerCareDataEvent;
    /// Which ride the player has, how it looks, and whether they are on it. It is part of their looks.
    void SetRideEquipState(std::int32_t rideGroup, std::int32_t biologyListPkey, bool rideState);
    Signal<> OnUpdateRideEquipStateEvent;

    // Rents. Their keys are row ids; any key will do here.

    std::vector<Protocol::Data::RentData> rents;

    void ClearRentData() { rents.clear(); }
    void AddRentData(Protocol::Data::RentData rent);
    void RemoveRentData(Protocol::eRentType type, std::int32_t pkey);
    /// Null when it isn't rented.
    const Protocol::Data::RentData* TryGetRentData(Protocol::eRentType type, std::int32_t pkey) const;
    /// When it ends; 0 when it isn't rented.
    std::uint64_t HaveRentData(Protocol::eRentType type, std::int32_t pkey) const;
    /// It is rented, and its time is over.
    bool IsRentOver(Protocol::eRentType type, std::int32_t pkey) const;
    /// The rented ride that the player has now: its rent runs, or it is under way with a caravan. Null for
    /// none.
    const Protocol::Data::RentData* TryGetUsingRideRentData() const;
    /// A rented ride of the player's is under way with a caravan.
    bool IsRentedRideTrading() const;

private:
    const Protocol::Data::PartnerData* Find(std::int32_t partnerId) const;
    /// Null for what is no ride, or one that the player hasn't got.
    const Protocol::Data::PartnerData* FindRide(const Protocol::Data::RentData& rent) const;
};
