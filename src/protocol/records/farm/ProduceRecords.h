#pragma once

#include "native/Packed.h"

// Production, as the client and the game library tell each other of it.
namespace ProduceRecords {

/// What a speed-up ends; its price depends on it.
enum class eSpeedUpType : std::int32_t {
    Invalid,
    Plant,
    Produce,
    AnimalProduce,
    Building,
    Forge,
    Order,
    GalleonOrder,
    Max
};

/// A slot of a production queue. Times are server milliseconds.
struct ProduceSlotData {
    std::int32_t PKeyProduce = 0;  // 0: empty
    std::uint64_t StartTime = 0, FinishTime = 0;
};
static_assert(PackedSize<ProduceSlotData> == 20);

/// The same by building and slot: `id` and `index` are asked, the rest is the answer.
struct GetQueueTimeByIndexParam {
    static constexpr int packing = 8;
    std::uint64_t id = 0;
    std::uint64_t timeStart = 0, timeEnd = 0;
    std::int32_t index = 0;
    std::int32_t pkey = 0;  // 0: empty
};
static_assert(PackedSize<GetQueueTimeByIndexParam> == 32);

/// A building that yields items by itself, so many each cycle. Times are seconds.
struct ReceiveData {
    static constexpr int packing = 8;
    std::int32_t pkey = 0;  // 0: the library knows nothing of the building
    std::int32_t level = 0;
    std::int32_t isMaxLevel = 0;
    std::int32_t buildingName = 0;  // text id
    std::int32_t cycleMax = 0;      // cycles that pile up at most
    std::int32_t cycleTime = 0;
    std::int32_t itemPkey = 0;
    std::int32_t itemCount = 0;  // a cycle
    std::uint64_t time = 0;      // when the present pile began
    std::uint64_t nextRefreshTime = 0;
    std::uint32_t todayCount = 0, dailyMax = 0;  // collections
};
static_assert(PackedSize<ReceiveData> == 56);

/// Crosses in no call.
struct sBuildingIncomeReceiveData {
    std::uint32_t ReceiveIncomeTimes = 0;
    std::int32_t Item = 0;
    std::uint16_t Num = 0;
};
static_assert(PackedSize<sBuildingIncomeReceiveData> == 10);

}  // namespace ProduceRecords
