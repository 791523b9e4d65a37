/*
 * Passes the client's questions about the terrain on to ground, and holds the position that
 * ground::PlayerPosition returns. A new World resets both the scene and the position, so the
 * height file has to be loaded after that.
 */
#include "ivra/core/Twin.h"
#include "ivra/world/ground/Ground.h"

namespace {
Vector3 playerPosition{0, 0, 0};
}

Vector3 ground::PlayerPosition() {
    return playerPosition;
}

namespace {

struct World : Twin {
    World() {
        ground::scene = {};
        playerPosition = {0, 0, 0};
    }

    void LoadHeightData(NArray& file) { ground::scene = ground::Read(file); }
    void UpdatePlayerPos(Vector3& place) { playerPosition = place; }
    void GetHeightByPos(Vector3& place) { place.y = ground::HeightAt(place); }
    void CheckLineMoveN(Vector3& from, Vector3& to, std::int32_t& free) {
        // Written into the caller's argument: the target comes back at ground height even when the
        // way isn't free.
        to.y = ground::HeightAt(to);
        free = ground::IsFree(from, to);
    }
};

TWIN(World) {
    twins.Function("LoadHeightData", &World::LoadHeightData);
    twins.Function("UpdatePlayerPos", &World::UpdatePlayerPos);
    twins.Function("GetHeightByPos", &World::GetHeightByPos);
    twins.Function("CheckLineMoveN", &World::CheckLineMoveN);
}

}  // namespace
