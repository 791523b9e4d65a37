/*
 * Holds the cell and skin of the player's village and builds the map records from them. Cell and
 * skin are saved, but the region isn't: it is worked out from the lessons on every call. The
 * setters only store and mark the change; they send nothing.
 */
#include "ivra/player/OwnVillage.h"

#include "data/rows/BuildingsRows.h"
#include "ivra/core/Network.h"
#include "ivra/core/RecordJson.h"
#include "ivra/core/State.h"
#include "ivra/player/Lessons.h"
#include "ivra/player/Profile.h"
#include "ivra/tables/Tables.h"

using namespace Protocol::Outer::BigMap;

namespace {

constexpr std::uint32_t home = 1, middle = 320400;

struct Place {
    std::uint32_t cell = middle;
    std::int32_t skin = 0;
};
Place place;

const state::Kept keptOwnVillage("ownVillage", place);

}  // namespace

std::int32_t ownvillage::BringsPlace() {
    constexpr std::int32_t firstRecordOfMap = 120;
    return tables::Variable(firstRecordOfMap, 0);
}
std::uint32_t ownvillage::Region() {
    return lessons::Has(BringsPlace()) ? home : 0;
}
std::uint32_t ownvillage::Cell() {
    return place.cell;
}

Protocol::Data::sDynUnitData ownvillage::Unit() {
    // A skin without a row is reported as 0.
    const auto* skin = tables::Find<PlayerFarmVillageSkin>(place.skin);
    const Profile& player = TheProfile();
    return {place.cell, eBigMapUnitType::Village, skin ? skin->Pkey : 0,
            static_cast<std::int32_t>(player.data.PlayerId),
            static_cast<std::int32_t>(player.village.VillageId)};
}

void ownvillage::MoveTo(std::uint32_t cell) {
    place.cell = cell;
    state::Changed();
}
void ownvillage::Wear(std::int32_t skin) {
    place.skin = skin;
    state::Changed();
}

void ownvillage::TellPlace() {
    network::Send(ePacketId::N_BigMapOpen, N_BigMapOpen{{}, Region(), Cell()});
}
