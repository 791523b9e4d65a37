// Production has no rules yet.

#include "ivra/core/Twin.h"
#include "ivra/farm/SpeedUp.h"

namespace {

struct ProduceManager : Twin {
    void GetSpeedUpCostC(std::int32_t& /*kind*/, std::uint64_t& left, std::uint32_t& cost) {
        cost = SpeedUpCost(left);
    }
};
TWIN(ProduceManager) {
    twins.Function("GetSpeedUpCostC", &ProduceManager::GetSpeedUpCostC);
}

}  // namespace
