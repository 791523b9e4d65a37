// Neither production nor fishing has rules yet.

#include "ivra/core/Twin.h"

namespace {

struct ProduceManager : Twin {};
TWIN(ProduceManager) {}

struct FishingManager : Twin {};
TWIN(FishingManager) {}

}  // namespace
