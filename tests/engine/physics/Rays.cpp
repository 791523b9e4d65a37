/*
 * Checks rays against boxes, meshes and terrain, the enter and exit signals of trigger boxes, and
 * the visibility of spheres seen by a camera. The scenes are built below one parent object, which
 * the fixture destroys after each test so that no collider is left to be hit by the next. Rays are
 * answered at once from where the objects stand. Triggers and visibility compare with the previous
 * check instead, so there the order of moves and checks matters.
 */
#include <fmt/core.h>
#include <gtest/gtest.h>

#include "engine/core/time/Steps.h"
#include "engine/physics/Colliders.h"
#include "engine/physics/Physics.h"
#include "engine/physics/TriggerBox.h"
#include "engine/physics/Triggers.h"
#include "engine/physics/VisibilityGroup.h"
#include "engine/render/Camera.h"
#include "engine/render/renderers/ModelRenderer.h"

namespace {

/// Objects that are gone, with their colliders, after the test.
struct Physical : testing::Test {
    Object* top = Object::Create("top");
    // The second call finishes the destruction. Rays search the whole world, so a leftover
    // collider would spoil other tests.
    ~Physical() override {
        top->Destroy();
        Steps::DestroyDoomed();
    }
    // The box is centred on its object, so a unit box at z = 4 has its front at 3.5.
    BoxCollider* Box(const char* name, Vector3 position, Vector3 size = Vector3(1)) {
        Object* object = Object::Create(name, top);
        object->transform.SetLocalPosition(position);
        auto* box = object->Add<BoxCollider>();
        box->SetBox({0, 0, 0}, size);
        return box;
    }
};
using Rays = Physical;
using TriggerBoxes = Physical;

TEST_F(Rays, HitNearestFirstAndOnlyFronts) {
    const Ray ahead{{0, 0, 0}, {0, 0, 1}};
    BoxCollider* far = Box("far", {0, 0, 9});
    Box("near", {0, 0, 4});
    // The ray starts inside this box and could meet only its back from within, which doesn't count
    // as a hit.
    Box("around the ray's beginning", {0, 0, 0}, {2, 2, 2});
    Box("behind", {0, 0, -5});
    far->object->SetLayer(Layers::Find("Building"));

    const auto hits = Physics::RaycastAll(ahead, 100);
    ASSERT_EQ(hits.size(), 2u);
    EXPECT_EQ(hits[0].object->Name(), "near");
    EXPECT_FLOAT_EQ(hits[0].distance, 3.5f);
    EXPECT_EQ(hits[1].point, Vector3(0, 0, 8.5f));
    EXPECT_EQ(Physics::Raycast(ahead, 100)->object->Name(), "near");
    EXPECT_EQ(Physics::Raycast(ahead, 100, Layers::Mask("Building"))->object->Name(), "far");
    // The nearest front is 3.5 away, beyond the reach of 3.
    EXPECT_FALSE(Physics::Raycast(ahead, 3));

    far->object->transform.SetLocalPosition({20, 0, 0});  // it is found where it is now
    EXPECT_EQ(Physics::RaycastAll(ahead, 100).size(), 1u);
    // This form asks one collider and leaves out the others.
    EXPECT_TRUE(Physics::Raycast({{20, 0, -9}, {0, 0, 1}}, 100, *far));
    far->object->SetActive(false);
    EXPECT_FALSE(Physics::Raycast({{20, 0, -9}, {0, 0, 1}}, 100));
}

TEST_F(Rays, FollowParentsTurnsAndScales) {
    // A box without height must still be hit. Scaled by 2 and lifted by 5, it covers x from 0 to 4
    // and z from -2 to 2 at y = 5, so a ray from y = 20 travels 15.
    BoxCollider* flat = Box("flat", {1, 0, 0}, {2, 0, 2});
    top->transform.SetLocalPosition({0, 5, 0});
    top->transform.SetLocalScale(Vector3(2));
    const auto below = Physics::Raycast({{3.9f, 20, 1.9f}, {0, -1, 0}}, 999, *flat);
    ASSERT_TRUE(below);
    EXPECT_FLOAT_EQ(below->distance, 15);
    top->transform.SetLocalRotation(Rotation::FromEuler({0, 90, 0}));  // +x now lies along -z
    EXPECT_FALSE(Physics::Raycast({{3.9f, 20, 1.9f}, {0, -1, 0}}, 999, *flat));
    // After the turn the box covers x from -2 to 2 and z from -4 to 0, so the first place is now
    // beside it and this one is on it.
    EXPECT_TRUE(Physics::Raycast({{1.9f, 20, -3.9f}, {0, -1, 0}}, 999, *flat));
}

TEST_F(Rays, SeeFrontsOfMeshesAlsoWhenMirrored) {
    auto* mesh = Object::Create("mesh", top)->Add<MeshCollider>();
    const auto triangle = std::make_shared<Mesh>();
    // The order of the corners decides which side is the front: here it faces -z.
    triangle->positions = {{0, 0, 0}, {0, 1, 0}, {1, 0, 0}};
    triangle->indices = {0, 1, 2};
    mesh->SetMesh(triangle);
    const Ray front{{0.2f, 0.2f, -1}, {0, 0, 1}}, back{{0.2f, 0.2f, 1}, {0, 0, -1}};
    EXPECT_TRUE(Physics::Raycast(front, 5));
    EXPECT_FALSE(Physics::Raycast(back, 5));
    // Mirroring turns the order of the corners round. The front must go with the surface, so it
    // faces +z now, and a clone must behave the same.
    mesh->object->transform.SetLocalScale({1, 1, -1});
    EXPECT_TRUE(Physics::Raycast(back, 5));
    EXPECT_FALSE(Physics::Raycast(front, 5));
    EXPECT_TRUE(Physics::Raycast(back, 5, *mesh->object->Clone(top)->Get<MeshCollider>()));
    mesh->object->Destroy();

    Object* model = Object::Create("model", top);
    // This collider gets no mesh of its own and takes the one its renderer shows, also after a
    // change. The empty mesh in the second round gives nothing to hit.
    const auto* collider = model->Add<MeshCollider>();
    auto* shown = model->Add<ModelRenderer>();
    for (const auto& now : {triangle, std::make_shared<Mesh>()}) {
        shown->SetMesh(now);
        EXPECT_EQ(Physics::Raycast(front, 5, *collider).has_value(), now == triangle) << "as it is shown";
    }
}

TEST_F(Rays, MeetTerrainAtItsHeight) {
    auto* terrain = Object::Create("terrain", top)->Add<TerrainCollider>();
    std::vector<float> heights;
    // Row by row with x running fastest. 11 points over 100 metres lie 10 apart, so the height
    // rises by 1 for every 10 metres.
    for (int z = 0; z < 11; ++z)
        for (int x = 0; x < 11; ++x)
            heights.push_back(static_cast<float>(x + z));  // a plane: y = (x + z) / 10 metres
    terrain->SetGround({100, 100}, 11, heights);
    EXPECT_EQ(terrain->Size(), Vector3(100, 20, 100));
    // 121 heights can't be split into rows of 7. The refused call leaves the ground empty, as the
    // ray after it shows, so it has to be set again.
    EXPECT_THROW(terrain->SetGround({100, 100}, 7, heights), std::invalid_argument);
    EXPECT_FALSE(Physics::Raycast({{5, 50, 5}, {0, -1, 0}}, 99));
    terrain->SetGround({100, 100}, 11, heights);
    // The points take in a corner of the ground, places within cells and one on a grid point,
    // which are met by different steps of a search.
    for (const Vector3& at : {Vector3(0, 0, 0), Vector3(33, 0, 71), Vector3(99, 0, 4), Vector3(50, 0, 50)}) {
        const float height = (at.x + at.z) / 10;
        const auto down = Physics::Raycast({{at.x, 50, at.z}, {0, -1, 0}}, 99);
        ASSERT_TRUE(down) << at.x;
        EXPECT_NEAR(down->point.y, height, 1e-3f);
        EXPECT_FALSE(Physics::Raycast({{at.x, -50, at.z}, {0, 1, 0}}, 99)) << "from below";
        // The eye stands outside the ground, so the ray has to enter it from the side and cross
        // many cells before it lands.
        const Vector3 eye(-20, 60, -30), target(at.x, height, at.z);
        const auto slanted = Physics::Raycast({eye, glm::normalize(target - eye)}, 500);
        ASSERT_TRUE(slanted) << at.x;
        EXPECT_NEAR(glm::distance(slanted->point, target), 0, 0.01f);
    }
}

TEST_F(TriggerBoxes, TellEnterAndExitToBoth) {
    std::vector<std::string> told;
    const auto make = [&](const char* name, float x) {
        Object* object = Object::Create(name, top);
        object->transform.SetLocalPosition({x, 0, 0});
        auto* box = object->Add<TriggerBox>();
        const auto note = [&told, object](const char* what) {
            return [&told, object, what](TriggerBox& other) {
                told.push_back(object->Name() + what + other.object->Name());
            };
        };
        box->entered.Add({box, note(" + ")});
        box->exited.Add({box, note(" - ")});
        return object;
    };
    using Told = std::vector<std::string>;
    const auto check = [&] {
        told.clear();
        Triggers::Check();
        // The order in which pairs are told is not part of the promise, so the words are sorted
        // before they are compared.
        std::sort(told.begin(), told.end());
        return told;
    };
    Object* house = make("house", 0);
    // The boxes are one unit wide: centres 0.9 apart overlap, while the 1.1 between 5 and 6.1
    // further down leave a gap.
    Object* tree = make("tree", 0.9f);
    Object* stone = make("stone", 5);
    EXPECT_EQ(check(), (Told{"house + tree", "tree + house"}));
    EXPECT_EQ(check(), Told{});
    tree->transform.SetLocalPosition({5, 0, 0});
    EXPECT_EQ(check(), (Told{"house - tree", "stone + tree", "tree + stone", "tree - house"}));
    house->transform.SetLocalPosition({6.1f, 0, 0});
    EXPECT_EQ(check(), Told{});
    // Half the diagonal of a unit square is 0.707, so the corner reaches to 5.39, inside the edge
    // of tree and stone at 5.5. Two new pairs, each told to both sides, make four words.
    house->transform.SetLocalRotation(Rotation::FromEuler({0, 45, 0}));  // its corner reaches both now
    EXPECT_EQ(check().size(), 4u);

    told.clear();
    // This is told at once, without a check: house and tree each lose the stone.
    stone->SetActive(false);
    EXPECT_EQ(told.size(), 2u) << "only those that stay are told";
    told.clear();
    house->Destroy();
    Steps::DestroyDoomed();
    EXPECT_EQ(told, Told{"tree - house"});
    EXPECT_EQ(check(), Told{});
}

TEST_F(Physical, VisibilityIsToldOncePerChange) {
    VisibilityGroup group;
    std::vector<std::string> told;
    group.changed = {&group, [&](const VisibilityGroup::Change& change) {
                         told.push_back(fmt::format("{} {} {}", change.index, change.visible, change.band));
                     }};
    // The first three lie straight before or behind the camera, the last far off to the side.
    group.spheres = {{{0, 0, 5}}, {{0, 0, -5}}, {{0, 0, 50}}, {{500, 0, 50}}};
    // Two limits make three bands: 0 up to 10, 1 up to 100, and 2 beyond.
    group.distances = {10, 100};
    const auto check = [&] {
        VisibilityGroup::CheckAll();
        return std::exchange(told, {});
    };
    using Told = std::vector<std::string>;
    EXPECT_EQ(check(), Told{}) << "without a camera";
    group.camera = Object::Create("camera", top)->Add<Camera>();
    // Sphere 1 is behind the camera in band 0, which is also the state a sphere starts in, so
    // nothing is told. Sphere 3 is unseen too, but its band has changed.
    EXPECT_EQ(check(), (Told{"0 true 0", "2 true 1", "3 false 2"}));
    EXPECT_EQ(check(), Told{});
    group.spheres[0].center.z = 20;
    group.camera->object->transform.SetLocalRotation(Rotation::FromEuler({0, 180, 0}));
    // Moving to 20 puts sphere 0 in band 1, and the turn swaps what is seen. Sphere 3 stays unseen
    // in band 2 and isn't mentioned.
    EXPECT_EQ(check(), (Told{"0 false 1", "1 true 0", "2 false 1"}));
    EXPECT_EQ(group.Visible(), std::vector<int>{1});
    // An index beyond the list counts as not visible.
    EXPECT_FALSE(group.IsVisible(7));
}

}  // namespace
