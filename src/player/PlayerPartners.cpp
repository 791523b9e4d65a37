/*
 * Keeps the partners owned and the rents with their end times in step with what the server
 * reports. Rides link the two lists: a rent's key is turned into a partner id, and the partner
 * found with it tells whether the ride is under way. Rents are stored by half key, so each lookup
 * shortens the key it is given in the same way. Changes are stored before signals or events go
 * out.
 */
#include "player/PlayerPartners.h"

#include <algorithm>

#include "data/GameDataManager.h"
#include "engine/core/Log.h"
#include "events/PartnerEvents.h"
#include "events/ZOREvent.h"
#include "player/PlayerData.h"
#include "player/PlayerProfile.h"
#include "player/progress/PlayerBuffs.h"
#include "session/TimeComponent.h"
#include "ui/badges/RedPointKinds.h"
#include "ui/dialog/UIPromptMessage.h"

using Protocol::eRentType;
using Protocol::Data::PartnerData;
using Protocol::Data::RentData;

static constexpr std::uint32_t idle = 0;  // what a ride is doing

// The pointer leads into partners, so it holds only until that list changes.
const PartnerData* PlayerPartners::Find(std::int32_t partnerId) const {
    const auto found = std::ranges::find(partners, partnerId, &PartnerData::PartnerId);
    return found == partners.end() ? nullptr : &*found;
}

// Records with id 0 are left out. The argument must not be partners itself, which is emptied
// first.
void PlayerPartners::SetPartnerDatas(const std::vector<PartnerData>& partnerDatas) {
    partners.clear();
    std::ranges::copy_if(partnerDatas, std::back_inserter(partners),
                         [](const PartnerData& partner) { return partner.PartnerId != 0; });
}

/// The table's number and as many thousandths more as the bonus says, up to a limit.
static float WithBonus(std::int32_t number, bool counts, eBuffType type, std::int32_t limit) {
    const auto& buffs = PlayerData::Of<PlayerBuffs>();
    const std::int32_t bonus = counts && buffs.CheckHaveBuffByServer(type) ? buffs.GetBuffValueOrg(type) : 0;
    // The parameter limit is the number of a variable in the game data, not the limit itself.
    const std::int32_t most = GameDataManager::GetVariableInteger(limit, 0);
    // For example, number 1000, bonus 250 and most 200 give 1000 * (1 + 200 / 1000) = 1200.
    // Without a bonus the factor is 1.
    return static_cast<float>(number) * (1 + static_cast<float>(std::min(bonus, most)) / 1000);
}

float PlayerPartners::GetRideDist(const RideList& rideData, bool withVip_HorseDistUp) {
    return WithBonus(rideData.DistanceLimit, withVip_HorseDistUp, eBuffType::Buff_HorseDistUp, 173);
}

float PlayerPartners::GetRideTradeSpeed(const RideList& rideData, bool withVip_HorseSpeedUp) {
    return WithBonus(rideData.TradeSpeed, withVip_HorseSpeedUp, eBuffType::Buff_HorseSpeedUp, 172);
}

void PlayerPartners::UpdatePartnerData(Protocol::ePartnerUpdate type, const PartnerData& data) {
    const auto owned = std::ranges::find(partners, data.PartnerId, &PartnerData::PartnerId);
    switch (type) {
        case Protocol::ePartnerUpdate::Add:
            // A partner already owned is overwritten in place, with no message and no red point.
            if (owned != partners.end()) {
                *owned = data;
                break;
            }
            partners.push_back(data);
            UIPromptMessage::CenterMsg(1900087);
            RedPointPartner::SetStatusForCall(data.PartnerId, true);
            break;
        case Protocol::ePartnerUpdate::Del:
            // The rent goes first, so it is dropped even when the partner turns out not to be
            // owned.
            RemoveRentData(eRentType::Ride, data.PKey);
            if (owned == partners.end()) return Log::Error("移除沒擁有的夥伴：{}", data.PartnerId);
            partners.erase(owned);
            break;
        default:
            Log::Error("例外的夥伴更新類型：{}", static_cast<std::uint32_t>(type));
    }
    // Reached after an unknown type too; only the removal of a partner that isn't owned returns
    // before it.
    ZOREvent::Raise(OnPlayerPartnerRefresh{data});
}

void PlayerPartners::UpdatePartnerCareDatas(const Protocol::Data::PartnerCareData& data) {
    partnerCareDatas[data.Type] = data;
    OnUpdateParnerCareDataEvent(data);
}

void PlayerPartners::SetRideEquipState(std::int32_t rideGroup, std::int32_t biologyListPkey, bool rideState) {
    PlayerData::Of<PlayerProfile>().looks.Avatar.setRideData(rideGroup, biologyListPkey, rideState);
    OnUpdateRideEquipStateEvent();
}

void PlayerPartners::AddRentData(RentData rent) {
    // An old rent of the same type and row goes first, so a renewal replaces it instead of adding
    // a second entry.
    RemoveRentData(rent.Type, rent.PKey);
    rent.PKey = GameDataManager::HalfKey(rent.PKey);
    rents.push_back(rent);
}

void PlayerPartners::RemoveRentData(eRentType type, std::int32_t pkey) {
    std::erase_if(rents, [row = GameDataManager::HalfKey(pkey), type](const RentData& rent) {
        return rent.Type == type && rent.PKey == row;
    });
}

const RentData* PlayerPartners::TryGetRentData(eRentType type, std::int32_t pkey) const {
    for (const RentData& rent : rents)
        if (rent.Type == type && rent.PKey == GameDataManager::HalfKey(pkey)) return &rent;
    return nullptr;
}

std::uint64_t PlayerPartners::HaveRentData(eRentType type, std::int32_t pkey) const {
    const RentData* rent = TryGetRentData(type, pkey);
    return rent ? rent->ExpiredTime : 0;
}

bool PlayerPartners::IsRentOver(eRentType type, std::int32_t pkey) const {
    const RentData* rent = TryGetRentData(type, pkey);
    // A rent that ends exactly now is over; TryGetUsingRideRentData draws the line at the same
    // point.
    return rent && rent->ExpiredTime <= TimeComponent::GetServerTime();
}

const PartnerData* PlayerPartners::FindRide(const RentData& rent) const {
    // Dividing by 100 cuts the last two digits off the full key, which leaves the partner's id:
    // 50103 gives 501.
    return rent.Type == eRentType::Ride ? Find(TableTool<RideList>::MakeFullID(rent.PKey) / 100) : nullptr;
}

const RentData* PlayerPartners::TryGetUsingRideRentData() const {
    const std::uint64_t now = TimeComponent::GetServerTime();
    // The first match in the order of the list wins. A rent that has run out still counts while
    // the ride's Dispatch isn't idle.
    for (const RentData& rent : rents)
        if (const PartnerData* ride = FindRide(rent);
            ride && (rent.ExpiredTime > now || ride->Dispatch != idle))
            return &rent;
    return nullptr;
}

bool PlayerPartners::IsRentedRideTrading() const {
    return std::ranges::any_of(rents, [this](const RentData& rent) {
        const PartnerData* ride = FindRide(rent);
        return ride && ride->Dispatch != idle;
    });
}
