// Animals to ride: a thing that names one becomes the player's own animal as soon as it is used.

#include <algorithm>
#include <vector>

#include "data/rows/CreaturesRows.h"
#include "ivra/core/Network.h"
#include "ivra/core/RecordJson.h"
#include "ivra/core/State.h"
#include "ivra/player/Effects.h"
#include "ivra/tables/Tables.h"
#include "protocol/PktVariableHeader.h"
#include "protocol/records/PartnerRecords.h"

namespace {

using Protocol::eErrorId;
using Protocol::Data::PartnerData;
using namespace Protocol::Outer;

std::vector<PartnerData> rides;

const state::Part kept(
    "rides",
    [] {
        Json list = Json::array();
        for (const PartnerData& ride : rides)
            list.push_back(ToJson(ride));
        return list;
    },
    [](const Json& json) {
        rides.clear();
        if (json.is_null()) return;
        for (const Json& one : json)
            FromJson(one, rides.emplace_back());
    });

const network::On question(
    6042, "Q_Partner", {PackedSize<eErrorId>, Information::ePacketId::A_Partner}, [](auto&) {
        network::Message list(Information::ePacketId::A_PartnerList);
        list.Add(Protocol::PktVariableHeader{1, static_cast<std::uint16_t>(rides.size())});
        for (const PartnerData& ride : rides)
            list.Add(ride);
        network::Send(std::move(list));
        network::Send(Information::ePacketId::A_Partner, eErrorId::Success);
    });

const Effect ride(Protocol::eTransformType::Ride, [](std::int32_t key, std::int32_t) {
    const auto* row = tables::Find<RideList>(key);
    if (!row) return eErrorId::PlayerPartner_PartnerNotExist;
    const PartnerData bought{row->Pkey / 100, static_cast<std::uint32_t>(row->Pkey % 100), 0, 0, row->Pkey,
                             row->BiologyId};
    if (std::ranges::find(rides, bought.PartnerId, &PartnerData::PartnerId) != rides.end())
        return eErrorId::PlayerPartner_PartnerOwned;
    rides.push_back(bought);
    state::Changed();
    network::Send(Refresh::ePacketId::N_RefreshPartner, Protocol::ePartnerUpdate::Add, bought);
    return eErrorId::Success;
});

}  // namespace
