// How a building looks while it is built, when that is done, and in use.

#include "data/AddressReader.h"
#include "data/GameDataManager.h"
#include "engine/core/time/Routine.h"
#include "engine/physics/Collider.h"
#include "events/BuildingEvents.h"
#include "events/ZOREvent.h"
#include "render/GlobalFX.h"
#include "session/StateManager.h"
#include "world/control/taps/PointClick_Places.h"
#include "world/domain/Building.h"
#include "world/domain/Domain.h"

// Switches a building between its models for the time of building, for completion and for use, at
// most one of them active. `ShowModelByStatus` notes the status, loads a model on first need and
// has `ShowStatusModel` switch; only the step from Finish to Final takes the slower way through
// `TakeOver`.
void Building::ShowModelByStatus(ModelStatus status) {
    if (status == ModelStatus::Final && modelStatus == ModelStatus::Finish) {
        // Set before the routine starts, because `TakeOver` reads it at its end. Asking for Final
        // again meanwhile shows the model at once.
        modelStatus = ModelStatus::Final;
        StartRoutine(TakeOver());
        return;
    }
    modelStatus = status;
    if (status != ModelStatus::Final && !GetModelByStatus(status)) LoadStatusModel(status);
    if (status == ModelStatus::Creating && Domain::GetMyDomain()) ZOREvent::Raise(OnBuildingCreating{this});
    ShowStatusModel();
}

/// The old model goes in a cloud.
Routine Building::TakeOver() {
    constexpr std::int32_t cloud = 39;
    co_await Seconds(0.3f);
    GlobalFX::PlayFX(cloud, modelRoot->transform.Position());
    co_await Seconds(0.7f);
    // A full second has passed; this shows whatever status holds by now.
    ShowStatusModel();
}

void Building::ShowStatusModel() {
    for (std::size_t status = 0; status < models.size(); ++status)
        if (models[status]) models[status]->SetActive(status == static_cast<std::size_t>(modelStatus));
}

void Building::LoadStatusModel(ModelStatus status) {
    const bool isCreating = status == ModelStatus::Creating;
    Object* place = Object::Create(isCreating ? "WorkingModel" : "FinishModel", modelRoot);
    AddModelByStatus(status, place);
    const auto row = Row();
    const auto look = GameDataManager::GetLinked<BuildingListAvatar>(row, &BuildingListList::BuildingModel);
    if (!look) return;
    const auto take = [place](Object* made) {
        if (!made) return;
        // A loaded model may bring a `Building` of its own, which must not act as a second one.
        if (auto* building = made->Get<Building>()) building->Destroy();
        AddCollider(*place);
        StateManager::ResetAll(*made, true);
    };
    const NString& address = isCreating ? look->BuildingconstructModel : look->BuildingfinishModel;
    if (AddressReader::IsValid(address._String())) Load<Object>(address._String(), place, {place, take});
}

void Building::AddCollider(Object& top) {
    // Repeated walks add no second click handler.
    if (top.Get<Collider>()) top.GetOrAdd<PointClick_Building>();
    for (Object* child : top.Children())
        AddCollider(*child);
}
