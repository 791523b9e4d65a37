#pragma once

#include "engine/math/Vector.h"
#include "protocol/enums/ToolFuncType.h"

/// A tool that is dragged over the ground: what lies below it is queued. Nothing counts before the tool has
/// been over the cell on which the player stands. Nothing happens off all domains, and before the marks of
/// cells are there.
namespace FarmDrag {

bool IsUnderWay();
/// With the player's place.
void Start(ToolFuncType tool, Vector3 position);
/// With the place under the finger. `product` is the crop to sow, or what to water with. `force` queues a
/// cell that nobody dragged over.
void Move(ToolFuncType tool, Vector3 position, std::uint32_t product = 0, bool force = false);
/// Why the present drag has done nothing, as a text for the player; 0 when it has done something.
std::int32_t WhyNothing(ToolFuncType tool);
/// With the player's place.
void Stop(ToolFuncType tool, Vector3 position);

}  // namespace FarmDrag
