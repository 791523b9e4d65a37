/*
 * Keeps the list of land areas, finds one by id, position or order, and passes questions about
 * cells and places on to the library. `Created` enters the domain in `_instancePool` and makes its
 * roots, focus and cursors, which `Start` and the accessors then rely on; `Destroyed` clears out
 * dead entries. The finders share `FindDomain`, which returns the first living domain that fits.
 * Requests to join fences and ways are only flagged, and `Update` carries them out.
 */
#include "world/domain/Domain.h"

#include "data/AddressReader.h"
#include "data/LoadFileManager.h"
#include "engine/core/Binder.h"
#include "engine/physics/Collider.h"
#include "engine/render/renderers/ModelRenderer.h"
#include "player/PlayerData.h"
#include "player/PlayerProfile.h"
#include "world/World.h"
#include "world/control/taps/PointClick_Ground.h"
#include "world/control/taps/PointClick_Places.h"
#include "world/domain/BuildingFocus.h"
#include "world/domain/GridCursors.h"
#include "world/entities/players/PlayerEntity.h"

COMPONENT(Domain);

// The library knows these by their strings, which may differ from the C++ names, as
// `ClearBuildingCS` does. Renaming a method must leave its string alone.
REACHED_BY_LIBRARY(Domain) {
    table.Member("_index", &Domain::_index);
    table.Member("_width", &Domain::_width);
    table.Member("_height", &Domain::_height);
    table.Member("_gridSize", &Domain::_gridSize);
    table.Member("_DomainID", &Domain::_DomainID);
    table.Member("_domainLoaded", &Domain::_domainLoaded);
    table.Member("_UseDefaultBlock", &Domain::_UseDefaultBlock);
    table.Function("GetWorldTransform", &Domain::GetWorldTransform);
    table.Function("CreateDomainBlock", &Domain::CreateDomainBlock);
    table.Function("ClearUnusedDomainBlockCS", &Domain::ClearUnusedDomainBlockCS);
    table.Function("ClearDomainBlock", &Domain::ClearDomainBlock);
    table.Function("ResetCreateDomainBlockSN", &Domain::ResetCreateDomainBlockSN);
    table.Function("CreateBuilding", &Domain::CreateBuilding);
    table.Function("RemoveBuilding", &Domain::RemoveBuilding);
    table.Function("ClearBuildingCS", &Domain::ClearBuilding);
}

// Guards the layout of the parameter blocks shared with the library: a `Vector3` of 12 bytes and
// two integers of 4 make the 20 of `GetTileGridByPosC`. A changed signature stops the build here.
static_assert(
    BlockSizes<Domain::GetTileGridByPosC, Domain::Pos_W2L, Domain::GetDomainBlockIndexByGridC,
               Domain::LocalToGlobalTransformC, Domain::GetBuildingPlaceHeight, Domain::GetLicenceC> ==
    std::array{20, 12, 12, 24, 20, 16});
static_assert(TNativeStruct<NArray, Domain::DomainBlockData, float>::Size() == 60);

namespace {

/// By their `_index`.
std::vector<Ref<Domain>> _instancePool;

template <class Wanted>
Domain* FindDomain(Wanted wanted) {
    const auto domains = _instancePool;  // a domain may go meanwhile
    for (const Ref<Domain>& domain : domains)
        if (domain && wanted(*domain)) return domain;
    return nullptr;
}

}  // namespace

void Domain::Bind(Binder& bind) {
    BIND_FIELDS(bind, _index, _width, _height, _gridSize, _gridBase, _UseDefaultBlock);
    BIND_FIELDS(bind, _addDomainBlockIndex, _addDomainBlockID, _addDomainBlockRotation);
}

void Domain::Created() {
    // Goes before the first domain with a higher `_index`: 2 lands between 1 and 3. Equal ones
    // keep the order in which they were created.
    const auto place = std::find_if(_instancePool.begin(), _instancePool.end(),
                                    [this](Domain* domain) { return domain && domain->_index > _index; });
    _instancePool.insert(place, this);

    _buildingRoot = AddRoot("BuildingRoot");
    _domainBlockRoot = AddRoot("DomainBloclRoot");
    _gridRoot = AddRoot("GridRoot");
    _PlantRoot = AddRoot("PlantRoot");
    if (_gridBase)
        if (auto* collider = _gridBase->object->Get<Collider>()) collider->Destroy();
    if (auto* area = object->Get<ModelRenderer>()) area->SetOn(false);
    _domainWallRoot = Object::Create("WallRoot", object);
    _domainWallRoot->SetActive(false);  // seen while a building is being moved
    _domainLoaded = !_UseDefaultBlock;
    _focus = object->Add<BuildingFocus>();
    _cursors = object->Add<GridCursors>();
    NativeComponent::Created();
}

void Domain::Start() {
    NativeComponent::Start();
    constexpr std::int32_t wall = 89000010;
    LoadFileManager::LoadAndInstantiate<Object>(AddressReader::GetAddress(wall), _domainWallRoot);
    _cursors->SetUp();
}

Object* Domain::AddRoot(std::string name) {
    Object* root = Object::Create(std::move(name), object);
    // The inverse scale cancels the domain's own, so children of the root keep world units.
    root->transform.SetLocalScale(1.0f / object->transform.LocalScale());
    return root;
}

void Domain::SyncScale() {
    // With 80 cells of 2 units the scale becomes 16, and the roots below get 1/16 to make up for
    // it.
    object->transform.SetLocalScale({_gridSize * _width * 0.1f, 1, _gridSize * _height * 0.1f});
    for (Object* root : {_buildingRoot.Get(), _gridRoot.Get()})
        if (root) root->transform.SetLocalScale(1.0f / object->transform.LocalScale());
}

void Domain::SetupPointClick_Terrain(Object& top) {
    if (top.Get<Collider>()) {
        // Leaves the sign's children alone as well, since the walk ends here for this branch.
        if (top.Get<PointClick_StreetSigh>()) return;
        if (!top.Get<PointClick_Terrain>()) top.Add<PointClick_Terrain>();
    }
    for (Object* child : top.Children())
        SetupPointClick_Terrain(*child);
}

void Domain::Update() {
    NativeComponent::Update();
    // The flag is cleared before the call: several requests in a frame make one update, and one
    // raised during the call waits for the next frame.
    if (std::exchange(_updateConnectBuilding, false)) UpdateConnectBuildingC::Do(this);
}

void Domain::Destroyed() {
    NativeComponent::Destroyed();
    std::erase_if(_instancePool, [](const Ref<Domain>& domain) { return !domain; });
}

Domain* Domain::GetCurDomain() {
    const PlayerEntity* player = PlayerEntity::mainPlayer();
    return player ? GetDomainByPos(player->position()) : nullptr;
}

Domain* Domain::GetMyDomain() {
    const std::uint64_t farm = PlayerData::Of<PlayerProfile>().village.FarmId;
    return FindDomain([&](Domain& domain) { return domain._DomainID == farm; });
}

Domain* Domain::GetDomainByID(std::uint64_t id) {
    if (id == 0) return nullptr;
    return FindDomain([&](Domain& domain) {
        if (domain._DomainID != 0) return domain._DomainID == id;
        // Until the id is set, the library is asked for it by index; the answer isn't stored.
        return GetDomainID_C::Ask(&domain, domain._index) == id;
    });
}

Domain* Domain::GetDomainByPos(Vector3 position) {
    return FindDomain([&](Domain& domain) { return IsOnDomainArea::Ask(&domain, position) >= 1; });
}

Domain* Domain::GetDomainByIndex(std::int32_t index) {
    // Counts living domains from 0, whatever their `_index`: 2 passes over two and takes the
    // third. Too high or negative an index gives null.
    return FindDomain([&](Domain&) { return index-- == 0; });
}

void Domain::LoopAllDomains(const std::function<bool(Domain&)>& visit) {
    // `FindDomain` stops at true, so the visitor's answer is turned round.
    FindDomain([&](Domain& domain) { return !visit(domain); });
}

bool Domain::SetFocusDomain(bool focus) {
    _focusDomain = focus ? GetMyDomain() : nullptr;
    return _focusDomain;
}

GridPosition Domain::PosToGrid(Vector3 position) {
    // The two zeros are only room for the answer, which the library writes into the parameters.
    const auto [place, x, y] = GetGridByPosC::DoInOut(this, position, 0, 0);
    return {x, y};
}

Vector3 Domain::GridToPos(std::int32_t x, std::int32_t y, bool getCenterPos) {
    // The answer comes back in the first parameter, hence `Ask<0>`.
    const Vector3 corner = GetPosByGridC::Ask<0>(this, Vector3(0), x, y);
    return getCenterPos ? corner + Vector3(1, 0, 1) : corner;
}

Vector3 Domain::GetFarmPos(std::int32_t x, std::int32_t y) {
    const Vector3 corner = Pos_W2L::Ask(this, GridToPos(x, y));
    const float half = _gridSize / 2;
    // Half a cell is added in the domain's own axes and then taken back to the world, so the
    // middle is right on a turned domain too.
    Vector3 middle = Pos_L2W::Ask(this, corner + Vector3(half, 0, half));
    middle.y += GetBuildingPlaceHeight::Ask<0>(this, 0.0f, RegionData{x, y, 1, 1});
    return middle;
}

std::int32_t Domain::GetDomainBlockIndexByPos(Vector3 position) {
    return GetDomainBlockIndexByPosC::Ask(this, position, -1);
}

void Domain::GetMyPlayerNewDomainBlockPos(std::int32_t index, Vector3& newPos) {
    const PlayerEntity* player = PlayerEntity::mainPlayer();
    // `newPos` stays untouched without a player or when the character stands in another slot.
    if (!player || GetDomainBlockIndexByPos(player->position()) != index) return;
    constexpr std::int32_t slotCells = 20;
    // Slot 6 is column 2 of row 1, so its first cell is (40, 20); averaging the corners of that
    // cell and of (41, 21) gives the middle.
    const std::int32_t x = slotCells * (index % _DomainBlockCountX);
    const std::int32_t y = slotCells * (index / _DomainBlockCountX);
    newPos = (GridToPos(x, y) + GridToPos(x + 1, y + 1)) / 2.0f;
}

bool Domain::CheckBuildingPlace(std::int32_t x, std::int32_t y) {
    return CheckBuildingPlaceByPoint::Ask(this, x, y) != 0;
}

std::optional<UpdateBuilding> Domain::GetNetData_Building(std::uint64_t id) {
    // Empty both without a world and when the library has no such building.
    if (!World::Instance()) return std::nullopt;
    const NPtr building = World::GetNetData_Building::Ask(World::Instance(), id);
    return building.IsNull() ? std::nullopt : std::optional(building.ToStruct<UpdateBuilding>());
}

void Domain::GetWorldTransform(Vector3& place, Vector3& turn) {
    place = object->transform.Position();
    turn = Rotation::ToEuler(object->transform.Rotation());
}
