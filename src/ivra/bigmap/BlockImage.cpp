/*
 * Answers for the image of the big map without keeping one: each load counts as taken, each place
 * as free, and unloading has nothing to drop.
 */
#include "ivra/core/Twin.h"

namespace {

/// Every cell of the map is free.
struct BlockImageComponent : Twin {
    void LoadC(NArray&, Vector2Int&, Vector2Int&, std::int32_t& taken) { taken = 1; }
    void UnloadC() {}
    void CheckOkC(float&, float&, std::int32_t& free) { free = 1; }
};
TWIN(BlockImageComponent) {
    twins.Function("LoadC", &BlockImageComponent::LoadC);
    twins.Function("UnloadC", &BlockImageComponent::UnloadC);
    twins.Function("CheckOkC", &BlockImageComponent::CheckOkC);
}

}  // namespace
