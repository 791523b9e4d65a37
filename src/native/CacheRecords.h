#pragma once

#include "native/Packed.h"

// How the game library names a cached value, and hands one over.
namespace CacheRecords {

struct StringOnly {
    FixedText<64> key;
};
struct StringInt {
    FixedText<64> key;
    std::int32_t value;
};
struct StringFloat {
    FixedText<64> key;
    float value;
};
struct StringString {
    FixedText<64> key;
    FixedText<64> value;
};
static_assert(PackedSize<StringOnly> == 64 && PackedSize<StringInt> == 68);
static_assert(PackedSize<StringFloat> == 68 && PackedSize<StringString> == 128);

}  // namespace CacheRecords
