/*
 * Checks the meshes that GeometryTool builds along paths and the lines it keeps until they are
 * erased. The Create functions are static and hand back a mesh, so corners and index counts are
 * compared directly. Drawn lines live in the shared instance, so the last test leaves it empty.
 */
#include <gmock/gmock.h>

#include "engine/render/Mesh.h"
#include "render/lines/GeometryTool.h"

namespace {

constexpr Color white{1, 1, 1, 1};

TEST(Lines, AreRowsOfSquares) {
    const auto squares = [](std::vector<Vector3> points) {
        return GeometryTool::CreateSquaredLine(points, GeometryTool::DefaultSize, white)->positions.size() /
               4;
    };
    EXPECT_EQ(squares({{0, 0, 0}, {2, 0, 0}}), 4u);
    EXPECT_EQ(squares({{0, 0, 0}}), 1u);
    EXPECT_EQ(squares({{1, 0, 0}, {1, 0, 0}}), 1u);
    EXPECT_EQ(squares({}), 0u);

    const std::vector<Vector3> one{{5, 1, 5}};
    const auto mesh = GeometryTool::CreateSquaredLine(one, GeometryTool::DefaultSize, white);
    EXPECT_EQ(mesh->indices.size(), 6u);
    // Corners 0 and 2 lie opposite each other, 0.12 from the point along x and z and raised by
    // 0.05.
    EXPECT_LT(glm::distance(mesh->positions[0], Vector3(4.88f, 1.05f, 5.12f)), 0.001f);
    EXPECT_LT(glm::distance(mesh->positions[2], Vector3(5.12f, 1.05f, 4.88f)), 0.001f);
}

TEST(Lines, AreBandsAndDashes) {
    const auto segment = GeometryTool::CreateLine({0, 0, 0}, {1, 0, 0}, 0.5f, white);
    EXPECT_EQ(segment->positions[0], Vector3(0, 0.05f, 0.5f));
    EXPECT_EQ(segment->positions[1], Vector3(1, 0.05f, 0.5f));
    EXPECT_EQ(segment->positions[2], Vector3(0, 0.05f, -0.5f));

    const std::vector<Vector3> corner{{0, 0, 0}, {1, 0, 0}, {1, 0, 1}};
    const auto band = GeometryTool::CreateLine(corner, 1, white);
    EXPECT_EQ(band->indices.size(), 12u);
    // The three points of one edge come before the three of the other, so indices 3 apart lie
    // across the band.
    const auto sideAt = [&](int point) { return band->positions[point] - band->positions[point + 3]; };
    EXPECT_LT(glm::distance(sideAt(0), sideAt(1)), 0.001f) << "an end is turned as its neighbour is";

    const std::vector<Vector3> way{{0, 0, 0}, {2, 0, 0}};
    // Length 2 is cut into three equal parts: a dash from 0 to 2/3, a gap, and a dash from 4/3 to
    // 2.
    const auto dashes = GeometryTool::CreateDottedLine(way, 0.1f, white);
    ASSERT_EQ(dashes->positions.size(), 8u);
    EXPECT_EQ(dashes->indices.size(), 12u);
    EXPECT_FLOAT_EQ(dashes->positions[2].x, 2 / 3.0f);
    EXPECT_FLOAT_EQ(dashes->positions[4].x, 4 / 3.0f);
}

TEST(Lines, StayUntilTheyAreErased) {
    GeometryTool& lines = GeometryTool::GetInstance();
    const std::vector<Vector3> way{{0, 0, 0}, {2, 0, 0}};
    for (int i = 0; i < 3; ++i) {
        lines.DrawLine(1, way, white, 1);
        lines.DrawLine(2, way, white, 1);
        EXPECT_EQ(lines.Count(), 2u) << "an erased one makes room for the next";
        lines.Erase(1);
        lines.Erase(7);
        EXPECT_EQ(lines.Count(), 1u);
    }
    lines.Erase();
    EXPECT_EQ(lines.Count(), 0u);
}

}  // namespace
