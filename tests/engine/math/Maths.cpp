/*
 * Checks the engine's pure calculations: damped motion, directions and plane hits, curves read
 * from JSON, and random numbers. Each test calls the functions directly with values whose results
 * can be worked out by hand, and no scene or clock is needed. The one shared state is the random
 * generator, which its test seeds before use.
 */
#include <map>

#include <gtest/gtest.h>

#include "engine/math/Blend.h"
#include "engine/math/Curve.h"
#include "engine/math/Direction.h"
#include "engine/math/Random.h"
#include "engine/math/Ray.h"
#include "engine/system/Json.h"

namespace {

TEST(Maths, SmoothDampArrivesWithoutPassing) {
    for (const float delta : {0.01f, 0.1f, 1.0f}) {
        // The speed is handed back through the argument, so the same variable must go into the
        // next call.
        float value = 0, speed = 0;
        for (float time = 0; time < 5; time += delta) {
            const float before = value;
            value = SmoothDamp(value, 20, speed, 0.5f, delta);
            EXPECT_GE(value, before);
            EXPECT_LE(value, 20);
        }
        EXPECT_NEAR(value, 20, 0.01f) << delta;
    }
    float place = 0, speed = 100;  // much too fast
    for (int i = 0; i < 100; ++i) {
        place = SmoothDamp(place, 1, speed, 0.2f, 0.02f);
        EXPECT_LE(place, 1);
    }
    EXPECT_NEAR(place, 1, 1e-3f);
}

TEST(Maths, DirectionsHoldAtTheEdges) {
    EXPECT_EQ(Normalized(Vector3(0)), Vector3(0));
    EXPECT_FLOAT_EQ(AngleBetween({0, 0, 2}, {3, 0, 0}), 90);
    EXPECT_EQ(AngleBetween({0, 0, 0}, {3, 0, 0}), 0);
    // Direction and length are blended apart: half way from length 2 to length 4 is 3, at 45
    // degrees between the two axes.
    const Vector3 between = Slerp({0, 0, 2}, {4, 0, 0}, 0.5f);
    EXPECT_NEAR(glm::distance(between, Normalized(Vector3(1, 0, 1)) * 3.0f), 0, 1e-5f);
    EXPECT_NEAR(glm::length(Slerp({0, 0, 1}, {0, 0, -1}, 0.5f)), 1, 1e-5f) << "opposite ways";
    Vector3 normal(0, 3, 0), tangent(0, 1, 0);  // the same way: any square one will do
    MakeOrthonormal(normal, tangent);
    EXPECT_NEAR(glm::dot(normal, tangent), 0, 1e-6f);
    EXPECT_NEAR(glm::length(tangent), 1, 1e-6f);

    // The plane lies at y = 1, so a ray falling from y = 4 meets it after 3. Rays leading away or
    // running parallel give nothing.
    EXPECT_FLOAT_EQ(*HitPlane({{0, 4, 0}, {0, -1, 0}}, {9, 1, 9}, {0, 1, 0}), 3);
    EXPECT_FALSE(HitPlane({{0, 4, 0}, {0, 1, 0}}, {0, 1, 0}, {0, 1, 0}));
    EXPECT_FALSE(HitPlane({{0, 4, 0}, {1, 0, 0}}, {0, 1, 0}, {0, 1, 0}));
}

TEST(Maths, CurvesComeFromFiles) {
    const auto read = [](const char* text) {
        Curve curve;
        ReadValue(ParseJson(text), curve);
        return curve;
    };
    EXPECT_FLOAT_EQ(read(R"("linear")").At(0.25f), 0.25f);
    EXPECT_LT(read(R"("smooth")").At(0.25f), 0.2f);
    const Curve roof = read("[[0, 0], [1, 10], [3, 0]]");
    EXPECT_FLOAT_EQ(roof.At(0.5f), 5);
    // Half way down from (1, 10) to (3, 0). Outside the keys the nearest end's value holds.
    EXPECT_FLOAT_EQ(roof.At(2), 5);
    EXPECT_FLOAT_EQ(roof.At(-1), 0);
    EXPECT_FLOAT_EQ(roof.At(9), 0);
    EXPECT_FLOAT_EQ(roof.Length(), 3);
    // In turn: an unknown name, no keys, a key without a value, times running backwards, and
    // neither name nor list.
    for (const char* bad : {R"("bouncy")", "[]", "[[1]]", "[[1, 0], [0, 0]]", "7"})
        EXPECT_THROW(read(bad), std::runtime_error) << bad;
}

TEST(Maths, RandomIsEvenAndRepeats) {
    Random::Seed(7);
    std::map<int, int> counts;
    // The upper end is left out: -1, 0 and 1 can come, about 6000 / 3 = 2000 times each. An empty
    // range such as (4, 4) gives its lower end.
    for (int i = 0; i < 6000; ++i)
        ++counts[Random::Whole(-1, 2)];
    EXPECT_EQ(counts.size(), 3u);
    for (auto [number, count] : counts)
        EXPECT_NEAR(count, 2000, 200) << number;
    Random::Seed(7);
    const float first = Random::Range(2, 3);
    Random::Seed(7);
    EXPECT_EQ(Random::Range(2, 3), first);
    EXPECT_EQ(Random::Whole(4, 4), 4);
}

}  // namespace
