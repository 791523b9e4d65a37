#include "ivra/world/ground/Ground.h"
#include "ivra/world/ground/Wayfinder.h"

namespace {

struct PathFindComponent : Wayfinder<&ground::FindWay> {
    /// Everybody finds their way alike.
    void SetMainPlayer(std::int32_t&) {}
};
TWIN(PathFindComponent) {
    twins.Function("SetMainPlayer", &PathFindComponent::SetMainPlayer);
    twins.Function("TraceC", &PathFindComponent::TraceC);
    twins.Function("NextPositionC", &PathFindComponent::NextPositionC);
}

}  // namespace
