// Fishing has no rules yet.

#include "ivra/core/Twin.h"

namespace {

struct FishingManager : Twin {};
TWIN(FishingManager) {}

}  // namespace
