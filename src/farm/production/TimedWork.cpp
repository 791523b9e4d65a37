/*
 * Lets production, construction and animals be treated as one kind of wait. `Time` asks for the
 * current state at each call and keeps nothing, so `IsStill` can compare it with what a window
 * showed earlier. The two ways to shorten the wait send the request that fits the type, then raise
 * `OnSpeedUp` with what was being worked on.
 */
#include "farm/production/TimedWork.h"

#include "data/GameDataManager.h"
#include "data/rows/ItemsRows.h"
#include "data/rows/ProductionRows.h"
#include "events/FarmEvents.h"
#include "events/ZOREvent.h"
#include "farm/ProduceManager.h"
#include "farm/production/ProductIcons.h"
#include "farm/production/UIAccelerate.h"
#include "session/TimeComponent.h"
#include "world/World.h"
#include "world/domain/Building.h"
#include "world/domain/Domain.h"

std::optional<WaitTime> TimedWork::Time() const {
    Building* building = Building::GetBuildingByID(buildingID);
    if (!building) return std::nullopt;
    switch (type) {
        case TYPE::PRODUCT: {
            const auto slot = ProduceManager::GetQueueDataByIndex::Ask(
                ProduceManager::_instance(),
                ProduceManager::GetQueueTimeByIndexParam{buildingID, 0, 0, index});
            // A key of 0 marks a slot in which nothing is made.
            if (slot.pkey == 0) return std::nullopt;
            return WaitTime{slot.timeStart, slot.timeEnd};
        }
        case TYPE::BUILD: {
            const auto [id, left, whole] = Building::GetWorkingTime::DoInOut(building, buildingID, 0, 0);
            if (left == 0) return std::nullopt;
            // Only the time left and the whole duration are known, so both ends are derived from
            // the present. With 40000 left of 100000 at 1000000, the end is 1040000 and the begin
            // 940000.
            const std::uint64_t end = TimeComponent::GetServerTime() + left;
            return WaitTime{end - whole, end};
        }
        case TYPE::ANIMAL_PRODUCE: {
            const AnimalData animal = building->GetAnimal(index);
            if (animal.AnimalId == 0) return std::nullopt;
            // What was sped up comes off the end while the begin stays, so the share done leaps
            // ahead: from 0 to 100 with 20 sped up, the wait ends at 80.
            return WaitTime{animal.ProduceBeginTime, animal.ProduceEndTime - animal.ProduceSpeedUpDuration};
        }
    }
    return std::nullopt;
}

bool TimedWork::IsStill(const WaitTime& seen) const {
    const auto time = Time();
    if (!time || time->IsOver(TimeComponent::GetServerTime())) return false;
    // The next product in the same slot has another begin and so isn't taken for the one seen. A
    // building's begin is derived anew at each call and may differ slightly, so it isn't compared.
    return type == TYPE::BUILD || time->begin == seen.begin;  // a building is built only once
}

std::string TimedWork::IconAddress() const {
    Building* building = Building::GetBuildingByID(buildingID);
    if (!building) return "";
    if (type == TYPE::BUILD) {
        const auto row = building->Row();
        const auto look =
            GameDataManager::GetLinked<BuildingListAvatar>(row, &BuildingListList::BuildingModel);
        return look ? look->BuildingIcon._String() : "";
    }
    if (type == TYPE::PRODUCT) {
        const auto slot = ProduceManager::GetQueueDataByIndex::Ask(
            ProduceManager::_instance(), ProduceManager::GetQueueTimeByIndexParam{buildingID, 0, 0, index});
        return ProductIcons::AddressOfProduct(slot.pkey);
    }
    const auto animal =
        GameDataManager::GetData<AnimalList>(building->GetAnimal(index).PkeyAnimal, Key::Full);
    return animal ? ProductIcons::AddressOfItem(animal->RewardId) : "";
}

/// The farm that the building stands on.
static std::uint64_t DomainOf(std::uint64_t id) {
    const Building* building = Building::GetBuildingByID(id);
    return building && building->Parent() ? building->Parent()->_DomainID : 0;
}

void TimedWork::FinishForCash() const {
    const std::int32_t subject = Subject();  // afterwards something else may be made there
    switch (type) {
        case TYPE::PRODUCT:
            ProduceManager::Q_SpeedUp::Do(ProduceManager::_instance(), buildingID);
            break;
        case TYPE::BUILD:
            World::Q_SpeedUp_Building::Do(World::Instance(), buildingID);
            break;
        case TYPE::ANIMAL_PRODUCE:
            // This request wants the farm and the animal's id, where the other two want the
            // building.
            World::Q_SpeedUpProduce::Do(World::Instance(), DomainOf(buildingID), index);
            break;
    }
    // The cast needs `TYPE` and `OnSpeedUp::Kind` to keep the same numbers. The 0 stands where
    // `UseCards` passes the card's key.
    ZOREvent::Raise(OnSpeedUp{static_cast<OnSpeedUp::Kind>(type), subject, 0});
}

void TimedWork::UseCards(std::int32_t card, std::int32_t count) const {
    const std::int32_t subject = Subject();
    ProduceManager* manager = ProduceManager::_instance();
    switch (type) {
        case TYPE::PRODUCT:
            ProduceManager::Q_SpeedingCard_Product::Do(manager, buildingID, card, count);
            break;
        case TYPE::BUILD:
            ProduceManager::Q_SpeedingCard_Building::Do(manager, buildingID, card, count);
            break;
        case TYPE::ANIMAL_PRODUCE:
            World::Q_SpeedingCard::Do(World::Instance(), buildingID, card, static_cast<std::uint16_t>(count));
            break;
    }
    ZOREvent::Raise(OnSpeedUp{static_cast<OnSpeedUp::Kind>(type), subject, card});
}

std::int32_t TimedWork::Subject() const {
    // The workshop's first unfinished slot decides, whatever `index` says; 0 when none is running.
    // Construction and animals both give the building's key.
    if (type == TYPE::PRODUCT) return UIAccelerate::GetAccelerareProdect(buildingID);
    const Building* building = Building::GetBuildingByID(buildingID);
    return building ? building->BuildingPkey : 0;
}
