/*
 * Checks how a land area turns cells and blocks into places in the world, how the heights of land
 * blocks are laid over the world's own, and how late height files are counted. The fixture puts a
 * World on a top object and hangs one turned area below it. The tests ask the area about its cells
 * and the world about heights and free ways; a counter in the world links the two, since areas
 * load their files on its account.
 */
#include "data/LoadFileManager.h"
#include "engine/assets/Assets.h"
#include "native/GameLibrary.h"
#include "world/PathFindComponent.h"
#include "world/World.h"
#include "world/domain/Domain.h"

namespace {

/// A world with an area of 80 × 80 cells of two units, turned by a right angle.
class Land : public GameLibrary {
protected:
    // The top has to exist before MakeArea, which hangs the area below it.
    void SetUp() override {
        GameLibrary::SetUp();
        LoadFileManager::set_IsDownloadFinish(true);
        _top = Object::Create("top");
        world = _top->Add<World>();
        area = MakeArea({100, 5, 0});
    }
    void TearDown() override {
        _top->Destroy();
        RunFrame();
        GameLibrary::TearDown();
    }

    Domain* MakeArea(Vector3 place) {
        Object* object = Object::Create("area", _top);
        object->transform.SetPosition(place);
        object->transform.SetLocalRotation(Rotation::FromEuler({0, 90, 0}));
        return static_cast<Domain*>(object->Add(ComponentKindOf<Domain>(), [](Component& component) {
            auto& made = static_cast<Domain&>(component);
            made._width = made._height = 80;
        }));
    }

    Ref<World> world;
    Ref<Domain> area;

private:
    Ref<Object> _top;
};

void ExpectNear(Vector3 a, Vector3 b) {
    EXPECT_NEAR(glm::distance(a, b), 0, 0.01f) << a.x << " " << a.y << " " << a.z;
}

TEST_F(Land, CellsLieAroundTheMiddleAndTurnWithTheArea) {
    // Along the area's x the world's z falls.
    ExpectNear(area->GridToPos(0, 0), {20, 0, 80});
    ExpectNear(area->GridToPos(1, 0), {20, 0, 78});
    // The half cell is added along the world's axes, not the area's: the corner of cell (0, 1) is
    // (22, 80), so this gives (23, 81).
    ExpectNear(area->GridToPos(0, 1, true), {23, 0, 81});
    const GridPosition cell = area->PosToGrid({23, 9, 75});
    EXPECT_EQ(std::pair(cell.x, cell.y), std::pair(2, 1));

    EXPECT_EQ(Domain::GetDomainByPos({100, 0, 0}), area);
    EXPECT_EQ(Domain::GetDomainByPos({181, 0, 0}), nullptr);
    EXPECT_EQ(Domain::GetDomainByID(0), nullptr);
    area->_DomainID = 7;
    EXPECT_EQ(Domain::GetDomainByID(7), area);

    EXPECT_EQ(area->GetDomainBlockIndexByPos({21, 0, 79}), 0);
    // Blocks are 20 cells wide, four to a row: this place is in cell (20, 20), hence block 1 + 1 *
    // 4.
    EXPECT_EQ(area->GetDomainBlockIndexByPos({61, 0, 39}), 5);
    EXPECT_EQ(area->GetDomainBlockIndexByPos({0, 0, 0}), -1);
}

TEST_F(Land, HeightsOfLandBlocksLieAboveTheirArea) {
    world->DoNativeFunction("LoadHeightData", NArray::CreateNArray(std::span("3", 1)));
    Domain::DomainBlockData block;
    block.index = 1;
    block.x = 1;
    block.width = block.height = 1;
    constexpr std::string_view file = "0.5\ndeck -3 0 3 0 2 0.4";
    // The text's first line is the ground, 0.5 above the 5 given here. The block with x = 1 has
    // its middle at the world's (40, 20), and the deck's x runs along the world's z.
    area->DoNativeFunction("LoadHeightData", NArray::CreateNArray(std::span(file)), block, 5.0f);

    EXPECT_EQ(World::GetHeightByPosition({-200, 9, 0}), 3);
    EXPECT_EQ(World::GetHeightByPosition({21, 9, 39}), 5.5f);
    EXPECT_FLOAT_EQ(World::GetHeightByPosition({40, 9, 20}), 5.9f)
        << "on the bridge, which turns with the area";
    EXPECT_FLOAT_EQ(World::GetHeightByPosition({40, 9, 22.55f}), 5.7f) << "half way up";
    EXPECT_EQ(World::GetHeightByPosition({42, 9, 20}), 5.5f) << "beside it";
    ExpectNear(area->GetFarmPos(20, 0), {21, 5.5f, 39});
    Vector3 end{21, 0, 39};
    EXPECT_TRUE(World::CheckLineMove({0, 0, 0}, end));
    EXPECT_EQ(end.y, 5.5f);

    auto* path = area->object->Add<PathFindComponent>();
    EXPECT_TRUE(path->Trace({0, 0, 0}, {21, 0, 39}));
    EXPECT_EQ(path->NextPosition({1, 1, 1}), Vector3(21, 5.5f, 39));
    EXPECT_EQ(path->NextPosition({1, 1, 1}), Vector3(1, 1, 1));
}

TEST_F(Land, ALateHeightFileCountsForTheWorldThatAskedForIt) {
    Domain::DomainBlockData block;
    block.domain = NString{"Nowhere"};
    Domain* gone = MakeArea({0, 0, 0});
    gone->LoadHeightData(block);
    area->LoadHeightData(block);
    EXPECT_EQ(world->LoadDomainHeightDataCounter(), 2);
    gone->object->Destroy();
    while (Assets::IsBusy() || world->LoadDomainHeightDataCounter() > 0)
        RunFrame();  // both reports come, though one area has gone

    area->LoadHeightData(block);
    const Ref<World> next = Object::Create("next")->Add<World>();
    // The file that the area asked for just above is still on its way when the worlds change, and
    // it must not lower this 1.
    next->SetLoadDomainHeightDataCounter(1);
    world->Destroy();
    RunFrame();
    EXPECT_EQ(World::Instance(), next);
    while (Assets::IsBusy())
        RunFrame();
    EXPECT_EQ(next->LoadDomainHeightDataCounter(), 1);
    next->object->Destroy();
}

}  // namespace
