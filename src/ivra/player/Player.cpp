#include "ivra/core/Twin.h"

namespace {

struct ProfessionManager : Twin {};
TWIN(ProfessionManager) {}

struct NativePlayerDataManager : Twin {};
TWIN(NativePlayerDataManager) {}

struct ItemInformationManager : Twin {};
TWIN(ItemInformationManager) {}

}  // namespace
