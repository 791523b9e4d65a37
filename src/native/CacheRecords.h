#pragma once

#include "native/Packed.h"

// How the game library names a cached value, and hands over one that is a text.
namespace CacheRecords {
using Key = FixedText<64>;

struct StringOnly {
    Key key;
};
struct StringInt {
    Key key;
    std::int32_t value = 0;
};
struct StringFloat {
    Key key;
    float value = 0;
};
struct StringString {
    Key key;
    FixedText<64> value;
};
static_assert(PackedSize<StringOnly> == 64 && PackedSize<StringInt> == 68 && PackedSize<StringFloat> == 68 &&
              PackedSize<StringString> == 128);

}  // namespace CacheRecords
