#pragma once

#include "native/Packed.h"

// How the game library names a cached value, and hands over one that is a text.
namespace CacheRecords {
using Key = FixedText<64>;
using Text = FixedText<64>;
}  // namespace CacheRecords
