#pragma once

#include <utility>
#include <vector>

#include "native/NativeSingleton.h"
#include "native/TNativeCacheFunction.h"
#include "protocol/records/farm/ProduceRecords.h"

/// Production and income of buildings. Queues, times and prices are kept by the game library.
class ProduceManager : public NativeSingleton<ProduceManager> {
public:
    using eSpeedUpType = ProduceRecords::eSpeedUpType;
    using ProduceSlotData = ProduceRecords::ProduceSlotData;
    using GetQueueTimeByIndexParam = ProduceRecords::GetQueueTimeByIndexParam;
    using ReceiveData = ProduceRecords::ReceiveData;
    using sBuildingIncomeReceiveData = ProduceRecords::sBuildingIncomeReceiveData;

    /// Something finished waits in the building.
    static bool CheckProduceOK(std::uint64_t buildingID);
    /// Takes all that is done there. False when nothing is.
    static bool Collect(std::uint64_t buildingID);
    static bool CheckProtucting(std::uint64_t buildingID);
    /// Gems that it costs to end the rest of a wait.
    static std::uint32_t GetSpeedUpCost(eSpeedUpType type, std::uint64_t msec);

    struct Queue {
        std::vector<ProduceSlotData> slots;
        std::int32_t open = 0;
        bool isKnown = false;  // to the library
    };
    static Queue QueueOf(std::uint64_t buildingID);

    // Reached by the library

    /// The player has begun to make something.
    void A_ProduceCS(std::uint64_t buildingID, std::int32_t product);
    /// Something is to fly from the building to the player: what a product's row makes, or one of an item.
    void AddFlyProduct(std::uint64_t buildingID, std::int32_t key) {
        _flyProductQueue.emplace_back(buildingID, key);
    }

    // Functions of the library: questions about a building, by its id

    // Id, 0: give 1 for yes.
    struct CheckProtuctOKCS
        : TNativeCacheFunction<ProduceManager, CheckProtuctOKCS, std::uint64_t, std::int32_t> {};
    struct CheckProtuctingCS
        : TNativeCacheFunction<ProduceManager, CheckProtuctingCS, std::uint64_t, std::int32_t> {};
    struct CheckQueueFullC
        : TNativeCacheFunction<ProduceManager, CheckQueueFullC, std::uint64_t, std::int32_t> {};
    /// Gives an array of `ProduceSlotData` and the number of unlocked slots.
    struct GetProductQueue
        : TNativeCacheFunction<ProduceManager, GetProductQueue, std::uint64_t, NArray, std::int32_t> {};
    struct GetQueueDataByIndex
        : TNativeCacheFunction<ProduceManager, GetQueueDataByIndex, GetQueueTimeByIndexParam> {};
    /// The second number after the id counts the items that wait.
    struct GetReceiveCountC : TNativeCacheFunction<ProduceManager, GetReceiveCountC, std::uint64_t,
                                                   std::int32_t, std::int32_t, std::int32_t> {};
    struct GetReceiveDataC
        : TNativeCacheFunction<ProduceManager, GetReceiveDataC, std::uint64_t, ReceiveData> {};
    /// Kind, milliseconds left, 0: gives the price.
    struct GetSpeedUpCostC
        : TNativeCacheFunction<ProduceManager, GetSpeedUpCostC, std::int32_t, std::uint64_t, std::uint32_t> {
    };

    // Requests for a building, by its id

    /// Id, `ProductList` key.
    struct Q_Produce : TNativeCacheFunction<ProduceManager, Q_Produce, std::uint64_t, std::int32_t> {};
    struct Q_GetProduct : TNativeCacheFunction<ProduceManager, Q_GetProduct, std::uint64_t> {};
    struct Q_SpeedUp : TNativeCacheFunction<ProduceManager, Q_SpeedUp, std::uint64_t> {};
    struct Q_UnlockSlot : TNativeCacheFunction<ProduceManager, Q_UnlockSlot, std::uint64_t> {};
    struct Q_ReceiveIncome : TNativeCacheFunction<ProduceManager, Q_ReceiveIncome, std::uint64_t> {};
    struct Q_AllIncomeData : TNativeCacheFunction<ProduceManager, Q_AllIncomeData> {};
    // Id, item key of the card, number of cards
    struct Q_SpeedingCard_Product : TNativeCacheFunction<ProduceManager, Q_SpeedingCard_Product,
                                                         std::uint64_t, std::int32_t, std::int32_t> {};
    struct Q_SpeedingCard_Building : TNativeCacheFunction<ProduceManager, Q_SpeedingCard_Building,
                                                          std::uint64_t, std::int32_t, std::int32_t> {};

protected:
    void Update() override;

private:
    void Fly();

    std::vector<std::pair<std::uint64_t, std::int32_t>> _flyProductQueue;  // until the frame's update
};
