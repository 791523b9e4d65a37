/*
 * Links the scene's world to its twin in the game library, which gets the height data and the
 * player's place from here and answers the questions about heights, ways and buildings. Start
 * measures the terrain, then begins to load the heights, the pointer mark, the building shake and
 * the click sound. Each of these arrives later through a callback, so other code has to reckon
 * with a null reference or an unset flag until then. Update reports the main player's place to the
 * twin. The static questions go through Instance() and settle for 0 or false when there is no
 * world.
 */
#include "world/World.h"

#include <cmath>

#include "data/AddressReader.h"
#include "data/LoadFileManager.h"
#include "engine/core/Binder.h"
#include "engine/core/Scene.h"
#include "engine/physics/Colliders.h"
#include "engine/sound/Sound.h"
#include "engine/sound/SoundSource.h"
#include "world/entities/players/PlayerEntity.h"

COMPONENT(World);

// The library finds these members by the quoted names, so renaming a C++ member is harmless as
// long as its string stays as it is.
REACHED_BY_LIBRARY(World) {
    table.Member("_gridSize", &World::_gridSize);
    table.Member("_blockHeight", &World::_blockHeight);
    table.Member("_fileName", &World::_fileName);
    table.Member("_row", &World::_row);
    table.Member("_col", &World::_col);
    table.Member("_terrainSize", &World::_terrainSize);
    table.Member("_terrainPos", &World::_terrainPos);
    table.Member("_worldStartPos", &World::_worldStartPos);
    table.Member("_loadHeightData", &World::_loadHeightData);
    table.Member("_loadDomainHeightData", &World::_loadDomainHeightData);
    table.Member("_loadDomainHeightDataCounter", &World::_loadDomainHeightDataCounter);
    table.Function("PickWorld", &World::PickWorld);
    // The name and the method differ on purpose here: the library's call carries only a place,
    // which ShowHeightCube takes, while the static CreateHeightCube also wants a size and a
    // callback.
    table.Function("CreateHeightCube", &World::ShowHeightCube);
}

// The argument blocks have to match the library's layout byte for byte, without padding.
// UpdateMusicFlower is 8 for the id plus 12 for the vector, so 20, where ordinary alignment would
// round it up to 24.
static_assert(BlockSizes<World::UpdatePlayerPos, World::UpdateMusicFlower, World::GetHeightByPos,
                         World::CheckLineMoveN> == std::array{12, 20, 12, 28});
static_assert(
    BlockSizes<World::LoopBuildingNetData, World::GetNetData_Building, World::GetBuildingIDByPosCS,
               World::GetMyBuildingCount, World::GetBuildingLockInfo, World::GetBuildingAvatarsByPkeyC> ==
    std::array{8, 16, 20, 12, 24, 20});
static_assert(BlockSizes<World::Q_Building, World::TakeOutBuilding, World::Q_SetAvatar, World::Q_Format,
                         World::Q_Planting> == std::array{20, 16, 12, 16, 12});
// The card request shows the packing best: 8 + 4 + 2 gives 14, with nothing added at the end. A
// changed parameter type stops the build here instead of shifting the values that the library
// reads.
static_assert(BlockSizes<World::Q_PutAnimalToHouse, World::Q_GatherProduct, World::Q_SpeedUpProduce,
                         World::Q_SpeedingCard> == std::array{20, 16, 12, 14});

float World::GetHeightByPosition(Vector3 position) {
    return Instance() ? Instance()->getHeightByPos(position) : 0;
}

// The end goes in as a copy and its y as the reference to fill, so x and z never change. Without a
// world the whole end stays as it was.
bool World::CheckLineMove(Vector3 start, Vector3& end) {
    return Instance() && Instance()->checkLineMove(start, end, end.y);
}

bool World::checkLineMove(Vector3 start, Vector3 end, float& height) {
    // The block is used both ways: the 0 that goes in as the third value comes back as the answer,
    // and the end comes back with its height.
    const auto [from, to, free] = CheckLineMoveN::DoInOut(this, start, end, 0);
    height = free ? to.y : 0;
    return free != 0;
}

std::uint64_t World::GetBuildingIDByPos(Vector3 position) {
    return GetBuildingIDByPosCS::Ask(this, position);
}

std::int32_t World::GetDomainBlockCanCanBuyCount() {
    return Instance() ? GetDomainBlockCanCanBuyCountC::Ask(Instance()) : 0;
}

std::int32_t World::GetDomainBlockCanLevelUpCount() {
    return Instance() ? GetDomainBlockCanLevelUpCountC::Ask(Instance()) : 0;
}

bool World::CheckBuildingAvatar(std::int32_t pkey) {
    return Instance() && CheckBuildingAvatarC::Ask(Instance(), pkey) != 0;
}

// Asking IsLoadHeightDataOnly first also proves that there is an instance, which the second half
// then uses unchecked.
bool World::IsLoadHeightData() {
    return IsLoadHeightDataOnly() && Instance()->_loadDomainHeightData;
}

bool World::IsLoadHeightDataOnly() {
    return Instance() && Instance()->_loadHeightData;
}

void World::SetLoadDomainHeightDataCounter(std::int32_t count) {
    _loadDomainHeightDataCounter = count;
    // The flag only ever rises here: a count of 2 leaves it alone, 0 sets it, and a later 3
    // doesn't clear it again.
    if (count < 1) _loadDomainHeightData = true;
}

void World::Bind(Binder& bind) {
    BIND_FIELDS(bind, _gridSize, _blockHeight, _mainTerrain, _worldStartPoint, _heightCubeRoot);
}

void World::Start() {
    // The terrain comes first, so that _row, _col and the sizes hold the scene's values, not their
    // defaults, by the time the base class starts.
    SyncTerrain();
    LoadHeightData();
    NativeSingleton::Start();
    LoadObjects();
}

/// Near enough to stand in a mark there.
static bool HasReached(const PlayerEntity& player, Vector3 place) {
    // Height is left out, so a mark on a slope or a step still counts as reached. A player 0.5
    // away along both x and z is about 0.71 off and has arrived.
    constexpr float near = 0.8f;
    return glm::distance(Vector2(player.position().x, player.position().z), Vector2(place.x, place.z)) < near;
}

void World::Update() {
    NativeSingleton::Update();
    const PlayerEntity* player = PlayerEntity::mainPlayer();
    if (!player) return;
    // This takes the mark away before its two seconds are over. The pending call then merely hides
    // it a second time.
    if (PointerShow && PointerShow->IsShownItself() && HasReached(*player, PointerShow->transform.Position()))
        PointerShow->SetActive(false);
    UpdatePlayerPos::Do(this, player->position());
    UpdateMusicFlower::Do(this, static_cast<std::uint64_t>(player->entityID), player->position());
}

void World::SyncTerrain() {
    if (_mainTerrain) {
        _terrainSize = _mainTerrain->Size();
        // Adding a half before the floor rounds to the nearest whole cell: a terrain 99.6 wide
        // with cells of 2 gives 49.8, then 50.3, so 50 rows. _gridSize must not be 0.
        _row = static_cast<std::int32_t>(std::floor(_terrainSize.x / _gridSize + 0.5f));
        _col = static_cast<std::int32_t>(std::floor(_terrainSize.z / _gridSize + 0.5f));
        _terrainPos = _mainTerrain->object->transform.Position();
    }
    if (_worldStartPoint) _worldStartPos = _worldStartPoint->transform.Position();
}

void World::LoadHeightData() {
    Log::Info("load height data start");
    const std::string& scene = object->GetScene()->Name();
    // Keeps what follows the last slash. A name without one stays whole, because npos + 1 wraps
    // round to 0.
    _fileName = scene.substr(scene.rfind('/') + 1);
    const std::string address = "HeightData/" + _fileName + "_Height";
    const auto take = [this, address](std::shared_ptr<const Assets::Bytes> heights) {
        // Tells a file that will not come from one that is still on its way; for both of them
        // _loadHeightData is false.
        _isHeightDataMissing = !heights;
        if (!heights) return Log::Error("load height data error : {}", address);
        DoNativeFunction("LoadHeightData", NArray::CreateNArray(std::span(*heights)));
        // Set only after the twin has been given the bytes, so whoever sees the flag can already
        // ask for heights.
        _loadHeightData = true;
        Log::Info("load height data OK");
    };
    LoadFileManager::Load<Assets::Bytes>(address, 1).Completed.Add({this, take});
}

void World::LoadObjects() {
    // One loader serves both objects: the pointer to member says which reference to fill once the
    // object has been made.
    const auto load = [this](std::int32_t address, Ref<Object> World::*place) {
        const auto take = [this, place](Object* made) {
            if (!made) return;
            // Hidden until wanted; UpdatePointer, for one, switches its mark on itself.
            made->SetActive(false);
            this->*place = made;
        };
        LoadFileManager::LoadAndInstantiate<Object>(AddressReader::GetAddress(address), object)
            .Completed.Add({this, take});
    };
    load(PointerAddress, &World::PointerShow);
    load(89000007, &World::_buildingShake);

    // The source exists at once, but its clip comes only when the sound has loaded.
    _soundPlayer_BuildingShake = object->Add<SoundSource>();
    _soundPlayer_BuildingShake->SetGroup(Mixer::Group::Interface);
    const auto take = [this](std::shared_ptr<const Sound> sound) {
        if (_soundPlayer_BuildingShake) _soundPlayer_BuildingShake->SetClip(std::move(sound));
    };
    LoadFileManager::Load<Sound>(AddressReader::GetAddress(41)).Completed.Add({this, take});
}

void World::PlayClickBuildingAudio() {
    if (_soundPlayer_BuildingShake) _soundPlayer_BuildingShake->PlayOnce(_soundPlayer_BuildingShake->Clip());
}

void World::UpdatePointer(Vector3 position) {
    World* world = Instance();
    if (!world || !world->PointerShow) return;
    world->PointerShow->transform.SetPosition(position);
    world->PointerShow->SetActive(true);
    // Without this an earlier tap's timer would hide the new mark too soon. With taps at 0 and 1.5
    // seconds the mark would go at 2; now it stays until 3.5.
    world->_closePointer.Cancel();
    world->_closePointer = CallLater(world, 2, [world] {
        if (world->PointerShow) world->PointerShow->SetActive(false);
    });
}
