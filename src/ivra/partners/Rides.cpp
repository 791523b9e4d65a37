/*
 * Keeps the player's animals, owned and rented, in one saved list. Other code looks at them
 * through All and Find and changes them through Add, Remove, SetState and AddExp, which save the
 * change and tell the client. What makes an animal a rented one is an entry among the rents under
 * its PKey, not a mark on the animal. Once that time is over and nothing uses the animal, the
 * clock drops the rent, and the handler for ended rents removes it.
 */
#include "ivra/partners/Rides.h"

#include <algorithm>

#include "data/rows/CreaturesRows.h"
#include "ivra/core/Library.h"
#include "ivra/core/Network.h"
#include "ivra/core/RecordJson.h"
#include "ivra/core/State.h"
#include "ivra/partners/Settled.h"
#include "ivra/player/things/Effects.h"
#include "ivra/player/things/Rents.h"
#include "ivra/tables/Tables.h"

namespace {

using Protocol::eErrorId;
using Protocol::ePartnerUpdate;
using Protocol::eRentType;
using Protocol::Data::PartnerData;
using namespace Protocol::Outer;

// Pointers from Find and FindOwn lead into this vector, so they hold only until an animal is added
// or removed.
std::vector<PartnerData> all;

const state::Kept keptRides("rides", all);

void Tell(ePartnerUpdate update, const PartnerData& ride) {
    state::Changed();
    network::Send(Refresh::ePacketId::N_RefreshPartner, update, ride);
}

PartnerData* FindOwn(std::int32_t partner) {
    const auto found = std::ranges::find(all, partner, &PartnerData::PartnerId);
    return found == all.end() ? nullptr : &*found;
}

const network::On question(6042, "Q_Partner", {PackedSize<eErrorId>, Information::ePacketId::A_Partner},
                           [](auto&) {
                               network::SendList(Information::ePacketId::A_PartnerList, all);
                               network::Send(Information::ePacketId::A_Partner, eErrorId::Success);
                           });

// A thing that names an animal turns into it.

const Effect bought(Protocol::eTransformType::Ride,
                    [](std::int32_t key, std::int32_t) { return rides::Add(key); });

/// There is one rented animal at a time. The one before can't go while it is under way.
eErrorId Rent(std::int32_t key, std::int32_t minutes) {
    const auto* row = tables::Find<RideList>(key);
    if (!row) return eErrorId::PlayerPartner_PartnerNotExist;
    const PartnerData* same = rides::Find(PartnerData::GetPartnerId(row->Pkey));
    // One's own can't be rented. One that is already rented can: its rent begins again, and the
    // list stays as it is.
    if (same && !rides::IsRented(*same)) return eErrorId::PlayerPartner_PartnerOwned;
    const auto isBusy = [](const PartnerData& ride) { return rides::IsRented(ride) && ride.Dispatch != 0; };
    if (!same && std::ranges::any_of(all, isBusy)) return eErrorId::PlayerPartner_Dispatch;
    // The rent begins before the animal is added, so that it already counts as rented when the
    // client hears of it.
    rents::Begin(eRentType::Ride, key, minutes);
    if (!same) rides::Add(key);
    return eErrorId::Success;
}
const Effect rented(Protocol::eTransformType::RentRide, &Rent);

const rents::Ended goesBack(eRentType::Ride, [](std::int32_t row) {
    if (const auto* ride = tables::Find<RideList>(row)) rides::Remove(PartnerData::GetPartnerId(ride->Pkey));
});

/// When its time is over it stays for as long as it is needed: the client takes it out of use by itself.
const network::EachUpdate ridesLeave([] {
    const auto mayGo = [](const PartnerData& ride) {
        return ride.Dispatch == 0 && rides::IsOver(ride) && !rides::IsSaddled(ride.PartnerId) &&
               !settled::Is(ride.PartnerId);
    };
    // One animal at most goes in each update. The iterator isn't used after Drop, which may change
    // the list.
    if (const auto ride = std::ranges::find_if(all, mayGo); ride != all.end())
        rents::Drop(eRentType::Ride, ride->PKey);
});

}  // namespace

const std::vector<PartnerData>& rides::All() {
    return all;
}

const PartnerData* rides::Find(std::int32_t partner) {
    return FindOwn(partner);
}

eErrorId rides::Add(std::int32_t key) {
    const auto* row = tables::Find<RideList>(key);
    if (!row) return eErrorId::PlayerPartner_PartnerNotExist;
    const PartnerData ride{PartnerData::GetPartnerId(row->Pkey),
                           static_cast<std::uint32_t>(PartnerData::GetPartnerLevel(row->Pkey)),
                           0,
                           0,
                           row->Pkey,
                           row->BiologyId};
    // Compares the id worked out from the key, not the key itself, so another key that gives the
    // same id is refused too.
    if (Find(ride.PartnerId)) return eErrorId::PlayerPartner_PartnerOwned;
    all.push_back(ride);
    Tell(ePartnerUpdate::Add, ride);
    return eErrorId::Success;
}

void rides::Remove(std::int32_t partner) {
    const PartnerData* found = Find(partner);
    if (!found) return;
    // A copy, because erasing makes the pointer invalid and the client still has to be told which
    // animal went.
    const PartnerData ride = *found;
    // The saddle and the place where it has settled are given up while the animal is still in the
    // list.
    if (IsSaddled(partner)) TakeSaddleOff();
    settled::Leave(partner);
    std::erase_if(all, [=](const PartnerData& one) { return one.PartnerId == partner; });
    Tell(ePartnerUpdate::Del, ride);
}

void rides::SetState(std::int32_t partner, Protocol::eRideState state) {
    PartnerData* ride = FindOwn(partner);
    if (!ride || ride->Dispatch == static_cast<std::uint32_t>(state)) return;
    ride->Dispatch = static_cast<std::uint32_t>(state);
    const bool isHome = state == Protocol::eRideState::Idle;
    // An animal that sets out leaves the saddle before the client is told. One that comes home
    // looks for it only afterwards, when its new state is in place.
    if (!isHome && IsSaddled(partner)) LeaveSaddle();
    // Add also serves for an animal that is already there and has changed.
    Tell(ePartnerUpdate::Add, *ride);
    if (isHome) FindSaddle(*ride);
}

void rides::AddExp(std::int32_t partner, std::int32_t amount) {
    PartnerData* ride = FindOwn(partner);
    // A rented animal doesn't grow. Growing changes PKey, and its rent is found by that key.
    if (!ride || IsRented(*ride) || amount <= 0) return;
    ride->Exp += static_cast<std::uint32_t>(amount);
    // One amount can bring several levels. With 25 points and 10 needed, the first round leaves 15
    // and moves to the next key. If that level needs 20, the loop ends with 15 kept.
    for (;;) {
        const auto* row = tables::Find<RideList>(ride->PKey);
        const auto* care = row ? tables::Find<PartnerList>(row->PartnerPkey) : nullptr;
        const auto* next = tables::Find<RideList>(ride->PKey + 1);
        // No row for its kind gives 0, which is treated like the last level: the points are
        // cleared and nothing more is gathered.
        const auto needed = static_cast<std::uint32_t>(care ? care->LevelExp : 0);
        if (!next || needed == 0) ride->Exp = 0;  // it has grown up
        if (!next || needed == 0 || ride->Exp < needed) break;
        ride->Exp -= needed;
        ++ride->Level;
        ride->PKey = next->Pkey;
        ride->PKeyBiology = next->BiologyId;
    }
    Tell(ePartnerUpdate::Add, *ride);
}

bool rides::IsRented(const PartnerData& ride) {
    return rents::Has(eRentType::Ride, ride.PKey);
}
bool rides::IsOver(const PartnerData& ride) {
    // The entry stays among the rents after its time has run out, until it is dropped. In between,
    // the animal is both rented and over.
    return IsRented(ride) && !rents::Runs(eRentType::Ride, ride.PKey);
}
