/*
 * Tells to which land a cell of the big map belongs and whether that land is open, and informs the
 * client of closed and newly opened areas. The StrongholdGroup of an area is its land, and the
 * unlock step that names a land opens it. The question is answered with bits for the closed areas,
 * the effect of a step with the keys of the areas it opens.
 */
#include "ivra/bigmap/Lands.h"

#include <algorithm>
#include <array>
#include <vector>

#include "data/rows/BuildingsRows.h"
#include "data/rows/MapRows.h"
#include "ivra/core/Network.h"
#include "ivra/player/Progress.h"
#include "ivra/player/things/Effects.h"
#include "ivra/tables/Tables.h"
#include "protocol/BigMapGrid.h"

using Protocol::eErrorId;
using Protocol::eTransformType;
using Protocol::Outer::BigMap::ePacketId;

namespace {

std::uint32_t KeyOf(const MapAreaLayout& area) {
    return static_cast<std::uint32_t>(area.Pkey % 1'000'000);
}

const network::On locks(10830, "Q_QueryLockArea", 8, [](auto&) {
    // One bit for each area, 64 to a word: a closed area 70 sets bit 6 of word 1. Keys from 320 on
    // have no bit.
    std::array<std::uint64_t, 5> words{};
    for (const MapAreaLayout& area : tables::Rows<MapAreaLayout>())
        if (const std::uint32_t key = KeyOf(area);
            key < words.size() * 64 && !lands::IsOpen(area.StrongholdGroup))
            words[key / 64] |= std::uint64_t{1} << key % 64;
    network::SendList(ePacketId::A_QueryLockArea, words, eErrorId::Success);
});

const Effect opened(eTransformType::BigMapArea, [](std::int32_t land, std::int32_t) {
    std::vector<std::uint32_t> areas;
    for (const MapAreaLayout& area : tables::Rows<MapAreaLayout>())
        if (area.StrongholdGroup == land) areas.push_back(KeyOf(area));
    network::SendList(ePacketId::N_UnlockArea, areas, eErrorId::Success);
});

}  // namespace

std::int32_t lands::Of(std::uint32_t cell) {
    const auto* area = cell ? tables::Find<MapAreaLayout>(BigMapGrid::AreaOfGrid(cell)) : nullptr;
    return area ? area->StrongholdGroup : 0;
}

bool lands::IsOpen(std::int32_t land) {
    const auto steps = tables::Rows<UnlockResourseList>();
    const auto step = std::ranges::find_if(steps, [&](const UnlockResourseList& row) {
        return eTransformType{row.TransformType} == eTransformType::BigMapArea && row.Variable01 == land;
    });
    // A land that no step names is open from the start.
    return step == steps.end() || unlocks::Has((*step).Pkey);
}
