#include "ivra/world/ground/Ground.h"
#include "ivra/world/ground/Wayfinder.h"

namespace {

struct PathFindComponent : Wayfinder<&ground::FindWay> {
    /// Everybody finds their way alike.
    void SetMainPlayer(std::int32_t&) {}
    /// Has the client show the heights that the way goes by.
    void ShowHeightCubeC() {
        if (const Twin* world = FindTwin("World"))
            for (const Vector3& place : _way)
                world->Call("CreateHeightCube", place);
    }
};
TWIN(PathFindComponent) {
    twins.Function("SetMainPlayer", &PathFindComponent::SetMainPlayer);
    twins.Function("TraceC", &PathFindComponent::TraceC);
    twins.Function("NextPositionC", &PathFindComponent::NextPositionC);
    twins.Function("ShowHeightCubeC", &PathFindComponent::ShowHeightCubeC);
}

}  // namespace
