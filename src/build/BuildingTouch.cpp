// What a tap on a building does.

#include "build/window/UIBuild.h"
#include "engine/motion/Tween.h"
#include "ui/UIManager.h"
#include "world/World.h"
#include "world/domain/Building.h"
#include "world/domain/BuildingFocus.h"
#include "world/domain/Domain.h"

void Building::DoEvent_Down() {}

bool Building::DoEvent_Click() {
    if (modelStatus != ModelStatus::Finish) return false;
    DealFinish();
    return true;
}

void Building::DealFinish() {
    if (modelStatus == ModelStatus::Finish && World::Instance()) World::Instance()->Q_Finish(BuildingID);
}

void Building::DoEvent_LongPress() {
    if (!Domain::SetFocusDomain(true)) return;
    Domain::GetMyDomain()->Focus().SetFucusBuilding(this);
    UIManager::OpenUI<UIBuild>(UIBuild::OpenType::Edit, static_cast<int>(connectType));
}

void Building::ShakeBuilding(bool audio) {
    World* world = World::Instance();
    if (!buildingShake && modelRoot) {
        buildingShake = modelRoot->Add<TweenScale>();
        const Object* sample = world ? world->GetBuildingShake() : nullptr;
        if (TweenScale* shake = sample ? sample->Get<TweenScale>() : nullptr)
            buildingShake->CopySettings(*shake);
    }
    if (buildingShake) {
        buildingShake->ToBeginning();
        buildingShake->PlayForward();
    }
    if (audio && world) world->PlayClickBuildingAudio();
}
