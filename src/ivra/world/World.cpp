#include <cstdlib>

#include "ivra/core/Twin.h"
#include "ivra/world/Domain.h"
#include "ivra/world/Ground.h"

namespace {
float sceneHeight = 0;
Vector3 playerPosition{0, 0, 0};
}  // namespace

namespace ground {

float HeightAt(Vector3 place) {
    for (const Domain* domain : Domain::all)
        if (const auto height = domain->HeightAt(place)) return *height;
    return sceneHeight;
}

float Read(NArray file) {
    return std::strtof(std::string(static_cast<const char*>(file._ptr), file._size).c_str(), nullptr);
}

Vector3 PlayerPosition() {
    return playerPosition;
}

}  // namespace ground

namespace {

struct World : Twin {
    World() {
        sceneHeight = 0;
        playerPosition = {0, 0, 0};
    }

    void LoadHeightData(NArray& file) { sceneHeight = ground::Read(file); }
    void UpdatePlayerPos(Vector3& place) { playerPosition = place; }
    void GetHeightByPos(Vector3& place) { place.y = ground::HeightAt(place); }
    /// Nothing stands in the way yet.
    void CheckLineMoveN(Vector3&, Vector3& end, std::int32_t& free) {
        end.y = ground::HeightAt(end);
        free = 1;
    }

    // Nobody builds or keeps animals yet.
    void GetBuildingIDByPosCS(Vector3&, std::uint64_t& building) { building = 0; }
    void UpdateMusicFlower(std::uint64_t&, Vector3&) {}
    void CreateAnimalsByNetDataC() {}
};

TWIN(World) {
    twins.Function("LoadHeightData", &World::LoadHeightData);
    twins.Function("UpdatePlayerPos", &World::UpdatePlayerPos);
    twins.Function("GetHeightByPos", &World::GetHeightByPos);
    twins.Function("CheckLineMoveN", &World::CheckLineMoveN);
    twins.Function("GetBuildingIDByPosCS", &World::GetBuildingIDByPosCS);
    twins.Function("UpdateMusicFlower", &World::UpdateMusicFlower);
    twins.Function("CreateAnimalsByNetDataC", &World::CreateAnimalsByNetDataC);
}

}  // namespace
