/*
 * Plain records for animals, the houses that list them by id and the yield of gathering; they hold
 * numbers and no pointers.
 */
#pragma once

#include "native/Packed.h"

/// An animal. Times are server milliseconds.
struct AnimalData {
    std::int32_t PkeyAnimal = 0;
    std::int32_t AnimalId = 0;
    std::uint32_t OwnerId = 0;
    std::int32_t RemainHarvestNum = 0;
    std::uint64_t ProduceBeginTime = 0, ProduceEndTime = 0, ProduceSpeedUpDuration = 0;
    std::uint64_t LiveHouseId = 0;
};
static_assert(PackedSize<AnimalData> == 48);

struct AnimalHouseData {
    std::uint64_t AnimalHouseId = 0;
    std::uint64_t DomainId = 0;
    std::int32_t PkeyAnimalHouse = 0;
    std::uint32_t OwnerId = 0;
    std::int8_t SlotCount = 0;
    std::array<std::int32_t, 10> AnimalList{};  // ids
    std::int8_t AnimalCount = 0;
};
// Packed, the fields take 8 + 8 + 4 + 4 + 1 + 40 + 1 = 66 bytes without padding, so AnimalList
// starts at the odd offset 25.
static_assert(PackedSize<AnimalHouseData> == 66);

/// What came of gathering from one animal. Keys of 0 are nothing.
struct AnimalProductResult {
    std::int32_t GatherItemPKey = 0;
    std::uint16_t GatherItemNum = 0;
    std::uint32_t Exp = 0;
    std::int32_t ExtraItemPKey = 0;
    std::uint16_t ExtraItemCount = 0;
};
static_assert(PackedSize<AnimalProductResult> == 16);
