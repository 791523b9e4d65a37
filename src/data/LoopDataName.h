#pragma once

#include "native/Packed.h"

/// Where a walk over a table stands. The client fills in the name and sends the record back as it comes.
struct LoopDataName {
    NString Name;   // of the table's row type
    NPtr DataPtr;   // the current row, null after the last
    NPtr TablePtr;  // the library's place
};
static_assert(PackedSize<LoopDataName> == 24);
