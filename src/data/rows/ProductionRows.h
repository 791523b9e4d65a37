#pragma once

#include "native/Views.h"

// The order counts.
// clang-format off
#include "data/rows/RowsBegin.inc"
#include "data/rows/production.inc"
#include "data/rows/RowsEnd.inc"
