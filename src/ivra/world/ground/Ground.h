#pragma once

#include <algorithm>
#include <optional>
#include <vector>

#include <glm/geometric.hpp>

#include "engine/math/Vector.h"
#include "native/Views.h"

/// The ground of the loaded scene, and where one can walk on it.
namespace ground {

/// How far along a way, from 0 to 1, one comes nearest to a place.
inline float ShareOf(Vector2 from, Vector2 way, Vector2 place) {
    const float square = glm::dot(way, way);
    return square > 0 ? std::clamp(glm::dot(place - from, way) / square, 0.0f, 1.0f) : 0;
}

/// Something that nobody walks through: a tree, water, a fence. Round, or a line as thick as that.
struct Thing {
    Vector2 middle{0};  // x and z
    float radius = 0;
    Vector2 reach{0};      // from the middle to the line's end
    bool isFence = false;  // of the player's: whoever is shut in climbs over it

    /// From its surface; below 0 inside of it.
    float DistanceTo(Vector2 place) const {
        const Vector2 start = middle - reach, way = 2.0f * reach;
        return glm::distance(place, start + way * ShareOf(start, way, place)) - radius;
    }
    bool operator==(const Thing&) const = default;
};

/// A bridge: a way over something, from its foot on one side to that on the other.
struct Deck {
    Vector2 from{0}, to{0};
    float width = 0, height = 0;

    /// Of the way at a place, which rises and falls within a step or two; 0 beside it.
    float HeightAt(Vector2 place) const;
};

/// What a height file says. It is a text: a number, the height everywhere, for our ground is flat; then a
/// line for each thing, seen from the middle of what the file belongs to: `round X Z RADIUS`, or for fences
/// `wall X Z X Z`, and for bridges `deck X Z X Z WIDTH HEIGHT`. What makes room for buildings and plots has
/// `loose` before that, as benches and bushes do. The scene's own may say with `edge X Z X Z` how far one can
/// go, and where nothing may be built: with `free X Z RADIUS`, since somebody stands or arrives there, and
/// with `road X Z X Z`.
struct Piece {
    float height = 0;
    std::optional<Rect> edge;
    std::vector<Thing> things;
    std::vector<Thing> loose;
    std::vector<Thing> free;  // one can walk there
    std::vector<Deck> decks;  // of land blocks
};
Piece Read(NArray file);
/// Of the scene itself, without its land blocks.
extern Piece scene;

/// The height at x and z: that of the land block there, or the scene's.
float HeightAt(Vector3 place);

// Ways (`Ways.cpp`)

/// Whether the player can walk straight there. Whoever stands where nobody should can always leave, and so
/// can anybody shut in by fences.
bool IsFree(Vector3 from, Vector3 to);
/// The places to walk to one after the other, the last is the target. None when there is no way.
std::vector<Vector3> FindWay(Vector3 from, Vector3 to);
/// To what is small, such as a tree or somebody who stands there: it ends before them.
std::vector<Vector3> FindWayBefore(Vector3 from, Vector3 to);
/// For who is shut in: over the fences into the open, then as everybody goes.
std::vector<Vector3> FindWayOut(Vector3 from, Vector3 to);

/// Where the player stands, as the client told last.
Vector3 PlayerPosition();

}  // namespace ground
