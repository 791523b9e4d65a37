/*
 * Gives a building its life and its place on the domain's grid. `Created` hangs the model below a
 * root of its own, and `StartNow`, once id, size and parent are set, enters it in the pool, places
 * it and tells the cursors, the grass and the map. The object stands at the corner of the smallest
 * cell, while the model root carries the shift to the middle, the turn and the height while
 * floating. Moves made here go to the twin through `SetGridPos`; moves that the library orders
 * come in through `SetTransformCS`.
 */
#include "world/domain/Building.h"

#include "data/GameDataManager.h"
#include "engine/core/Log.h"
#include "engine/motion/Animator.h"
#include "events/BuildingEvents.h"
#include "events/ZOREvent.h"
#include "protocol/records/farm/PlantRecords.h"
#include "render/GrassReaper.h"
#include "world/World.h"
#include "world/domain/Building_AnimationPoint.h"
#include "world/domain/Domain.h"
#include "world/domain/GridCursors.h"
#include "world/domain/MusicFlowerTemplate.h"
#include "world/scenes/AutoTriggerHide.h"
#include "world/streaming/DynamicDomainObjectRoot.h"

COMPONENT(Building);
COMPONENT(Building_AnimationPoint);

REACHED_BY_LIBRARY(Building) {
    table.Member("BuildingID", &Building::BuildingID);
    table.Member("BuildingPkey", &Building::BuildingPkey);
    table.Member("DomainIndex", &Building::DomainIndex);
    table.Member("x", &Building::x);
    table.Member("y", &Building::y);
    table.Member("rotateType", &Building::rotateType);
    table.Member("gridSizeX", &Building::gridSizeX);
    table.Member("gridSizeY", &Building::gridSizeY);
    table.Function("ShowModelByStatusCS", &Building::ShowModelByStatusCS);
    table.Function("SetTransformCS", &Building::SetTransformCS);
    table.Function("ShowPlantModelCS", [](Building&, UpdatePlant) {});  // plots show their own crops
    table.Function("SetConnetObjectCS", &Building::SetConnetObjectCS);
    table.Function("SetLinkingWayCS", &Building::SetLinkingWayCS);
    table.Function("SetProducingCS", &Building::SetProducingCS);
    table.Function("SetProducingFinishItemCS", &Building::SetProducingFinishItemCS);
    table.Function("ClearProducingFinishItemCS", &Building::ClearProducingFinishItemCS);
    table.Function("UpdateReciveUICS", &Building::UpdateReciveUICS);
    table.Function("PlayMusicFlowerCS", &Building::PlayMusicFlowerCS);
}

// The sizes are sums of the arguments without padding: three 32-bit numbers make 12, a `Vector3`
// and one number 16, three 64-bit numbers 24. The last, 8 + 4, must stay 12 and not be rounded up
// to 16. A changed argument list stops the build here.
static_assert(BlockSizes<Building::SetGlobalTransformN, Building::CheckPlayerProduceRange,
                         Building::GetWorkingTime, Building::IsAnimalHouse> == std::array{12, 16, 24, 12});

void Building::Bind(Binder& bind) {
    BIND_FIELDS(bind, model, Type, musicFlowerTemplate, musicScale, ProductFinishItems);
    BIND_FIELDS(bind, connectBuildingStart, connectBuildingBody);
    BIND_FIELDS(bind, linkingWay0, linkingWay1, linkingWay2, linkingWay2L, linkingWay3, linkingWay4);
}

// Its life

void Building::Created() {
    NativeComponent::Created();
    // A child named "Root" takes precedence over the model that the file has bound.
    if (Object* root = object->Find("Root")) model = root;

    modelRoot = Object::Create("ModelRoot", object);
    if (model) {
        // Only the height is kept from the model's own position, because x and z are worked out
        // from the footprint in `UpdateGridTransform`. The new root takes over the model's local
        // position and the model goes to zero, so later turns of the root turn the model about its
        // own origin.
        modelOriginPos.y = model->transform.LocalPosition().y;
        model->SetParent(modelRoot, Object::Keep::World);
        modelRoot->transform.SetLocalPosition(model->transform.LocalPosition());
        model->transform.SetLocalPosition({0, 0, 0});
        for (Animator* found : model->GetAllBelow<Animator>(true))
            animator.push_back(found);
    }
    AddModelByStatus(ModelStatus::Final, model);

    if (musicFlowerTemplate)
        musicFlower = musicFlowerTemplate->object->Clone(modelRoot)->Get<MusicFlowerTemplate>();
    // One entry for each place where goods can lie, all starting at 0, which means empty.
    ProductFinishItemsPkey.resize(ProductFinishItems.size());
    InitialLikingWayModel();
}

void Building::Start() {
    StartNow();
}

void Building::StartNow() {
    // Both the maker and the engine's own `Start` come through here, and `started` lets just the
    // first do the work. With id 0 nothing is done and the flag stays down, so a later call can
    // still start it.
    if (started || BuildingID == 0) return;
    started = true;
    EnterPool();
    NativeComponent::Start();
    UpdateGridTransform();
    SetupGrassReaper();
    for (Object* rail : connectBuildingBody)
        if (rail) rail->SetActive(false);
    if (model && Type == 0) AddCollider(*object);
    // A model that brings its own `AutoTriggerHide` keeps it; otherwise the root gets one sized
    // from the footprint, which is why the grid size must be set before the start.
    if (model && !model->Get<AutoTriggerHide>()) {
        auto* hider = modelRoot->Add<AutoTriggerHide>();
        hider->Type = AutoTriggerHide::Stay;
        hider->Size = Vector2(2 * gridSizeX, 2 * gridSizeY);
    }
    ZOREvent::Raise(OnBuildingStarted{this});
    if (parent && parent == Domain::FocusDomain()) parent->Cursors().UpdateGrid();
    CheckAnimals(true);
    for (Building_AnimationPoint* point : object->GetAllBelow<Building_AnimationPoint>(true))
        animationPointList.push_back(point);
    TellMap(true);
    auto* streaming = object->Add<DynamicDomainObjectRoot>();
    streaming->_DisableFirstTimeAnimation = true;
    streaming->_Static = false;
    streaming->_FartherByHeight = 15;
}

void Building::Update() {
    NativeComponent::Update();
    if (started) CheckAnimals(false);
}

void Building::Destroyed() {
    NativeComponent::Destroyed();
    ReleaseGrassReaper();
    LeavePool();
    if (parent) parent->UpdateConnectBuilding();
}

void Building::SetParent(Domain* domain) {
    parent = domain;
}

std::optional<BuildingListList> Building::Row() const {
    return GameDataManager::GetDataEX<BuildingListList>(BuildingPkey, Key::Full);
}

/// Workshops and animal houses are marked there.
void Building::TellMap(bool isNew) const {
    if (BuildingType == eBuildingType::Produce || BuildingType == eBuildingType::AnimalHouse)
        ZOREvent::Raise(OnBuildingPlaced{BuildingID, object->transform.Position(), isNew});
}

/// Not before its size is known.
void Building::SetupGrassReaper() {
    // The reaper takes a single size, so the longer side counts: a building of 3 by 2 cells is
    // entered with 3.
    GrassReaper::GetInstance().Add(modelRoot, static_cast<float>(std::max(gridSizeX, gridSizeY)));
    UpdateGrassReaper();
}

void Building::UpdateGrassReaper() {
    GrassReaper::GetInstance().SetChanged();
}

void Building::ReleaseGrassReaper() {
    GrassReaper::GetInstance().Remove(modelRoot);
    UpdateGrassReaper();
}

// Its place

void Building::SetRotateType(std::int32_t rotation) {
    rotateType = rotation;
    UpdateGridTransform();
}

void Building::UpdateGridTransform() {
    EnterPool();
    if (!parent) return;
    // Just these two kinds are turned by `rotateType`, in steps of 90 degrees, so 3 gives 270. For
    // the other joined kinds the root's rotation is left as it is.
    if (connectType == ConnectType::None || connectType == ConnectType::RotateObject)
        modelRoot->transform.SetLocalRotation(
            Rotation::FromEuler({0, 90.0f * static_cast<float>(rotateType), 0}));
    // The sum is the model's own height, the way from the corner to the middle of the cells, and
    // the lift while it is being moved. It must be worked out again after a turn, since the offset
    // depends on the turned footprint.
    modelRoot->transform.SetLocalPosition(modelOriginPos + GetOffsetPos() + Vector3(0, floats, 0));
    PlaceObject();
}

// The twin is told even without a parent, while the object moves just with one. The model root
// needs no update, because its offset depends on size and turn and not on the cell.
void Building::SetGridPos(std::int32_t newX, std::int32_t newY) {
    x = newX;
    y = newY;
    SetGlobalTransformN::Do(this, x, y, rotateType);
    if (parent) PlaceObject();
}

// Needs a parent; the callers check for it. The height is asked for the whole region of cells, not
// for the corner alone, and joined kinds have the domain renew its links after each move.
void Building::PlaceObject() {
    Vector3 corner = parent->GridToPos(x, y);
    corner.y = Domain::GetBuildingPlaceHeight::Ask<0>(parent, 0.0f, Cells().Region());
    object->transform.SetPosition(corner);
    if (connectType != ConnectType::None) parent->UpdateConnectBuilding();
}

void Building::SetBuildingPos(Vector3 position) {
    if (!parent) return;
    const float half = parent->GridSize() / 2;
    // `position` is where the middle should be. Taking off the offset leads to the corner, and
    // half a cell more to the middle of the first cell, so that small errors don't pick its
    // neighbour. With cells of 2 and a width of 3, a local x of 7 gives 7 - 3 + 1 = 5, the middle
    // of the first cell's span from 4 to 6. The sum is done in the domain's own axes.
    const Vector3 local = Domain::Pos_W2L::Ask(parent, position) - GetOffsetPos() + Vector3(half, 0, half);
    Footprint cells = Cells();
    cells.corner = parent->PosToGrid(Domain::Pos_L2W::Ask(parent, local));
    // The whole footprint is pushed inside, not just its corner, so its size and turn must be
    // right before this call.
    const GridPosition corner = cells.PushedInside(parent->Width(), parent->Height()).corner;
    SetGridPos(corner.x, corner.y);
}

Vector3 Building::GetOffsetPos() const {
    // Half a cell for each cell of width and depth: 3 by 2 unturned cells of size 2 give (3, 0,
    // 2). Without a parent a cell counts as 2 wide.
    const float half = parent ? parent->GridSize() / 2 : 1;
    const Footprint cells = Cells();
    return {half * static_cast<float>(cells.Width()), 0, half * static_cast<float>(cells.Depth())};
}

Vector3 Building::GetCenterPos() const {
    return object->transform.Position() + GetOffsetPos();
}

void Building::FixBuildingHeight() {
    const Vector3 here = object->transform.Position();
    Vector3 ground = here;
    if (World::IsLoadHeightData() && World::CheckLineMove(here, ground))
        object->transform.SetPosition(ground);
}

// Those who use it

Vector3 Building::GetAnimationPointPos() const {
    // The first point alone decides. If there is none, or it has gone, the middle of the building
    // serves instead. The height is the building's, so a raised point doesn't lift the user.
    if (animationPointList.empty() || !animationPointList.front()) return GetCenterPos();
    Vector3 place = animationPointList.front()->object->transform.Position();
    place.y = object->transform.Position().y;
    return place;
}

float Building::GetAnimationPointDirection() const {
    if (animationPointList.empty() || !animationPointList.front()) return 0;
    return Rotation::ToEuler(animationPointList.front()->object->transform.Rotation()).y;
}

void Building::PlayInteractive() {
    for (Animator* moving : animator)
        if (moving && moving->object->IsShown()) moving->CrossFade("action_01", 0.1f);
}

// Reached by the library

void Building::ShowModelByStatusCS(std::int32_t status) {
    // The number comes from outside, so it is checked against the array before the cast; 0 to 2
    // pass and others are ignored.
    if (status >= 0 && status < std::ssize(models)) ShowModelByStatus(static_cast<ModelStatus>(status));
}

void Building::SetTransformCS(std::int32_t newX, std::int32_t newY, std::int32_t rotation) {
    // All four numbers are checked before a field is changed, so a refused order leaves the
    // building where it was. The sizes count too, since the footprint is reckoned from them.
    for (const std::int32_t number : {newX, newY, gridSizeX, gridSizeY})
        if (!IsWithinReach(number)) return Log::Error("No building can stand at {}, {}", newX, newY);
    x = newX;
    y = newY;
    rotateType = rotation;
    // The fields are set directly and not through `SetGridPos`, so the order isn't sent back to
    // the twin that gave it. The steps below come after the move because they work from the new
    // place.
    UpdateGridTransform();
    if (parent && parent == Domain::FocusDomain()) parent->Cursors().UpdateGrid();
    UpdateGrassReaper();
    TellMap(false);
    SendPlayerOut();
}
