#pragma once

#include "native/Views.h"

// clang-format off: the order counts
#include "data/rows/RowsBegin.inc"
#include "data/rows/quests.inc"
#include "data/rows/RowsEnd.inc"
