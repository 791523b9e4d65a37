/*
 * Looks up the player's partners and keeps the list of rents. Rents are stored under the HalfKey
 * form of their row key, so the methods that take a key convert it before comparing.
 */
#include "activities/PlayerPartners.h"

#include <algorithm>

#include "data/GameDataManager.h"
#include "data/rows/CreaturesRows.h"

using Protocol::eRentType;
using Protocol::Data::PartnerData;
using Protocol::Data::RentData;

const PartnerData* PlayerPartners::Find(std::int32_t partnerId) const {
    const auto found = std::ranges::find(partners, partnerId, &PartnerData::PartnerId);
    return found == partners.end() ? nullptr : &*found;
}

// Removes first, so a renewed rent replaces the old one. The removal converts the key itself and
// therefore needs it before it is shortened here.
void PlayerPartners::AddRentData(RentData rent) {
    RemoveRentData(rent.Type, rent.PKey);
    rent.PKey = GameDataManager::HalfKey(rent.PKey);
    rents.push_back(rent);
}

void PlayerPartners::RemoveRentData(eRentType type, std::int32_t pkey) {
    std::erase_if(rents, [row = GameDataManager::HalfKey(pkey), type](const RentData& rent) {
        return rent.Type == type && rent.PKey == row;
    });
}

std::uint64_t PlayerPartners::HaveRentData(eRentType type, std::int32_t pkey) const {
    for (const RentData& rent : rents)
        if (rent.Type == type && rent.PKey == GameDataManager::HalfKey(pkey)) return rent.ExpiredTime;
    // 0 means that nothing is rented under this key.
    return 0;
}

bool PlayerPartners::IsRentedRideTrading() const {
    constexpr std::uint32_t idle = 0;
    return std::ranges::any_of(rents, [this](const RentData& rent) {
        if (rent.Type != eRentType::Ride) return false;
        // A ride's full row id is PartnerId × 100 + Level, so the division drops the level:
        // 2000105 gives partner 20001. A rent without such a partner doesn't count.
        const PartnerData* ride = Find(TableTool<RideList>::MakeFullID(rent.PKey) / 100);
        return ride && ride->Dispatch != idle;
    });
}
