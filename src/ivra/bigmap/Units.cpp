/*
 * Works out what stands in a region of the big map at the moment somebody asks: the player's own
 * village, other people's villages and the travelling markets of the day. Nothing is stored here;
 * each answer comes from the tables, the people and the date. The region is cut into squares of
 * ten by ten cells, numbered from 1, and people are looked up by square. `In` gathers the units of
 * a window, with the markets from `Markets`, and `IsTaken` asks `In` about the cells around one.
 */
#include "ivra/bigmap/Units.h"

#include <algorithm>
#include <cstdlib>
#include <map>

#include "data/rows/BuildingsRows.h"
#include "data/rows/MapRows.h"
#include "ivra/bigmap/FreeCells.h"
#include "ivra/bigmap/Lands.h"
#include "ivra/player/OwnVillage.h"
#include "ivra/player/people/People.h"
#include "ivra/tables/Tables.h"
#include "ivra/time/Calendar.h"
#include "ivra/time/ServerTime.h"
#include "native/Read.h"
#include "protocol/BigMapGrid.h"

using namespace BigMapGrid;
using Protocol::Data::sDynUnitData;

namespace {

constexpr std::int32_t squareWidth = 10, squaresInRow = width / squareWidth;

// Steps along both axes added up: the cell itself gives 0, its four neighbours 1, a diagonal one 2
// and so no longer counts.
bool IsBeside(std::uint32_t one, std::uint32_t other) {
    return std::abs(XOf(one) - XOf(other)) + std::abs(ZOf(one) - ZOf(other)) < 2;
}

/// What the map itself has.
std::vector<std::uint32_t> Places() {
    std::vector<std::uint32_t> cells;
    for (const MapAreaStronghold& row : tables::Rows<MapAreaStronghold>())
        if (const std::uint32_t cell = units::CellOf(row); cell != 0) cells.push_back(cell);
    return cells;
}
bool IsBesideOne(const std::vector<std::uint32_t>& places, std::uint32_t cell) {
    return std::ranges::any_of(places, [&](std::uint32_t place) { return IsBeside(cell, place); });
}
// Takes the list from `Places` rather than building it, as callers test many cells against the
// same one.
bool CanStandOn(std::uint32_t cell, const std::vector<std::uint32_t>& places) {
    return freecells::IsFree(cell) && !IsBesideOne(places, cell);
}

sDynUnitData VillageOf(const people::Person& owner) {
    const auto* skin = tables::Find<PlayerFarmVillageSkin>(owner.skin);
    return {owner.cell, eBigMapUnitType::Village, skin ? skin->Pkey : 0, static_cast<std::int32_t>(owner.id),
            static_cast<std::int32_t>(owner.VillageId())};
}

// The inverse of `MiddleOf`. Cell 23, 41 lies in column 2 of row 4, so in square 4 * squaresInRow
// + 3.
std::uint32_t SquareAt(std::int32_t x, std::int32_t z) {
    return static_cast<std::uint32_t>(x / squareWidth + z / squareWidth * squaresInRow + 1);
}
// Square 1 has index 0 and its middle at 5, 5; square 2 has it at 15, 5.
std::uint32_t MiddleOf(std::uint32_t square) {
    const auto index = static_cast<std::int32_t>(square - 1);
    return GridAt(index % squaresInRow * squareWidth + squareWidth / 2,
                  index / squaresInRow * squareWidth + squareWidth / 2);
}

/// Where markets may stop, by land: the middle of squares in which nobody lives.
std::map<std::int32_t, std::vector<std::uint32_t>> Stops(std::uint32_t region) {
    // A land gets an entry only together with its first stop, so no list in the map is empty and
    // `Markets` can divide by its size.
    std::map<std::int32_t, std::vector<std::uint32_t>> stops;
    const auto places = Places();
    for (std::uint32_t square = 1; square <= people::squares; ++square)
        if (const std::uint32_t cell = MiddleOf(square);
            people::InSquare(region, square) == 0 && CanStandOn(cell, places))
            stops[lands::Of(cell)].push_back(cell);
    return stops;
}

}  // namespace

// `right` and `top` are outside, so a window with left 6 and right 9 has the columns 6, 7 and 8.
bool units::Window::Has(std::uint32_t cell) const {
    const std::int32_t x = XOf(cell), z = ZOf(cell);
    return x >= left && x < right && z >= bottom && z < top;
}

std::uint32_t units::CellOf(const MapAreaStronghold& place) {
    const auto at = ListOf<std::int32_t>(place.StrongholdCoordinate);  // counted from 1
    return at.size() < 2 ? 0 : GridAt(at[0] - 1, at[1] - 1);
}

std::vector<sDynUnitData> units::Markets(std::uint32_t region) {
    constexpr std::int32_t travellingMarket = 9;
    constexpr std::uint64_t farStep = 1009;  // a prime above the number of stops: no two days are the same
    const auto day = static_cast<std::uint64_t>(calendar::At(servertime::Now()).day);
    std::vector<sDynUnitData> markets;
    for (const auto& [land, stops] : Stops(region)) {
        if (land == 0 || !lands::IsOpen(land)) continue;
        // The same for every call on one day, so the market stays put until the next. Region 2,
        // land 3 and day 5 give 200 + 3 + 5045 = 5248, which is stop 8 of 40; a day later it is
        // 6257 and stop 17.
        const std::uint64_t first = region * 100 + static_cast<std::uint32_t>(land) + day * farStep;
        std::uint32_t cell = stops[first % stops.size()];
        // `Stops` knows only other people's squares, not the player's village, so a market that
        // would touch it goes on to the next stop, after the last one to the first.
        if (region == ownvillage::Region() && IsBeside(cell, ownvillage::Cell()))
            cell = stops[(first + 1) % stops.size()];
        markets.push_back({cell, eBigMapUnitType::DynTrade, travellingMarket, 0, 0});
    }
    return markets;
}

std::vector<sDynUnitData> units::In(std::uint32_t region, const Window& window) {
    std::vector<sDynUnitData> found;
    const auto places = Places();
    if (region == ownvillage::Region() && window.Has(ownvillage::Cell())) found.push_back(ownvillage::Unit());
    for (const sDynUnitData& market : Markets(region))
        if (window.Has(market.Grid)) found.push_back(market);
    // A window may begin inside a square, so the loops start at that square's first cell: 23
    // becomes 20. Squares reach beyond the window, which is why the owner's own cell is tested
    // again below.
    for (std::int32_t z = window.bottom / squareWidth * squareWidth; z < window.top; z += squareWidth) {
        for (std::int32_t x = window.left / squareWidth * squareWidth; x < window.right; x += squareWidth) {
            const people::Person owner = people::Of(people::InSquare(region, SquareAt(x, z)));
            if (owner.id != 0 && window.Has(owner.cell) && CanStandOn(owner.cell, places))
                found.push_back(VillageOf(owner));
        }
    }
    return found;
}

bool units::IsTaken(std::uint32_t region, std::uint32_t cell) {
    if (IsBesideOne(Places(), cell)) return true;
    const std::int32_t x = XOf(cell), z = ZOf(cell);
    // One cell to each side, cut off at the edges of the map: column 7 gives 6 to 9, column 0
    // gives 0 to 2, the last one excluded. The corners it also covers are dropped by `IsBeside`.
    const Window around{std::max(x - 1, 0), std::max(z - 1, 0), std::min(x + 2, width),
                        std::min(z + 2, width)};
    return std::ranges::any_of(In(region, around),
                               [&](const sDynUnitData& unit) { return IsBeside(cell, unit.Grid); });
}
