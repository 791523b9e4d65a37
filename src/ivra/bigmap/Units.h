#pragma once

#include <cstdint>
#include <vector>

#include "protocol/records/bigmap/BigMapRecords.h"

struct MapAreaStronghold;

/// Who and what comes and goes on the big map: villages and travelling markets. What always stands there is
/// in `MapAreaStronghold`, and the client puts it there itself.
namespace units {

/// A part of a region: the first cell of both axes, and the one behind the last.
struct Window {
    std::int32_t left, bottom, right, top;

    bool Has(std::uint32_t cell) const;
};
/// The player's own village among them.
std::vector<Protocol::Data::sDynUnitData> In(std::uint32_t region, const Window& window);

/// In each open land one, in another square each day of the game.
std::vector<Protocol::Data::sDynUnitData> Markets(std::uint32_t region);

/// The cell of a place that always stands there; 0 for a row without one.
std::uint32_t CellOf(const MapAreaStronghold& place);

/// Whether something stands on that cell or on one of the four beside it.
bool IsTaken(std::uint32_t region, std::uint32_t cell);

}  // namespace units
