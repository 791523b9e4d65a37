/*
 * Checks how records become bytes and come back, with sizes tested at compile time and values
 * through Pack, Unpacked and TNativeStruct. Members lie side by side unless a type sets a packing
 * of its own. Blocks of the same TNativeStruct type share a buffer, so the latest Pack decides
 * what it holds.
 */
#include <gtest/gtest.h>

#include "native/TNativeStruct.h"
#include "protocol/records/BlockSetRecords.h"

namespace {

enum class eCode : std::uint32_t { Ok = 0 };
struct Tight {
    std::int32_t key;
    std::uint16_t count;
    std::array<std::uint8_t, 3> bytes;
    FixedText<5> name;
};
// With a packing of 8 the key is followed by 4 empty bytes, then come 8 of id and the flag, filled
// up to 24.
struct Aligned {
    static constexpr int packing = 8;
    std::int32_t key;
    std::uint64_t id;
    bool on;
};
struct Nested {
    std::uint8_t flag;
    Aligned inner;
    Vector3 place;
};

static_assert(PackedSize<Tight> == 14);
static_assert(PackedSize<Aligned> == 24);
// 1 + 24 + 12: the inner record keeps its padding but starts right after the flag.
static_assert(PackedSize<Nested> == 37);
static_assert(TNativeStruct<std::int32_t, std::uint64_t>::Size() == 12);
static_assert(TNativeStruct<eCode, std::uint8_t, std::uint32_t>::Size() == 9);
static_assert(TNativeStruct<NString, NArray>::Size() == 24);
// 4 + 4 + 4, so a bool takes four bytes here.
static_assert(TNativeStruct<eCode, std::int32_t, bool>::Size() == 12);

TEST(Packed, RecordsComeBackFieldByField) {
    std::array<std::byte, 64> buffer{};
    const Nested sent{7, {1, 0x1122334455667788, true}, {1, 2, 3}};
    Pack(buffer.data() + 1, sent);  // unaligned on purpose
    // One byte of offset, one of flag and eight up to id, whose lowest byte comes first.
    EXPECT_EQ(buffer[1 + 1 + 8], std::byte{0x88});
    const auto back = Unpacked<Nested>(buffer.data() + 1);
    EXPECT_EQ(back.inner.id, sent.inner.id);
    EXPECT_TRUE(back.inner.on);
    EXPECT_EQ(back.place, sent.place);
}

TEST(Packed, TextsAreCutBetweenCharacters) {
    // One of the five bytes is kept for the end, which leaves four for the text.
    EXPECT_EQ(FixedText<5>("abcdef").Text(), "abcd");
    EXPECT_EQ(FixedText<5>("ab\xe4\xbd\xa0").Text(), "ab");  // the character has three bytes
    EXPECT_EQ(FixedText<6>("ab\xe4\xbd\xa0").Text(), "ab\xe4\xbd\xa0");
}

TEST(Packed, ACountFromOutsideStaysWithinItsArray) {
    std::array<std::byte, 51> bytes{};
    // The count lies at byte 44. The field keeps the 200, while Finished() stops at the ten
    // entries there are.
    bytes[44] = std::byte{200};
    const auto theme = Unpacked<BlockSetRecords::sUpdateDomainThemeBuilding>(bytes.data());
    EXPECT_EQ(theme.FinishedBuildingSetCount, 200);
    EXPECT_EQ(theme.Finished().size(), 10u);
}

TEST(Packed, BlocksShareTheirBufferButNotItsOldContent) {
    auto& first = TNativeStruct<FixedText<8>>::Set("longer");
    const char* buffer = static_cast<const char*>(first.Pack());
    TNativeStruct<FixedText<8>> other;
    other.v0 = "a";
    EXPECT_EQ(other.Pack(), buffer);
    EXPECT_EQ(std::string(buffer, 8), std::string("a\0\0\0\0\0\0\0", 8));
    EXPECT_THROW(first.UnPack(nullptr), std::invalid_argument);
    EXPECT_EQ(first.v0.Text(), "longer");
    EXPECT_EQ(TNativeStruct<FixedText<8>>::ResetData().v0.Text(), "");
    EXPECT_EQ(std::string(buffer), "a") << "only the values are emptied";
}

}  // namespace
