#pragma once

#include <string>

#include "engine/math/Vector.h"
#include "protocol/records/bigmap/CaravanRecords.h"

/// What the panel of one caravan and the list of all have in common.
namespace CaravanPanels {

/// Until it is there.
std::string TimeLeft(const Protocol::Data::sCaravanMoveData& caravan);
/// "x:431,Y:392", counted from 1 in the region.
std::string Coordinates(Vector3 place);

/// Sends one of the player's caravans to the village. Its notices tell the rest.
void CallHome(const Protocol::Data::sCaravanMoveData& caravan);
/// Flies the camera to a place of the player's region.
void LookAt(Vector3 place);

}  // namespace CaravanPanels
