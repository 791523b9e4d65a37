/*
 * Puts a small device table into the game's data manager and checks which screen edges
 * PinToSafeArea reads from it for a device name.
 */
#include "data/LoadedTables.h"
#include "data/rows/SystemRows.h"
#include "native/Read.h"
#include "native/TNativeStruct.h"
#include "ui/window/PinToSafeArea.h"

TEST_F(LoadedTables, TheLastRowThatNamesTheDeviceSaysWhatItsScreenHides) {
    const std::string devices =
        "Pkey,Devicemodel,Topshift,Buttomshift,Leftshift,Rightshift\n"
        "1,Leaf,40,20,0,0\n"
        "2,Leaf P,0,0,30,5\n"
        "3,leaf,1,1,1,1\n";
    GameDataManager::_instance()->DoNativeFunction("SetupTable", TableTool<SafeAreaList>::TableID(),
                                                   NString::CreateNString("SafeAreaList"),
                                                   NArray::CreateNArray<char>(devices));
    // Only row 1 fits, as case counts: y is 40 and height 40 + 20 = 60.
    EXPECT_EQ(PinToSafeArea::GetShift("The Leaf 7"), (Rect{0, 40, 0, 60}));
    // Rows 1 and 2 both fit; the later gives width 30 + 5 = 35.
    EXPECT_EQ(PinToSafeArea::GetShift("Leaf P2"), (Rect{30, 0, 35, 0}));
    EXPECT_EQ(PinToSafeArea::GetShift("Stone"), (Rect{0, 0, 0, 0}));
}
