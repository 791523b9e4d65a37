/*
 * Draws quads and sprites into a Painter and looks at the vertices and batches it has gathered. A
 * batch is a run of neighbouring quads with the same texture, effect and clip. Clips are kept as
 * rectangles on the screen, and quads that lie outside of them or are seen edge-on are left out.
 * When an opaque quad hides the whole picture, what was drawn before it is dropped.
 */
#include "engine/ui/Painter.h"

#include <gtest/gtest.h>

#include "engine/math/Rotation.h"

namespace {

const std::array<Color, 4> white{Color{1, 1, 1, 1}, {1, 1, 1, 1}, {1, 1, 1, 1}, {1, 1, 1, 1}};
const Rect whole{0, 0, 1, 1};

struct PainterTest : testing::Test {
    // All its bytes are zero, so it is fully transparent, which the test of covering quads counts
    // on.
    std::shared_ptr<Texture> one = Texture::Make(64, 64, std::vector<std::uint8_t>(64 * 64 * 4));
    std::shared_ptr<Texture> other = Texture::Make(1, 1, std::vector<std::uint8_t>(4));
    Painter painter;

    void Quad(const Rect& area, const std::shared_ptr<Texture>& texture) {
        painter.Quad(area, texture, whole, white);
    }
    /// The smallest and largest of a vertex's values.
    std::pair<float, float> Range(float Painter::Vertex::*value) const {
        // Starts from the first vertex, so something must have been painted before.
        float low = painter.Vertices()[0].*value, high = low;
        for (const auto& vertex : painter.Vertices()) {
            low = std::min(low, vertex.*value);
            high = std::max(high, vertex.*value);
        }
        return {low, high};
    }
};

TEST_F(PainterTest, MergesWhatIsDrawnAlike) {
    Quad({0, 0, 10, 10}, one);
    Quad({5, 5, 10, 10}, one);
    EXPECT_EQ(painter.Batches().size(), 1u);
    EXPECT_EQ(painter.Batches()[0].count, 12u);
    Quad({0, 0, 10, 10}, other);
    painter.SetEffect(Painter::Effect::Grey);
    Quad({0, 0, 10, 10}, other);
    painter.PushClip({0, 0, 5, 5});
    Quad({0, 0, 10, 10}, other);
    painter.PopClip();
    // Alike with the quad before the clipped one, but merging the two would change the order of
    // painting, so it gets a batch of its own.
    Quad({0, 0, 10, 10}, other);
    ASSERT_EQ(painter.Batches().size(), 5u);
    for (std::size_t i = 1; i < 5; ++i) {
        const auto& before = painter.Batches()[i - 1];
        EXPECT_EQ(painter.Batches()[i].first, before.first + before.count);
    }
}

TEST_F(PainterTest, ClipsLieInEachOtherAndLeaveOutWhatIsUnseen) {
    painter.SetMatrix(MakeMatrix({100, 0, 0}, {1, 0, 0, 0}, {2, 2, 2}));
    painter.PushClip({0, 0, 50, 50});
    painter.PushClip({25, -10, 100, 20});
    Quad({0, 0, 50, 50}, one);
    ASSERT_EQ(painter.Batches().size(), 1u);
    // The matrix applies to clips as well: the first covers 100 to 200 by 0 to 100, the second 150
    // to 350 by -20 to 20, and what they share remains.
    EXPECT_EQ(painter.Batches()[0].clip, (Rect{150, 0, 50, 20}));
    Quad({0, 20, 50, 50}, one);
    EXPECT_EQ(painter.Vertices().size(), 4u);
    painter.PushClip({500, 500, 5, 5});
    Quad({500, 500, 5, 5}, one);
    EXPECT_EQ(painter.Vertices().size(), 4u) << "the two clips have nothing in common";
}

TEST_F(PainterTest, TurnedEdgeOnNothingIsSeen) {
    painter.SetMatrix(MakeMatrix({0, 0, 0}, Rotation::FromEuler({0, 90, 0}), {1, 1, 1}));
    Quad({-5, -5, 10, 10}, one);
    EXPECT_TRUE(painter.Batches().empty());
}

TEST_F(PainterTest, ASpritesBordersKeepTheirSizeWhileThereIsRoom) {
    const Sprite sprite{"", one, {0, 0, 32, 32}, {8, 8, 8, 8}};
    const auto has_column = [&](float x, float u) {
        return std::any_of(painter.Vertices().begin(), painter.Vertices().end(), [&](auto& vertex) {
            return std::abs(vertex.x - x) < 0.01f && std::abs(vertex.u - u) < 0.001f;
        });
    };
    painter.Picture({0, 0, 100, 50}, sprite, {1, 1, 1, 1});
    EXPECT_EQ(painter.Vertices().size(), 36u);
    // The left border is 8 wide both in the texture and on the picture. The right one begins at
    // 100 - 8 = 92, where the sprite's column 32 - 8 = 24 belongs.
    EXPECT_TRUE(has_column(8, 8 / 64.0f));
    EXPECT_TRUE(has_column(92, 24 / 64.0f));

    painter.Clear();
    painter.Picture({0, 0, 100, 8}, sprite, {1, 1, 1, 1});
    EXPECT_TRUE(has_column(4, 8 / 64.0f)) << "half the height, so corners are half as large on both axes";
    EXPECT_EQ(Range(&Painter::Vertex::y), std::pair(0.0f, 8.0f));

    painter.Clear();
    painter.Picture({0, 0, 100, 50}, sprite, {1, 1, 1, 1}, {0.5f, 1});
    // Half of the picture is cut off, not squeezed: x = 50 lies midway through the stretched
    // middle, whose texture goes from 8 to 24, hence 16.
    EXPECT_EQ(Range(&Painter::Vertex::x), std::pair(0.0f, 50.0f));
    EXPECT_EQ(Range(&Painter::Vertex::u), std::pair(0.0f, 16 / 64.0f));
    painter.Clear();
    painter.Picture({0, 0, 100, 50}, sprite, {1, 1, 1, 1}, {0, 1});
    EXPECT_TRUE(painter.Batches().empty());
}

TEST_F(PainterTest, WhatCoversThePictureLeavesOneBatch) {
    const auto solid = Texture::Make(1, 1, std::vector<std::uint8_t>(4, 255));
    const Rect picture{0, 0, 160, 90};
    const auto covers = [&](auto paint) {
        painter.Clear({160, 90});
        Quad({10, 10, 50, 50}, other);
        paint();
        EXPECT_EQ(painter.CoversAll(), painter.Batches().size() == 1);
        return painter.CoversAll();
    };
    EXPECT_TRUE(covers([&] { Quad(picture, solid); }));
    EXPECT_TRUE(covers([&] { Quad({-20, 0, 200, 90}, solid); }));
    EXPECT_FALSE(covers([&] { Quad({1, 0, 159, 90}, solid); })) << "a column is left";
    EXPECT_FALSE(covers([&] { Quad(picture, one); })) << "the texture is clear";
    EXPECT_FALSE(covers([&] {
        painter.Quad(picture, solid, whole, {white[0], white[0], white[0], Color{1, 1, 1, 0.9f}});
    }));
    EXPECT_FALSE(covers([&] {
        painter.PushClip({0, 0, 100, 90});
        Quad(picture, solid);
    }));
    EXPECT_FALSE(covers([&] {
        // The bounds of the turned square, about -33 to 193 across and -80 to 146 up, hold the
        // whole picture, yet its corner at (0, 90) stays free. Comparing bounds alone would be
        // wrong here.
        painter.SetMatrix(MakeMatrix({80, -80, 0}, Rotation::FromEuler({0, 0, 45}), {1, 1, 1}));
        Quad({0, 0, 160, 160}, solid);
    })) << "it is turned";

    painter.Clear({160, 90});
    Quad(picture, solid);
    Quad({10, 10, 50, 50}, solid);
    EXPECT_EQ(painter.Batches().size(), 2u) << "what lies over it may be seen through, and is blended";
}

TEST_F(PainterTest, APicturesTopRowIsAtItsTop) {
    Quad({0, 0, 10, 20}, one);
    for (const auto& vertex : painter.Vertices())
        EXPECT_EQ(vertex.v, vertex.y == 20 ? 0 : 1);
}

}  // namespace
