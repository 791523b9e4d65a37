#pragma once

#include <cstdint>
#include <string>

#include "engine/math/Vector.h"

class BigMapRegion;

/// How the windows of the big map write where something is. Players count cells from 1 to 800 in each region.
namespace PlaceTexts {

/// "1 (431, 392)": the region's number, 0 outside of all, and the cell.
std::string Coordinates(Vector3 position);
/// The cell alone.
std::string Cell(Vector3 position);
/// "1 Lindenland"
std::string Region(const BigMapRegion& region);
/// The land that it lies in; empty outside of all.
std::string Land(Vector3 position);
/// So many cells.
std::string Away(float distance);
/// How many cells the place is away from the player's village; empty while that isn't there.
std::string Distance(Vector3 position);
/// Address of the sign for a type of kept places; empty for a type that there isn't.
std::string SignOf(std::uint8_t bookMarkType);

}  // namespace PlaceTexts
