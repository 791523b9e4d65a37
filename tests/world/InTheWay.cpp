// What stands in the village is walked around.

#include "engine/render/Model.h"
#include "engine/render/renderers/ModelRenderer.h"
#include "world/PathFindComponent.h"
#include "world/VillageTest.h"
#include "world/World.h"
#include "world/creatures/NpcEntity.h"
#include "world/domain/Building.h"
#include "world/entities/Inhabitants.h"
#include "world/entities/players/PlayerEntity.h"

namespace {

/// Across a place, from south to north.
bool CanCross(Vector3 place) {
    // The line is 4 long with the place at its middle, so anything solid there cuts it.
    Vector3 to = place + Vector3(0, 0, 2);
    return World::CheckLineMove(place - Vector3(0, 0, 2), to);
}

// The player is sent right onto each villager, with 0 as the distance to keep, and still has to
// stop about half a unit away.
TEST_F(VillageTest, WhoeverWalksToSomebodyStopsBeforeThem) {
    Begin();
    Arrive();
    PlayerEntity& player = *PlayerEntity::mainPlayer();
    int villagers = 0;
    Inhabitants::Each<NpcEntity>([&](NpcEntity& one) {
        constexpr std::int32_t dolf = 25001006;  // who is only there now and then
        if (one.biologyListKey == dolf) return;
        ++villagers;
        SCOPED_TRACE(one.object->Name());
        EXPECT_FALSE(CanCross(one.position()));
        // The same start for everybody, so no walk depends on where the last one ended.
        player.SetPosition({80, 0, 78});
        PlayerEntity::WalkTo(one.position(), 0, {});
        // Standing still isn't enough, as the path may not be finished yet; both have to be over.
        EXPECT_TRUE(Until([&] { return !player.IsMoving() && !player.pathFindEnable(); }));
        const float distance = one.GetDistanceWithPlayer();
        EXPECT_GT(distance, 0.4f);
        EXPECT_LT(distance, 0.6f);
    });
    // Guards against a loop that visited nobody, and leaves out the one who was skipped.
    EXPECT_EQ(villagers, 5);
}

// The bench's end is tried before and after building, so the second result shows that the scenery
// was cleared and not that the line was always free.
TEST_F(VillageTest, SceneryIsInTheWayUntilSomethingIsBuiltThere) {
    constexpr Vector3 benchsEnd{55.8f, 0, 101.5f};
    Begin();
    Arrive();
    EXPECT_FALSE(CanCross(benchsEnd));
    const auto lantern = Model::MeshOf(Assets::LoadNow<Model>("models/Lantern"));
    int lanterns = 0;
    for (const ModelRenderer* model : ModelRenderer::Active()) {
        // Lanterns are told from other models by their mesh, which they share.
        if (model->GetMesh() != lantern) continue;
        ++lanterns;
        EXPECT_FALSE(CanCross(model->object->transform.Position())) << "a lantern";
    }
    // If none were found, the checks in the loop would have passed without testing anything.
    EXPECT_GT(lanterns, 0);
    Do("build 40000201 27 50 0");
    ASSERT_TRUE(Until([] { return Building::GetBuildingByPkey(40000201).size() == 1; }));
    EXPECT_TRUE(CanCross(benchsEnd)) << "only the flower bed is left";
}

TEST_F(VillageTest, AVisitorWalksAroundAFlowerBedToo) {
    constexpr Vector3 bed{107, 0, 53}, behind{109.1f, 0, 50.6f};
    Begin();
    Arrive();
    PlayerEntity::mainPlayer()->SetPosition({104.4f, 0, 52.3f});
    Do("build 40000201 53 26 0");
    ASSERT_TRUE(Until([] { return Building::GetBuildingByPkey(40000201).size() == 1; }));
    Do("neighbour");
    // Looked up anew at each use, because the visitor isn't there at first.
    const auto visitor = [] { return Inhabitants::players->FindEntity(900001); };
    ASSERT_TRUE(Until(visitor));
    // Starts above any distance expected here, so the first measurement replaces it.
    float nearest = 99;
    EXPECT_TRUE(Until([&] {
        const Vector3 place = visitor()->position();
        // Measured at each check along the way, as the end of the walk wouldn't show whether it
        // led through the bed.
        nearest = std::min(nearest, glm::distance(place, bed));
        return glm::distance(place, behind) < 0.3f;
    }));
    EXPECT_GT(nearest, 0.5f);
}

}  // namespace
