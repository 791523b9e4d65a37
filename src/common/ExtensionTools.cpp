/*
 * Holds the helpers that need no template: bits in an array of 32-bit words, colours, and the
 * removal of children. The array functions pick the word and leave the bit to the single-word
 * versions, whose index goes round at 32.
 */
#include "common/ExtensionTools.h"

namespace ExtensionTools {

static constexpr int _intBitCount = 32;

void InitialStatusByBit(BitArray& target, int bitCount) {
    // Rounds up: 33 bits need (33 + 31) / 32 = 2 words.
    const int words = (bitCount + _intBitCount - 1) / _intBitCount;
    if (words > 0 && static_cast<int>(target.size()) != words) target.assign(words, 0);
}

static bool HasBit(const BitArray& array, int index) {
    // The sign is tested first, since -1 / 32 is 0 and would pass as the first word.
    return index >= 0 && static_cast<std::size_t>(index / _intBitCount) < array.size();
}

void SetStatusByBit(BitArray& array, int index, bool b) {
    if (!HasBit(array, index)) return;
    std::uint32_t& word = array[index / _intBitCount];
    word = SetStatusByBit(word, index, b);
}

bool CheckStatusByBit(const BitArray& array, int index) {
    return HasBit(array, index) && CheckStatusByBit(array[index / _intBitCount], index);
}

Color HexToColor(std::uint32_t hex) {
    const auto part = [hex](int shift) { return static_cast<float>(hex >> shift & 255) / 255; };
    return {part(24), part(16), part(8), part(0)};
}

Color Lerp(const Color& source, const Color& target, float rate) {
    return {Lerp(source.r, target.r, rate), Lerp(source.g, target.g, rate), Lerp(source.b, target.b, rate),
            Lerp(source.a, target.a, rate)};
}

void DestroyAllChildren(Object* parent) {
    if (parent) parent->DestroyChildren();
}

}  // namespace ExtensionTools
