/*
 * Finds domains by id or place and turns grid cells into world positions and back, mostly by
 * asking each domain's twin in the game library. Domains enter a shared pool when created, and the
 * static lookups walk it in order of `_index`. The library calls fill a block of arguments and
 * read the changed values back out of it, which is why placeholders such as 0 or {} are passed.
 * Height data comes in asynchronously, and only then are the buildings of that land block placed
 * again.
 */
#include "world/Domain.h"

#include "data/GameDataManager.h"
#include "data/rows/BuildingsRows.h"
#include "engine/assets/Assets.h"
#include "engine/core/Binder.h"
#include "world/World.h"

COMPONENT(Domain);

REACHED_BY_LIBRARY(Domain) {
    table.Member("_index", &Domain::_index);
    table.Member("_width", &Domain::_width);
    table.Member("_height", &Domain::_height);
    table.Member("_gridSize", &Domain::_gridSize);
    table.Member("_DomainID", &Domain::_DomainID);
    table.Method("GetWorldTransform", &Domain::GetWorldTransform);
}

// These sizes are the argument blocks shared with the library. GetTileGridByPosC, for instance,
// has a vector of 12 bytes and two integers of 4, which makes 20. A changed parameter list stops
// the build here.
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
    // The first match wins, so where several domains fit, the one with the lowest `_index` is
    // given. Entries whose domain is gone are skipped.
    for (const Ref<Domain>& domain : _instancePool)
        if (domain && wanted(*domain)) return domain;
    return nullptr;
}

}  // namespace

void Domain::Bind(Binder& bind) {
    BIND_FIELDS(bind, _index, _width, _height, _gridSize);
    BIND_FIELDS(bind, _addDomainBlockIndex, _addDomainBlockID, _addDomainBlockRotation);
}

void Domain::Created() {
    // Goes in before the first domain with a higher index: 1 joining 0 and 2 gives 0, 1, 2. Equal
    // indices keep their order of creation. `_index` must be set by now, since the pool isn't
    // sorted again.
    const auto place = std::find_if(_instancePool.begin(), _instancePool.end(),
                                    [this](Domain* domain) { return domain && domain->_index > _index; });
    _instancePool.insert(place, this);
    NativeComponent::Created();
}

void Domain::Update() {
    NativeComponent::Update();
    // The flag is cleared before the call, so many requests in a frame cost one update, and a
    // request made during the call waits for the next frame.
    if (std::exchange(_updateConnectBuilding, false)) UpdateConnectBuildingC::Do(this);
}

void Domain::Destroyed() {
    NativeComponent::Destroyed();
    std::erase_if(_instancePool, [](const Ref<Domain>& domain) { return !domain; });
}

Domain* Domain::GetDomainByID(std::uint64_t id) {
    // Without this, id 0 could match a domain whose own id is still unset.
    if (id == 0) return nullptr;
    return FindDomain([&](Domain& domain) {
        if (domain._DomainID != 0) return domain._DomainID == id;
        // Until `_DomainID` is set the library is asked by index, on each lookup anew, as the
        // answer isn't stored here.
        return std::get<1>(GetDomainID_C::DoInOut(&domain, domain._index, 0)) == id;
    });
}

Domain* Domain::GetDomainByPos(Vector3 position) {
    return FindDomain(
        [&](Domain& domain) { return std::get<1>(IsOnDomainArea::DoInOut(&domain, position, 0)) >= 1; });
}

GridPosition Domain::PosToGrid(Vector3 position) {
    const auto [place, x, y] = GetGridByPosC::DoInOut(this, position, 0, 0);
    return {x, y};
}

Vector3 Domain::GridToPos(std::int32_t x, std::int32_t y, bool getCenterPos) {
    const Vector3 corner = std::get<0>(GetPosByGridC::DoInOut(this, {}, x, y));
    // The offset is a fixed one unit, which is the middle of a cell only while `_gridSize` is 2.
    return getCenterPos ? corner + Vector3(1, 0, 1) : corner;
}

Vector3 Domain::GetFarmPos(std::int32_t x, std::int32_t y) {
    // The half cell is added in the domain's local space, so it follows the domain's turn. With a
    // `_gridSize` of 2 that is one unit along each local axis. The height is then asked for the
    // single cell, a region of 1 by 1, and added in world space.
    const Vector3 corner = std::get<0>(Pos_W2L::DoInOut(this, GridToPos(x, y)));
    const float half = _gridSize / 2;
    Vector3 middle = std::get<0>(Pos_L2W::DoInOut(this, corner + Vector3(half, 0, half)));
    middle.y += std::get<0>(GetBuildingPlaceHeight::DoInOut(this, 0, {x, y, 1, 1}));
    return middle;
}

std::int32_t Domain::GetDomainBlockIndexByPos(Vector3 position) {
    return std::get<1>(GetDomainBlockIndexByPosC::DoInOut(this, position, -1));
}

bool Domain::CheckBuildingPlace(std::int32_t x, std::int32_t y) {
    return std::get<2>(CheckBuildingPlaceByPoint::DoInOut(this, x, y, 0)) != 0;
}

std::optional<UpdateBuilding> Domain::GetNetData_Building(std::uint64_t id) {
    if (!World::Instance()) return std::nullopt;
    // A null pointer from the library means that it has no such building. Otherwise the caller
    // gets a record of its own instead of the pointer.
    const NPtr building = std::get<1>(World::GetNetData_Building::DoInOut(World::Instance(), id, {}));
    return building.IsNull() ? std::nullopt : std::optional(building.ToStruct<UpdateBuilding>());
}

void Domain::GetWorldTransform(void* block) {
    // Writes two vectors, position first and then angles, so the block needs room for 24 bytes.
    TNativeStruct<Vector3, Vector3>::Set(object->transform.Position(),
                                         Rotation::ToEuler(object->transform.Rotation()))
        .Pack(block);
}

void Domain::LoadHeightData(const DomainBlockData& block) {
    // The count belongs to the world that is there now: it goes down also when this domain has gone, and
    // never in the next scene's world.
    const Ref<World> world = World::Instance();
    const Tracked* owner = world ? static_cast<Tracked*>(world.Get()) : this;
    // Counted before the load begins, so that the decrease in the callback always has its increase
    // before it.
    if (world) world->SetLoadDomainHeightDataCounter(world->LoadDomainHeightDataCounter() + 1);
    // The block is captured by value, since the caller's reference may be gone when the heights
    // arrive.
    const auto take = [world, domain = Ref<Domain>(this),
                       block](std::shared_ptr<const Assets::Bytes> heights) {
        if (!heights)
            Log::Error("load height data error");
        else if (domain)
            domain->DoNativeFunction("LoadHeightData", NArray::CreateNArray(std::span(*heights)), block,
                                     domain->object->transform.Position().y);
        // Goes down after a failed load too; otherwise the count would never get back to 0.
        if (world) world->SetLoadDomainHeightDataCounter(world->LoadDomainHeightDataCounter() - 1);
        if (!heights || !domain) return;
        // Comes after the heights have been handed over, so that the group's buildings are placed
        // with the new ground known.
        if (const auto row = GameDataManager::GetData<DomainBlockList>(block.pkey, Key::Row))
            UpdateBuildingGlobalPositionByGroupC::Do(domain, row->GroupId);
    };
    Assets::Load<Assets::Bytes>(block.domain._String() + "_Height", {owner, take});
}
