#pragma once

struct ActivityList;

/// Feasts in which the player runs against the others.
namespace races {

/// A letter brings it, once, when the race is over and the player took part. Nothing for other feasts.
void GivePrize(const ActivityList& feast);

}  // namespace races
