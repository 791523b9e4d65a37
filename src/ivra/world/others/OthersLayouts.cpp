/*
 * Holds four fixed plans for villages and hands out the one for a given kind. A plan says which
 * land lies in which slot, where the plots begin and what stands on which cells of its land.
 * LandOf leaves out land that OpensAt still holds back, and BuildingsOf passes over buildings
 * whose land is missing. Entries are taken from top to bottom, so the earlier ones stand when the
 * level allows too few.
 */
#include "ivra/world/others/OthersLayouts.h"

#include <array>

namespace others {
namespace {

// Keys of rows in BuildingListList. A name without a number counts on from the one before it: Path
// is 213, and a name put in front of it would make it 214.
enum Building {
    FlowerBed = 201,
    Bench,
    Lantern,
    Scarecrow,
    Signpost,
    WashingLine,
    Cottage,
    Fence = 211,
    Wall,
    Path,
    RoseArch,
    Mill = 301,
    Oven,
    Workyard,
    Kitchen,
    Loom,
    MusicFlower = 601,
    AnimalHouse = 701,
    Well = 1001,
    Beehive,
};

// Roads run along the edges of land, and across the middle of the field of the workshops: all stays free of
// them, and of what stands on land of any level.

constexpr Land orchardLand[] = {{0, Orchard}, {4, Pond}, {6, Field}, {9, Hamlet}, {15, Grove}};
// The two runs of Fence cover x 14 to 21 and 24 to 32, which leaves cells 22 and 23 as the gate.
constexpr Stands orchard[] = {
    {Mill, Field, 14, 31},
    {Oven, Field, 19, 31},
    {Well, Field, 24, 31},
    {Kitchen, Field, 29, 30},
    // Hens and cows behind a fence with a gate
    {AnimalHouse, Field, 15, 24},
    {AnimalHouse, Field, 21, 24},
    {AnimalHouse, Field, 27, 24},
    {Fence, Field, 14, 22, 0, 8},
    {Fence, Field, 24, 22, 0, 9},
    {Scarecrow, Field, 11, 19},
    {Scarecrow, Field, 11, 24},
    {Bench, Field, 2, 23},
    {Cottage, Hamlet, 12, 1},
    {Cottage, Hamlet, 2, 1},
    {Cottage, Hamlet, 16, 10},
    {WashingLine, Hamlet, 12, 10, 0, 2, 2},
    {FlowerBed, Hamlet, 7, 1},
};

constexpr Land gardenLand[] = {{1, Grove},   {2, FlowerMeadow}, {4, Pond},
                               {6, Orchard}, {9, Hamlet},       {10, Field}};
constexpr Stands garden[] = {
    {Mill, Field, 14, 32},
    {Oven, Field, 20, 33},
    {Well, Field, 26, 33},
    {AnimalHouse, Field, 31, 31},
    // Beds around a square, with an arch on each side, and flowers that sing in its middle
    {RoseArch, Field, 20, 20},
    {RoseArch, Field, 20, 28},
    {RoseArch, Field, 14, 24, 1},
    {RoseArch, Field, 26, 24, 1},
    {FlowerBed, Field, 14, 20, 0, 3, 2},
    {FlowerBed, Field, 22, 20, 0, 3, 2},
    {FlowerBed, Field, 14, 28, 0, 3, 2},
    {FlowerBed, Field, 22, 28, 0, 3, 2},
    {FlowerBed, Field, 14, 22, 0, 2, 0, 4},
    {FlowerBed, Field, 26, 22, 0, 2, 0, 4},
    {Bench, Field, 17, 26},
    {Bench, Field, 23, 26},
    {MusicFlower, Field, 18, 23, 0, 3, 2},
    {Path, Field, 20, 14, 0, 6, 0, 1},
    {Beehive, Field, 29, 24},
    {Cottage, Hamlet, 12, 1},
    {Cottage, Hamlet, 2, 1},
};

constexpr Land watersideLand[] = {{2, Brookside}, {5, Pond}, {8, Field}, {10, Hamlet}, {15, Grove}};
constexpr Stands waterside[] = {
    {Kitchen, Pond, 5, 0},         {Path, Pond, 3, 4, 0, 16},     {Bench, Pond, 12, 5, 0, 3, 2},
    {Lantern, Pond, 4, 3},         {Lantern, Pond, 8, 3},         {Lantern, Pond, 13, 3, 0, 2, 4},
    {Bench, Brookside, 11, 16, 1}, {Bench, Brookside, 11, 24, 1}, {Lantern, Brookside, 11, 20},
    {Mill, Field, 14, 30},         {Oven, Field, 19, 30},         {Well, Field, 24, 30},
    {AnimalHouse, Field, 15, 24},  {Cottage, Hamlet, 12, 1},      {Cottage, Hamlet, 2, 1},
};

constexpr Land workshopsLand[] = {{4, Field}, {6, Hamlet}, {7, Hill}, {10, Grove}, {13, Pond}};
// The wall along y 33 has both corners, so the side walls end at y 32 and no cell gets two.
constexpr Stands workshops[] = {
    {Mill, Field, 13, 28},
    {Oven, Field, 18, 29},
    {Workyard, Field, 23, 28},
    {Loom, Field, 13, 23},
    {Well, Field, 24, 23},
    {Lantern, Field, 18, 25, 0, 2, 3},
    // Walls on three sides, open towards the road
    {Wall, Field, 11, 33, 0, 17},
    {Wall, Field, 11, 23, 0, 10, 0, 1},
    {Wall, Field, 27, 23, 0, 10, 0, 1},
    {AnimalHouse, Field, 31, 27},
    {Cottage, Hamlet, 12, 1},
    {Signpost, Field, 29, 22},
};

}  // namespace

// The village's value is the index, so the rows have to keep the order of people::Village; a value
// beyond them makes at() throw.
const Layout& LayoutOf(people::Village village) {
    // The pair in the middle is the cell of the first plot. LayPlots goes six across and then on
    // to higher y, so with {4, 18} the cells from x 4 to 9 have to stay free from there on.
    static constexpr std::array<Layout, 4> all{{
        {orchardLand, {4, 18}, orchard},
        {gardenLand, {4, 5}, garden},
        {watersideLand, {29, 5}, waterside},
        {workshopsLand, {30, 9}, workshops},
    }};
    return all.at(static_cast<std::size_t>(village));
}

// A group without a case of its own is open from level 1.
std::uint32_t OpensAt(std::int32_t landGroup) {
    switch (landGroup) {
        case Orchard:
            return 6;
        case Hill:
            return 9;
        case FlowerMeadow:
            return 11;
        case Brookside:
            return 13;
        default:
            return 1;
    }
}

}  // namespace others
