#pragma once

#include <cstdint>
#include <vector>

#include "data/rows/ItemsRows.h"

/// What the player gets by luck.
namespace drops {

/// The group's rows; none for group 0.
std::vector<const DropList*> Of(std::int32_t group);
/// One of them by their weights; null when there is none.
const DropList* Draw(std::int32_t group);
/// From 0 up to, but without, a count; 0 for none.
std::int32_t Below(std::int32_t count);
/// The place of one of these, each as likely as its weight says; all are alike without weights. Not for an
/// empty list.
std::size_t Pick(std::vector<double> weights);
/// True so many times out of a hundred.
bool Happens(std::int32_t percent);

}  // namespace drops
