#pragma once

#include "native/TNativeCacheFunction.h"
#include "protocol/records/AnimalRecords.h"
#include "protocol/records/BuildingRecords.h"

/// A building in the world. Its twin in the game library knows where it may stand and what works in it.
class Building : public NativeComponent {
public:
    using BuildingTransform = BuildingRecords::BuildingTransform;
    using UpdateReciveUICSData = BuildingRecords::UpdateReciveUICSData;

    std::uint64_t BuildingID = 0;
    std::int32_t BuildingPkey = 0;

    // Animals

    bool isAnimalHouse();
    AnimalHouseData GetAnimalHouse(std::uint64_t id);
    AnimalHouseData GetAnimalHouse() { return GetAnimalHouse(BuildingID); }
    AnimalData GetAnimal(std::int32_t animalID);
    /// The house after the given one, in that direction; after this one for 0.
    std::uint64_t GetNextAnimalHouse(std::int32_t next, std::uint64_t buildingID = 0);

    // Touches

    void DoEvent_Down() {}
    /// True when it has something to do or to show.
    bool DoEvent_Click() { return false; }
    /// It can be moved from now on.
    void DoEvent_LongPress() {}

    // Functions of the library: the building's place

    /// Cell, rotation.
    struct SetGlobalTransformN
        : TNativeCacheFunction<Building, SetGlobalTransformN, std::int32_t, std::int32_t, std::int32_t> {};
    /// Gives 1 when it may stand where it is.
    struct CheckBuildPlace : TNativeCacheFunction<Building, CheckBuildPlace, std::int32_t> {};
    /// Back to where the server has it.
    struct RestoreByNetDataCS : TNativeCacheFunction<Building, RestoreByNetDataCS> {};
    struct SetRotation : TNativeCacheFunction<Building, SetRotation> {};
    struct UpdateTile : TNativeCacheFunction<Building, UpdateTile> {};
    struct GetBuildingPlaceHeight : TNativeCacheFunction<Building, GetBuildingPlaceHeight> {};
    struct GetNetworkPosN : TNativeCacheFunction<Building, GetNetworkPosN> {};
    struct PrintTransformN : TNativeCacheFunction<Building, PrintTransformN> {};

    // Work

    /// The player's place, 0: gives 1 when that is near enough to work here.
    struct CheckPlayerProduceRange
        : TNativeCacheFunction<Building, CheckPlayerProduceRange, Vector3, std::int32_t> {};
    /// Building id, 0, 0 (1 for the bubble over the building): gives the milliseconds left and of the whole
    /// work.
    struct GetWorkingTime
        : TNativeCacheFunction<Building, GetWorkingTime, std::uint64_t, std::uint64_t, std::uint64_t> {};

    // Animals

    /// Building id, 1: gives 1 for an animal house.
    struct IsAnimalHouse : TNativeCacheFunction<Building, IsAnimalHouse, std::uint64_t, std::int32_t> {};
    struct GetAnimalHouseData
        : TNativeCacheFunction<Building, GetAnimalHouseData, std::uint64_t, AnimalHouseData> {};
    struct GetAnimalData : TNativeCacheFunction<Building, GetAnimalData, std::int32_t, AnimalData> {};
    /// House id, 0, direction: gives the next house's id.
    struct GetNextAnimalHouseID
        : TNativeCacheFunction<Building, GetNextAnimalHouseID, std::uint64_t, std::uint64_t, std::int32_t> {};
};
