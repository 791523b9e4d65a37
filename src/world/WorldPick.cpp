// Where rays from the sky and from the camera meet the world.

#include <algorithm>
#include <cmath>
#include <limits>

#include "data/AddressReader.h"
#include "data/LoadFileManager.h"
#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"
#include "world/World.h"

namespace {

constexpr float endless = std::numeric_limits<float>::max();

// Gives the first surface straight below the point, or nothing when the ray meets none.
std::optional<float> HeightBelow(Vector3 from) {
    const auto hit = Physics::Raycast({from, {0, -1, 0}}, endless);
    return hit ? std::optional(hit->point.y) : std::nullopt;
}

/// The top of what stands there, but below a roof the floor. None where the sky looks through.
std::optional<float> GroundAt(Vector3 place) {
    constexpr float sky = 300, headroom = 2;
    const auto floor = HeightBelow(place);
    if (!floor) return std::nullopt;
    // A second ray from high above finds the topmost surface. When it agrees with the first to
    // within a centimetre, nothing lies overhead and the roof test can be skipped.
    const auto top = HeightBelow({place.x, sky, place.z});
    if (!top || *top - *floor <= 0.01f) return top;
    const auto ceiling = Physics::Raycast({{place.x, *floor, place.z}, {0, 1, 0}}, endless);
    // A roof needs an underside below the top and more than 2 above the floor. With the floor at
    // 0, an underside at 3 and a top at 3.2, the floor counts; with an underside at 0.9 and a top
    // at 1, as with a table, the top does.
    const bool isRoofed = ceiling && ceiling->point.y < *top && ceiling->point.y - *floor > headroom;
    return isRoofed ? floor : top;
}

}  // namespace

void World::PickWorld(Vector3& place, bool& hasGround) {
    constexpr float third = 0.333f;
    // The middle of the cell and four points towards its corners, scaled by _gridSize, so that
    // something narrow standing off the middle is noticed too.
    constexpr Vector3 _offsetPickPos[] = {
        {0, 0, 0}, {third, 0, third}, {third, 0, -third}, {-third, 0, third}, {-third, 0, -third}};
    std::optional<float> highest;
    for (const Vector3& offset : _offsetPickPos)
        if (const auto height = GroundAt(place + offset * _gridSize))
            highest = std::max(*height, highest.value_or(-320));
    // One hit among the five points is enough; the others may look into nothing.
    hasGround = highest.has_value();
    place = hasGround ? Vector3(place.x, *highest, place.z) : Vector3(0);
}

bool World::RaycastScreenCenter(Vector3& position) {
    position = {0, 0, 0};
    const Camera* camera = Camera::Main();
    if (!camera) return false;
    const Transform& eye = camera->object->transform;
    const auto hit = Physics::Raycast({eye.Position(), eye.Forward()}, endless);
    if (hit) position = hit->point;
    return hit.has_value();
}

void World::ShowHeightCube(Vector3 place) {
    if (!_heightCubeRoot) return;
    const auto take = [this](Object* column) {
        // The column is made some time after the request, so the root is checked again. Keeping
        // the world placement leaves the column where it was put, whatever the root's own position
        // and scale.
        if (_heightCubeRoot) column->SetParent(_heightCubeRoot, Object::Keep::World);
    };
    CreateHeightCube(place, _gridSize / 2, {this, take});
}

// The callback runs only when a column was really made: without a world, or when loading fails,
// done is never called.
void World::CreateHeightCube(Vector3 position, float size, Callback<void(Object*)> done) {
    constexpr std::int32_t column = 89000008;
    constexpr float bottom = -100;
    const auto place = [position, size, done](Object* made) {
        if (!made) return;
        const float top = position.y + 0.01f;
        // The column is set by its middle and stretched from there, which suits a model one unit
        // high. For a place at height 5 the top is 5.01, the middle -47.495 and the height 105.01.
        made->transform.SetPosition({position.x, (top + bottom) / 2, position.z});
        made->transform.SetLocalScale({size, std::abs(top - bottom), size});
        made->SetActive(true);
        done(made);
    };
    // Below the world, so that it goes with it
    if (Instance())
        LoadFileManager::LoadAndInstantiate<Object>(AddressReader::GetAddress(column), Instance()->object)
            .Completed.Add({Instance(), place});
}
