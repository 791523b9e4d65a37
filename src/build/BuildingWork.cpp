// What works in a building, and what it has ready.

#include "world/domain/Building.h"

static_assert(
    BlockSizes<Building::GetAnimalHouseData, Building::GetAnimalData, Building::GetNextAnimalHouseID> ==
    std::array{74, 52, 20});

bool Building::isAnimalHouse() {
    // The 1 that goes in must not come back as the answer of a building that the library doesn't know.
    return _NativeComponentPtr() && IsAnimalHouse::Ask(this, BuildingID, 1) == 1;
}

AnimalHouseData Building::GetAnimalHouse(std::uint64_t id) {
    return GetAnimalHouseData::Ask(this, id);
}

AnimalData Building::GetAnimal(std::int32_t animalID) {
    return GetAnimalData::Ask(this, animalID);
}

std::uint64_t Building::GetNextAnimalHouse(std::int32_t next, std::uint64_t buildingID) {
    return GetNextAnimalHouseID::Ask<1>(this, buildingID ? buildingID : BuildingID, 0, next);
}

void Building::CheckAnimals(bool /*isStart*/) {}
