/*
 * Checks that cells and areas are numbered from the corner of their own region, and that a cell's
 * number survives the way to a place and back.
 */
#include <gtest/gtest.h>

#include "bigmap/places/BigMapRegion.h"
#include "protocol/BigMapGrid.h"

TEST(BigMapRegions, CountCellsAndAreasFromTheirOwnCorner) {
    struct Case {
        Vector3 place;
        std::int32_t area;
        std::uint32_t grid;
    };
    // Cells count from 1 along x, then in rows of 800 along z, so z 799.9 gives 800 * 799 + 1. At
    // 800 the next region starts again with 1.
    for (const Case& one :
         {Case{{0, 0, 0}, 1, 1}, Case{{799.9f, 0, 0}, 16, 800}, Case{{0, 0, 799.9f}, 241, 800 * 799 + 1},
          Case{{800, 0, 800}, 1, 1}, Case{{799, 0, 799}, 256, 640000}}) {
        EXPECT_EQ(BigMapRegion::UnitPosToGrid(one.place), one.grid);
        EXPECT_EQ(BigMapGrid::AreaOfGrid(one.grid), one.area);
        EXPECT_EQ(BigMapRegion::UnitPosToGrid(BigMapRegion::UnitGridToPos(one.grid)), one.grid);
    }
    EXPECT_NE(BigMapRegion::UnitID(3, 5), BigMapRegion::UnitID(5, 3));
}
