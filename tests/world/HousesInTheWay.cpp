// Houses between the camera and the player.

#include <algorithm>

#include "engine/assets/Template.h"
#include "engine/physics/Collider.h"
#include "engine/render/Camera.h"
#include "engine/render/renderers/ModelRenderer.h"
#include "world/VillageTest.h"
#include "world/control/ControlByRaycastV3.h"
#include "world/control/FreeSight.h"
#include "world/control/UIBasicControlCamera.h"
#include "world/domain/Building.h"
#include "world/entities/players/PlayerEntity.h"

namespace {

// One house and one player stay in place while the camera's state changes step by step. Each step
// waits for the house to go or come back, so the next one starts from a settled view.
TEST_F(VillageTest, HousesInTheWayAreNotSeenForAWhile) {
    const Ref<Object> rig = Assets::LoadNow<Template>("scenes/PlayCamera")->Make();
    RunFrame();
    Begin();
    Arrive();
    constexpr int x = 50, y = 22;
    Do("build 40000227 50 22 0");
    ASSERT_TRUE(Until([] { return Building::FindGridPointHitBuilding(x, y, false); }));
    const Building& house = *Building::FindGridPointHitBuilding(x, y, false);
    const auto isSeen = [&] { return !FreeSight::HasGone(*house.object); };
    EXPECT_TRUE(isSeen());

    UIBasicControlCamera& camera = *UIBasicControlCamera::instance();
    PlayerEntity& player = *PlayerEntity::mainPlayer();
    const Transform& eye = camera.object->transform;
    // Flattened and normalised, so the player is pushed along the ground by exactly 2.5, away from
    // the camera, and the house stands between the two.
    Vector3 ahead = eye.Forward();
    ahead.y = 0;
    player.SetPosition(house.GetCenterPos() + glm::normalize(ahead) * 2.5f);
    const Vector3 middleOfHouse = house.GetCenterPos() + Vector3(0, 1, 0);
    // Casts a ray through the point where the middle of the house appears on the screen, one unit
    // above its base position, and looks for any hit that belongs to the house.
    const auto takesTouches = [&] {
        const Vector2 point(UIBasicControlCamera::main()->WorldToScreen(middleOfHouse));
        const auto isPart = [&](const RayHit& hit) { return hit.object->IsBelow(house.object); };
        return std::ranges::any_of(ControlByRaycastV3::raycastGetObj(point, 150), isPart);
    };
    EXPECT_TRUE(Until([&] { return !isSeen(); })) << "right behind it";
    EXPECT_FALSE(takesTouches()) << "a finger reaches the fields there";
    // Used again after the camera is locked. That works because the player is put back at `home`
    // before then.
    const Vector3 head = player.position() + Vector3(0, 1, 0);
    EXPECT_FALSE(FreeSight::IsBehindHouse(head));

    // So are those that belong to the land.
    const auto standsOnLand = [](const ModelRenderer* model) {
        // Scenery that can be hit, isn't part of a building and is more than 3 high, so that it
        // can hide the player.
        return model->object->Get<Collider>() && !model->object->GetAbove<Building>() &&
               model->GetBounds().Size().y > 3;
    };
    const auto& models = ModelRenderer::Active();
    const auto found = std::ranges::find_if(models, standsOnLand);
    // Without such a model the dereference below would be invalid, so the test ends here.
    ASSERT_NE(found, models.end());
    const ModelRenderer& cottage = **found;
    const Vector3 home = player.position(), middle = cottage.GetBounds().Center();
    player.SetPosition(Vector3(middle.x, 0, middle.z) + glm::normalize(ahead) * 4.0f);
    // `gone` runs from 0, fully there, to 1, fully away.
    EXPECT_TRUE(Until([&] { return cottage.gone == 1; }));
    player.SetPosition(home);
    // Both at once: the cottage has to return completely while the house goes again.
    EXPECT_TRUE(Until([&] { return cottage.gone == 0 && !isSeen(); }));

    // A caravan drives in and out of places.
    const Ref<Object> caravan = Object::Create("caravan");
    // The caravan stands where the player does, so only what the camera follows has changed, not
    // what is in the way.
    caravan->Add<BlockEntity>()->SetPosition(player.position());
    camera.AttachTransform(caravan, nullptr);
    EXPECT_TRUE(Until(isSeen));
    camera.AttachTransform(player.object, nullptr);
    EXPECT_TRUE(Until([&] { return !isSeen(); }));
    caravan->Destroy();

    // A close-up is of somebody, or of a building.
    camera.LockToGlobal(eye.Position(), eye.Rotation(), 0);
    EXPECT_TRUE(Until(isSeen));
    EXPECT_TRUE(takesTouches());
    EXPECT_TRUE(FreeSight::IsBehindHouse(head)) << "so nobody's name is seen there";
    // With somebody to keep in sight, even a locked camera clears the view; with null it stops
    // doing so.
    camera.KeepInSight(&player);
    EXPECT_TRUE(Until([&] { return !isSeen(); }));
    camera.KeepInSight(nullptr);
    EXPECT_TRUE(Until(isSeen));

    camera.Unlock(0);
    EXPECT_TRUE(Until([&] { return !isSeen(); }));
    UIBasicControlCamera::main()->SetOn(false);
    EXPECT_TRUE(Until(isSeen)) << "while a film is shown, nobody looks there";
    rig->Destroy();
}

// The player first stands where only the sails pass in front, then where the tower is in the way
// too. Part 0 is the tower and part 1 the sails, so the test relies on the order in which the
// renderers are found.
TEST_F(VillageTest, AMillDoesntBlinkWhenItsSailsPassBeforeThePlayer) {
    const Ref<Object> rig = Assets::LoadNow<Template>("scenes/PlayCamera")->Make();
    RunFrame();
    Begin();
    Arrive();
    Do("build 40000301 50 22 0");
    ASSERT_TRUE(Until([] { return Building::GetBuildingByPkey(40000301).size() == 1; }));
    const auto parts = Building::GetBuildingByPkey(40000301).front()->object->GetAllBelow<ModelRenderer>();
    ASSERT_EQ(parts.size(), 2);
    PlayerEntity::mainPlayer()->SetPosition({106, 0, 50});
    UIBasicControlCamera::instance()->SetView(0.25f, 0);
    // The highest values over 150 frames are kept, since a blink could be over by the last frame.
    float tower = 0, sails = 0;
    for (int frame = 0; frame < 150; ++frame) {
        RunFrame();
        tower = std::max(tower, parts[0]->gone);
        sails = std::max(sails, parts[1]->gone);
    }
    // Shows that something did pass before the player; otherwise a tower that stayed would prove
    // nothing.
    EXPECT_EQ(sails, 1);
    EXPECT_EQ(tower, 0) << "it would blink";

    PlayerEntity::mainPlayer()->SetPosition({103, 0, 50});
    EXPECT_TRUE(Until([&] { return parts[0]->gone == 1 && parts[1]->gone == 1; }));

    // Nor does the light on the ground go out when a lantern does so.
    Do("build 40000203 55 22 0");
    ASSERT_TRUE(Until([] { return Building::GetBuildingByPkey(40000203).size() == 1; }));
    const auto lantern = Building::GetBuildingByPkey(40000203).front()->object->GetAllBelow<ModelRenderer>();
    // Part 0 is the lantern itself and part 1 its light on the ground.
    ASSERT_EQ(lantern.size(), 2);
    PlayerEntity::mainPlayer()->SetPosition({111, 0, 46.5f});
    // Waits until the lantern has gone completely, so the light has had the same time to go with
    // it.
    EXPECT_TRUE(Until([&] { return lantern[0]->gone == 1; }));
    EXPECT_EQ(lantern[1]->gone, 0);
    rig->Destroy();
}

}  // namespace
