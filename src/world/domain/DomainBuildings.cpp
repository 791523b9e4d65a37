// The buildings of a domain: how they come and go.

#include "data/GameDataManager.h"
#include "events/BuildingEvents.h"
#include "events/ZOREvent.h"
#include "session/StateManager.h"
#include "ui/dialog/ScreenLock.h"
#include "world/domain/Building.h"
#include "world/domain/BuildingFocus.h"
#include "world/domain/Domain.h"
#include "world/domain/GridCursors.h"

namespace {

// One action per building id, shared by all domains. ClearBuilding leaves it alone, so an action
// waits on until a building with its id has loaded.
std::map<std::uint64_t, Callback<void(Building*)>> _onBuildingLoadFinish;

}  // namespace

// Starts loading a building and fills it in once it is there. Without its row or its look nothing
// happens. An avatar key of 0 means the look that the building's own row names.
void Domain::CreateBuilding(UpdateBuilding data) {
    if (!GameDataManager::IsLoaded()) return;
    const auto row = GameDataManager::GetData<BuildingListList>(data.PKeyBuilding, Key::Full);
    if (!row) return;
    const auto look = GameDataManager::GetData<BuildingListAvatar>(
        data.PKeyBuildingAvatar != 0 ? data.PKeyBuildingAvatar : row->BuildingModel, Key::Full);
    if (!look) return;

    const std::uint64_t id = data.DomainObjectId;
    // The newest request for an id wins. A second call replaces the number, and RemoveBuilding or
    // ClearBuilding erases it, so in each case the earlier load finds itself unwanted and destroys
    // its object.
    const std::int32_t number = _loadingBuildings[id] = ++_announcements;
    const std::string address = look->BuildingModel._String();
    // Shared so that the callback can hold it. The lock lasts until the load has ended, also when
    // it failed or is no longer wanted.
    auto lock = std::make_shared<ScreenLock>(Callback<void()>(), true);
    const auto take = [=, this, row = *row, look = *look](Building* made) mutable {
        lock.reset();
        const auto newest = _loadingBuildings.find(id);
        const bool isWanted = newest != _loadingBuildings.end() && newest->second == number;
        if (isWanted) _loadingBuildings.erase(newest);
        if (!made) return Log::Error("Load Fail {}", address);
        if (!isWanted) return made->object->Destroy();
        made->object->transform.SetLocalScale(1.0f / made->object->transform.Scale());
        made->SetParent(this);
        made->BuildingPkey = row.Pkey;
        made->gridSizeX = look.BuildingSize1;
        made->gridSizeY = look.BuildingSize2;
        made->BuildingID = id;
        made->DomainIndex = _index;
        made->BuildingType = static_cast<eBuildingType>(row.BuildingType);
        made->connectType = static_cast<Building::ConnectType>(row.BuildingConnectType);
        // Copied before the new building gets the focus, and used only after StartNow.
        // RemoveBuilding stored it if the building was in the player's hand, so one that is loaded
        // anew under the same id returns to the cells and the turn it had.
        const auto placeInHand = _focus->_placeInHand;
        const bool isInHand = id == BuildingFocus::_FocusBuildingID;
        if (isInHand) _focus->SetFucusBuilding(made);
        StateManager::ResetAll(*made->object, true);
        made->StartNow();
        if (isInHand && placeInHand) {
            made->SetRotateType(placeInHand->turn);
            made->SetGridPos(placeInHand->corner.x, placeInHand->corner.y);
            _focus->Land().Cursors().UpdateGrid();
        }
        // Taken out of the map before it runs, so the action may register another one for the same
        // id without losing it.
        if (const auto waiting = _onBuildingLoadFinish.extract(id)) waiting.mapped()(made);
    };
    Building::Load<Building>(address, _buildingRoot, {this, take});
}

void Domain::RemoveBuilding(std::uint64_t id) {
    // Comes before the search, because a building that is still loading isn't found below but must
    // not appear later.
    _loadingBuildings.erase(id);
    Building* building = GetBuildingByID(id);
    if (!building) return;
    if (building == _focus->FocusBuilding()) _focus->_placeInHand = building->Cells();
    building->object->Destroy();
    ZOREvent::Raise(OnBuildingRemoved{id});
}

void Domain::ClearBuilding() {
    _loadingBuildings.clear();
    if (_buildingRoot) _buildingRoot->DestroyChildren();
}

Building* Domain::GetBuildingByID(std::uint64_t id) const {
    Building* found = nullptr;
    // LoopBuilding can't be stopped early, so the check on found keeps the first match.
    LoopBuilding([&](Building& building) {
        if (!found && building.BuildingID == id) found = &building;
    });
    return found;
}

void Domain::LoopBuilding(const std::function<void(Building&)>& visit) const {
    if (!_buildingRoot || !visit) return;
    // Goes through a copy of the list, so a visit may add children without upsetting the loop.
    const std::vector<Object*> all(_buildingRoot->Children().begin(), _buildingRoot->Children().end());
    for (const Object* child : all)
        if (auto* building = child->Get<Building>()) visit(*building);
}

void Domain::SetOnBuildingLoadFinish(std::uint64_t id, Callback<void(Building*)> action) {
    // A building that is already there gets the action at once. Otherwise the action waits, and
    // replaces one that waited for the same id.
    if (Building* building = Building::GetBuildingByID(id)) return action(building);
    _onBuildingLoadFinish[id] = std::move(action);
}

void Domain::UpdateConnectBuilding() {
    Building::ResetConnetObjectIndex();
    _updateConnectBuilding = true;
}
