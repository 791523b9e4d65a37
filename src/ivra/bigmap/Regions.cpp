// The regions of the big map, and what the player sees of them.

#include <algorithm>
#include <iterator>
#include <map>
#include <memory>
#include <utility>

#include "data/rows/MapRows.h"
#include "ivra/bigmap/Units.h"
#include "ivra/bigmap/trade/News.h"
#include "ivra/bigmap/trade/Travellers.h"
#include "ivra/core/Network.h"
#include "ivra/debug/Commands.h"
#include "ivra/player/OwnVillage.h"
#include "ivra/tables/Tables.h"
#include "native/Read.h"
#include "protocol/BigMapGrid.h"

using namespace BigMapGrid;
using namespace Protocol::Outer::BigMap;
using Protocol::PktVariableHeader;

namespace {

/// All others are open.
std::map<std::uint32_t, eMapStatus> statuses{{3, eMapStatus::Repair}, {4, eMapStatus::Closed}};

/// `region 1 2` closes the player's own for a repair: 0 closed, 1 open, 2 under repair.
const Command setStatus("region", [](const Words& words) {
    // Region 0 or an unknown one gets an entry too, which has no effect as long as no row has that
    // id.
    statuses[static_cast<std::uint32_t>(NumberAt(words, 1))] = static_cast<eMapStatus>(NumberAt(words, 2));
});

struct Region {
    std::uint32_t id;
    eMapStatus status;
    std::int32_t x, z;  // its first cell in the world
};
// Built anew for each question, so a status set by the command counts from the next one on. Rows
// without two coordinates are no part of the map.
std::vector<Region> Regions() {
    std::vector<Region> regions;
    for (const WorldServerList& row : tables::Rows<WorldServerList>()) {
        const auto place = ListOf<std::int32_t>(row.Coordinate);  // counted from 1
        if (place.size() < 2) continue;
        const auto id = static_cast<std::uint32_t>(row.Pkey % 1'000'000);
        const auto status = statuses.find(id);
        // A place of 2, 1 puts the first cell at x = width and z = 0.
        regions.push_back({id, status == statuses.end() ? eMapStatus::Open : status->second,
                           (place[0] - 1) * width, (place[1] - 1) * width});
    }
    return regions;
}

const network::On worldList(10843, "Q_QueryWorldList", PackedSize<A_QueryWorldList>, [](auto&) {
    A_QueryWorldList answer;
    for (const Region& region : Regions()) {
        // The answer has room for a fixed number of regions; the rest are left out.
        if (answer.MapCount == answer.MapId.size()) break;
        answer.MapId[answer.MapCount] = region.id;
        answer.MapStatus[answer.MapCount++] = region.status;
    }
    network::Send(ePacketId::A_QueryWorldList, answer);
});

// What is in view

using Packets = std::vector<network::Message>;

void AddPackets(Packets& packets, std::uint32_t region,
                const std::vector<Protocol::Data::sDynUnitData>& units) {
    constexpr std::size_t most = 100;
    // 250 units make packets of 100, 100 and 50. Without units no packet is made.
    for (std::size_t first = 0; first < units.size(); first += most) {
        const std::size_t count = std::min(units.size() - first, most);
        // The 0 says that more follows; the question's handler changes it in the last packet. The
        // reference holds only until the next packet is added.
        network::Message& packet = packets.emplace_back(
            ePacketId::A_QueryView, region, PktVariableHeader{0, static_cast<std::uint16_t>(count)});
        for (std::size_t i = first; i < first + count; ++i)
            packet.Add(units[i]);
    }
}

/// None from other regions: the client draws all of them in the player's own.
network::Message CaravansIn(std::uint32_t region, const units::Window& window, std::uint32_t middle) {
    std::vector<Protocol::Data::sCaravanMoveData> seen;
    if (region == ownvillage::Region()) seen = trade::Travellers(window, middle);
    // The header starts with 1 at once, as the caravans always go in a single packet, even when
    // there are none.
    network::Message notice(ePacketId::N_ViewCaravan, region,
                            PktVariableHeader{1, static_cast<std::uint16_t>(seen.size())});
    for (const auto& caravan : seen)
        notice.Add(caravan);
    return notice;
}

// Number of the latest question about the view. A chain of packets with an older number stops.
int lastAnswer = 0;

/// One in each update. What is left is dropped when the player looks elsewhere meanwhile.
void SendNext(const std::shared_ptr<Packets>& packets, std::size_t next, int answer) {
    if (next == packets->size() || answer != lastAnswer) return;
    network::Send(std::move((*packets)[next]));
    // The copied pointer keeps the packets alive until the next update, long after the handler has
    // returned.
    network::Later([=] { SendNext(packets, next + 1, answer); });
}

const network::On view(10803, "Q_QueryView", 0, [](network::Request& request) {
    const auto asked = request.Read<Q_QueryView>();
    const auto scale = static_cast<std::size_t>(asked.Scale);
    const auto regions = Regions();
    const auto centre = std::ranges::find(regions, asked.MapId, &Region::id);
    const auto packets = std::make_shared<Packets>();
    units::Window ownView{};
    // The scale is tested before it serves as an index. Cell 0 is none, so such a question gets an
    // empty view.
    if (centre != regions.end() && scale < Protocol::Constant::cBigMapViewWH.size() && asked.Center != 0) {
        const auto [wide, high] = Protocol::Constant::cBigMapViewWH[scale];
        const auto halfWidth = static_cast<std::int32_t>(wide / 2),
                   halfHeight = static_cast<std::int32_t>(high / 2);
        for (const Region& region : regions) {
            if (region.status == eMapStatus::Closed) continue;
            // The middle of the view, counted from this region's first cell; it may lie outside
            // the region. With a width of 1000, cell 10 of the region to the right is 1010 here.
            const std::int32_t x = centre->x + XOf(asked.Center) - region.x,
                               z = centre->z + ZOf(asked.Center) - region.z;
            // Cut to the region: a middle of 1010 with half a width of 20 leaves 990 to 1000. A
            // region out of view ends up with left not below right and is skipped.
            const units::Window window{std::max(x - halfWidth, 0), std::max(z - halfHeight, 0),
                                       std::min(x + halfWidth, width), std::min(z + halfHeight, width)};
            if (window.left < window.right && window.bottom < window.top)
                AddPackets(*packets, region.id, units::In(region.id, window));
            if (region.id == asked.MapId) ownView = window;
        }
    }
    // An empty view is answered too, and the next step needs a last packet to change.
    if (packets->empty()) packets->emplace_back(ePacketId::A_QueryView, asked.MapId, PktVariableHeader{});
    // The last part says so.
    Pack(packets->back().bytes.data() + PackedSize<std::uint32_t>, std::uint16_t{1});
    packets->push_back(CaravansIn(asked.MapId, ownView, asked.Center));
    // The new number also ends whatever is still being sent for the question before.
    SendNext(packets, 0, ++lastAnswer);
});

const network::On search(10841, "Q_Search", 0, [](auto&) {
    const std::uint32_t region = ownvillage::Region();
    // Markets of the player's own region come first, then the known places.
    auto found = units::Markets(region);
    std::ranges::copy(trade::KnownPlaces(), std::back_inserter(found));
    network::SendList(ePacketId::A_Search, found, region);
});

}  // namespace
