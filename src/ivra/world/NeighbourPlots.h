#pragma once

namespace plots {

/// The neighbour has worked on the farm since the day before: there is something to do for a guest.
void LayNeighbourPlots();

}  // namespace plots
