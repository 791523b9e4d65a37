#include "ivra/world/Ground.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <limits>
#include <queue>
#include <sstream>
#include <utility>

#include <glm/common.hpp>
#include <glm/geometric.hpp>

#include "ivra/core/Library.h"
#include "ivra/world/Domain.h"

namespace ground {

Piece scene;

Piece Read(NArray file) {
    Piece piece;
    std::istringstream lines(std::string(static_cast<const char*>(file._ptr), file._size));
    if (!(lines >> piece.height)) library::Write(library::LogLevel::Warning, "a height file has no height");
    for (std::string line; std::getline(lines, line);) {
        std::istringstream words(line);
        std::string what;
        if (!(words >> what) || what[0] == '#') continue;
        Thing thing;
        Vector2 from, to;
        if (what == "round" && words >> thing.middle.x >> thing.middle.y >> thing.radius)
            piece.things.push_back(thing);
        else if (what == "free" && words >> thing.middle.x >> thing.middle.y >> thing.radius)
            piece.free.push_back(thing);
        else if (what == "wall" && words >> from.x >> from.y >> to.x >> to.y)
            piece.things.push_back({(from + to) / 2.0f, 0.2f, (to - from) / 2.0f});
        else if (what == "edge" && words >> from.x >> from.y >> to.x >> to.y)
            piece.edge = Rect{from.x, from.y, to.x - from.x, to.y - from.y};
        else
            library::Write(library::LogLevel::Warning, "a height file says what nobody knows: " + line);
    }
    return piece;
}

float HeightAt(Vector3 place) {
    for (const Domain* domain : Domain::all)
        if (const auto height = domain->HeightAt(place)) return *height;
    return scene.height;
}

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

/// Nearest to the place on the way.
float ShareOf(Vector2 from, Vector2 way, Vector2 place) {
    const float square = glm::dot(way, way);
    return square > 0 ? std::clamp(glm::dot(place - from, way) / square, 0.0f, 1.0f) : 0;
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

bool IsFree(Vector2 from, Vector2 to) {
    return !AnyThing([&](const Thing& thing) { return IsInTheWay(thing, from, to); });
}

}  // namespace

float Thing::DistanceTo(Vector2 place) const {
    const Vector2 nearest = middle - reach + 2.0f * reach * ShareOf(middle - reach, 2.0f * reach, place);
    return glm::distance(place, nearest) - radius;
}

bool IsFree(Vector3 from, Vector3 to) {
    return FarOut(Flat(to)) <= FarOut(Flat(from)) && IsFree(Flat(from), Flat(to));
}

// Ways lead over tiles, of which four lie along a cell, and are pulled straight afterwards.

namespace {

class Tiles {
public:
    /// All tiles on which both places may have to do with each other.
    Tiles(Vector2 from, Vector2 to) {
        constexpr float around = 40;
        Vector2 low = glm::min(from, to) - around, high = glm::max(from, to) + around;
        if (scene.edge) {
            const Rect& edge = *scene.edge;
            low = glm::min(from, Vector2(edge.x, edge.y));
            high = glm::max(from, Vector2(edge.x + edge.width, edge.y + edge.height));
        }
        _corner = low;
        _width = static_cast<int>((high.x - low.x) / size) + 1;
        _height = static_cast<int>((high.y - low.y) / size) + 1;
        _blocked.resize(static_cast<std::size_t>(_width) * _height);
        AnyThing([this](const Thing& thing) {
            Block(thing);
            return false;
        });
    }

    Vector2 MiddleOf(int tile) const {
        return _corner + size * (Vector2(tile % _width, tile / _width) + 0.5f);
    }
    /// The tile nearest to a place from which one can go there, or come; -1 for none within so many.
    int NextTo(Vector2 place, int most, bool isStart) const {
        const int x = static_cast<int>((place.x - _corner.x) / size),
                  y = static_cast<int>((place.y - _corner.y) / size);
        for (int ring = 0; ring <= most; ++ring) {
            int best = -1;
            for (int dy = -ring; dy <= ring; ++dy) {
                for (int dx = -ring; dx <= ring; dx += std::abs(dy) == ring ? 1 : std::max(2 * ring, 1)) {
                    if (!IsOpen(x + dx, y + dy)) continue;
                    const int tile = x + dx + (y + dy) * _width;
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
    /// From tile to tile; empty when there is no way.
    std::vector<int> Way(int from, int to) const {
        if (IsShutOff(to, from)) return {};
        // Kept from search to search: fresh memory takes several times as long as all the rest.
        static std::vector<float> length;
        static std::vector<int> before;
        length.assign(_blocked.size(), std::numeric_limits<float>::infinity());
        before.assign(_blocked.size(), -1);
        using Stop = std::pair<float, int>;  // the least that the whole way can be, the tile
        std::priority_queue<Stop, std::vector<Stop>, std::greater<>> open;
        // What it takes on open ground, and a hair more: of two such ways it stays with the one it has begun.
        const auto guess = [&](int tile) {
            const auto [low, high] =
                std::minmax({std::abs(tile % _width - to % _width), std::abs(tile / _width - to / _width)});
            return (static_cast<float>(high) + diagonal * static_cast<float>(low)) * 1.001f;
        };
        length[from] = 0;
        open.emplace(guess(from), from);
        while (!open.empty() && open.top().second != to) {
            const auto [all, tile] = open.top();
            open.pop();
            if (all > length[tile] + guess(tile) + 0.001f) continue;  // a shorter way came later
            EachNext(tile, [&](int next, float step) {
                if (length[tile] + step >= length[next]) return;
                length[next] = length[tile] + step;
                before[next] = tile;
                open.emplace(length[next] + guess(next), next);
            });
        }
        if (open.empty()) return {};
        std::vector<int> way;
        for (int tile = to; tile >= 0; tile = before[tile])
            way.push_back(tile);
        std::ranges::reverse(way);
        return way;
    }

private:
    static constexpr float size = 0.5f;
    static constexpr float diagonal = 0.41421f;  // so much longer than a straight step

    bool IsOpen(int x, int y) const {
        return x >= 0 && y >= 0 && x < _width && y < _height && !_blocked[x + y * _width];
    }
    /// A little more than it covers: then also the way from tile to tile keeps off it.
    void Block(const Thing& thing) {
        const float radius = std::sqrt(thing.radius * thing.radius + size * size / 2);
        const Vector2 half = glm::abs(thing.reach) + radius;
        const auto first = (thing.middle - half - _corner) / size,
                   last = (thing.middle + half - _corner) / size;
        for (int y = std::max(static_cast<int>(first.y), 0);
             y <= std::min(static_cast<int>(last.y), _height - 1); ++y)
            for (int x = std::max(static_cast<int>(first.x), 0);
                 x <= std::min(static_cast<int>(last.x), _width - 1); ++x)
                if (thing.DistanceTo(MiddleOf(x + y * _width)) < radius - thing.radius)
                    _blocked[x + y * _width] = 1;
    }
    template <class Visit>
    void EachNext(int tile, Visit&& visit) const {
        const int x = tile % _width, y = tile / _width;
        for (int dy = -1; dy <= 1; ++dy)
            for (int dx = -1; dx <= 1; ++dx)
                if ((dx != 0 || dy != 0) && IsOpen(x + dx, y + dy))
                    visit(tile + dx + dy * _width, dx != 0 && dy != 0 ? 1 + diagonal : 1);
    }
    /// Whether the tile lies in a small place that nobody gets out of. Only what is open takes long to
    /// search.
    bool IsShutOff(int tile, int from) const {
        constexpr std::size_t small = 3000;
        std::vector<int> found{tile};
        std::vector<std::uint8_t> seen(_blocked.size());
        seen[tile] = 1;
        for (std::size_t next = 0; next < found.size(); ++next) {
            if (found[next] == from || found.size() > small) return false;
            EachNext(found[next], [&](int other, float) {
                if (!std::exchange(seen[other], 1)) found.push_back(other);
            });
        }
        return true;
    }

    Vector2 _corner{0};
    int _width = 0, _height = 0;
    std::vector<std::uint8_t> _blocked;
};

/// A far place that one can walk straight to, again and again: twice as far each time, then back by halves.
std::vector<Vector2> Straightened(const std::vector<Vector2>& way) {
    std::vector<Vector2> places;
    for (std::size_t from = 0; from + 1 < way.size();) {
        std::size_t seen = from + 1, hidden = way.size(), step = 2;
        while (seen + 1 < hidden) {
            const std::size_t next =
                hidden == way.size() ? std::min(from + step, hidden - 1) : (seen + hidden) / 2;
            (IsFree(way[from], way[next]) ? seen : hidden) = next;
            step *= 2;
        }
        places.push_back(way[seen]);
        from = seen;
    }
    return places;
}

std::vector<Vector2> WayOverTiles(Vector2 from, Vector2 to) {
    constexpr int far = 16, near = 2;  // out of a house; to what stands close to a tree
    const Tiles tiles(from, to);
    const int first = tiles.NextTo(from, far, true), last = tiles.NextTo(to, near, false);
    if (first < 0 || last < 0) return {};
    const std::vector<int> over = tiles.Way(first, last);
    if (over.empty()) return {};
    std::vector<Vector2> way{from};
    for (const int tile : over)
        way.push_back(tiles.MiddleOf(tile));
    way.push_back(to);
    return Straightened(way);
}

}  // namespace

std::vector<Vector3> FindWay(Vector3 from, Vector3 to) {
    if (FarOut(Flat(to)) > FarOut(Flat(from))) return {};
    const bool isStraight = IsFree(Flat(from), Flat(to));
    std::vector<Vector3> places;
    for (const Vector2& place : isStraight ? std::vector{Flat(to)} : WayOverTiles(Flat(from), Flat(to)))
        places.emplace_back(place.x, HeightAt({place.x, 0, place.y}), place.y);
    return places;
}

}  // namespace ground
