/*
 * Opens the local map, keeps its marks in place while it is zoomed, and walks the player to a
 * tapped point. Open stores the proportion, resets the zoom and fills in the content; initMapIcons
 * merely records where marks belong, and updateAllIconTrans then lays them out. After that the
 * player's mark moves with each Update, the others when the zoom changes. The destination's mark
 * stays until the walk ends or the window closes.
 */
#include "hud/map/UIMap.h"

#include <utility>

#include "data/StringReader.h"
#include "engine/core/time/Timers.h"
#include "engine/ui/UIRect.h"
#include "engine/ui/graphics/Picture.h"
#include "engine/ui/graphics/Text.h"
#include "farm/gathering/VillageCollects.h"
#include "hud/map/MapManager.h"
#include "hud/map/UIMapForecast.h"
#include "hud/map/UIMapItemDomain.h"
#include "hud/map/UIMapTouch.h"
#include "player/CacheLoginData.h"
#include "player/PlayerData.h"
#include "session/TimeComponent.h"
#include "ui/dialog/UIPromptMessage.h"
#include "ui/look/IconManager.h"
#include "world/PathFindComponent.h"
#include "world/entities/players/PlayerEntity.h"

COMPONENT(UIMap);

void UIMap::Bind(Binder& bind) {
    UIBase::Bind(bind);
    BIND_FIELDS(bind, MapTouch, MapBG, DomainArenaObj, HorizontalLayoutGroups, DefaultItemDomain,
                DefaultItemIcon, IconTypeList, Destination, WeatherForecast, CollectRestTime, IconInfo,
                InfoList);
    BIND_HANDLERS(bind, BtnClick_ReScale, BtnClick_CloseMap, BtnClick_OpenIconInfo, BtnClick_CloseIconInfo);
}

void UIMap::Init() {
    _instance = this;
    ShowLegend();
}

void UIMap::Open(std::string zoneMap, float proportion, bool isShowIcon, bool showDomainArea) {
    _mapProportion = proportion;
    // The zoom is reset before the marks are made, since updateAllIconTrans places them by
    // MapTouch's scale.
    MapTouch->ResetMapTransform(proportion);
    IconManager::GetRawImageIcon(MapBG, std::move(zoneMap));
    DomainArenaObj->SetActive(showDomainArea);
    if (showDomainArea) ShowLand();
    ShowForecast();
    const bool growsAgain = CacheLoginData::UnitType != eBigMapUnitType::Dungeon;
    CollectRestTime->object->Parent()->SetActive(growsAgain);
    IconInfo->SetActive(false);
    initMapIcons(isShowIcon);
    updateAllIconTrans();
}

void UIMap::RegisterEvent() {
    CallEvery({WhileShown(), [this] { ShowCollectTime(); }}, 0.2f);
    TimeComponent::weatherChange.Add({WhileShown(), [this] { ShowForecast(); }});
}

void UIMap::UnregisterEvent() {
    // ShowLand clones its tiles anew at each opening; left here, the old ones would share the rows
    // with them.
    for (Object* row : HorizontalLayoutGroups)
        if (row) row->DestroyChildren();
    _saveClickMapScale = 1;
    Destination->SetActive(false);
}

/// The walk may also end before a tree that was tapped, or be ended by a lesson.
void UIMap::Update() {
    PlacePlayer();
    const PlayerEntity* player = PlayerEntity::mainPlayer();
    if (player && !player->pathFindEnable()) CB_FinishMoveMap();
}

// Marks

void UIMap::PlacePlayer() {
    const PlayerEntity* player = PlayerEntity::mainPlayer();
    // The group is empty until initMapIcons has run, and front() needs an entry.
    if (!player || Marks(eMapIconType::Player).empty()) return;
    UIMapIcon& icon = *Marks(eMapIconType::Player).front().icon;
    icon.UpdateMapPosition(player->position(), MapTouch->NowScale(), _mapProportion);
    icon.UpdateMapRotation(player->direction());
}

void UIMap::updateAllIconTrans() {
    for (const eMapIconType type : {eMapIconType::FarmLand, eMapIconType::Building})
        for (const Mark& mark : Marks(type))
            mark.icon->UpdateMapScale(MapTouch->SliderValue());
    for (const auto& marks : _iconGroup)
        for (const Mark& mark : marks)
            mark.icon->UpdateMapPosition(mark.position, MapTouch->NowScale(), _mapProportion);
    // The player's mark is recorded at the origin, so the loop above puts it in the wrong place;
    // this sets it right.
    PlacePlayer();
}

void UIMap::ShowCollectTime() {
    CollectRestTime->SetText(StringReader::GetCountDownTimeMilliseconds(
        PlayerData::Of<VillageCollects>().GetCollectRefreshTime()));
}

// Zoom

void UIMap::UpdateMapChange() {
    updateAllIconTrans();
    // Counted from the tapped place and its scale, not from the last position, so rounding doesn't
    // add up over many steps. Tapped at (30, 40) with scale 1, it lies at (60, 80) with scale 2.
    Destination->transform.SetLocalPosition(MapManager::DestinationChange(
        Vector3(_destinationFinalPos, 0), _saveClickMapScale, MapTouch->NowScale()));
}

void UIMap::BtnClick_ReScale() {
    MapTouch->ResetMapTransform(_mapProportion);
    UpdateMapChange();
}

// The way to a place

void UIMap::ShowDestination(Vector2 screenPoint) {
    constexpr std::int32_t noWay = 1900076;
    constexpr float nearEnough = 0.2f;
    PlayerEntity* player = PlayerEntity::mainPlayer();
    // ClickPosToMovePos divides by the proportion.
    if (!player || _mapProportion == 0) return;
    // Taken in the coordinates of the mark's parent, so the same point serves as the mark's local
    // position below.
    const Vector2 place = Destination->Parent()->Rect()->ScreenToLocal(screenPoint);
    const float scale = MapTouch->NowScale();
    // With scale 1.5 and proportion 2, a tap at (30, 60) leads 10 along x and 20 along z from the
    // middle of the land.
    const Vector3 target =
        MapManager::Middle() + MapManager::ClickPosToMovePos(Vector3(place, 0), scale, _mapProportion);

    // Asked before anything is stored, so a refused tap leaves an earlier destination and its mark
    // as they were.
    if (UIPromptMessage::Refuse(player->pathFind()->HasWay(target) ? 0 : noWay)) return;
    _destinationFinalPos = place;
    _saveClickMapScale = scale;
    Destination->transform.SetLocalPosition(Vector3(place, 0));
    Destination->SetActive(true);
    // The mark is shown before the walk starts, so the callback can hide it however soon it comes.
    // If no walk begins, it is hidden at once.
    if (!PlayerEntity::WalkTo(target, nearEnough, {this, &UIMap::CB_FinishMoveMap})) CB_FinishMoveMap();
}
