// Where one can walk, and which way.

#include <algorithm>
#include <cmath>
#include <optional>

#include <glm/common.hpp>
#include <glm/geometric.hpp>
#include <glm/trigonometric.hpp>

#include "ivra/world/Domain.h"
#include "ivra/world/ground/Ground.h"
#include "ivra/world/ground/TileGrid.h"

namespace ground {

namespace {

Vector2 Flat(Vector3 place) {
    return {place.x, place.z};
}

float FarOut(Vector2 place) {
    if (!scene.edge) return 0;
    const Rect& edge = *scene.edge;
    return std::max({0.0f, edge.x - place.x, place.x - edge.x - edge.width, edge.y - place.y,
                     place.y - edge.y - edge.height});
}

/// Not when the way leads out of it from the start.
bool IsInTheWay(const Thing& thing, Vector2 from, Vector2 to) {
    const Vector2 way = to - from;
    const Vector2 nearest = from + way * ShareOf(from, way, thing.middle);
    if (glm::distance(nearest, thing.middle) >= thing.radius + glm::length(thing.reach)) return false;
    const float length = glm::length(way), start = thing.DistanceTo(from);
    if (length == 0) return false;
    if (start < 0) return thing.DistanceTo(from + way * std::min(0.01f / length, 1.0f)) < start;
    if (thing.reach == Vector2(0)) return true;
    // The distance along the way falls, then rises: its least value lies in between.
    float low = 0, high = 1;
    for (int step = 0; step < 20; ++step) {
        const float third = (high - low) / 3, first = low + third, second = high - third;
        const bool isFalling = thing.DistanceTo(from + way * first) > thing.DistanceTo(from + way * second);
        (isFalling ? low : high) = isFalling ? first : second;
    }
    return thing.DistanceTo(from + way * low) < 0;
}

/// Until the function finds one.
template <class Find>
bool AnyThing(Find&& find) {
    if (std::ranges::any_of(scene.things, find)) return true;
    for (const Domain* domain : Domain::all) {
        for (std::size_t slot = 0; slot < 16; ++slot)
            if (std::ranges::any_of(domain->ThingsAt(slot), find)) return true;
        if (std::ranges::any_of(buildings::Obstacles(*domain), find)) return true;
    }
    return false;
}

/// Whether the player's fences count.
enum class Fences { Stop, AreClimbed };

bool IsFree(Vector2 from, Vector2 to, Fences fences = Fences::Stop) {
    return !AnyThing([&](const Thing& thing) {
        return (fences == Fences::Stop || !thing.isFence) && IsInTheWay(thing, from, to);
    });
}

/// For who stands in something or beyond the edge, as land was laid there: the nearest place with some room.
/// Where several things lie over each other, no step may lead out of all of them at once.
std::optional<Vector2> WayOut(Vector2 from) {
    constexpr float farthest = 16, step = 0.25f;
    constexpr int turns = 32;
    std::vector<Thing> near;
    AnyThing([&](const Thing& thing) {
        if (thing.DistanceTo(from) < farthest) near.push_back(thing);
        return false;
    });
    const auto hasRoom = [&](Vector2 place, float room) {
        const auto isTooNear = [&](const Thing& thing) { return thing.DistanceTo(place) < room; };
        return FarOut(place) == 0 && std::ranges::none_of(near, isTooNear);
    };
    if (hasRoom(from, 0)) return std::nullopt;
    for (float away = step; away < farthest; away += step)
        for (int turn = 0; turn < turns; ++turn) {
            const float angle = glm::radians(360.0f * static_cast<float>(turn) / turns);
            const Vector2 place = from + away * Vector2(std::sin(angle), std::cos(angle));
            if (hasRoom(place, 0.4f)) return place;
        }
    return std::nullopt;
}

bool LeadsOut(Vector2 from, Vector2 to) {
    const auto out = WayOut(from);
    return out && glm::distance(to, *out) < glm::distance(from, *out);
}

// Ways lead over tiles, of which four lie along a cell, and are pulled straight afterwards.

class Tiles : public TileGrid {
public:
    /// All tiles on which both places may have to do with each other.
    Tiles(Vector2 from, Vector2 to, Fences fences = Fences::Stop) {
        constexpr float around = 40;
        Vector2 low = glm::min(from, to) - around, high = glm::max(from, to) + around;
        if (scene.edge) {
            const Rect& edge = *scene.edge;
            low = glm::min(from, Vector2(edge.x, edge.y));
            high = glm::max(from, Vector2(edge.x + edge.width, edge.y + edge.height));
        }
        _corner = low;
        Resize(static_cast<int>((high.x - low.x) / size) + 1, static_cast<int>((high.y - low.y) / size) + 1);
        AnyThing([&](const Thing& thing) {
            if (fences == Fences::Stop || !thing.isFence) Block(thing);
            return false;
        });
    }

    /// The tile that a place lies on; -1 for none that is open.
    int At(Vector2 place) const {
        const int x = static_cast<int>((place.x - _corner.x) / size),
                  y = static_cast<int>((place.y - _corner.y) / size);
        return IsOpen(x, y) ? x + y * width : -1;
    }
    Vector2 MiddleOf(int tile) const { return _corner + size * (Vector2(tile % width, tile / width) + 0.5f); }
    /// The tile nearest to a place from which one can go there, or come; -1 for none within so many.
    int NextTo(Vector2 place, int most, bool isStart) const {
        const int x = static_cast<int>((place.x - _corner.x) / size),
                  y = static_cast<int>((place.y - _corner.y) / size);
        for (int ring = 0; ring <= most; ++ring) {
            int best = -1;
            for (int dy = -ring; dy <= ring; ++dy) {
                for (int dx = -ring; dx <= ring; dx += std::abs(dy) == ring ? 1 : std::max(2 * ring, 1)) {
                    if (!IsOpen(x + dx, y + dy)) continue;
                    const int tile = x + dx + (y + dy) * width;
                    const Vector2 middle = MiddleOf(tile);
                    const bool isNearer =
                        best < 0 || glm::distance(middle, place) < glm::distance(MiddleOf(best), place);
                    if (isNearer && (isStart ? IsFree(place, middle) : IsFree(middle, place))) best = tile;
                }
            }
            if (best >= 0) return best;
        }
        return -1;
    }

private:
    static constexpr float size = 0.5f;

    /// A little more than it covers: then also the way from tile to tile keeps off it.
    void Block(const Thing& thing) {
        const float radius = std::sqrt(thing.radius * thing.radius + size * size / 2);
        const Vector2 half = glm::abs(thing.reach) + radius;
        const auto first = (thing.middle - half - _corner) / size,
                   last = (thing.middle + half - _corner) / size;
        for (int y = std::max(static_cast<int>(first.y), 0);
             y <= std::min(static_cast<int>(last.y), height - 1); ++y)
            for (int x = std::max(static_cast<int>(first.x), 0);
                 x <= std::min(static_cast<int>(last.x), width - 1); ++x)
                if (thing.DistanceTo(MiddleOf(x + y * width)) < radius - thing.radius)
                    blocked[x + y * width] = 1;
    }

    Vector2 _corner{0};
};

/// From tile to tile; both places are part of it.
std::vector<Vector2> TileWay(Vector2 from, Vector2 to, Fences fences) {
    constexpr int far = 16, near = 2;  // out of a house; to what stands close to a tree
    const Tiles tiles(from, to, fences);
    const int first = tiles.NextTo(from, far, true), last = tiles.NextTo(to, near, false);
    if (first < 0 || last < 0) return {};
    const std::vector<int> over = tiles.Way(first, last);
    if (over.empty()) return {};
    std::vector<Vector2> way{from};
    for (const int tile : over)
        way.push_back(tiles.MiddleOf(tile));
    way.push_back(to);
    return way;
}

std::vector<Vector2> Straight(const std::vector<Vector2>& way, Fences fences) {
    return Straightened(way, [=](Vector2 one, Vector2 other) { return IsFree(one, other, fences); });
}

std::vector<Vector2> Way(Vector2 from, Vector2 to) {
    if (IsFree(from, to)) return {to};
    return Straight(TileWay(from, to, Fences::Stop), Fences::Stop);
}

std::vector<Vector3> OnGround(const std::vector<Vector2>& way) {
    std::vector<Vector3> places;
    for (const Vector2& place : way)
        places.emplace_back(place.x, HeightAt({place.x, 0, place.y}), place.y);
    return places;
}

/// The ground that one can walk over without an end, and what lies apart from it. Most of it belongs
/// together.
struct Open {
    std::vector<Thing> things;
    std::optional<Tiles> tiles;
    std::vector<int> sizes;  // of the area that a tile belongs to
    int most = 0;

    bool Has(int tile) const { return tile >= 0 && sizes[static_cast<std::size_t>(tile)] == most; }
};

/// Only fences may shut somebody in who can climb: none without them. Looked at anew when one stands
/// elsewhere.
const Open* TheOpen() {
    static Open open;
    std::vector<Thing> things;
    AnyThing([&](const Thing& thing) {
        things.push_back(thing);
        return false;
    });
    if (!scene.edge || std::ranges::none_of(things, &Thing::isFence)) return nullptr;
    if (things == open.things) return &open;
    const Rect& edge = *scene.edge;
    open.things = std::move(things);
    open.tiles.emplace(Vector2(edge.x, edge.y), Vector2(edge.x + edge.width, edge.y + edge.height));
    open.sizes = open.tiles->AreaSizes();
    open.most = std::ranges::max(open.sizes);
    return &open;
}

bool IsShutIn(Vector2 from) {
    constexpr int near = 4;
    const Open* open = TheOpen();
    return open && !open->Has(open->tiles->NextTo(from, near, true));
}

}  // namespace

bool IsFree(Vector3 from, Vector3 to) {
    const Vector2 start = Flat(from), end = Flat(to);
    return FarOut(end) <= FarOut(start) && (IsFree(start, end) || LeadsOut(start, end) ||
                                            (IsShutIn(start) && IsFree(start, end, Fences::AreClimbed)));
}

std::vector<Vector3> FindWay(Vector3 from, Vector3 to) {
    const Vector2 start = Flat(from), end = Flat(to);
    if (FarOut(end) > FarOut(start)) return {};
    std::vector<Vector2> way = Way(start, end);
    if (const auto out = way.empty() ? WayOut(start) : std::nullopt) {
        way = Way(*out, end);
        if (!way.empty()) way.insert(way.begin(), *out);
    }
    return OnGround(way);
}

std::vector<Vector3> FindWayBefore(Vector3 from, Vector3 to) {
    constexpr float small = 2, gap = 0.05f, rim = 0.1f;  // a corner of a house may lie in it by so much
    const Vector2 start = Flat(from), end = Flat(to);
    std::optional<Thing> there;
    AnyThing([&](const Thing& thing) {
        const bool isIt = thing.reach == Vector2(0) && thing.radius <= small && thing.DistanceTo(end) < -rim;
        if (isIt) there = thing;
        return isIt;
    });
    if (!there || there->DistanceTo(start) <= gap) return {};
    const Vector2 near = glm::normalize(start - there->middle) * (there->radius + gap);
    for (const float turn : {0, 40, -40, 80, -80, 120, -120, 160, -160}) {
        const float sine = std::sin(glm::radians(turn)), cosine = std::cos(glm::radians(turn));
        const Vector2 side(near.x * cosine + near.y * sine, near.y * cosine - near.x * sine);
        const std::vector<Vector2> way = Way(start, there->middle + side);
        if (!way.empty()) return OnGround(way);
    }
    return {};
}

std::vector<Vector3> FindWayOut(Vector3 from, Vector3 to) {
    const Vector2 start = Flat(from), end = Flat(to);
    if (FarOut(end) > FarOut(start) || !IsShutIn(start)) return {};
    const Open& open = *TheOpen();
    std::vector<Vector2> over = TileWay(start, end, Fences::AreClimbed);
    const auto out =
        std::ranges::find_if(over, [&](Vector2 place) { return open.Has(open.tiles->At(place)); });
    if (out == over.end()) return {};
    const std::vector<Vector2> onwards = Way(*out, end);
    if (onwards.empty()) return {};
    over.erase(out + 1, over.end());
    std::vector<Vector2> way = Straight(over, Fences::AreClimbed);
    way.insert(way.end(), onwards.begin(), onwards.end());
    return OnGround(way);
}

}  // namespace ground
