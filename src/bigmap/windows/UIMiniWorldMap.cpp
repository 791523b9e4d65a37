/*
 * Draws the region that the camera's pivot lies in, at two paces. Update moves the outline of the
 * view and writes the coordinates and the name on each call, while the icons are gone over only
 * when _isOutdated is set, the region differs from _region, or caravan or guild news comes in.
 * Icons of towns are made once in Init and stay. Those of villages and resting caravans live in
 * two maps, by unit id and by cell, and a refresh first drops what no longer belongs there, then
 * adds what is missing.
 */
#include "bigmap/windows/UIMiniWorldMap.h"

#include <algorithm>
#include <set>
#include <utility>

#include <glm/common.hpp>

#include "bigmap/places/BigMapRegion.h"
#include "bigmap/units/BigMapUnits.h"
#include "bigmap/view/BigMapView.h"
#include "bigmap/windows/MapOutline.h"
#include "bigmap/windows/PlaceTexts.h"
#include "bigmap/windows/UIBigMapTouch.h"
#include "bigmap/windows/UIEnterCoord.h"
#include "bigmap/windows/UIServerList.h"
#include "data/GameDataManager.h"
#include "engine/ui/UIRect.h"
#include "engine/ui/graphics/Text.h"
#include "events/BigMapEvents.h"
#include "events/GuildEvents.h"
#include "native/Read.h"
#include "player/PlayerData.h"
#include "player/PlayerUnit.h"
#include "player/caravans/PlayerCaravans.h"
#include "player/guild/GuildData.h"
#include "protocol/BigMapGrid.h"
#include "ui/UIManager.h"
#include "world/control/UIBasicControlCamera.h"

COMPONENT(UIMiniWorldMap);

void UIMiniWorldMap::Bind(Binder& bind) {
    UIBase::Bind(bind);
    BIND_FIELDS(bind, mapRect, mapUnitRoot, mapRange, mapCoord, mapName, mapUnitTemplate);
    BIND_HANDLERS(bind, BtnClick_Coord, BtnClick_ServerList);
}

/// Towns are the same in all regions.
void UIMiniWorldMap::Init() {
    constexpr std::int32_t trade = 2, towns = 3;
    GameDataManager::LoopTable<MapAreaStronghold>([this](const MapAreaStronghold& row) {
        const auto place = ListOf<std::int32_t>(row.StrongholdCoordinate);  // counted from 1
        // Both numbers are read below, so a shorter list is passed over. A row with {101, 51}
        // gives the place (100, 0, 50).
        if (row.StrongholdType == trade && row.StrongholdTab == towns && place.size() >= 2)
            AddIcon(Station, Vector3(place[0] - 1, 0, place[1] - 1));
    });
}

// News of caravans and guild members refreshes the icons at once. Changes of units only set the
// flag, so hundreds of them cost one refresh in the next Update.
void UIMiniWorldMap::RegisterEvent() {
    Listen<OnGetCaravanSucceed, OnCaravanUpdated, OnUpdateUIGuildMember>(&UIMiniWorldMap::UpdateUnit);
    _isOutdated = true;  // while it was hidden it heard nothing
    // A view brings hundreds of them at once.
    BigMapEntity::infoChanged.Add({WhileShown(), [this](const BigMapEntity&) { _isOutdated = true; }});
}

// Null without a camera or when the pivot lies in no region; callers then leave the map as it is.
const BigMapRegion* UIMiniWorldMap::RegionInView() const {
    const UIBasicControlCamera* camera = UIBasicControlCamera::instance();
    if (!camera) return nullptr;
    const Vector3 place = camera->Pivot()->transform.Position();
    return BigMapRegion::FindRegion(place.x, place.z);
}

// The cell's share of the region's width, times the size of the rect: a cell halfway along both
// axes lands at (150, 100) in a rect of 300 by 200. One width serves both axes, so a region counts
// as square.
Vector2 UIMiniWorldMap::MiniMapPos(Vector2 cell) const {
    constexpr float width = BigMapGrid::width;
    return cell / width * mapRect->Size();
}

void UIMiniWorldMap::Update() {
    const BigMapRegion* region = RegionInView();
    const BigMapView* view = BigMapView::instance();
    if (!region || !view) return;
    // The exchange stands first so that the flag is cleared even if the region has changed too;
    // the other way round, || would skip it and the next Update would refresh again.
    if (std::exchange(_isOutdated, false) || region->nID != _region) UpdateUnit();
    MapOutline::Points range;
    // Corners are taken relative to the region, then held inside the rect, so a view that reaches
    // over the border is drawn along the edge: x = -20 becomes 0. They are written straight into
    // the points, which must have room for all of them.
    std::ranges::transform(view->frustumCorners(), range.begin(), [&](Vector3 corner) {
        const Vector3 inside = corner - region->pos;
        return glm::clamp(MiniMapPos({inside.x, inside.z}), Vector2(0), mapRect->Size());
    });
    mapRange->SetPoints(range);
    // The camera needs no check here, since RegionInView gives no region without one.
    mapCoord->SetText(
        PlaceTexts::Coordinates(UIBasicControlCamera::instance()->Pivot()->transform.Position()));
    mapName->SetText(PlaceTexts::Region(*region));
}

// Icons

Object* UIMiniWorldMap::AddIcon(IconType type, Vector3 place) {
    // The type is the index into mapUnitTemplate, so the bound templates must keep the order of
    // IconType. With both anchors at the lower left corner, the position counts from there, as
    // MiniMapPos does.
    const std::uint32_t grid = BigMapRegion::UnitPosToGrid(place);
    Object* icon = mapUnitTemplate[type]->Clone(mapUnitRoot);
    icon->Rect()->SetAnchors({0, 0}, {0, 0});
    icon->Rect()->SetAnchoredPosition(MiniMapPos({BigMapGrid::XOf(grid), BigMapGrid::ZOf(grid)}));
    icon->SetActive(true);
    return icon;
}

void UIMiniWorldMap::UpdateUnit() {
    const BigMapRegion* region = RegionInView();
    if (!region || !BigMapUnits::instance()) return;
    _region = region->nID;
    UpdateVillages(*region);
    UpdateCaravans(*region);
}

void UIMiniWorldMap::UpdateVillages(const BigMapRegion& region) {
    const BigMapUnits& units = *BigMapUnits::instance();
    const auto& guild = PlayerData::Of<GuildData>();
    const auto isOurs = [](const BigMapEntity& unit) { return &unit == BigMapEntity::mainPlayer(); };
    const auto isShown = [&](const BigMapEntity& unit) {
        return isOurs(unit) || guild.GetGuildMemberByPID(unit.OwnerId());
    };
    // An icon goes for good when its unit is gone or its owner is no longer in the guild. A
    // village that is merely in another region keeps its icon, hidden until that region is in
    // view.
    std::erase_if(mapUnitDynamic, [&](const auto& one) {
        const auto& [id, icon] = one;
        const auto* unit = static_cast<const BigMapEntity*>(units.FindEntity(id));
        const bool stays = unit && isShown(*unit);
        if (stays)
            icon->SetActive(unit->MapId == region.nID);
        else
            icon->Destroy();
        return !stays;
    });
    Ref<Object> own;
    units.Each([&](const BigMapEntity& unit) {
        if (unit.MapId != region.nID || unit.SelfUnit.Type != eBigMapUnitType::Village) return;
        if (!isShown(unit)) return;
        // The lookup makes an empty entry for a new id, which is filled at once; a village that
        // has its icon from before gets no second one.
        Ref<Object>& icon = mapUnitDynamic[unit.entityID];
        if (!icon) icon = AddIcon(isOurs(unit) ? Self : Guild, unit.position());
        if (isOurs(unit)) own = icon;
    });
    if (own) own->SetSiblingIndex(mapUnitRoot->ChildCount() - 1);  // neighbours don't hide it
}

void UIMiniWorldMap::UpdateCaravans(const BigMapRegion& region) {
    // A set, so caravans that rest on one cell share an icon: cells 5, 5 and 9 give two. Outside
    // the player's own region it stays empty, and the step below then removes all resting icons.
    std::set<std::uint32_t> cells;
    if (region.nID == PlayerData::Of<PlayerUnit>().MapId)
        for (const auto& caravan : PlayerData::Of<PlayerCaravans>().GetPlayerCaravanFullDatas())
            if (caravan.MoveData.PartnerId != 0 &&
                caravan.MoveData.CaravanState == Protocol::eBigMapCaravanState::Idle)
                cells.insert(caravan.StayGrid);
    std::erase_if(_resting, [&](const auto& one) {
        if (cells.contains(one.first)) return false;
        one.second->Destroy();
        return true;
    });
    for (const std::uint32_t cell : cells)
        if (Ref<Object>& icon = _resting[cell]; !icon)
            icon = AddIcon(Stay, BigMapRegion::UnitGridToPos(cell, region.nID));
}

// Buttons

void UIMiniWorldMap::BtnClick_Coord() {
    UIBigMapTouch::CloseUI();
    UIManager::OpenUI<UIEnterCoord>();
}

void UIMiniWorldMap::BtnClick_ServerList() {
    UIBigMapTouch::CloseUI();
    UIManager::OpenUI<UIServerList>();
}
