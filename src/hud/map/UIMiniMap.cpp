/*
 * Draws the small map around the player and keeps the data of villagers and buildings. A timer
 * started by Shown calls Refresh, which scrolls the place's picture, lays the land blocks over it,
 * turns the player's mark and the view cone, and moves the villagers' marks. Each of these is
 * placed relative to the player, so a change of position means doing all of them again. The
 * building methods only keep records for others to read through BuildingDatas. At the end are the
 * two pictures that paint themselves cut to a circle.
 */
#include "hud/map/UIMiniMap.h"

#include <array>
#include <cmath>
#include <numbers>

#include "data/GameDataManager.h"
#include "data/rows/BuildingsRows.h"
#include "data/rows/SystemRows.h"
#include "engine/core/time/Timers.h"
#include "engine/ui/Painter.h"
#include "engine/ui/UIRect.h"
#include "events/QuestEvents.h"
#include "hud/map/MapManager.h"
#include "player/PlayerData.h"
#include "player/PlayerProfile.h"
#include "ui/look/IconManager.h"
#include "world/control/UIBasicControlCamera.h"
#include "world/domain/Domain.h"
#include "world/entities/players/PlayerEntity.h"

COMPONENT(UIMiniMap);
COMPONENT(RoundPicture);
COMPONENT(RoundInlay);

void UIMiniMap::Bind(Binder& bind) {
    BIND_FIELDS(bind, MiniMapImg, PlayerLocation, PlayerView, ViewZEulerOffset, QuestGroup, LandRoot,
                DefaultIconObj, pixelsPerUnit);
}

void UIMiniMap::InitMiniMapInfo(std::int32_t sceneId) {
    _buildingDatas.clear();
    const auto scene = GameDataManager::GetData<SceneList>(sceneId, Key::Any, false);
    // Without a row the earlier proportion stays in use.
    if (scene) _miniMapProportion = scene->MinimapScale;
    // Refresh is passed along because Scroll can do nothing until the texture, and with it the
    // size, is there.
    IconManager::GetRawImageIcon(MiniMapImg, scene ? scene->Minimap._String() : "",
                                 {this, &UIMiniMap::Refresh});
}

void UIMiniMap::CleanAllDatas() {
    // The marks are children of QuestGroup and the records refer to them, so both go together.
    QuestGroup->DestroyChildren();
    _questDatas.clear();
}

bool UIMiniMap::IsPlayerVillage() {
    // Both must hold: the place is a village, and its id is that of the player's own one.
    return CacheLoginData::UnitType == eBigMapUnitType::Village &&
           static_cast<std::uint32_t>(CacheLoginData::village_id()) ==
               PlayerData::Of<PlayerProfile>().village.VillageId;
}

// What moves

void UIMiniMap::Shown() {
    constexpr float UPDATE_MINIMAP_STATUS_TIME = 0.5f;
    CallEvery({WhileShown(), [this] { Refresh(); }}, UPDATE_MINIMAP_STATUS_TIME);
}

void UIMiniMap::Refresh() {
    const PlayerEntity* player = PlayerEntity::mainPlayer();
    if (!player) return;
    Scroll(player->position());
    ShowLand(player->position());
    PlayerLocation->object->transform.SetLocalRotation(MapManager::PlayerRotationInMap(player->direction()));
    if (const auto* camera = UIBasicControlCamera::instance())
        PlayerView->object->transform.SetLocalRotation(
            MapManager::PlayerRotationInMap(camera->direction() - ViewZEulerOffset));
    // Villagers without a quest state are not moved.
    for (const auto& [id, villager] : _questDatas)
        if (villager.QuestState != eNPCQuestState::None) Place(villager);
}

/// Shows the part of the picture with the player in its middle.
void UIMiniMap::Scroll(Vector3 player) {
    const auto& texture = MiniMapImg->GetTexture();
    if (!texture) return;
    const Vector3 moved = MapManager::PlayerPosToMiniMap(player - MapManager::Middle(), _miniMapProportion);
    // The texture's size in the map's units: 1000 pixels at 2 pixels per unit are 500 units.
    const Vector2 units =
        Vector2(static_cast<float>(texture->Width()), static_cast<float>(texture->Height())) / pixelsPerUnit;
    const Vector2 part = MiniMapImg->object->Rect()->Size() / units;
    // The part is given in shares of the texture. If 100 of 500 units are visible, the part is 0.2
    // wide and starts at 0.4 while nothing has moved; a movement of 50 to the right starts it at
    // 0.3. The sign for y is the opposite one, as the part is counted the other way there.
    MiniMapImg->SetPart({0.5f - moved.x / units.x - part.x / 2, 0.5f + moved.y / units.y - part.y / 2,  //
                         part.x, part.y});
}

/// The picture shows the place without the land, which can be laid anew.
void UIMiniMap::ShowLand(Vector3 player) {
    constexpr std::int32_t slots = Domain::_DomainBlockCountX * Domain::_DomainBlockCountY;
    const Domain* domain = Domain::GetDomainByIndex(0);
    const float radius = MiniMapImg->object->Rect()->Size().x / 2;
    for (std::int32_t slot = 0; slot < slots; ++slot) {
        Ref<RoundInlay>& inlay = _land[slot];
        const auto* lies = domain ? Domain::GetSimpleDomainBlockByIndex(slot) : nullptr;
        const auto row =
            lies ? GameDataManager::GetData<DomainBlockList>(lies->BlockPKey, Key::Any) : std::nullopt;
        // An inlay whose slot has become empty is hidden, not destroyed, and serves again when a
        // block lies there.
        if (inlay) inlay->object->SetActive(row.has_value());
        if (!row) continue;
        if (!inlay) {
            Object* node = Object::Create("land", LandRoot);
            node->GetOrAdd<UIRect>();
            inlay = node->Add<RoundInlay>();
            inlay->touchable = false;
        }
        const std::string picture = row->DomainIcon1._String();
        // This runs at each refresh, so the picture is asked for only when the block has changed.
        if (inlay->Address() != picture) inlay->SetAddress(picture);
        // A row implies a block, and a block implies a domain, so neither pointer can be null from
        // here on.
        const float size =
            domain->GridSize() * static_cast<float>(domain->Width()) / Domain::_DomainBlockCountX;
        const bool isTurned = lies->Rotation % 2 != 0;
        // A block turned by an odd number of quarters covers the slots with its sides swapped.
        // This only serves to find its middle; the inlay's own size below keeps the unturned
        // sides, because the rotation swaps them.
        const Vector2 covers(isTurned ? row->SizeY : row->SizeX, isTurned ? row->SizeX : row->SizeY);
        const Vector2 corner = Vector2(slot % Domain::_DomainBlockCountX, slot / Domain::_DomainBlockCountX) -
                               Vector2(Domain::_DomainBlockCountX, Domain::_DomainBlockCountY) / 2.0f;
        // Slots are counted from a corner, but places from the domain's middle. In a row of 4
        // slots, the first corner lies at -2, and a block 2 wide has its middle at -1, times the
        // size of a slot.
        const Vector2 away = (corner + covers / 2.0f) * size;
        const Vector3 at = MapManager::Middle() + Vector3(away.x, 0, away.y) - player;
        const Vector2 place = Vector2(at.x, at.z) * _miniMapProportion;
        const Quaternion turn = Rotation::FromEuler({0, 0, static_cast<float>(lies->Rotation) * -90});
        inlay->object->Rect()->SetSizeDelta(Vector2(row->SizeX, row->SizeY) * (size * _miniMapProportion));
        inlay->object->transform.SetLocalPosition(Vector3(place, 0));
        inlay->object->transform.SetLocalRotation(turn);
        // The circle lies around the player, at the map's middle, but the inlay needs it in its
        // own turned units. For an inlay at (30, 0) that is (-30, 0) without rotation, and (30, 0)
        // after a half turn.
        inlay->SetCircle(Vector2(glm::inverse(turn) * Vector3(-place, 0)), radius);
    }
}

// Villagers

void UIMiniMap::UpdateQuestData(const RequestUIMapDisplayIcon& questData) {
    if (!IsPlayerVillage()) return;
    const auto found = _questDatas.find(questData.BiologyId);
    if (found != _questDatas.end()) {
        // A known villager keeps its mark; only a new id gets a clone.
        found->second.UpdateParameter(questData);
        return Place(found->second);
    }
    Object* mark = DefaultIconObj->object->Clone(QuestGroup);
    mark->SetActive(true);
    Place(_questDatas.try_emplace(questData.BiologyId, mark->Get<UIMapIcon>(), questData).first->second);
}

void UIMiniMap::Place(const MiniMapNpcQuestData& villager) const {
    const PlayerEntity* player = PlayerEntity::mainPlayer();
    // Without a player there is nothing to measure from; a later Refresh makes up for it.
    if (!player || !villager.QuestRectTransform) return;
    villager.QuestRectTransform->object->transform.SetLocalPosition(
        MapManager::ObjectPosToMiniMap(player->position(), villager.Position, _miniMapProportion));
}

// Buildings

MapIconData* UIMiniMap::FindBuilding(std::uint64_t buildingID) {
    if (!IsPlayerVillage()) return nullptr;
    const auto found = _buildingDatas.find(buildingID);
    return found == _buildingDatas.end() ? nullptr : &found->second;
}

void UIMiniMap::UpdateBuildingData(std::uint64_t buildingID, Vector3 buildPos, bool isShow) {
    // Adds the building if its id is unknown, whereas the updates below go through FindBuilding
    // and then do nothing.
    if (IsPlayerVillage()) _buildingDatas[buildingID].UpdateData(buildPos, isShow);
}

void UIMiniMap::UpdateBuildingPosition(std::uint64_t buildingID, Vector3 buildPos) {
    if (MapIconData* building = FindBuilding(buildingID)) building->UpdatePosition(buildPos);
}

void UIMiniMap::UpdateBuildingShow(std::uint64_t buildingID, bool isShow) {
    if (MapIconData* building = FindBuilding(buildingID)) building->UpdateShowIcon(isShow);
}

void UIMiniMap::RemoveBuildingData(std::uint64_t buildingID) {
    if (IsPlayerVillage()) _buildingDatas.erase(buildingID);
}

// Its shape

using Outline = std::vector<Vector2>;

static Outline Circle(Vector2 middle, Vector2 radius) {
    Outline rim(48);
    for (std::size_t i = 0; i < rim.size(); ++i) {
        const float angle =
            static_cast<float>(i) / static_cast<float>(rim.size()) * 2 * std::numbers::pi_v<float>;
        // Starts at the top and goes by the right: point 12 of 48 is a quarter turn, at (radius.x,
        // 0) from the middle. A radius for each axis allows ellipses.
        rim[i] = middle + Vector2(std::sin(angle), std::cos(angle)) * radius;
    }
    return rim;
}

void RoundPicture::Paint(Painter& painter) {
    if (!GetTexture() || !object->Rect()) return;
    const Rect area = object->Rect()->LocalRect();
    painter.Polygon(Circle(area.Center(), Vector2(area.width, area.height) / 2.0f), area, GetTexture(),
                    Part(), GetColor());
}

void RoundInlay::SetCircle(Vector2 middle, float radius) {
    // Refresh sets the circle again and again; an unchanged one needs no new painting.
    if (middle == _middle && radius == _radius) return;
    _middle = middle;
    _radius = radius;
    Repaint();
}

/// What of an outline lies on the side of a line where `distance` isn't below 0.
template <class Distance>
static Outline Cut(const Outline& outline, Distance distance) {
    Outline left;
    for (std::size_t i = 0; i < outline.size(); ++i) {
        const Vector2 a = outline[i], b = outline[(i + 1) % outline.size()];
        const float from = distance(a), to = distance(b);
        if (from >= 0) left.push_back(a);
        // An edge that crosses the line adds the crossing point. With distances 3 and -1 it lies 3
        // / 4 of the way from a to b. The signs differ here, so the divisor can't be 0.
        if ((from < 0) != (to < 0)) left.push_back(a + (b - a) * (from / (from - to)));
    }
    return left;
}

void RoundInlay::Paint(Painter& painter) {
    if (!GetTexture() || !object->Rect()) return;
    const Rect area = object->Rect()->LocalRect();
    // Starts with the circle and cuts it at the four sides of the rectangle, one after the other.
    // What remains is the area common to both, and as both are convex, it is a single outline.
    Outline seen = Circle(_middle, Vector2(_radius, _radius));
    seen = Cut(seen, [&](Vector2 at) { return at.x - area.x; });
    seen = Cut(seen, [&](Vector2 at) { return area.x + area.width - at.x; });
    seen = Cut(seen, [&](Vector2 at) { return at.y - area.y; });
    seen = Cut(seen, [&](Vector2 at) { return area.y + area.height - at.y; });
    // A block outside of the circle leaves no points, and fewer than three enclose nothing.
    if (seen.size() > 2) painter.Polygon(seen, area, GetTexture(), Part(), GetColor());
}
