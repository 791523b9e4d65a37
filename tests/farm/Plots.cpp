// Fields: the player digs, sows, waters and reaps, at home and as a guest.

#include "engine/ui/graphics/Picture.h"
#include "engine/ui/graphics/Text.h"
#include "events/FarmEvents.h"
#include "events/FlyToRequests.h"
#include "events/PlayerEvents.h"
#include "events/ZOREvent.h"
#include "farm/FarmInteractService.h"
#include "farm/plots/Crop.h"
#include "farm/plots/FarmDrag.h"
#include "farm/plots/FarmWork.h"
#include "farm/plots/FarmlandData.h"
#include "farm/tools/FarmToolPageItem.h"
#include "farm/tools/UIFarmTool.h"
#include "hud/UIMainInfo.h"
#include "player/progress/ActionPoints.h"
#include "player/progress/PlayerTools.h"
#include "session/ServerTime.h"
#include "session/TimeComponent.h"
#include "ui/dialog/UIPromptMessage.h"
#include "world/VillageTest.h"
#include "world/World.h"
#include "world/domain/Building.h"
#include "world/domain/Domain.h"
#include "world/entities/players/PlayerEntity.h"

namespace {

using testing::ElementsAre;

// Two sorts of key that must not be mixed up: those on this line are things in the bag, for
// additem and Count, while the ones declared next are what a drag takes as its product and what
// the direct requests carry.
constexpr std::int32_t wheatSeeds = 15001001, strawberryPlants = 15001005, strawberry = 15002013,
                       water = 15001201;
constexpr std::uint32_t wheatCrop = 30000001, strawberryCrop = 30000005, withWater = 31000001;

// The player stands on a cell of the farm, Drag queues cells for a tool, and Work also carries the
// queue out and waits for its end. What happened is read from three places: the plots in the
// player's data, the events gathered in heard, and the objects counted in flown. A drag takes in
// the player's own cell first, so Work with an empty list works on just that one.
class Fields : public VillageTest {
protected:
    void SetUp() override {
        Begin();
        Arrive();
        // The farm can be asked for only after Arrive, and everything below depends on it, so a
        // missing one ends the set-up here.
        farm = Domain::GetMyDomain();
        ASSERT_TRUE(farm);
        // The order in which these three add their words is checked as well, not only that they
        // came.
        ZOREvent::Register<OnFarmActionBegun>(this, [this](const auto&) { heard.emplace_back("begun"); });
        ZOREvent::Register<OnFarmSeriesBegun>(this, [this](const auto&) { heard.emplace_back("series"); });
        ZOREvent::Register<OnFarmActionFinished>(this,
                                                 [this](const auto&) { heard.emplace_back("finished"); });
        // Objects that fly anywhere but to the bag are left out, so that flown counts the goods of
        // a harvest alone.
        ZOREvent::Register<RequestFlyObject>(this, [this](const RequestFlyObject& request) {
            if (request.FlyEndType == eFlyEndType::Bag) ++flown;
        });
        // This is the first cell of row, so a drag over row starts at the player's feet.
        PlayerEntity::mainPlayer()->SetPosition(PlaceOf({46, 42}));
        RunFrame();
    }

    Vector3 PlaceOf(GridPosition cell) const {
        // Half a cell is added along both ground axes. The point then lies in the middle of the
        // cell and not on a border, where turning it back into a cell could give the neighbour.
        return farm->GridToPos(cell.x, cell.y) + Vector3(farm->GridSize() / 2, 0, farm->GridSize() / 2);
    }
    /// Over these cells, from the one on which the player stands.
    void Drag(ToolFuncType tool, const std::vector<GridPosition>& cells, std::uint32_t product = 0) {
        // The position is taken once, before anything moves, and serves for the start, the first
        // cell and the stop. After Stop the cells are only queued: FarmWork::Begin sends the
        // player off, which Work does and a test may do by itself.
        const Vector3 player = PlayerEntity::mainPlayer()->position();
        FarmDrag::Start(tool, player);
        FarmWork::beginAction();
        RunFrame();
        // The own cell has to come first, as a drag that starts elsewhere counts nothing.
        FarmDrag::Move(tool, player, product);
        for (const GridPosition cell : cells)
            FarmDrag::Move(tool, PlaceOf(cell), product);
        FarmDrag::Stop(tool, player);
    }
    void Work(ToolFuncType tool, const std::vector<GridPosition>& cells, std::uint32_t product = 0) {
        // Without this the "finished" of an earlier work would still be last in the list, and the
        // wait below would end at once.
        heard.clear();
        Drag(tool, cells, product);
        FarmWork::Begin();
        // The list is empty until the first event comes, and back() may not be called on an empty
        // vector.
        EXPECT_TRUE(Until([&] { return !heard.empty() && heard.back() == "finished"; }));
        RunFrames();
    }
    static void RunFrames() {
        for (int frame = 0; frame < 5; ++frame)
            RunFrame();
    }
    // Empty when there is no plot on that cell. The plot comes as a value, so after a change it
    // has to be asked for again.
    std::optional<UpdatePlant> At(GridPosition cell) const {
        return plots.GetTargetFarmData(farm->_DomainID, cell.x, cell.y);
    }
    ePlantState StatusAt(GridPosition cell) const {
        const auto plot = At(cell);
        // A cell without a plot reads as None, so one that was never dug and one that was cleared
        // look the same to a test.
        return plot ? plot->status : ePlantState::None;
    }
    /// What the tool bar offers.
    static bool Offers(UIFarmTool::Bar type) {
        // The bar has to exist already, as it is dereferenced before the waiting starts. A test
        // that threw it away must wait for Instance() first.
        const UIFarmTool& bar = *UIFarmTool::Instance();
        return Until([&] { return bar.isShow() && bar.nowType() == type; });
    }
    static void Pass(int seconds) {
        // Server time counts in milliseconds. The frame afterwards lets the world notice the new
        // time.
        PassServerTime(seconds * 1000);
        RunFrame();
    }

    const std::vector<GridPosition> row{{46, 42}, {47, 42}, {48, 42}};
    // It belongs to the village that is loaded. A test that changes the scene has to fetch it
    // again before it uses PlaceOf or At.
    Ref<Domain> farm;
    FarmlandData& plots = PlayerData::Of<FarmlandData>();
    // The events of the current work in the order they came; Work empties it at each start.
    std::vector<std::string> heard;
    int flown = 0;
};

// One row goes through its whole life, from bare ground back to bare ground, and each step needs
// the state that the one before has left.
TEST_F(Fields, AreDugSownWateredAndReaped) {
    Do(fmt::format("additem {} 3", wheatSeeds));
    Work(ToolFuncType::format, row);
    EXPECT_THAT(heard, ElementsAre("begun", "series", "finished"));
    for (const GridPosition cell : row)
        EXPECT_EQ(StatusAt(cell), ePlantState::Format) << cell.x;
    EXPECT_FALSE(farm->CheckBuildingPlace(46, 42)) << "nothing can be built there";

    // Counted after the gift, so what the player owned before doesn't matter: three plots take
    // three seeds.
    const std::int32_t seeds = Count(wheatSeeds);
    Work(ToolFuncType::planting, row, wheatCrop);
    EXPECT_EQ(Count(wheatSeeds), seeds - 3);
    ASSERT_EQ(StatusAt(row[0]), ePlantState::Grow);
    EXPECT_EQ(Object::FindAll<Crop>().size(), 3u);

    Do(fmt::format("additem {} 1", water));
    // Having sown the row, the player need not stand on its first cell any more. The empty list
    // below waters whatever cell is underfoot, so that cell is looked up.
    const GridPosition here = farm->PosToGrid(PlayerEntity::mainPlayer()->position());
    const std::uint64_t before = At(here)->FinishTime;
    Work(ToolFuncType::watering, {}, withWater);
    EXPECT_THAT(heard, ElementsAre("begun", "finished")) << "one plot is no series";
    // Times are in milliseconds: one watering brings the harvest 30 seconds nearer and uses up the
    // single water.
    EXPECT_EQ(At(here)->FinishTime, before - 30'000);
    EXPECT_EQ(Count(water), 0);

    // Work on unripe crops still runs to its "finished"; it just leaves the plots as they are.
    Work(ToolFuncType::harvest, row);
    EXPECT_EQ(StatusAt(row[1]), ePlantState::Grow) << "it isn't ripe";
    // Long enough also for the two plots that got no water, as the next harvest has to bring the
    // yield of all three.
    Pass(61);
    const std::int32_t had = Count(wheat);
    Work(ToolFuncType::harvest, row);
    // Two for each plot, so 3 x 2 = 6. The plots go back to Format, not None, and could be sown
    // again.
    EXPECT_EQ(Count(wheat), had + 6);
    EXPECT_EQ(StatusAt(row[2]), ePlantState::Format);
    EXPECT_TRUE(Until([] { return Object::FindAll<Crop>().empty(); }));
    // One flight for each plot reaped, not one for each of the six pieces.
    EXPECT_EQ(flown, 3);

    Work(ToolFuncType::removeFormated, row);
    EXPECT_EQ(plots.getTargetFarmCount(farm->_DomainID), 0);
    EXPECT_TRUE(farm->CheckBuildingPlace(46, 42));
}

TEST_F(Fields, ADragCountsFromThePlayersOwnCellOn) {
    const Vector3 player = PlayerEntity::mainPlayer()->position();
    FarmDrag::Start(ToolFuncType::format, player);
    // The drag goes to the neighbouring cell without having touched the player's own, so nothing
    // is queued yet.
    FarmDrag::Move(ToolFuncType::format, PlaceOf(row[1]));
    EXPECT_EQ(plots.GetPreFarmCount(player), 0);
    // The key of the message that tells the player why nothing was queued. Once something is,
    // WhyNothing gives 0.
    constexpr std::int32_t beginAtYourFeet = 1748025;
    EXPECT_EQ(FarmDrag::WhyNothing(ToolFuncType::format), beginAtYourFeet);
    FarmDrag::Move(ToolFuncType::format, player);
    FarmDrag::Move(ToolFuncType::format, PlaceOf(row[1]));
    FarmDrag::Move(ToolFuncType::format, PlaceOf(row[1]));
    EXPECT_EQ(plots.GetPreFarmCount(player), 2) << "each cell once";
    EXPECT_EQ(FarmDrag::WhyNothing(ToolFuncType::format), 0);
    // A Ref turns empty when its object is destroyed, so this one shows below whether the tool
    // model went together with the queue.
    const Ref<Object> tool = plots.GetAllPreList().front()->model;
    ASSERT_TRUE(tool);

    // As many as the player's level allows
    for (int x = 40; x < 70; ++x)
        FarmDrag::Move(ToolFuncType::format, PlaceOf({x, 44}));
    // Thirty more cells were offered to the two that already count, yet the queue stops at 15.
    EXPECT_EQ(plots.GetPreFarmCount(player), 15);
    FarmDrag::Stop(ToolFuncType::format, player);
    // FarmWork::Begin was never called here: interrupting must also clear a queue that was only
    // dragged.
    FarmWork::Interrupt();
    EXPECT_FALSE(tool) << "the tools go with the queue";
}

TEST_F(Fields, WhateverStopsTheWorkGivesAllBack) {
    struct Stop {
        const char* what;
        std::function<void()> stop;
    };
    // Each of these must leave the same state behind: the end is announced, nobody is farming, the
    // queue is empty and the cells not yet reached are untouched.
    const Stop stops[] = {
        {"the player", [] { FarmWork::Interrupt(); }},
        {"another way", [] { PlayerEntity::mainPlayer()->StopMove(false); }},
        {"a lost connection", [this] { Do("disconnect 7"); }},
    };
    for (const auto& [what, stop] : stops) {
        heard.clear();
        // The round before left the player somewhere on the way, so each one starts again from the
        // same cell.
        PlayerEntity::mainPlayer()->SetPosition(PlaceOf({46, 42}));
        RunFrame();
        // The last cell is 18 cells away (64 - 46), too far to be reached in the ten frames below,
        // so the work is stopped while the player is still on the way.
        Drag(ToolFuncType::format, {{60, 42}, {62, 42}, {64, 42}});
        FarmWork::Begin();
        for (int frame = 0; frame < 10; ++frame)
            RunFrame();
        stop();
        EXPECT_TRUE(Until([&] { return heard.back() == "finished"; })) << what;
        EXPECT_FALSE(plots.isFarming()) << what;
        EXPECT_TRUE(plots.GetAllPreList().empty()) << what;
        // The last cell is the one to look at, as the player's own is in the queue too and may
        // have been dug before the stop.
        EXPECT_EQ(StatusAt({64, 42}), ePlantState::None) << what;
    }
}

TEST_F(Fields, APlotBehindAFenceDoesntKeepThePlayerFromTheOthers) {
    constexpr GridPosition fenced{50, 42}, last{46, 44};
    // Eight pieces, the 3 x 3 square without its middle: x from 49 to 51 and y from 41 to 43
    // around (50, 42).
    for (int x = -1; x <= 1; ++x)
        for (int y = -1; y <= 1; ++y)
            if (x != 0 || y != 0) Do(fmt::format("build 40000211 {} {} 0", fenced.x + x, fenced.y + y));
    RunFrames();
    // The fenced cell stands before the other in the queue, so the second plot is dug only if the
    // work gives up the first and goes on.
    Work(ToolFuncType::format, {fenced, last});
    EXPECT_EQ(StatusAt(fenced), ePlantState::None);
    EXPECT_EQ(StatusAt(last), ePlantState::Format);
}

TEST_F(Fields, TheBarHoldsWhatThePlotNeedsAndGivesTheScreenBack) {
    UIFarmTool& bar = *UIFarmTool::Instance();
    // The main window stands for the rest of the screen: it has to hide while a tool is in the
    // hand and come back in every case, also when no pointer-up arrives.
    const Object& others = *UIManager::GetUI<UIMainInfo>()->object;
    // Counted anew at each call, as the bar changes its items while the test goes on.
    const auto waterings = [&] { return bar.object->GetAllBelow<WateringPageItem>().size(); };
    PointerEvent finger;

    ASSERT_TRUE(Offers(UIFarmTool::Plough));
    FarmToolPageItem& plough = *bar.object->GetAllBelow<FarmToolPageItem>().front();
    plough.PointerDown(finger);
    EXPECT_FALSE(others.IsShown());
    plough.PointerUp(finger);
    EXPECT_TRUE(others.IsShown()) << "a swipe that was no drag";
    PlayerData::Of<PlayerTools>().SetToolLevel(plough.pKey, 2);
    // The level was set in the data, and this event is what the bar listens to. The picture has to
    // follow; afterwards the level goes back to 1 for the digging below.
    ZOREvent::Raise(OnPlayerToolRefreshed{});
    EXPECT_EQ(plough.object->GetBelow<Picture>()->Address(), "Icon/plough_iron");
    PlayerData::Of<PlayerTools>().SetToolLevel(plough.pKey, 1);
    // The finger goes down and never up again: the digging changes the bar to seeds while the
    // plough is still held, and that alone must bring the main window back.
    plough.PointerDown(finger);
    Work(ToolFuncType::format, {});
    ASSERT_TRUE(Offers(UIFarmTool::Seeds));
    EXPECT_TRUE(others.IsShown()) << "the plough went out of the hand";
    EXPECT_FALSE(bar.IsWorking());

    // Only a seed in the state normal can be taken in the hand and hides the main window. One in
    // the state unlock shows a tip on release instead, which goes when the pointer leaves.
    for (SeedPageItem* seeds : bar.object->GetAllBelow<SeedPageItem>()) {
        seeds->PointerDown(finger);
        EXPECT_EQ(others.IsShown(), seeds->state() != SeedPageItem::State::normal) << seeds->GetPKey();
        seeds->PointerUp(finger);
        EXPECT_EQ(bar.LockTip->IsShown(), seeds->state() == SeedPageItem::State::unlock);
        seeds->PointerExit(finger);
        EXPECT_FALSE(bar.LockTip->IsShown());
    }

    Do(fmt::format("additem {} 1", wheatSeeds));
    Work(ToolFuncType::planting, {}, wheatCrop);
    ASSERT_TRUE(Offers(UIFarmTool::Water));
    // The bar is of the watering type even without water in the bag, but has no item to drag until
    // some is added.
    EXPECT_EQ(waterings(), 0u);
    Do(fmt::format("additem {} 1", water));
    RunFrames();
    EXPECT_EQ(waterings(), 1u) << "the bar hears of it";
}

TEST_F(Fields, APloughThatCanDigNoMoreOnlySaysSo) {
    std::vector<GridPosition> all;
    // Fifteen cells, x from 46 to 60, which is just as many as the level allows.
    for (int x = 46; x < 61; ++x)
        all.push_back({x, 42});
    Work(ToolFuncType::format, all);
    // A cell without a plot, three rows on, so the bar offers the plough again although nothing
    // more can be dug.
    PlayerEntity::mainPlayer()->SetPosition(PlaceOf({50, 45}));
    ASSERT_TRUE(Offers(UIFarmTool::Plough));
    FarmToolPageItem& plough = *UIFarmTool::Instance()->object->GetAllBelow<FarmToolPageItem>().front();
    PointerEvent finger;
    plough.PointerDown(finger);
    plough.PointerUp(finger);
    ASSERT_TRUE(Until([] { return UIManager::IsShow<UIPromptMessage>(); }));
    std::vector<std::string> told;
    for (const Text* text :
         UIManager::GetUI<UIPromptMessage>()->object->FindDeep("Group")->GetAllBelow<Text>())
        told.push_back(text->GetText());
    // Exactly one text: the message comes once, and no other reason is told with it.
    EXPECT_THAT(told, ElementsAre("Your level allows no more fields."));
}

TEST_F(Fields, HaveTheirBarAlsoAfterItWasThrownAway) {
    ASSERT_TRUE(Offers(UIFarmTool::Plough));
    // Far from the plots, so the bar closes first and is unloaded only while it isn't shown.
    PlayerEntity::mainPlayer()->SetPosition(PlaceOf({25, 5}));
    ASSERT_TRUE(Until([] { return !UIManager::IsShow<UIFarmTool>(); }));
    UIManager::instance()->Unload(UIManager::HashOf<UIFarmTool>());  // as ten other windows do
    RunFrames();
    ASSERT_FALSE(UIFarmTool::Instance());
    PlayerEntity::mainPlayer()->SetPosition(PlaceOf({46, 42}));
    // Offers dereferences the bar, so its return has to be awaited before asking what it holds.
    ASSERT_TRUE(Until([] { return UIFarmTool::Instance() != nullptr; }));
    EXPECT_TRUE(Offers(UIFarmTool::Plough));
}

TEST_F(Fields, CanBeWorkedWithoutADrag) {
    // It takes a plain function, empties heard before the call and waits for the end as Work does,
    // but without queueing cells itself.
    const auto finish = [&](void (*work)()) {
        heard.clear();
        work();
        EXPECT_TRUE(Until([&] { return heard.back() == "finished"; }));
        RunFrames();
    };
    const auto count = [&](ePlantState status) {
        int found = 0;
        plots.LoopNowFramCrops([&](Domain&, int, int, const UpdatePlant& plot) {
            // The comparison adds 1 or 0. Returning true lets the loop go on to the next plot.
            found += plot.status == status;
            return true;
        });
        return found;
    };
    // Away from the row the other tests use; the automatic work looks for its cells from here.
    PlayerEntity::mainPlayer()->SetPosition(PlaceOf({62, 50}));
    RunFrame();
    finish(&FarmWork::AutoFormat);
    EXPECT_EQ(count(ePlantState::Format), 6);
    Do(fmt::format("additem {} 2", wheatSeeds));
    finish(&FarmWork::AutoSowSeed);
    EXPECT_GE(count(ePlantState::Grow), 1);
    EXPECT_LT(count(ePlantState::Grow), 6) << "one of each kind of seed";
    // Time enough for every kind that was sown. After the reaping all six are in Format again,
    // those that were never sown among them.
    Pass(500);
    finish(&FarmWork::AutoReap);
    EXPECT_EQ(count(ePlantState::Format), 6);
}

TEST_F(Fields, ARefusalIsToldAndChangesNothing) {
    // This makes the server refuse the next dig with that code. It holds for one request only, so
    // the second Work digs the same cell.
    Do("refuse Q_Format 1301007");
    Work(ToolFuncType::format, {});
    EXPECT_EQ(StatusAt(row[0]), ePlantState::None);
    EXPECT_TRUE(IsLogged("Plant_FarmCountReachMax"));
    Work(ToolFuncType::format, {});
    const std::uint64_t plot = At(row[0])->DomainObjId;

    const std::int32_t seeds = Count(wheatSeeds);
    World* world = World::Instance();
    // From here on the requests go straight to the server, past the checks of a drag. Each has its
    // own reason to fail: a seed above the level, an empty plot with nothing to reap or water, a
    // guest's harvest at home, a cell already dug, and one outside the grid.
    World::Q_Planting::Do(world, plot, 30000008);  // flax is for later levels
    World::Q_Harvest::Do(world, plot);
    World::Q_Watering::Do(world, plot, withWater);
    World::Q_GuestHarvest::Do(world, plot);
    World::Q_Format::Do(world, farm->_DomainID, 46, 42);
    World::Q_Format::Do(world, farm->_DomainID, 25, 5);  // bare land
    World::Q_Format::Do(world, farm->_DomainID, -1, 500);
    RunFrames();
    EXPECT_EQ(plots.getTargetFarmCount(farm->_DomainID), 1);
    EXPECT_EQ(StatusAt(row[0]), ePlantState::Format);
    EXPECT_EQ(Count(wheatSeeds), seeds);
}

TEST_F(Fields, StrawberriesBearThreeTimesAndWaitWhileNobodyIsThere) {
    // The experience has to come before the sowing, as crops are bound to levels.
    Do("addexp 5000");
    Do(fmt::format("additem {} 1", strawberryPlants));
    Work(ToolFuncType::format, {});
    Work(ToolFuncType::planting, {}, strawberryCrop);
    ASSERT_EQ(At(row[0])->RemainHavestNum, 3);
    ASSERT_TRUE(Until([] { return Object::FindAll<Crop>().size() == 1; }));
    const Ref<Crop> crop = Object::FindAll<Crop>().front();

    Pass(241);
    Work(ToolFuncType::harvest, {});
    // One harvest takes 1 off the three that remain and gives two strawberries. Both are compared
    // as one pair, so a failure prints them together.
    EXPECT_EQ(std::pair(At(row[0])->RemainHavestNum, Count(strawberry)), std::pair(2, 2));
    RunFrames();
    EXPECT_TRUE(Until([&] { return flown == 1; }));
    EXPECT_TRUE(crop) << "the plant stays";

    // The player is away, and it grows.
    StateManager::ChangeState<StateEmpty>();
    RunFrames();
    // One more ripening passes while no village is loaded; only the server's clock can have
    // carried it.
    Pass(241);
    Enter(account);
    Begin();
    Arrive();
    // The village was loaded anew, so the farm from before the change can't be used any longer.
    farm = Domain::GetMyDomain();
    ASSERT_TRUE(Until([&] { return Object::FindAll<Crop>().size() == 1; }));
    EXPECT_TRUE(At(row[0])->IsRipe(TimeComponent::GetServerTime()));
    const std::uint64_t plot = At(row[0])->DomainObjId;
    // Sent directly, as only the count matters here and nobody has to walk.
    World::Q_Harvest::Do(World::Instance(), plot);
    RunFrames();
    Pass(241);
    World::Q_Harvest::Do(World::Instance(), plot);
    RunFrames();
    // The third harvest was the last, so the plot is free again: 3 x 2 = 6 strawberries in all.
    EXPECT_EQ(StatusAt(row[0]), ePlantState::Format);
    EXPECT_EQ(Count(strawberry), 6);
}

TEST_F(Fields, AGuestHelpsOnTheNeighboursFarm) {
    Work(ToolFuncType::format, {});
    // Kept now, because farm will point to the neighbour's land later on.
    const std::uint64_t own = farm->_DomainID;
    // The village has to be set before the state is entered, since entering it loads the village.
    CacheLoginData::set_village_id(900002);
    StateManager::ChangeState<StateBasicControl>();
    RunFrames();
    Arrive();
    EXPECT_EQ(plots.getTargetFarmCount(own), 0) << "the player isn't there";
    farm = Domain::GetCurDomain();
    ASSERT_TRUE(farm);
    ASSERT_NE(farm->_DomainID, own);

    std::vector<GridPosition> ripe, growing;
    const std::uint64_t now = TimeComponent::GetServerTime();
    plots.LoopNowFramCrops([&](Domain&, int x, int y, const UpdatePlant& plot) {
        if (plot.IsRipe(now)) ripe.push_back({x, y});
        // Still growing 80 seconds from now, which leaves a margin so that none ripens in the
        // middle of the test.
        if (plot.IsGrowing(now + 80'000)) growing.push_back({x, y});
        return true;
    });
    // Three ripe plots are needed: one to reap as a guest, one to try with the own tool and one
    // for the direct request at the end.
    ASSERT_GT(ripe.size(), 2u);
    ASSERT_GT(growing.size(), 1u);
    ASSERT_TRUE(
        Until([] { return FarmInteractService::HelpNumber(Protocol::eHelpActionType::Harvest) == 10; }));

    const std::int32_t had = Count(wheat), points = PlayerData::Of<ActionPoints>().ActionPt();
    PlayerEntity::mainPlayer()->SetPosition(PlaceOf(ripe[0]));
    EXPECT_TRUE(Offers(UIFarmTool::GuestReap));
    Work(ToolFuncType::guestHarvest, {});
    EXPECT_EQ(Count(wheat), had + 2);
    EXPECT_EQ(PlayerData::Of<ActionPoints>().ActionPt(), points - 1);
    // One harvest costs one action point and one of the ten helps.
    EXPECT_EQ(FarmInteractService::HelpNumber(Protocol::eHelpActionType::Harvest), 9);
    EXPECT_EQ(flown, 0) << "that is for the own farm";
    EXPECT_EQ(StatusAt(ripe[0]), ePlantState::Grow) << "the neighbour reaps it, too";
    EXPECT_TRUE(Offers(UIFarmTool::GuestReapDone));

    Do(fmt::format("additem {} 5", water));
    PlayerEntity::mainPlayer()->SetPosition(PlaceOf(growing[0]));
    EXPECT_TRUE(Offers(UIFarmTool::GuestWater));
    Work(ToolFuncType::guestWatering, {}, withWater);
    EXPECT_TRUE(Offers(UIFarmTool::GuestWaterDone));
    EXPECT_EQ(At(growing[0])->WateringGuestId, profile.PlayerId());
    Work(ToolFuncType::harvest, {ripe[1]});
    EXPECT_EQ(StatusAt(ripe[1]), ePlantState::Grow) << "the own tools rest there";

    PlayerEntity::mainPlayer()->SetPosition(PlaceOf(ripe[1]));
    EXPECT_TRUE(Offers(UIFarmTool::GuestReap));
    // The second help goes to another plot than the one underfoot, so the bar stays open and has
    // to change its text by itself, from 9 to 8.
    World::Q_GuestHarvest::Do(World::Instance(), At(ripe[2])->DomainObjId);
    RunFrames();
    const Object* left = UIFarmTool::Instance()->object->FindDeep("GuestHarvestTimesText");
    EXPECT_EQ(left->Get<Text>()->GetText(), "Harvests left: 8/10") << "the bar counts along";
}

}  // namespace
