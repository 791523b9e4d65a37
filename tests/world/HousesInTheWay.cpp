// Houses between the camera and the player.

#include <algorithm>
#include <optional>

#include "engine/assets/Template.h"
#include "engine/physics/Collider.h"
#include "engine/render/Camera.h"
#include "engine/render/renderers/ModelRenderer.h"
#include "world/VillageTest.h"
#include "world/control/ControlByRaycastV3.h"
#include "world/control/UIBasicControlCamera.h"
#include "world/control/sight/ClearView.h"
#include "world/control/sight/Houses.h"
#include "world/domain/Building.h"
#include "world/entities/players/PlayerEntity.h"

namespace {

TEST_F(VillageTest, HousesInTheWayAreNotSeenForAWhile) {
    const Ref<Object> rig = Assets::LoadNow<Template>("scenes/PlayCamera")->Make();
    RunFrame();
    Begin();
    Arrive();
    constexpr int x = 50, y = 22;
    Do("build 40000227 50 22 0");
    ASSERT_TRUE(Until([] { return Building::FindGridPointHitBuilding(x, y, false); }));
    const Building& house = *Building::FindGridPointHitBuilding(x, y, false);
    const auto isSeen = [&] {
        return std::ranges::any_of(house.object->GetAllBelow<ModelRenderer>(), &ModelRenderer::IsActive);
    };
    EXPECT_TRUE(isSeen());

    UIBasicControlCamera& camera = *UIBasicControlCamera::instance();
    PlayerEntity& player = *PlayerEntity::mainPlayer();
    const Transform& eye = camera.object->transform;
    Vector3 ahead = eye.Forward();
    ahead.y = 0;
    player.SetPosition(house.GetCenterPos() + glm::normalize(ahead) * 2.5f);
    const Vector3 middleOfHouse = house.GetCenterPos() + Vector3(0, 1, 0);
    const auto takesTouches = [&] {
        const Vector2 point(UIBasicControlCamera::main()->WorldToScreen(middleOfHouse));
        const auto isPart = [&](const RayHit& hit) { return hit.object->IsBelow(house.object); };
        return std::ranges::any_of(ControlByRaycastV3::raycastGetObj(point, 150), isPart);
    };
    EXPECT_TRUE(Until([&] { return !isSeen(); })) << "right behind it";
    EXPECT_FALSE(takesTouches()) << "a finger reaches the fields there";

    // So are those that belong to the land.
    const auto standsOnLand = [](const ModelRenderer* model) {
        return model->object->Get<Collider>() && !model->object->GetAbove<Building>() &&
               model->GetBounds().Size().y > 3;
    };
    const auto& models = ModelRenderer::Active();
    const auto found = std::ranges::find_if(models, standsOnLand);
    ASSERT_NE(found, models.end());
    const ModelRenderer& cottage = **found;
    const Vector3 home = player.position(), middle = cottage.GetBounds().Center();
    player.SetPosition(Vector3(middle.x, 0, middle.z) + glm::normalize(ahead) * 4.0f);
    EXPECT_TRUE(Until([&] { return !cottage.IsActive(); }));
    player.SetPosition(home);
    EXPECT_TRUE(Until([&] { return cottage.IsActive() && !isSeen(); }));

    // A close-up decides for itself.
    camera.LockToGlobal(eye.Position(), eye.Rotation(), 0);
    EXPECT_TRUE(isSeen());
    EXPECT_TRUE(takesTouches());
    const Vector3 head = player.position() + Vector3(0, 1, 0);
    EXPECT_TRUE(Houses::Cover(head)) << "so nobody's name is seen there";
    std::optional<ClearView> view(std::in_place);
    view->Keep(player);
    EXPECT_FALSE(isSeen());
    EXPECT_FALSE(Houses::Cover(head));
    view.reset();
    EXPECT_TRUE(isSeen());
    EXPECT_EQ(house.ModelRoot()->transform.LocalScale(), Vector3(1)) << "it doesn't grow anew";

    camera.Unlock(0);
    rig->Destroy();
}

}  // namespace
