// Animals to ride: a thing that names one becomes the player's own animal as soon as it is used.

#include <algorithm>
#include <vector>

#include "data/rows/CreaturesRows.h"
#include "ivra/core/Network.h"
#include "ivra/core/RecordJson.h"
#include "ivra/core/State.h"
#include "ivra/player/Effects.h"
#include "ivra/player/Profile.h"
#include "ivra/tables/Tables.h"
#include "protocol/records/PartnerRecords.h"

namespace {

using Protocol::eErrorId;
using Protocol::Data::PartnerData;
using namespace Protocol::Outer;

std::vector<PartnerData> rides;

const state::Part kept(
    "rides", [] { return ToJson(rides); },
    [](const Json& json) {
        rides.clear();
        FromJson(json, rides);
    });

const network::On question(6042, "Q_Partner", {PackedSize<eErrorId>, Information::ePacketId::A_Partner},
                           [](auto&) {
                               network::SendList(Information::ePacketId::A_PartnerList, rides);
                               network::Send(Information::ePacketId::A_Partner, eErrorId::Success);
                           });

const Effect bought(Protocol::eTransformType::Ride, [](std::int32_t key, std::int32_t) {
    const auto* row = tables::Find<RideList>(key);
    if (!row) return eErrorId::PlayerPartner_PartnerNotExist;
    const PartnerData animal{row->Pkey / 100, static_cast<std::uint32_t>(row->Pkey % 100), 0, 0, row->Pkey,
                             row->BiologyId};
    if (std::ranges::find(rides, animal.PartnerId, &PartnerData::PartnerId) != rides.end())
        return eErrorId::PlayerPartner_PartnerOwned;
    rides.push_back(animal);
    state::Changed();
    network::Send(Refresh::ePacketId::N_RefreshPartner, Protocol::ePartnerUpdate::Add, animal);
    return eErrorId::Success;
});

// Riding. The animal is a part of the player's looks.

void Tell(std::int32_t partner, std::int32_t look, bool isRiding) {
    TheProfile().looks.Avatar.setRideData(partner, look, isRiding);
    state::Changed();
    network::Send(Refresh::ePacketId::N_RefreshRide, partner, look, Bool8{isRiding});
}

eErrorId GetOn(bool isRiding) {
    const auto& avatar = TheProfile().looks.Avatar;
    if (avatar.RidePartnerId == 0) return eErrorId::PlayerPartner_NotRide;
    Tell(avatar.RidePartnerId, avatar.RideAvatar, isRiding);
    return eErrorId::Success;
}

const network::On saddle(12001, "Q_Equip", 8, [](network::Request& request) {
    const auto partner = request.Read<std::int32_t>();
    const auto found = std::ranges::find(rides, partner, &PartnerData::PartnerId);
    const bool isOwned = found != rides.end();
    if (isOwned) Tell(partner, found->PKeyBiology, false);
    network::Send(Ride::ePacketId::A_Equip,
                  isOwned ? eErrorId::Success : eErrorId::PlayerPartner_PartnerNotOwned, partner);
});
const network::On unsaddle(12003, "Q_UnEquip", 4, [](auto&) {
    Tell(0, 0, false);
    network::Send(Ride::ePacketId::A_UnEquip, eErrorId::Success);
});
const network::On getOn(12005, "Q_Ride", 4,
                        [](auto&) { network::Send(Ride::ePacketId::A_Ride, GetOn(true)); });
const network::On getOff(12007, "Q_UnRide", 4,
                         [](auto&) { network::Send(Ride::ePacketId::A_UnRide, GetOn(false)); });

}  // namespace
