#include "ivra/world/Ground.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <numbers>
#include <sstream>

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

/// Not when the way leads out of it from the start.
bool IsInTheWay(const Thing& thing, Vector2 from, Vector2 to) {
    const Vector2 way = to - from, start = from - thing.middle;
    const float square = glm::dot(way, way), towards = -glm::dot(start, way);
    return towards > 0 && glm::length(start + way * std::min(towards / square, 1.0f)) < thing.radius;
}

const Thing* FirstInTheWay(Vector2 from, Vector2 to) {
    const auto find = [&](std::span<const Thing> things) {
        const auto found =
            std::ranges::find_if(things, [&](const Thing& thing) { return IsInTheWay(thing, from, to); });
        return found == things.end() ? nullptr : &*found;
    };
    if (const Thing* thing = find(scene.things)) return thing;
    for (const Domain* domain : Domain::all)
        for (std::size_t slot = 0; slot < 16; ++slot)
            if (const Thing* thing = find(domain->ThingsAt(slot))) return thing;
    return nullptr;
}

}  // namespace

bool IsFree(Vector3 from, Vector3 to) {
    return FarOut(Flat(to)) <= FarOut(Flat(from)) && !FirstInTheWay(Flat(from), Flat(to));
}

// Ways lead from corner to corner around what stands in the way.

namespace {

using Things = std::vector<const Thing*>;

/// Where a way can turn: eight corners around each thing, a little off it.
std::vector<Vector2> CornersAround(const Things& things) {
    constexpr int corners = 8;
    constexpr float step = 2 * std::numbers::pi_v<float> / corners, gap = 0.1f;
    std::vector<Vector2> places;
    for (const Thing* thing : things) {
        const float away = (thing->radius + gap) / std::cos(step / 2);
        for (int i = 0; i < corners; ++i) {
            const Vector2 corner = thing->middle + away * Vector2(std::sin(i * step), std::cos(i * step));
            if (FarOut(corner) <= 0) places.push_back(corner);
        }
    }
    return places;
}

/// The shortest way around these things alone, its beginning included; empty when there is none.
std::vector<Vector2> WayAround(const Things& things, Vector2 from, Vector2 to) {
    struct Stop {
        Vector2 place;
        float length = std::numeric_limits<float>::infinity();  // of the way so far
        const Stop* before = nullptr;
        bool isDone = false;
    };
    std::vector<Stop> stops{{from, 0}, {to}};
    for (const Vector2& corner : CornersAround(things))
        stops.push_back({corner});
    const auto guess = [&](const Stop& stop) {
        return stop.isDone ? std::numeric_limits<float>::infinity()
                           : stop.length + glm::distance(stop.place, to);
    };
    for (;;) {
        Stop& next = *std::ranges::min_element(stops, {}, guess);
        if (guess(next) == std::numeric_limits<float>::infinity()) return {};
        if (&next == &stops[1]) break;
        next.isDone = true;
        for (Stop& other : stops) {
            const float length = next.length + glm::distance(next.place, other.place);
            if (other.isDone || length >= other.length) continue;
            const auto isInTheWay = [&](const Thing* thing) {
                return IsInTheWay(*thing, next.place, other.place);
            };
            if (std::ranges::any_of(things, isInTheWay)) continue;
            other.length = length;
            other.before = &next;
        }
    }
    std::vector<Vector2> way;
    for (const Stop* stop = &stops[1]; stop; stop = stop->before)
        way.push_back(stop->place);
    std::ranges::reverse(way);
    return way;
}

}  // namespace

std::vector<Vector3> FindWay(Vector3 from, Vector3 to) {
    if (FarOut(Flat(to)) > FarOut(Flat(from))) return {};
    constexpr std::size_t most = 24;  // things to walk around
    Things things;
    std::vector<Vector2> way{Flat(from), Flat(to)};
    while (!way.empty()) {
        const Thing* hit = nullptr;
        for (std::size_t i = 1; i < way.size() && !hit; ++i)
            hit = FirstInTheWay(way[i - 1], way[i]);
        if (!hit) break;
        if (things.size() == most) return {};
        things.push_back(hit);
        way = WayAround(things, Flat(from), Flat(to));
    }
    std::vector<Vector3> places;
    for (std::size_t i = 1; i < way.size(); ++i)
        places.emplace_back(way[i].x, HeightAt({way[i].x, 0, way[i].y}), way[i].y);
    return places;
}

}  // namespace ground
