// Animals that stroll about a village: the player's, and those of the others, whose level tells which ones
// they have.

#include "ivra/partners/Settled.h"

#include <algorithm>
#include <array>
#include <set>

#include "data/rows/CreaturesRows.h"
#include "ivra/core/Network.h"
#include "ivra/core/RecordJson.h"
#include "ivra/core/State.h"
#include "ivra/partners/Rides.h"
#include "ivra/player/Profile.h"
#include "ivra/player/people/People.h"
#include "ivra/session/Village.h"
#include "ivra/tables/Tables.h"

namespace {

using Protocol::eErrorId;
using Protocol::ePartnerUpdate;
using Protocol::Data::ColonizerData;
using Protocol::Data::PartnerData;
using namespace Protocol::Outer;

constexpr std::size_t most = 10;
std::set<std::int32_t> settlers;  // by partner id

const state::Part keptSettled(
    "settled", [] { return Json(settlers); },
    [](const Json& json) {
        // Cleared first, so that saved data that isn't an array leaves nobody settled rather than
        // those from before.
        settlers.clear();
        if (json.is_array()) settlers = json.get<std::set<std::int32_t>>();
    });

/// An animal that strolls is slower than under the saddle: a creature of its own, ten rows further on.
ColonizerData Strolling(std::int32_t partner, std::int32_t creature) {
    // For example, creature 2001 under the saddle strolls as 2011.
    constexpr std::int32_t slower = 10;
    return {partner, creature + slower};
}
ColonizerData Own(const PartnerData& ride) {
    return Strolling(ride.PartnerId, ride.PKeyBiology);
}

// Those of the others

template <class Table>
ColonizerData Company(std::int32_t row) {
    const auto* friendly = tables::Find<Table>(row);
    return friendly ? ColonizerData{PartnerData::GetPartnerId(friendly->Pkey), friendly->BiologyId}
                    : ColonizerData{};
}

// For the player it goes through the owned rides, not through `settlers`, so an id without a ride
// is left out. For others it computes the list anew from the person; an owner that `people::Of`
// answers with id 0 gets an empty one.
std::vector<ColonizerData> Of(std::uint32_t owner) {
    std::vector<ColonizerData> found;
    if (owner == TheProfile().data.PlayerId) {
        for (const PartnerData& ride : rides::All())
            if (settled::Is(ride.PartnerId)) found.push_back(Own(ride));
        return found;
    }
    const people::Person person = people::Of(owner);
    if (person.id == 0) return found;
    found = settled::RidesOf(person);
    if (owner == people::robin) {
        constexpr std::int32_t piet = 101, biscuit = 101;
        found.insert(found.begin(), {Company<NpcList>(piet), Company<PetList>(biscuit)});
    }
    return found;
}

const network::On question(9209, "Q_Colonizer", {PackedSize<eErrorId>, Partner::ePacketId::A_Colonizer},
                           [](network::Request& request) {
                               const auto owner = request.Read<std::uint32_t>();
                               network::SendList(Partner::ePacketId::A_ColonizerList, Of(owner));
                               network::Send(Partner::ePacketId::A_Colonizer, eErrorId::Success);
                           });

// The player's own

/// Only at home: the client would show it wherever the player is.
void Tell(ePartnerUpdate update, const PartnerData& ride) {
    // The change is kept even away from home; only the message depends on where the player is.
    state::Changed();
    if (village::IsHome()) network::Send(Partner::ePacketId::N_Colonizer, update, Own(ride));
}

eErrorId Settle(std::int32_t partner) {
    const PartnerData* ride = rides::Find(partner);
    if (!ride) return eErrorId::PlayerPartner_PartnerNotOwned;
    // Asked before the other checks, so a repeated request succeeds without a second `Add` and
    // isn't refused when the village is full.
    if (settled::Is(partner)) return eErrorId::Success;
    if (rides::IsOver(*ride)) return eErrorId::PlayerPartner_RentExpire;
    if (rides::IsSaddled(partner)) return eErrorId::PlayerPartner_Failed;
    // With nine settled a tenth still fits; with ten the next is refused.
    if (settlers.size() >= most) return eErrorId::PlayerPartner_SettledLimit;
    settlers.insert(partner);
    Tell(ePartnerUpdate::Add, *ride);
    return eErrorId::Success;
}

/// Whoever asks goes by the partner, also after a refusal.
void Answer(network::Request& request, eErrorId result) {
    // Read into a variable first: the order in which arguments are evaluated isn't fixed, and two
    // reads in one call could swap the fields.
    const auto partner = request.Read<std::int32_t>();
    network::Send(Partner::ePacketId::A_Settled, result, partner, request.Read<bool>());
}

const network::On settle(9207, "Q_Settled", &Answer, [](network::Request& request) {
    // Reads from a copy, because `Answer` reads the same partner and flag again from `request`.
    network::Request asked = request;
    const auto partner = asked.Read<std::int32_t>();
    eErrorId result = eErrorId::Success;
    if (asked.Read<bool>())
        result = Settle(partner);
    else
        settled::Leave(partner);
    Answer(request, result);
});

}  // namespace

bool settled::Is(std::int32_t partner) {
    return settlers.contains(partner);
}

void settled::Leave(std::int32_t partner) {
    // The message needs the ride's record, so whoever removes an animal should call this while
    // `rides::Find` still knows it; afterwards the id is erased silently.
    const PartnerData* ride = rides::Find(partner);
    if (settlers.erase(partner) > 0 && ride) Tell(ePartnerUpdate::Del, *ride);
}

/// Whom somebody of that level can have, in the order of the store.
std::vector<ColonizerData> settled::RidesOf(const people::Person& owner) {
    // Each level opens one row of `RideList`: 5 opens 101, 8 opens 201, 12 opens 301 and 14 opens
    // 401. Somebody of level 12 starts with the first three, below level 5 with none.
    constexpr std::array opensAt{5u, 8u, 12u, 14u};
    std::vector<ColonizerData> rides;
    for (std::size_t i = 0; i < opensAt.size() && owner.level >= opensAt[i]; ++i)
        if (const auto* row = tables::Find<RideList>(static_cast<std::int32_t>(i + 1) * 100 + 1))
            rides.push_back(Strolling(PartnerData::GetPartnerId(row->Pkey), row->BiologyId));
    // Rides are struck out until no more than `count` remain, with the shrinking size as the bound
    // of each draw, since the index must lie inside the list. The rest keep their order.
    const std::size_t count = 2 + people::Draw(owner.id, "rides", 2);
    while (rides.size() > count)
        rides.erase(rides.begin() + people::Draw(owner.id, "ride", static_cast<std::uint32_t>(rides.size())));
    return rides;
}
