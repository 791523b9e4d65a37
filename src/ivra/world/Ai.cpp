#include "ivra/core/Twin.h"

namespace {

struct AiComponent : Twin {
    void LoadC(std::int32_t&, std::int32_t& result) { result = 1; }
};
TWIN(AiComponent) {
    twins.Function("LoadC", &AiComponent::LoadC);
}

}  // namespace
