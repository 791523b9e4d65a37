// What a tap on a building does.

#include <algorithm>
#include <array>
#include <utility>

#include <glm/geometric.hpp>

#include "build/DBSetManager.h"
#include "build/UIBuildInfo.h"
#include "build/window/UIBuild.h"
#include "build/window/UIBuildLevel.h"
#include "engine/core/Log.h"
#include "engine/motion/Tween.h"
#include "events/BuildingEvents.h"
#include "events/ZOREvent.h"
#include "player/PlayerData.h"
#include "player/PlayerProfile.h"
#include "player/bag/UIWarehouseNew.h"
#include "session/AskedOnce.h"
#include "ui/UIManager.h"
#include "ui/dialog/UIPromptMessage.h"
#include "world/PathFindComponent.h"
#include "world/World.h"
#include "world/control/UIBasicControlCamera.h"
#include "world/domain/Building.h"
#include "world/domain/BuildingFocus.h"
#include "world/domain/Domain.h"
#include "world/domain/DomainBlock.h"
#include "world/entities/players/PlayerEntity.h"
#include "world/entities/players/PlayerRide.h"

// The shake is skipped for music flowers, which shake from PlayMusicFlowerCS instead, and for
// pieces with a connect type. The pull marker depends on neither and needs only a domain of the
// player's own.
void Building::DoEvent_Down() {
    if (!musicFlower && connectType == ConnectType::None) ShakeBuilding(true);
    if (CheckOnMyDomain()) UIBuildInfo::AddPullBuilding(this, true);
}

// The result tells whether the building took the tap. A finished one is unwrapped at once, without
// a walk; for the others the window opens only as the callback of MoveToBuilding, once the player
// stands near enough.
bool Building::DoEvent_Click() {
    if (modelStatus == ModelStatus::Creating) return false;
    if (modelStatus == ModelStatus::Finish) {
        DealFinish();
        return true;
    }
    const auto row = Row();
    if (!row) return true;
    // Answers true at the highest level too: the tap is taken, though nobody walks and no window
    // opens.
    const auto offerLevel = [&] {
        if (row->Level < GetMaxLevelByGroup(row->LevelGroup)) MoveToBuilding({this, &Building::OpenLevelUp});
        return true;
    };
    const bool hasUse = row->BuildingTypeVariable != 0;
    switch (BuildingType) {
        using enum eBuildingType;
        case Produce:
        case Storage:
        case AnimalHouse:
        case OrderBuilding:
        case Income:
            if (!hasUse) return offerLevel();
            MoveToBuilding({this, &Building::OpenUse});
            return true;
        case Decorative:
        case MusicFlower:
            // A decoration or music flower without a use or a level group gives false, so the tap
            // isn't taken.
            return hasUse && row->LevelGroup != 0 && offerLevel();
        default:
            return false;
    }
}

void Building::DealFinish() {
    // Static, so it is shared by all buildings and told apart by BuildingID. Begin stands last in
    // the condition: it is reached only when the request can really be sent, so a call without a
    // world doesn't count as an attempt.
    static AskedOnce<std::uint64_t> unwrapping{3};
    if (modelStatus == ModelStatus::Finish && World::Instance() && unwrapping.Begin(BuildingID))
        World::Instance()->Q_Finish(BuildingID);
}

void Building::DoEvent_LongPress() {
    // Must come first: the next line uses GetMyDomain without a test for null.
    if (!Domain::SetFocusDomain(true)) return;
    Domain::GetMyDomain()->Focus().SetFucusBuilding(this);
    UIManager::OpenUI<UIBuild>(UIBuild::OpenType::Edit, static_cast<int>(connectType));
}

void Building::ShakeBuilding(bool audio) {
    World* world = World::Instance();
    // The tween is made at the first shake and kept. Its settings come from the world's sample, so
    // without a world, a sample or a model root nothing shakes, and the next call tries again.
    if (!buildingShake) {
        const Object* sample = world ? world->GetBuildingShake() : nullptr;
        if (!sample || !modelRoot) return;
        buildingShake = modelRoot->Add<TweenScale>();
        if (TweenScale* shake = sample->Get<TweenScale>()) buildingShake->CopySettings(*shake);
    }
    // Rewinding first lets a quick second tap start the shake anew instead of going on from the
    // middle.
    buildingShake->ToBeginning();
    buildingShake->PlayForward();
    if (audio && world) world->PlayClickBuildingAudio();
}

// The way there

DomainBlock* Building::GetDomainBlock() const {
    if (!parent) return nullptr;
    return parent->GetDomainBlock(Domain::GetDomainBlockIndexByGridC::Ask(parent.Get(), x, y, -1));
}

/// False, and the player is told, when its land was rented and the time is over.
static bool MayUseLand(const DomainBlock* block) {
    constexpr std::int32_t timeIsOver = 1811390;
    const auto rent = block ? DBSetManager::GetRentData(block->_Pkey) : DBSetManager::GetRentDataResult{};
    // Written at every call, also for land that isn't rented, so the flag speaks of the last
    // building asked about. DBSetManager::Update reads it to close the windows when the rents are
    // over.
    DBSetManager::CloseUIByRentDB = rent.Rent;
    if (!rent.Rent || rent.RemainTime > 0) return true;
    UIPromptMessage::CenterMsg(timeIsOver);
    return false;
}

void Building::MoveToBuilding(Callback<void()> callback) {
    const bool isOwn = parent && parent->_DomainID == PlayerData::Of<PlayerProfile>().village.FarmId;
    // Order buildings are the one type that may be visited on somebody else's land.
    if (!isOwn && BuildingType != eBuildingType::OrderBuilding) return Log::Info("Not My Building");
    const PlayerEntity* player = PlayerEntity::mainPlayer();
    // MayUseLand stands last because it sets the rent flag and may show a message; neither should
    // happen when there is no building, player or domain to walk for.
    if (BuildingID == 0 || !player || !parent || !MayUseLand(GetDomainBlock())) return;
    // Already in range: the callback runs within this call, with no walk.
    if (CheckPlayerProduceRange::Ask(this, player->position(), 0) != 0) {
        PlayerRide::GetOff();
        return callback();
    }

    const GridPosition tile = NearestCorner(player->position());
    // Runs after the walk, when things may have changed: the building may have lost its domain, or
    // the player may stand on another tile than the one chosen. In both cases the window stays
    // shut.
    const auto arrived = [this, tile, callback = std::move(callback)] {
        if (!parent) return;
        const auto [place, tileX, tileY] =
            Domain::GetTileGridByPosC::DoInOut(parent.Get(), PlayerEntity::mainPlayer()->position(), 0, 0);
        if (tileX != tile.x || tileY != tile.y) return;
        PlayerRide::GetOff();
        callback();
    };
    PlayerEntity::WalkTo(TileCenter(tile), 0.1f, {this, arrived}, true);
}

Vector3 Building::TileCenter(GridPosition tile) const {
    // The middle between a tile's own grid point and that of its diagonal neighbour: tile (5, 7)
    // takes the mean of the points for (5, 7) and (6, 8). The domain's place and turn are thus
    // left to the library. Needs a parent, which MoveToBuilding and Covers test beforehand.
    const auto corner = [this](std::int32_t tileX, std::int32_t tileY) {
        return Domain::GetPosByTileGridC::Ask<0>(parent.Get(), Vector3(0, 0, 0), tileX, tileY);
    };
    return (corner(tile.x, tile.y) + corner(tile.x + 1, tile.y + 1)) * 0.5f;
}

/// The tiles on which it stands; the outermost ones stay free.
Footprint Building::InnerTiles() const {
    constexpr std::int32_t tiles = 4;  // a cell's side
    const Footprint cells = Cells();
    // One tile is dropped on each side. With 2 by 1 cells at x 3, y 5 the building covers 8 by 4
    // tiles from (12, 20); what is left is 6 by 2 tiles from (13, 21).
    return {cells.Width() * tiles - 2, cells.Depth() * tiles - 2, 0, {x * tiles + 1, y * tiles + 1}};
}

/// Of those on the camera's side, for behind a house nobody sees the player; one with a way there, if any
/// has.
GridPosition Building::NearestCorner(Vector3 from) const {
    // Steps back out to the ring that InnerTiles left free. For an inner part of 6 by 2 tiles at
    // (13, 21) the columns are 12 and 19 and the rows 20 and 23, so the corners are still on the
    // building's own cells.
    const Footprint inner = InnerTiles();
    const std::int32_t left = inner.corner.x - 1, right = left + inner.sizeX + 1;
    const std::int32_t near = inner.corner.y - 1, far = near + inner.sizeY + 1;
    const UIBasicControlCamera* camera = UIBasicControlCamera::instance();
    // Without a camera the view is zero, no corner counts as behind, and distance alone decides.
    const Vector3 view = camera ? camera->Pivot()->transform.Forward() : Vector3(0);
    const Vector3 middle = (TileCenter({left, near}) + TileCenter({right, far})) * 0.5f;
    constexpr float beside = 0.5f;
    std::array<GridPosition, 4> corners{{{left, near}, {right, near}, {left, far}, {right, far}}};
    // False sorts before true, so corners that lie further than `beside` past the middle along the
    // view go last, however near they are. Within both groups the shorter squared distance wins,
    // and equal ones keep the order of the array.
    std::ranges::stable_sort(corners, {}, [&](GridPosition tile) {
        const Vector3 side = TileCenter(tile) - middle, way = TileCenter(tile) - from;
        return std::pair(side.x * view.x + side.z * view.z > beside, glm::dot(way, way));
    });
    PlayerEntity* player = PlayerEntity::mainPlayer();
    const auto hasWay = [&](GridPosition tile) {
        return player && player->pathFind()->HasWay(TileCenter(tile));
    };
    // The search stops at the first corner with a way, so the sorted order is also the order of
    // preference. If none has one, the best placed corner is still returned, and callers get a
    // valid tile in any case.
    const auto found = std::ranges::find_if(corners, hasWay);
    return found == corners.end() ? corners.front() : *found;
}

bool Building::Covers(Vector3 place) const {
    if (!parent || connectType != ConnectType::None) return false;
    const auto [at, tileX, tileY] = Domain::GetTileGridByPosC::DoInOut(parent.Get(), place, 0, 0);
    // The free outer ring doesn't count as covered, so a player whom SendPlayerOut has moved to a
    // corner isn't sent away again.
    return InnerTiles().Covers({tileX, tileY});
}

void Building::SendPlayerOut() {
    PlayerEntity* player = PlayerEntity::mainPlayer();
    if (!player || player->IsBusy()) return;
    const Vector3 place = player->position();
    if (Covers(place)) player->pathFind()->TryMovePath(TileCenter(NearestCorner(place)), 0.1f, true, {});
}

// The windows

bool Building::CheckOnMyDomain() {
    // The same answer for every building: it asks whether there is a domain of the player's own,
    // not whether this building stands on it.
    return Domain::GetMyDomain();
}

static void StopPlayer() {
    if (PlayerEntity* player = PlayerEntity::mainPlayer()) player->StopMove(true);
}

// The callback of a finished walk. Types that break out of the switch share the request at the
// end; the others have conditions of their own and return before it.
void Building::OpenUse() {
    switch (BuildingType) {
        using enum eBuildingType;
        case Produce:
            return OpenProduce();
        case Storage:
            if (CheckOnMyDomain()) UIManager::OpenUI<UIWarehouseNew>();
            return;
        case Income:
            return OpenIncome();
        case AnimalHouse:
            if (!IsOwnAnimalHouse()) return;
            break;
        default:
            break;
    }
    ZOREvent::Raise(RequestBuildingWindow{BuildingID, BuildingType});
}

void Building::OpenIncome() {
    const auto row = Row();
    if (!row || !CheckOnMyDomain()) return;
    StopPlayer();
    // An income building with an item to give, or with no levels at all, gets its own window. One
    // that only has levels goes to the level window, and at the highest level nothing opens.
    if (row->GetItemId != 0 || row->LevelGroup == 0)
        ZOREvent::Raise(RequestBuildingWindow{BuildingID, BuildingType});
    else if (row->Level < GetMaxLevelByGroup(row->LevelGroup))
        OpenLevelUp();
}

void Building::OpenProduce() {
    if (!CheckOnMyDomain()) return;
    StopPlayer();
    ZOREvent::Raise(RequestBuildingWindow{BuildingID, BuildingType});
}

// Doesn't look at the level itself: DoEvent_Click and OpenIncome compare it with the group's
// maximum before they lead here.
void Building::OpenLevelUp() {
    if (!CheckOnMyDomain()) return;
    StopPlayer();
    UIManager::OpenUI<UIBuildLevel>(BuildingPkey, BuildingID);
}
