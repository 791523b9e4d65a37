// What a partner's record says, read with the player's caravans.

#include "engine/core/Log.h"
#include "player/PlayerData.h"
#include "player/partners/PlayerPartners.h"

using Protocol::eRideState;
using Protocol::Data::PartnerData;

namespace {

// GetPartnerType and GetTableID translate these in opposite directions, so a new type needs a case
// in both.
constexpr std::int32_t npcCode = 110, rideCode = 38, petCode = 111;

// Logs an error for other partners, and both callers then fall back to Idle.
bool IsRide(const PartnerData& partner) {
    if (partner.Type() == PartnerType::Ride) return true;
    Log::Error("要求取得非座騎夥伴的座騎狀態！{}", static_cast<std::int32_t>(partner.Type()));
    return false;
}

}  // namespace

// An unknown code is logged and treated as an Npc, so the caller still gets a usable type.
PartnerType PartnerData::GetPartnerType(std::int32_t code) {
    switch (code) {
        case npcCode:
            return PartnerType::Npc;
        case rideCode:
            return PartnerType::Ride;
        case petCode:
            return PartnerType::Pet;
        default:
            Log::Error("例外的 PKey 類型：{}", code);
            return PartnerType::Npc;
    }
}

// An unknown type gives 0, which is none of the three codes.
std::int32_t PartnerData::GetTableID(PartnerType type) {
    switch (type) {
        case PartnerType::Npc:
            return npcCode;
        case PartnerType::Ride:
            return rideCode;
        case PartnerType::Pet:
            return petCode;
        default:
            Log::Error("例外的 PartnerType 類型：{}", static_cast<std::int32_t>(type));
            return 0;
    }
}

eRideState PartnerData::RideState() const {
    return IsRide(*this) ? static_cast<eRideState>(Dispatch) : eRideState::Idle;
}

// RideState gives what the record says, whereas this lets PlayerPartners set the state from the
// record. Idle stands for a partner that isn't a ride.
eRideState PartnerData::FixRideState() const {
    eRideState state = eRideState::Idle;
    if (IsRide(*this)) PlayerPartners::TryCheckPlayerRideState(*this, state);
    return state;
}
