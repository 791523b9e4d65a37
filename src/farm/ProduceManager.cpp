#include "farm/ProduceManager.h"

COMPONENT(ProduceManager);

static_assert(BlockSizes<ProduceManager::CheckProtuctOKCS, ProduceManager::GetProductQueue,
                         ProduceManager::GetQueueDataByIndex, ProduceManager::GetReceiveCountC,
                         ProduceManager::GetReceiveDataC, ProduceManager::GetSpeedUpCostC,
                         ProduceManager::Q_SpeedingCard_Product> == std::array{12, 28, 32, 20, 64, 16, 16});

bool ProduceManager::CheckProduceOK(std::uint64_t buildingID) {
    return CheckProtuctOKCS::Ask(_instance(), buildingID) != 0;
}

bool ProduceManager::CheckProtucting(std::uint64_t buildingID) {
    return CheckProtuctingCS::Ask(_instance(), buildingID) != 0;
}

std::uint32_t ProduceManager::GetSpeedUpCost(eSpeedUpType type, std::uint64_t msec) {
    if (!_instance()) return 0;
    return GetSpeedUpCostC::Ask(_instance(), static_cast<std::int32_t>(type), msec);
}
