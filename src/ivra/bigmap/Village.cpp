// The player's village on the big map: where it lies, and how it moves.

#include "ivra/bigmap/FreeCells.h"
#include "ivra/bigmap/Lands.h"
#include "ivra/bigmap/Units.h"
#include "ivra/bigmap/trade/News.h"
#include "ivra/bigmap/trade/Stations.h"
#include "ivra/core/Network.h"
#include "ivra/player/Caravans.h"
#include "ivra/player/OwnVillage.h"
#include "ivra/player/things/Cost.h"
#include "ivra/tables/Tables.h"

using Protocol::eErrorId;
using namespace Protocol::Outer::BigMap;

namespace {

const network::On querySelf(10801, "Q_QuerySelf", PackedSize<A_QuerySelf>, [](auto&) {
    network::Send(
        ePacketId::A_QuerySelf,
        A_QuerySelf{{}, ownvillage::Region(), ownvillage::Unit(), trade::FlightsLeft(), trade::NewsLeft()});
});

eErrorId MoveTo(std::uint32_t cell) {
    constexpr std::int32_t movingCart = 95;
    if (ownvillage::Region() == 0) return eErrorId::BigMap_MoveToFail_NoVillage;
    // A caravan on its way back heads for the cell the village had when it turned round, so the
    // village mustn't move before all are home.
    if (!caravans::AreHome()) return eErrorId::BigMap_MoveToFail_CaravanNotAtHome;
    // `IsTaken` counts the player's own village too, so its present cell and the four beside it
    // are refused as well.
    if (!freecells::IsFree(cell) || !lands::IsOpen(lands::Of(cell)) ||
        units::IsTaken(ownvillage::Region(), cell))
        return eErrorId::BigMap_MoveToFail_HasBlock;
    Cost cost;
    // One piece of what variable 95 names. It is paid after all the checks, and the village moves
    // only if that succeeds.
    cost.Add(tables::Variable(movingCart, 0), 1);
    const eErrorId paid = cost.Pay(eErrorId::BigMap_MoveToFail);
    if (paid == eErrorId::Success) ownvillage::MoveTo(cell);
    return paid;
}

const network::On moveTo(10805, "Q_MoveTo", PackedSize<eErrorId>, [](network::Request& request) {
    network::Send(ePacketId::A_MoveTo, MoveTo(request.Read<std::uint32_t>()));
});

}  // namespace
