// Buildings that yield something by themselves.

#include "farm/ProduceManager.h"
#include "farm/WorkTest.h"
#include "farm/production/UIReceive.h"
#include "world/World.h"

namespace {

// Each test starts with one finished well; its id is what the window is opened with and what
// Waiting asks by.
class Yields : public WorkTest {
protected:
    void SetUp() override {
        WorkTest::SetUp();
        id = Build(well, 50, 29)->BuildingID;
        Wait();
    }
    std::int32_t Waiting() const {
        return ProduceManager::GetReceiveCountC::Ask<2>(ProduceManager::_instance(), id);
    }
    std::uint64_t id = 0;
};

TEST_F(Yields, PileUpUntilTheyAreFetched) {
    UIReceive& window = Open<UIReceive>(id);
    EXPECT_EQ(TextOf(window, "_countNow"), "0/12");
    Press(window, "slot");
    EXPECT_EQ(Count(water), 0);

    Pass(90);
    EXPECT_EQ(TextOf(window, "_countNow"), "3/12");
    EXPECT_TRUE(IsSeen(window, "_iconFX"));
    Press(window, "slot");
    EXPECT_EQ(Count(water), 3);
    EXPECT_EQ(Waiting(), 0);
    EXPECT_EQ(TextOf(window, "_receiveCountToday"), "98 more today");
    // Since the start 90 + 35 = 125 has passed, but only 35 since the fetch, so fetching must not
    // begin the cycle anew.
    Pass(35);
    EXPECT_EQ(Waiting(), 3) << "the cycle that had begun went on";

    // Far more time than filling takes: the pile stops at 12.
    Pass(6000);
    EXPECT_EQ(TextOf(window, "_countNow"), "12/12");
    EXPECT_TRUE(IsSeen(window, "_infoFullRoot"));
    EXPECT_FALSE(IsSeen(window, "_infoRoot"));
    // A building that still holds something refuses to be removed, so the id must go on finding
    // it.
    World::Instance()->Q_Remove(id);
    Wait();
    EXPECT_TRUE(Building::GetBuildingByID(id)) << "what is in it would be lost";
    Press(window, "slot");
    // The 3 fetched before and the full 12 make 15.
    EXPECT_EQ(Count(water), 15);
    EXPECT_FALSE(IsSeen(window, "_infoFullRoot"));
}

}  // namespace
