#include "world/World.h"

#include "engine/assets/Assets.h"
#include "engine/core/Scene.h"

COMPONENT(World);

static_assert(BlockSizes<World::UpdatePlayerPos, World::UpdateMusicFlower, World::GetHeightByPos,
                         World::CheckLineMoveN> == std::array{12, 20, 12, 28});
static_assert(
    BlockSizes<World::LoopBuildingNetData, World::GetNetData_Building, World::GetBuildingIDByPosCS,
               World::GetMyBuildingCount, World::GetBuildingLockInfo, World::GetBuildingAvatarsByPkeyC> ==
    std::array{8, 16, 20, 12, 24, 20});
static_assert(BlockSizes<World::Q_Building, World::TakeOutBuilding, World::Q_SetAvatar, World::Q_Format,
                         World::Q_Planting> == std::array{20, 16, 12, 16, 12});
static_assert(BlockSizes<World::Q_PutAnimalToHouse, World::Q_GatherProduct, World::Q_SpeedUpProduce,
                         World::Q_SpeedingCard> == std::array{20, 16, 12, 14});

float World::GetHeightByPosition(Vector3 position) {
    if (!Instance()) return 0;
    return std::get<0>(GetHeightByPos::DoInOut(Instance(), position)).y;
}

bool World::CheckLineMove(Vector3 start, Vector3& end) {
    if (!Instance()) return false;
    const auto [from, to, free] = CheckLineMoveN::DoInOut(Instance(), start, end, 0);
    end.y = free ? to.y : 0;
    return free != 0;
}

std::uint64_t World::GetBuildingIDByPos(Vector3 position) {
    return std::get<1>(GetBuildingIDByPosCS::DoInOut(this, position, 0));
}

std::int32_t World::GetDomainBlockCanCanBuyCount() {
    return Instance() ? std::get<0>(GetDomainBlockCanCanBuyCountC::DoInOut(Instance(), 0)) : 0;
}

std::int32_t World::GetDomainBlockCanLevelUpCount() {
    return Instance() ? std::get<0>(GetDomainBlockCanLevelUpCountC::DoInOut(Instance(), 0)) : 0;
}

bool World::CheckBuildingAvatar(std::int32_t pkey) {
    return Instance() && std::get<1>(CheckBuildingAvatarC::DoInOut(Instance(), pkey, 0)) != 0;
}

bool World::IsLoadHeightData() {
    return Instance() && Instance()->_loadHeightData && Instance()->_loadDomainHeightData;
}

bool World::IsLoadHeightDataOnly() {
    return Instance() && Instance()->_loadHeightData;
}

void World::SetLoadDomainHeightDataCounter(std::int32_t count) {
    _loadDomainHeightDataCounter = count;
    if (count < 1) _loadDomainHeightData = true;
}

void World::Start() {
    LoadHeightData();
    NativeSingleton::Start();
}

void World::LoadHeightData() {
    Log::Info("load height data start");
    const std::string address = "HeightData/" + object->GetScene()->Name() + "_Height";
    const auto take = [this, address](std::shared_ptr<const Assets::Bytes> heights) {
        if (!heights) return Log::Error("load height data error : {}", address);
        DoNativeFunction("LoadHeightData", NArray::CreateNArray(std::span(*heights)));
        _loadHeightData = true;
        Log::Info("load height data OK");
    };
    Assets::Load<Assets::Bytes>(address, {this, take});
}
