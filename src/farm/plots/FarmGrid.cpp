/*
 * Keeps the soil and crop models of one plot in step with its record. UpdateGrid turns the
 * record's place into a cell, arableProcess and plantProcess start the loads that the state asks
 * for, and TakeSoil and TakeCrop put the models into the domain when they arrive. A Tracked for
 * each load stands for the wait: it keeps the same load from starting twice, and dropping it calls
 * the load off. The end is Release, which plays the harvest if soil and crop are there, and
 * otherwise removes what there is through _release.
 */
#include "farm/plots/FarmGrid.h"

#include "data/GameDataManager.h"
#include "data/LoadFileManager.h"
#include "data/rows/ProductionRows.h"
#include "farm/plots/Crop.h"
#include "render/GlobalFX.h"
#include "session/StateManager.h"
#include "world/domain/Building.h"
#include "world/domain/Domain.h"
#include "world/streaming/DynamicDomainObjectRoot.h"

namespace {

constexpr std::string_view _CropWheatBuilding = "Crop/Crop_System/Crop_Wheat/model/Crop_Wheat",
                           _CropWheatBuilding2 = "Crop/Crop_System/Crop_Wheat/model/Crop_Wheat_Watering",
                           _CropSmoke = "Crop/Crop_System/Crop_Wheat/Crop_Smoke";

/// The domain of what has just come; null, and it goes, when one of the two is missing.
Domain* DomainFor(Object* made, std::uint64_t domainID, std::string_view address) {
    if (!made) {
        Log::Error("Load Fail {}", address);
        return nullptr;
    }
    Domain* domain = Domain::GetDomainByID(domainID);
    if (domain) return domain;
    Log::Warning("target Domain not yet:{}", domainID);
    made->Destroy();
    return nullptr;
}

}  // namespace

// Its place

void FarmGrid::UpdateGrid() {
    Domain* domain = fData.DomainObjId != 0 ? Domain::GetDomainByID(fData.DomainId) : nullptr;
    if (!domain) return;
    const GridTransform local{{fData.Pos.X, fData.Pos.Y}, 0};
    // The record's place is relative to its group, so the cell is found through that group's
    // transform. Without a domain X and Y keep their last values.
    const GridPosition cell =
        Domain::LocalToGlobalTransformC::Ask<1>(domain, std::int32_t{fData.Pos.Group}, local, 1, 1).pos;
    X = cell.x;
    Y = cell.y;
}

void FarmGrid::UpdatePos() {
    Domain* domain = fData.DomainObjId != 0 ? Domain::GetDomainByID(fData.DomainId) : nullptr;
    if (!domain) return;
    if (PlantObj) {
        PlantObj->transform.SetPosition(domain->GetFarmPos(X, Y));
        PlantObj->transform.SetLocalScale(Vector3(1));
    }
    if (_building) _building->SetGridPos(X, Y);
}

void FarmGrid::AddCropSmoke(std::uint64_t domainID, int x, int y) {
    if (Domain* domain = Domain::GetDomainByID(domainID))
        GlobalFX::PlayFX(std::string(_CropSmoke), domain->GetFarmPos(x, y));
}

// Soil

void FarmGrid::arableProcess() {
    if (fData.status == ePlantState::None || fData.status == ePlantState::Remove) return _release();
    // Water shows only on a growing plot: in state Format the dry model is used even with a
    // PkeyWatering.
    const bool isWet = fData.status == ePlantState::Grow && fData.PkeyWatering != 0;
    const std::string_view address = isWet ? _CropWheatBuilding2 : _CropWheatBuilding;
    // The same model is there or on its way, so nothing is to be done. If a load failed and there
    // is no soil, both are null and the next call tries again.
    if (address == arablelandAddress && (arablelandObj || _soilLoad)) return;
    arablelandAddress = address;
    if (fData.PkeyWatering == 0) AddCropSmoke(fData.DomainId, X, Y);
    // Replacing the Tracked drops a load of the other model that is still under way. The old soil
    // stays until TakeSoil has the new one, so the plot is not bare meanwhile.
    _soilLoad = std::make_unique<Tracked>();
    Building::Load<Building>(arablelandAddress, nullptr, {_soilLoad.get(), [this](Building* soil) {
                                                              _soilLoad.reset();
                                                              TakeSoil(soil);
                                                          }});
}

void FarmGrid::TakeSoil(Building* soil) {
    Domain* domain = DomainFor(soil ? soil->object : nullptr, fData.DomainId, arablelandAddress);
    if (!domain) return;
    if (arablelandObj) arablelandObj->Destroy();
    arablelandObj = soil->object;
    _building = soil;
    soil->object->SetParent(domain->PlantRoot());
    soil->object->transform.SetLocalScale(1.0f / soil->object->transform.Scale());
    soil->SetParent(domain);
    soil->BuildingPkey = 0;
    soil->BuildingID = fData.DomainObjId;
    soil->DomainIndex = domain->DomainIndex();
    soil->UpdateGridTransform();
    soil->SetGridPos(X, Y);
    StateManager::ResetAll(*soil->object, true);
    soil->StartNow();
    soil->SetOn(false);  // it has nothing to do
}

// Crop

void FarmGrid::plantProcess() {
    // Here the plot has soil but no crop: one that still stands ends with its harvest, and null
    // leaves the soil to the plot.
    if (fData.status == ePlantState::Format) return EndCrop(nullptr);
    if (fData.status != ePlantState::Grow) return;
    // The exchange comes first, so the flag is used up even if there is no crop to play it or no
    // harvest remains. A later update then cannot play it late.
    if (std::exchange(isRepeat, false) && PlantObj && fData.RemainHavestNum > 0)
        PlantObj->Get<Crop>()->PlayRepeatedly();
    if (PlantObj) return UpdatePos();
    if (_cropLoad) return;
    const auto row = GameDataManager::GetData<FarmProductList>(fData.PKeyPlant, Key::Full);
    if (!row) return;
    _cropLoad = std::make_unique<Tracked>();
    const std::string address = row->CropModel._String();
    Building::Load<Object>(address, nullptr, {_cropLoad.get(), [this, address](Object* crop) {
                                                  _cropLoad.reset();
                                                  if (DomainFor(crop, fData.DomainId, address))
                                                      TakeCrop(crop);
                                              }});
}

void FarmGrid::TakeCrop(Object* made) {
    // Not null, as the callback has just asked DomainFor about the same id.
    Domain* domain = Domain::GetDomainByID(fData.DomainId);
    PlantObj = made;
    made->transform.SetLocalRotation({1, 0, 0, 0});
    auto* crop = made->Add<Crop>();
    crop->DomainId = fData.DomainId;
    crop->DomainObjId = fData.DomainObjId;
    crop->fMainData = this;
    Object* root = Object::Create("cropRoot", domain->PlantRoot());
    made->SetParent(root);
    // Out of sight until its first step.
    made->transform.SetPosition(domain->GetFarmPos(X, Y) - Vector3(0, 100, 0));
    StateManager::ResetAll(*made, true);
    made->SetActive(true);
    auto* streaming = root->Add<DynamicDomainObjectRoot>();
    streaming->_DisableFirstTimeAnimation = true;
    streaming->_Static = false;
}

/// With the harvest, which also takes the soil that it is given.
void FarmGrid::EndCrop(Object* soil) {
    // Without this, a crop still loading would come up on a plot that is already harvested.
    _cropLoad.reset();
    if (PlantObj) PlantObj->Get<Crop>()->PlayHarvest(soil);
    // The Crop sees the model through its harvest; the plot lets go and does not destroy it.
    PlantObj = nullptr;
}

// The end

void FarmGrid::Release() {
    // The harvest needs a crop to play it, soil to take along and a row for the crop. If one is
    // missing, the models go at once.
    if (!arablelandObj || !PlantObj || !GameDataManager::GetData<FarmProductList>(fData.PKeyPlant, Key::Full))
        return _release();
    EndCrop(arablelandObj);
    arablelandObj = nullptr;
    arablelandAddress.clear();
    _soilLoad.reset();
}

void FarmGrid::_release() {
    _soilLoad.reset();
    _cropLoad.reset();
    if (arablelandObj) {
        AddCropSmoke(fData.DomainId, X, Y);
        arablelandObj->Destroy();
    }
    if (PlantObj) PlantObj->Destroy();
    arablelandObj = PlantObj = nullptr;
    arablelandAddress.clear();
}
