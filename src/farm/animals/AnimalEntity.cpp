/*
 * Turns the data of an animal into a creature near its house. LoadFromData looks up the rows and
 * the house from animalData, which must be set first, and leaves the rest to BioEntity. The talk
 * bubble is looked for only once the model is there, and ForceShow needs it.
 */
#include "farm/animals/AnimalEntity.h"

#include "data/GameDataManager.h"
#include "player/CacheLoginData.h"
#include "player/PlayerData.h"
#include "player/PlayerProfile.h"
#include "world/AiComponent.h"
#include "world/domain/Building.h"
#include "world/labels/ShowInfoKinds.h"

COMPONENT(AnimalEntity);

/// For creatures that look for one.
static const AiComponent::TargetKind animals(1, [](const BlockEntity& entity, std::int32_t key) {
    const auto* animal = dynamic_cast<const AnimalEntity*>(&entity);
    return animal && animal->animalList && animal->animalList->BologyId == key;
});

void AnimalEntity::Start() {
    BioEntity::Start();
    actionLoad.Add({this, &AnimalEntity::OnFinishLoadModel});
    if (entityObj) OnFinishLoadModel(*this);  // it was quicker
}

bool AnimalEntity::LoadFromData(bool loadModel) {
    if (!animalData) return false;
    animalList = GameDataManager::GetData<AnimalList>(animalData->PkeyAnimal, Key::Full);
    const Building* house = animalList ? Building::GetBuildingByID(animalData->LiveHouseId) : nullptr;
    if (!house) return false;
    // Only until there is a model: later updates would otherwise throw a walking animal back to
    // its house.
    if (!entityObj) SetPosition(house->GetCenterPos());
    biologyList = GameDataManager::GetData<BiologyList>(animalList->BologyId, Key::Full);
    return BioEntity::LoadFromData(loadModel);
}

void AnimalEntity::OnFinishLoadModel(ObjectEntity&) {
    FindTalkInfo();
}

bool AnimalEntity::ForceShow(bool b) {
    if (!talkInfo) return false;
    const auto own = static_cast<std::int32_t>(PlayerData::Of<PlayerProfile>().village.VillageId);
    // All conditions must hold, and a false b hides the bubble whatever the others say. The last
    // one compares the village being shown with the player's own.
    talkInfo->isForceShow = b && show() && CheckInRange() &&
                            aiComponent()->GetLoaclAiFlag(AiComponent::CanInteract) &&
                            CacheLoginData::village_id() == own;
    return talkInfo->isForceShow;
}

void AnimalEntity::ProductComplete() {
    aiComponent()->ProductComplete();
}
