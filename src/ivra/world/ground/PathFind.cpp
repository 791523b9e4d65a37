/*
 * Finds ways for the client's path finder, with two more attempts for the player when the usual
 * search fails. Wayfinder keeps the way and gives out its places; SetMainPlayer has to be called
 * before TraceC to have an effect on it.
 */
#include "ivra/world/ground/Ground.h"
#include "ivra/world/ground/Wayfinder.h"

namespace {

struct PathFindComponent : Wayfinder<&ground::FindWay> {
    /// Fences keep in all but the player.
    void SetMainPlayer(std::int32_t& isPlayer) { _isPlayer = isPlayer != 0; }
    void TraceC(Vector3& from, Vector3& target, std::int32_t& found) {
        Wayfinder::TraceC(from, target, found);
        // Stopping short of something small is tried before climbing fences. Follow sets found
        // anew, so the second attempt is skipped once the first succeeds.
        if (found == 0 && _isPlayer) Follow(ground::FindWayBefore(from, target), found);
        if (found == 0 && _isPlayer) Follow(ground::FindWayOut(from, target), found);
    }
    /// Has the client show the heights that the way goes by.
    void ShowHeightCubeC() {
        // The way is kept backwards, so the target is shown first, and places already given out
        // are missing.
        if (const Twin* world = FindTwin("World"))
            for (const Vector3& place : _way)
                world->Call("CreateHeightCube", place);
    }

private:
    bool _isPlayer = false;
};
TWIN(PathFindComponent) {
    twins.Function("SetMainPlayer", &PathFindComponent::SetMainPlayer);
    twins.Function("TraceC", &PathFindComponent::TraceC);
    twins.Function("NextPositionC", &PathFindComponent::NextPositionC);
    twins.Function("ShowHeightCubeC", &PathFindComponent::ShowHeightCubeC);
}

}  // namespace
