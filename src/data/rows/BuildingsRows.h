#pragma once

#include "native/Views.h"

// The order counts.
// clang-format off
#include "data/rows/RowsBegin.inc"
#include "data/rows/buildings.inc"
#include "data/rows/RowsEnd.inc"
