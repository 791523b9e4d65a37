// Fences all around somebody.

#include "world/PathFindComponent.h"
#include "world/VillageTest.h"
#include "world/creatures/NpcEntity.h"
#include "world/domain/Building.h"
#include "world/domain/Domain.h"
#include "world/entities/Inhabitants.h"
#include "world/entities/players/PlayerEntity.h"

namespace {

// Shuts the player in, then tries the way out by path, the way back, and the way out by joystick.
// A villager is asked last, from the same spot.
TEST_F(VillageTest, WhoIsShutInByFencesClimbsOverThem) {
    constexpr int x = 50, y = 25, far = 2;
    Begin();
    Arrive();
    // Five by five cells without the middle one make the 24 fences awaited below.
    for (int i = -far; i <= far; ++i)  // two deep
        for (int j = -far; j <= far; ++j)
            if (i != 0 || j != 0) Do(fmt::format("build 40000211 {} {} 0", x + i, y + j));
    ASSERT_TRUE(Until([] { return Building::GetBuildingByPkey(40000211).size() == 24; }));
    Domain& farm = *Domain::GetMyDomain();
    // Three cells beyond the outermost fence, so arriving means having crossed both rings.
    const Vector3 inside = farm.GridToPos(x, y, true), outside = farm.GridToPos(x + 5, y + 1, true);
    PlayerEntity& player = *PlayerEntity::mainPlayer();
    const auto isAt = [&](Vector3 place) { return glm::distance(player.position(), place) < 0.5f; };
    const auto goes = [&](Vector3 place) {
        PlayerEntity::WalkTo(place, 0.1f, {});
        return Until([&] { return isAt(place); });
    };

    player.SetPosition(inside);
    RunFrame();
    EXPECT_TRUE(goes(outside));
    // Here the wait has to run out without an arrival.
    EXPECT_FALSE(goes(inside)) << "from there they are in the way";

    // The walk that didn't arrive may still be going on and would mix with the joystick's steps.
    player.StopMove(true);
    player.SetPosition(inside);
    for (int step = 0; step < 60; ++step) {
        player.MoveDir({-1, 0, 0}, 0.1f, true, true);
        RunFrame();
    }
    EXPECT_LT(player.position().x, farm.GridToPos(x - far, y).x) << "with the joystick, too";

    NpcEntity* villager = nullptr;
    // Any villager will do; this keeps the last one visited.
    Inhabitants::Each<NpcEntity>([&](NpcEntity& one) { villager = &one; });
    ASSERT_TRUE(villager);
    villager->SetPosition(inside);
    EXPECT_FALSE(villager->pathFind()->HasWay(outside)) << "fences are there for animals";
}

}  // namespace
