/*
 * Checks the windows in which players see and change their land: the editor with its list, cards
 * and prices, the older editor, the rewards for buildings and the maker. The tests give the player
 * goods by command, let some frames pass and read what the window shows, finding its parts by node
 * name or component type. They ask above all whether an open window follows a change by itself,
 * whether a second tap costs more, and what OnReadyGame brings up to date after a new connection.
 */
#include <algorithm>

#include "build/DBSetManager.h"
#include "build/blocks/UIBlockMaker.h"
#include "build/blocks/UIDBSetAllList.h"
#include "build/blocks/UIDBSetAllListItem.h"
#include "build/blocks/UIDBSetBuildings.h"
#include "build/blocks/UIDBSetEditListItem.h"
#include "build/blocks/UIDomainblockGridItem.h"
#include "build/blocks/UIDomainblockSetNew.h"
#include "build/blocks/oldeditor/UIDomainblockSetC.h"
#include "data/GameDataManager.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Text.h"
#include "events/SessionEvents.h"
#include "player/PlayerRequests.h"
#include "world/VillageTest.h"

namespace {

/// What the player sees of their land, without the grid.
class LandPanels : public VillageTest {
protected:
    void SetUp() override {
        Begin();
        Arrive();
    }
    static void Wait() {
        for (int frame = 0; frame < 15; ++frame)
            RunFrame();
    }
    // Waits some frames more once the window is shown, so that what it asks for on opening can
    // arrive. It uses EXPECT because ASSERT can't stand in a function that returns a value.
    template <class Window>
    static Object* Open() {
        UIManager::OpenUI<Window>();
        EXPECT_TRUE(Until([] { return UIManager::IsShow<Window>(); }));
        Wait();
        return Window::Instance()->object;
    }
};

TEST_F(LandPanels, ListWhatIsRentedThenWhatCanBeHad) {
    constexpr std::int32_t flowers = 44000008, hill = 44000006, brookside = 44000007, lease = 15004108;
    Do("additem 4108 1");
    Do("additem 4106 10");
    ZORProtocol::Request_Q_Item_Use(lease);
    Wait();
    Open<UIDomainblockSetNew>()->FindDeep("_allList")->SetActive(true);
    UIDBSetAllList& list = *UIDBSetAllList::Instance();
    // The focus is cleared first, so that the page chooses its own first line and doesn't keep the
    // one from the page before.
    const auto first = [&](int page) {
        UIDBSetAllListItem::_focusGroup = 0;
        list.SetPage(page);
        return UIDBSetAllListItem::GetFocusPkey();
    };
    EXPECT_EQ(first(0), flowers);
    EXPECT_EQ(first(1), flowers);
    EXPECT_EQ(first(2), hill) << "there are enough pieces of it";

    DBSetManager::BuyOrUpgrade::Do(DBSetManager::_instance(), hill);
    Wait();
    EXPECT_EQ(UIDBSetAllListItem::GetFocusPkey(), brookside) << "the hill isn't on offer any more";
    Do("additem 4107 10");
    DBSetManager::BuyOrUpgrade::Do(DBSetManager::_instance(), brookside);
    Wait();
    EXPECT_EQ(UIDBSetAllListItem::GetFocusPkey(), 0);
    EXPECT_TRUE(list.object->FindDeep("nothing")->IsShown());
    const auto* described = list.object->FindDeep("_info");
    EXPECT_FALSE(described->IsShown()) << "nothing is left to be got";

    const auto at = [](int slot) {
        DBSetManager::BlockData asked;
        asked.index = slot;
        return DBSetManager::GetBlockDataC::Ask(DBSetManager::_instance(), asked).pkey;
    };
    list.SetInfo(brookside);
    described->FindDeep("_buttonEdit")->Get<Button>()->click();
    // Brookside begins in slot 11 and covers 15 below it, and a covered slot reads as 0. The field
    // moves up from 6 to 2, where it covers 2, 3, 6 and 7, and the grove goes from 15 to 14.
    EXPECT_EQ(std::pair(at(11), at(15)), std::pair(7, 0)) << "with its far corner in that of the grid";
    EXPECT_EQ(std::pair(at(2), at(14)), std::pair(1, 5)) << "the field and the grove make room";
    UIManager::CloseUI<UIDomainblockSetNew>();
}

/// A chest for buildings holds pieces of the land that the editor tells of.
TEST_F(LandPanels, TellAtOnceWhatCanBeImproved) {
    Do("addmoney 0 500");
    const Object* window = Open<UIDomainblockSetNew>();
    constexpr int orchard = 0;
    UIDomainblockSetNew::SetFocusIndex(orchard);
    Wait();
    // Counts the marks in both places that show a block, the grid and the row of cards, so one
    // block that can be improved gives 2.
    const auto marks = [&] {
        const auto isMarked = [](const auto* shown) {
            return shown->object->FindDeep("_upgradeMark")->IsShown();
        };
        return std::ranges::count_if(window->GetAllBelow<UIDomainblockGridItem>(), isMarked) +
               std::ranges::count_if(window->GetAllBelow<UIDBSetEditListItem>(), isMarked);
    };
    const auto* improve = window->FindDeep("_info")->FindDeep("_buttonUpgrade")->Get<Button>();
    EXPECT_FALSE(improve->IsUsable());
    EXPECT_EQ(marks(), 0);
    Do("additem 4102 8");
    Wait();
    EXPECT_TRUE(improve->IsUsable());
    UIDomainblockSetNew::SetFocusIndex(-1);
    EXPECT_EQ(marks(), 2) << "where it lies, and on its card";

    window->FindDeep("_allList")->SetActive(true);
    const auto lines = UIDBSetAllList::Instance()->object->GetAllBelow<UIDBSetAllListItem>();
    const auto canGrow = [](const UIDBSetAllListItem* line) {
        return line->object->FindDeep("_upMark")->IsShown();
    };
    const auto before = std::ranges::count_if(lines, canGrow);
    Do("additem 4101 20");
    Wait();
    // Compares the pointers in their order: a list that was built anew or sorted again would fail
    // here, even with the same blocks in it.
    ASSERT_EQ(UIDBSetAllList::Instance()->object->GetAllBelow<UIDBSetAllListItem>(), lines)
        << "nothing moves under the finger";
    EXPECT_EQ(std::ranges::count_if(lines, canGrow), before + 1);

    // That makes 24 pieces where 8 were enough for the first step, so the second tap doesn't fail
    // merely for want of pieces. The taps come without a frame between them, and level 2 must
    // still be the one that is owned.
    Do("additem 4102 16");
    Do("additem 3009 10");
    UIDomainblockSetNew::SetFocusIndex(orchard);
    improve->click();
    improve->click();
    Wait();
    EXPECT_TRUE(DBSetManager::Owns(*DBSetManager::GetData(2, 2))) << "a second tap doesn't pay for more";
    UIManager::CloseUI<UIDomainblockSetNew>();
}

TEST_F(LandPanels, PayOnceForASecondTapInTheOlderEditorToo) {
    constexpr std::int32_t hill = 6;
    // Eighteen pieces would pay for the hill at 10 and for its next level at 8, so a second
    // payment would show as level 2.
    Do("additem 4106 18");
    UIManager::OpenUI<UIDomainblockSet>();
    ASSERT_TRUE(Until([] { return UIManager::IsShow<UIDomainblockSet>(); }));
    UIDomainblockSetC::Instance()->OpenUpgrade(*DBSetManager::GetData(hill, 1));
    const auto* get = UIDomainblockSetC::Instance()->object->FindDeep("_buttonSummit")->Get<Button>();
    get->click();
    get->click();
    Wait();
    EXPECT_TRUE(DBSetManager::Owns(*DBSetManager::GetData(hill, 1)));
    UIManager::CloseUI<UIDomainblockSet>();
}

/// Such a chest also pays for the next place, and may bring the level that it needs.
TEST_F(LandPanels, TellAtOnceWhatTheNextPlaceStillNeeds) {
    const Object* price = Open<UIDomainblockSetNew>()->FindDeep("_unlock");
    Do("closeland");
    ZOREvent::Raise(OnReadyGame{});  // a new connection: nobody has told of the land meanwhile
    const auto look = [&] {
        std::vector<std::string> texts;
        for (const Text* text : price->GetAllBelow<Text>())
            texts.push_back(text->GetText());
        return texts;
    };
    // Takes the focus away and gives it back, so that the price is filled in from nothing. This is
    // the measure for what the open panel shows by itself.
    const auto lookAnew = [&] {
        UIDomainblockSetNew::SetFocusIndex(-1);
        UIDomainblockSetNew::SetFocusIndex(0);
        Wait();
        return look();
    };
    // The price depends on coins, materials and level, and each gain changes one of them. The text
    // must change without a touch and then equal that of a panel filled anew.
    for (const char* gain : {"addmoney 0 500", "additem 4003 4", "addexp 2000"}) {
        const auto before = lookAnew();
        Do(gain);
        Wait();
        const auto after = look();
        EXPECT_NE(after, before) << gain;
        EXPECT_EQ(after, lookAnew()) << gain;
    }
    UIManager::CloseUI<UIDomainblockSetNew>();
}

TEST_F(LandPanels, ShowAfterANewConnectionWhichChestsAreTaken) {
    constexpr std::int32_t pond = 44000004;
    Do("build 40000205 50 22 0");  // which suits it
    const Object* editor = Open<UIDomainblockSetNew>();
    UIDomainblockSetNew::OpenDBBuildings(pond);
    Wait();
    // Null once it is taken
    const auto take = [=]() -> const Button* {
        return editor->GetBelow<UIDBSetBuildingsRewardItem>()->object->GetBelow<Button>();
    };
    ASSERT_TRUE(take());
    take()->click();
    // The connection closes before a frame has run, so the editor doesn't hear that the chest was
    // taken and still offers it afterwards. Only OnReadyGame corrects that.
    Ivra::Call.GameNet_CloseConnect();
    Ivra::Call.GameNet_ConnectLoginServer("localhost", 1, account, 1, "token", 0);
    Wait();
    ASSERT_TRUE(take()) << "nobody has told of it";
    ZOREvent::Raise(OnReadyGame{});
    EXPECT_FALSE(take());
}

TEST_F(LandPanels, TakeNoMoreIntoTheMakerThanThereIs) {
    constexpr std::int32_t wheat = 15002001, carrot = 15002002;
    for (const char* thing :
         {"additem 2001 3", "additem 2002 1", "additem 3001 2", "additem 4001 1", "additem 4002 1"})
        Do(thing);
    // Leaves the query made on opening without an answer, so that the window has to ask again on
    // OnReadyGame.
    Do("silent Q_QueryForge");
    const Object* window = Open<UIBlockMaker>();
    const auto* submit = window->FindDeep("_submit")->Get<Button>();
    // The first six materials in the window are the places to fill, and what follows them is the
    // list to choose from. An empty place has the key 0.
    constexpr std::ptrdiff_t places = 6;
    const auto shown = [&] { return window->GetAllBelow<UIBlockMakerMaterial>(); };
    const auto press = [](const UIBlockMakerMaterial* thing) { thing->object->Get<Button>()->click(); };
    const auto pressListed = [&](std::int32_t key) {
        const auto things = shown();
        const auto found = std::find_if(things.begin() + places, things.end(),
                                        [&](const auto* thing) { return thing->GetPKey() == key; });
        ASSERT_NE(found, things.end());
        press(*found);
        RunFrame();
    };
    const auto chosen = [&] {
        std::vector<std::int32_t> keys;
        for (const auto* thing : shown())
            if (keys.size() < places) keys.push_back(thing->GetPKey());
        return keys;
    };
    ZOREvent::Raise(OnReadyGame{});
    Wait();
    ASSERT_FALSE(shown().empty()) << "a new connection asks again what the old one took along";
    press(shown().front());
    RunFrame();
    pressListed(carrot);
    pressListed(carrot);
    EXPECT_EQ(chosen(), (std::vector<std::int32_t>{carrot, 0, 0, 0, 0, 0})) << "there is one carrot";
    pressListed(wheat);
    EXPECT_EQ(chosen(), (std::vector<std::int32_t>{carrot, wheat, 0, 0, 0, 0}));
    EXPECT_EQ(shown().back()->_Type(), 2) << "the next kind is listed";
    EXPECT_FALSE(submit->IsUsable());

    // Fills only the places that are still empty; the carrot and the wheat are kept.
    window->FindDeep("_randomMaterial")->Get<Button>()->click();
    RunFrame();
    EXPECT_EQ(std::ranges::count(chosen(), 0), 0);
    EXPECT_EQ(chosen().front(), carrot) << "what was chosen stays";
    EXPECT_TRUE(submit->IsUsable());
    press(shown().front());
    RunFrame();
    // Pressing a filled place empties it, and the wheat moves up within its pair while the other
    // kinds stay put. Only the first two places have a fixed answer, as the rest were picked at
    // random.
    EXPECT_EQ(chosen(), (std::vector{wheat, 0, chosen()[2], chosen()[3], chosen()[4], chosen()[5]}));
    EXPECT_FALSE(submit->IsUsable());
    UIManager::CloseUI<UIBlockMaker>();
}

}  // namespace
