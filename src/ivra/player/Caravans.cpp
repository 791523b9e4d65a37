#include "ivra/player/Caravans.h"

#include <algorithm>

#include "ivra/core/Network.h"
#include "ivra/player/OwnVillage.h"
#include "ivra/player/Profile.h"

using namespace Protocol::Data;
using Protocol::eErrorId;
using Protocol::Outer::BigMap::ePacketId;

std::vector<sCaravanFullData> caravans::All() {
    std::vector<sCaravanFullData> all(Protocol::Constant::cBigMapMinCaravan);
    const std::uint32_t player = TheProfile().data.PlayerId;
    for (std::uint8_t index = 0; sCaravanFullData & caravan : all)
        caravan = {player, {.Owner = player, .Idx = index++}, ownvillage::Cell()};
    return all;
}

bool caravans::AreHome() {
    return std::ranges::all_of(All(), [](const sCaravanFullData& caravan) {
        return caravan.MoveData.CaravanState == Protocol::eBigMapCaravanState::Idle &&
               caravan.StayGrid == ownvillage::Cell();
    });
}

namespace {

const network::On question(10807, "Q_QueryCaravan", 8, [](network::Request& request) {
    constexpr std::uint8_t allOfThem = 255;
    const auto index = request.Read<std::uint8_t>();
    auto asked = caravans::All();
    if (index != allOfThem)
        std::erase_if(asked, [&](const sCaravanFullData& one) { return one.MoveData.Idx != index; });
    network::SendList(ePacketId::A_QueryCaravan, asked,
                      asked.empty() ? eErrorId::BigMap_QueryCaravanFail_Idx : eErrorId::Success);
});

/// The player knows of no hidden places, and has a place at no station.
const network::On news(10834, "Q_QueryLimit", 8, [](auto&) {
    network::SendList(ePacketId::A_QueryLimit, std::vector<std::int32_t>(), eErrorId::Success);
});
const network::On stations(10836, "Q_QueryStayUnit", 8, [](auto&) {
    network::SendList(ePacketId::A_QueryStayUnit, std::vector<sStayUnitData>(), eErrorId::Success);
});

}  // namespace
