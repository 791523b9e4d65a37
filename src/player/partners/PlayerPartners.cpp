/*
 * Holds the player's partners and care counts as the server reports them, and answers lookups from
 * them; the saddled ride is kept in the profile's looks instead. A full list replaces everything
 * and opens the way for single updates, which are refused until one has come. An accepted update
 * changes the list first and then raises `OnPlayerPartnerRefresh`, so listeners already see the
 * new state.
 */
#include "player/partners/PlayerPartners.h"

#include <algorithm>

#include "engine/core/Log.h"
#include "events/PartnerEvents.h"
#include "events/ZOREvent.h"
#include "player/PlayerPart.h"
#include "player/PlayerProfile.h"
#include "player/partners/PartnerRequests.h"
#include "ui/badges/RedPointKinds.h"
#include "ui/dialog/UIPromptMessage.h"

PLAYER_PART(PlayerPartners);

using Protocol::Data::PartnerCareData;
using Protocol::Data::PartnerData;

std::vector<PartnerData> PlayerPartners::GetPartnerDatas(PartnerType type) const {
    std::vector<PartnerData> found;
    std::ranges::copy_if(partners, std::back_inserter(found),
                         [type](const PartnerData& partner) { return partner.Type() == type; });
    return found;
}

const PartnerData* PlayerPartners::TryGetPartnerData(std::int32_t partnerId) const {
    const auto found = std::find_if(partners.rbegin(), partners.rend(), [=](const PartnerData& partner) {
        return partner.PartnerId == partnerId;  // the last one counts
    });
    // Points into `partners`, so it holds only until the list next changes; `GetPartnerData` gives
    // a copy for longer use.
    return found == partners.rend() ? nullptr : &*found;
}

std::optional<PartnerData> PlayerPartners::GetPartnerData(std::int32_t partnerId) const {
    const PartnerData* partner = TryGetPartnerData(partnerId);
    return partner ? std::optional(*partner) : std::nullopt;
}

void PlayerPartners::SetPartnerDatas(std::span<const PartnerData> partnerDatas) {
    // Set for an empty list too: having no partners is a valid answer, and updates may follow it.
    _isListed = true;
    partners.clear();
    for (const PartnerData& partner : partnerDatas) {
        if (partner.PartnerId == 0) continue;
        // Only warns: both entries stay in the list, and the later one wins because
        // `TryGetPartnerData` searches from the back.
        if (CheckHasPartnerByPartnerId(partner.PartnerId))
            Log::Warning("[War] 重複設定值，將取代：[{}, {}]", partner.PartnerId, partner.PKey);
        partners.push_back(partner);
    }
}

void PlayerPartners::UpdatePartnerData(Protocol::ePartnerUpdate type, const PartnerData& data) {
    if (!_isListed) return Log::Error("還沒設定過夥伴資料就要求更新夥伴資料！");
    const auto owned = std::ranges::find(partners, data.PartnerId, &PartnerData::PartnerId);
    const bool isOwned = owned != partners.end();
    switch (type) {
        case Protocol::ePartnerUpdate::Add: {
            // A partner that is already there is overwritten in its place, without the message,
            // the red point or the saddling that a new one brings.
            if (isOwned) {
                *owned = data;
                break;
            }
            // Must be worked out before the push, after which the player would have a ride in any
            // case.
            const bool isFirstRide = data.Type() == PartnerType::Ride && !HasPartner(PartnerType::Ride);
            partners.push_back(data);
            if (isFirstRide) ZORProtocol::Request_Q_Equip(data.PartnerId);
            UIPromptMessage::CenterMsg(1900087);
            RedPointPartner::SetStatusForCall(data.PartnerId, true);
            break;
        }
        case Protocol::ePartnerUpdate::Del:
            // The rent goes even if the ride isn't in the list. This touches `rents` alone, so
            // `owned` stays valid for the erase below.
            if (data.Type() == PartnerType::Ride) RemoveRentData(eRentType::Ride, data.PKey);
            if (!isOwned) return Log::Error("移除沒擁有的夥伴：{}", data.PartnerId);
            partners.erase(owned);
            break;
        default:
            Log::Error("例外的夥伴更新類型：{}", static_cast<std::uint32_t>(type));
    }
    ZOREvent::Raise(OnPlayerPartnerRefresh{data});
}

// Care

void PlayerPartners::SetPartnerCareDatas(std::span<const PartnerCareData> datas) {
    // Replaces the old map, and fills the optional even when no data came, which marks the counts
    // as received.
    partnerCareDatas.emplace();
    for (const PartnerCareData& data : datas)
        partnerCareDatas->insert_or_assign(data.TypeEnum(), data);
}

void PlayerPartners::UpdatePartnerCareDatas(const PartnerCareData& data) {
    if (!partnerCareDatas) partnerCareDatas.emplace();
    partnerCareDatas->insert_or_assign(data.TypeEnum(), data);
    OnUpdateParnerCareDataEvent(data);
}

std::optional<PartnerCareData> PlayerPartners::TryGetPartnerCareData(PartnerType type) const {
    if (!partnerCareDatas) Log::Error("還沒拿到夥伴關懷資料就取資料！");
    // Missing counts give nullopt here as well, since `HasPartnerCareData` checks the optional
    // before `at` is reached.
    return HasPartnerCareData(type) ? std::optional(partnerCareDatas->at(type)) : std::nullopt;
}

// The ride that is saddled

bool PlayerPartners::CheckRideEquiped(std::int32_t rideGroup) {
    return PlayerData::Of<PlayerProfile>().looks.Avatar.RidePartnerId == rideGroup;
}

void PlayerPartners::SetRideEquipState(std::int32_t rideGroup, std::int32_t biologyListPkey, bool rideState) {
    // The looks change before the signal, so that listeners who call `CheckRideEquiped` get the
    // new ride.
    PlayerData::Of<PlayerProfile>().looks.Avatar.setRideData(rideGroup, biologyListPkey, rideState);
    OnUpdateRideEquipStateEvent();
}
