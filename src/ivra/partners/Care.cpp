// Stroking animals and feeding them: so often a day for all of them together.

#include <algorithm>
#include <array>

#include "data/rows/CreaturesRows.h"
#include "data/rows/ItemsRows.h"
#include "ivra/core/Network.h"
#include "ivra/core/RecordJson.h"
#include "ivra/core/State.h"
#include "ivra/partners/Rides.h"
#include "ivra/player/things/Items.h"
#include "ivra/tables/Tables.h"
#include "ivra/time/ServerTime.h"
#include "native/Read.h"

namespace {

using Protocol::eErrorId;
using Protocol::Data::PartnerCareData;
using Protocol::Data::PartnerData;
using namespace Protocol::Outer;

constexpr std::uint32_t code = 38;  // of rides: the player has no other partners

// Counts what has been used on that day, not what is left, so a changed limit in the tables takes
// effect at once.
struct Given {
    std::uint64_t day = 0;
    std::int32_t strokes = 0, gifts = 0;
} given;

const state::Part keptCare(
    "care",
    [] {
        return Json::array({given.day, given.strokes, given.gifts});
    },
    [](const Json& json) {
        // Cleared first: a record that is missing something starts the day with nothing used. The
        // three values are read by their place, in the order in which they are written above.
        given = {};
        if (!json.is_array() || json.size() < 3) return;
        FromJson(json[0], given.day);
        FromJson(json[1], given.strokes);
        FromJson(json[2], given.gifts);
    });

// The new day begins when somebody first asks: both counts fall to zero then. Reading given
// directly could show yesterday's numbers, so the rest of the code goes through here.
Given& Today() {
    if (given.day != servertime::Today()) given = {servertime::Today()};
    return given;
}

PartnerCareData Left() {
    const auto left = [](std::int32_t variable, std::int32_t used) {
        // With 10 allowed and 12 already used this gives 0. Without the lower bound, the -2 would
        // turn into a huge unsigned number.
        return static_cast<std::uint32_t>(std::max(0, tables::Variable(variable, 0) - used));
    };
    return {code, left(104, Today().strokes), left(105, Today().gifts)};
}

const network::On question(6045, "Q_PartnerCare",
                           {PackedSize<eErrorId>, Information::ePacketId::A_PartnerCare}, [](auto&) {
                               // A list of one, since all animals share the same count.
                               network::SendList(Information::ePacketId::A_PartnerCareList,
                                                 std::array{Left()});
                               network::Send(Information::ePacketId::A_PartnerCare, eErrorId::Success);
                           });

void TellLeft() {
    state::Changed();
    network::Send(Refresh::ePacketId::N_RefreshPartnerCare, Left());
}

/// Only what is at home and the player's own.
eErrorId WhyNotCare(std::int32_t partner) {
    // The order decides which error is told: an animal that is both rented and away is reported as
    // rented.
    const PartnerData* animal = rides::Find(partner);
    if (!animal) return eErrorId::PlayerPartner_PartnerNotOwned;
    if (rides::IsRented(*animal)) return eErrorId::PlayerPartner_Rent;
    return animal->Dispatch == 0 ? eErrorId::Success : eErrorId::PlayerPartner_Dispatch;
}

eErrorId Stroke(std::int32_t partner) {
    constexpr std::int32_t exp = 1;
    if (const eErrorId why = WhyNotCare(partner); why != eErrorId::Success) return why;
    // Checked before anything is counted, so a refused stroke uses nothing up.
    if (Left().Stroke == 0) return eErrorId::PlayerPartner_NotEnoughStroke;
    ++Today().strokes;
    // The client hears of the animal's growth first and then, through TellLeft, of what remains
    // for the day.
    rides::AddExp(partner, exp);
    TellLeft();
    return eErrorId::Success;
}

/// One of a group that it eats, or a thing that it loves.
bool Eats(const PartnerList& partner, const Itemlist& food) {
    const auto has = [](const NArray& list, std::int32_t key) {
        // Key 0 means that there is none. Without this test, food of no group could match an empty
        // place in a list.
        return key != 0 && std::ranges::count(ListOf<std::int32_t>(list), key) > 0;
    };
    for (const NArray& group :
         {partner.OrdinaryGroup, partner.FavoriteGroup01, partner.FavoriteGroup02, partner.FavoriteGroup03})
        if (has(group, food.PartnerGiftGroup)) return true;
    return has(partner.FavoriteItem01, food.Pkey) || has(partner.FavoriteItem02, food.Pkey) ||
           has(partner.FavoriteItem03, food.Pkey);
}

eErrorId Feed(std::int32_t partner, std::int32_t thing) {
    if (const eErrorId why = WhyNotCare(partner); why != eErrorId::Success) return why;
    if (Left().Gift == 0) return eErrorId::PlayerPartner_NotEnoughGift;
    // Find can't return null here, because WhyNotCare has accepted the animal. The way to its
    // tastes leads from its own key to its row, and from there to the row of its kind.
    const auto* animal = tables::Find<RideList>(rides::Find(partner)->PKey);
    const auto* tastes = animal ? tables::Find<PartnerList>(animal->PartnerPkey) : nullptr;
    const auto* food = tables::Find<Itemlist>(thing);
    if (!tastes || !food || !Eats(*tastes, *food)) return eErrorId::PlayerPartner_NotGift;
    // The last thing that can go wrong, and so the last to be tried: food that the animal won't
    // eat stays with the player, and a gift counts only once it has been taken.
    if (!items::Take(thing, 1)) return eErrorId::PlayerPartner_ItemError;
    ++Today().gifts;
    rides::AddExp(partner, food->PartnerExp);
    TellLeft();
    return eErrorId::Success;
}

const network::On stroke(9201, "Q_Stroke", 8, [](network::Request& request) {
    const auto partner = request.Read<std::int32_t>();
    // The refresh messages are sent inside Stroke, so they reach the client ahead of this answer.
    const eErrorId result = Stroke(partner);
    network::Send(Partner::ePacketId::A_Stroke, result, partner);
});
const network::On gift(9203, "Q_Gift", 12, [](network::Request& request) {
    const auto partner = request.Read<std::int32_t>();
    const auto food = request.Read<std::int32_t>();
    const eErrorId result = Feed(partner, food);
    network::Send(Partner::ePacketId::A_Gift, result, partner, food);
});

}  // namespace
