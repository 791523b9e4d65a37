#include "ivra/core/Twin.h"

namespace {

struct NativeQuestManager : Twin {
    void GetQuestFlagListSize(std::uint64_t& size) { size = 4096; }
};
TWIN(NativeQuestManager) {
    twins.Function("GetQuestFlagListSize", &NativeQuestManager::GetQuestFlagListSize);
}

}  // namespace
