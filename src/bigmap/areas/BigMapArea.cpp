/*
 * Shows one area of the map with its lock, fog, weather and strongholds. LoadFromTable sets row
 * and id and loads the model; the load callback then runs UpdateLock, which places the model,
 * finds its parts and goes on to ShowLocked or ShowOpen. Strongholds are there only while the area
 * is open. Areas share a static pool of spare ones, which exists between CreatePool and ClearPool;
 * without it, released strongholds are unloaded.
 */
#include "bigmap/areas/BigMapArea.h"

#include "bigmap/areas/BigMapFoggy.h"
#include "bigmap/areas/LandGround.h"
#include "bigmap/places/AreaLocks.h"
#include "bigmap/places/BigMapRegion.h"
#include "bigmap/units/BigMapEntity.h"
#include "common/enums/EnumUtility.h"
#include "data/AddressReader.h"
#include "data/GameDataManager.h"
#include "data/StringReader.h"
#include "data/rows/BuildingsRows.h"
#include "engine/motion/Animator.h"
#include "native/Read.h"
#include "player/PlayerData.h"
#include "player/PlayerRequests.h"
#include "player/PlayerUnit.h"
#include "player/unlock/UnlockService.h"
#include "protocol/BigMapGrid.h"
#include "session/TimeComponent.h"
#include "ui/UIManager.h"
#include "ui/confirm/UIUnlockConfirm.h"
#include "ui/dialog/UIPromptMessage.h"
#include "ui/look/AutoRawImage.h"
#include "world/labels/ShowInfoKinds.h"
#include "world/labels/ShowInfoLinkObj.h"

COMPONENT(BigMapArea);
COMPONENT(BigMapRootObject);

void BigMapArea::Attached() {
    strongholdRoot = Object::Create("stronghold", object);
    // A model that has just arrived shows its state at once, without the opening animation.
    actionLoad.Add({this, [this](ObjectEntity&) { UpdateLock(false); }});
    TimeComponent::weatherChange.Add({this, &BigMapArea::UpdateWeather});
}

bool BigMapArea::LoadFromTable(std::int32_t areaID, const MapAreaLayout& row) {
    mapAreaLayout = row;
    entityID = areaID;
    const bool isKnown = BigMapRegion::FindRegion(BigMapRegion::RegionOfArea(areaID), true);
    object->SetName(std::to_string(areaID) + (isKnown ? "" : "_error"));
    if (!isKnown) return false;
    SetPosition(Vector3(0));
    if (Load(row.AreaPrefab._String())) UpdateLock(false);
    isUsed = true;
    return true;
}

Vector3 BigMapArea::AreaPosition(std::int32_t areaKey) {
    using namespace BigMapGrid;
    // Areas are numbered from 1, row by row. If a row held 4 areas, number 6 would give place 5,
    // which is column 1 of row 1.
    const std::int32_t place = GameDataManager::HalfKey(areaKey) - 1;
    return {place % areasInARow * areaWidth, 0, place / areasInARow * areaWidth};
}

// Its lock

bool BigMapArea::IsLock() const {
    return AreaLocks::IsInLockedArea(mapAreaLayout.Pkey);
}

void BigMapArea::UpdateLock(bool playAni) {
    const auto* region =
        BigMapRegion::FindRegion(BigMapRegion::RegionOfArea(static_cast<std::int32_t>(entityID)), false);
    // Without a model there is nothing to place or search yet; the load callback comes back here
    // once there is one.
    if (!entityObj || !region) return;
    entityObj->transform.SetLocalPosition(AreaPosition(mapAreaLayout.Pkey) + region->pos);
    // Looked up on each update, because this object is reused for other areas and a new model
    // brings its own parts.
    iconLock = entityObj->GetBelow<ShowInfo_Other>(true);
    _foggy = FindBoneComponent<BigMapFoggy>(entityObj, "Foggy");
    if (auto* ground = entityObj->GetBelow<LandGround>(true)) ground->SetCovered(IsLock());
    IsLock() ? ShowLocked() : ShowOpen(playAni);
}

void BigMapArea::ShowLocked() {
    constexpr std::int32_t padlock = 89000020;
    // This also sets _strongholdsOf to 0, so ShowOpen loads them afresh when the area is opened.
    ReleaseStrongholds();
    LoadWeather();
    if (animator) {
        animator->SetOn(false);
        animator->Play(animator->Now().name);  // it may have shown how another area opens
        animator->Advance(0);
    }
    if (iconLock) {
        const auto region = BigMapRegion::RegionOfArea(static_cast<std::int32_t>(entityID));
        // The padlock shows only over an area that has an unlock key and lies in the player's own
        // region.
        iconLock->isForceShow =
            mapAreaLayout.AreaUnllock != 0 && region == PlayerData::Of<PlayerUnit>().MapId;
        iconLock->SetOn(iconLock->isForceShow);  // most areas never need a widget
        // The picture belongs to the linked UI object, so it is set from the link callback and not
        // here.
        iconLock->onLink = {this, [this] {
                                auto* icon = iconLock->LinkUIObj->object->GetBelow<AutoRawImage>(true);
                                if (icon) icon->Reload(AddressReader::GetAddress(padlock));
                            }};
        iconLock->onClickBtn = {this, [this](int) { AskUnlock(); }};
    }
    if (_foggy) {
        const Vector3 place = entityObj->transform.Position();
        _foggy->object->SetActive(true);
        _foggy->Reset(place.x, place.z);
    }
    lockState = true;
}

void BigMapArea::ShowOpen(bool playAni) {
    // The exchange stands left of && so that lockState is cleared even when playAni is false. The
    // opening plays once: a second call with playAni finds lockState false.
    const bool opensNow = std::exchange(lockState, false) && playAni;
    // With playAni set on an area that was already open, the animator is left as it is, so an
    // opening that still runs isn't cut off. Without playAni it is switched off.
    if (animator && (opensNow || !playAni)) animator->SetOn(opensNow);
    if (iconLock) {
        iconLock->isForceShow = false;
        iconLock->SetOn(false);
    }
    if (_foggy) _foggy->object->SetActive(playAni && animator && animator->IsOn());
    // Compared by id, so repeated updates of the same open area keep its strongholds, while a
    // reused object replaces them.
    if (_strongholdsOf != entityID) LoadStrongholds();
    LoadWeather();
}

void BigMapArea::AskUnlock() {
    constexpr std::int32_t unlock = 1800041;
    // Copied for the dialog: this object may show another area by the time the player confirms.
    const std::int32_t key = mapAreaLayout.AreaUnllock;
    const auto step = GameDataManager::GetData<UnlockResourseList>(key, Key::Any);
    if (!step) return;
    const auto confirm = [key] {
        constexpr std::int32_t notEnough = 1620005;
        // Checked on confirming, so what the player has at that moment counts, not what they had
        // when the dialog opened.
        if (!UnlockService::IsReachUnlockConditions(key)) return UIPromptMessage::CenterMsg(notEnough);
        ZORProtocol::Request_Q_Unlock(key);
    };
    UIManager::OpenUI<UIUnlockConfirm>(*step, StringReader::GetString(step->UnlockTips),
                                       StringReader::GetString(unlock), Callback<void()>(this, confirm));
}

// Its strongholds

/// None outside the map.
static std::optional<std::vector<Ref<BigMapEntity>>> strongholdEntityPool;

void BigMapArea::CreatePool() {
    ClearPool();
    strongholdEntityPool.emplace();
}

void BigMapArea::ClearPool() {
    if (!strongholdEntityPool) return;
    for (BigMapEntity* spare : *strongholdEntityPool)
        if (spare) spare->object->Destroy();
    // Removes the pool itself instead of just emptying it: ReleaseStrongholds would go on
    // collecting units in an empty pool.
    strongholdEntityPool.reset();
    LandGround::ForgetMeshes();
}

void BigMapArea::LoadStrongholds() {
    ReleaseStrongholds();
    // Set after the release, which resets it to 0, and before the lookup, so that an area without
    // strongholds is remembered too and isn't looked up again on each update.
    _strongholdsOf = entityID;
    const auto keys = BigMapRegion::strongholdKeys.find(GameDataManager::HalfKey(mapAreaLayout.Pkey));
    if (keys == BigMapRegion::strongholdKeys.end()) return;
    for (const std::int32_t key : keys->second)
        LoadStronghold(key);
}

void BigMapArea::LoadStronghold(std::int32_t key) {
    const auto row = GameDataManager::GetData<MapAreaStronghold>(key, Key::Full);
    if (!row) return;
    const std::string name = std::to_string(key);
    Ref<BigMapEntity> unit;
    if (strongholdEntityPool && !strongholdEntityPool->empty()) {
        unit = strongholdEntityPool->front();
        strongholdEntityPool->erase(strongholdEntityPool->begin());
    }
    if (unit) {
        // A spare still has the name of its last stronghold and hangs beside the areas, so both
        // are set anew.
        unit->object->SetName(name);
        unit->object->SetParent(strongholdRoot);
    } else {
        unit = Object::Create(name, strongholdRoot)->Add<BigMapEntity>();
    }
    const auto place = ListOf<std::int32_t>(row->StrongholdCoordinate);  // counted from 1
    unit->entityID = unit->PKeyMapAreaStronghold = key;
    unit->MapId = BigMapRegion::RegionOfArea(static_cast<std::int32_t>(entityID));
    // The table's cell (1, 1) is (0, 0) on the grid.
    unit->SelfUnit = {BigMapGrid::GridAt(place[0] - 1, place[1] - 1),
                      EnumUtility::ToEnum(row->StrongholdType, eBigMapUnitType::None, false), row->Variable,
                      0, 0};
    unit->isUsed = true;
    unit->ShowModel();
    unit->LoadFromSelfUnit();
    strongholdEntities.push_back(unit);
}

void BigMapArea::ReleaseStrongholds() {
    _strongholdsOf = 0;
    // The member list is empty before the first unit is handled, and the loop works on the old
    // content.
    for (BigMapEntity* unit : std::exchange(strongholdEntities, {})) {
        if (!unit) continue;
        if (!strongholdEntityPool) {
            unit->Unload();
            continue;
        }
        unit->isUsed = false;
        unit->ShowModel();
        // Moved out of strongholdRoot to the area's own parent, so that the spare doesn't depend
        // on whether this area is shown or still exists.
        unit->object->SetParent(object->Parent());
        strongholdEntityPool->emplace_back(unit);
    }
}

void BigMapArea::Unload() {
    ReleaseStrongholds();
    ObjectEntity::Unload();
}

// Its weather

void BigMapArea::LoadWeather() {
    // A locked area is treated like one without weather, so an effect from before is taken away.
    const auto weather = IsLock() ? std::nullopt : TimeComponent::GetNowWeatherDate(mapAreaLayout.Pkey);
    const std::string effect = weather ? weather->BigMapWeatherFx._String() : "";
    if (!AddressReader::IsValid(effect)) {
        if (weatherEntity) weatherEntity->Load("");
        return;
    }
    constexpr float half = BigMapGrid::areaWidth / 2.0f;
    // Made when an effect is first needed, then kept for later ones.
    if (!weatherEntity) weatherEntity = Object::Create("weather", object)->Add<ObjectEntity>();
    // The model's origin is its corner, so half a side is added: an area 200 wide has its effect
    // at 100 along x and z.
    weatherEntity->SetPosition(entityObj->transform.Position() + Vector3(half, 0, half));
    weatherEntity->Load(effect);
}

void BigMapArea::UpdateWeather() {
    // A locked area can skip the change, since ShowOpen loads the weather that holds when it
    // opens.
    if (!entityObj || IsLock()) return;
    LoadWeather();
    for (BigMapEntity* unit : strongholdEntities)
        if (unit) unit->UpdateInfoIcon();
}
