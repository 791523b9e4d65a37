#pragma once

#include "protocol/records/bigmap/BigMapRecords.h"

/// The player's village as it stands on the big map. Each change is kept; whoever changes it tells the
/// client.
namespace ownvillage {

/// 0 while it has no place there: that comes with a lesson.
std::uint32_t Region();
std::uint32_t Cell();
/// Its record for the map: a village with its look and owner.
Protocol::Data::sDynUnitData Unit();

void MoveTo(std::uint32_t cell);
/// A row of `PlayerFarmVillageSkin`.
void Wear(std::int32_t skin);

/// The record of the lesson with which it gets its place.
std::int32_t BringsPlace();
/// Tells the client of the new place.
void TellPlace();

}  // namespace ownvillage
