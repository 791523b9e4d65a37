/*
 * Reads the text of a height file into a Piece and tells how high the ground is at a place.
 * HeightAt asks the domains first and takes the scene's one height when none of them answers.
 * Deck::HeightAt gives the shape of a bridge, sloping at both ends and level between.
 */
#include "ivra/world/ground/Ground.h"

#include <algorithm>
#include <cmath>
#include <sstream>

#include <glm/geometric.hpp>

#include "ivra/core/Library.h"
#include "ivra/world/Domain.h"

namespace ground {

Piece scene;

Piece Read(NArray file) {
    Piece piece;
    std::istringstream lines(std::string(static_cast<const char*>(file._ptr), file._size));
    // Without a number the stream has failed, so the loop below reads no line and the piece stays
    // without things.
    if (!(lines >> piece.height)) library::Write(library::LogLevel::Warning, "a height file has no height");
    for (std::string line; std::getline(lines, line);) {
        std::istringstream words(line);
        std::string what;
        if (!(words >> what) || what[0] == '#') continue;
        // The word after "loose" takes its place, so "loose round 1 2 3" is read as a round thing
        // but goes to piece.loose.
        const bool isLoose = what == "loose" && words >> what;
        auto& inTheWay = isLoose ? piece.loose : piece.things;
        Thing thing;
        Deck deck;
        // Walls and roads are turned from two ends into middle and reach: from 0 0 to 4 0 gives
        // middle 2 0, reach 2 0 and a radius of 0.2. A line with too few numbers falls through to
        // the warning.
        Vector2 from, to;
        if (what == "round" && words >> thing.middle.x >> thing.middle.y >> thing.radius)
            inTheWay.push_back(thing);
        else if (what == "free" && words >> thing.middle.x >> thing.middle.y >> thing.radius)
            piece.free.push_back(thing);
        else if ((what == "wall" || what == "road") && words >> from.x >> from.y >> to.x >> to.y)
            (what == "wall" ? inTheWay : piece.free)
                .push_back({(from + to) / 2.0f, 0.2f, (to - from) / 2.0f});
        else if (what == "deck" &&
                 words >> deck.from.x >> deck.from.y >> deck.to.x >> deck.to.y >> deck.width >> deck.height)
            piece.decks.push_back(deck);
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

float Deck::HeightAt(Vector2 place) const {
    constexpr float rise = 0.9f;
    const Vector2 way = glm::normalize(to - from), away = place - from;
    // As way has length 1, the cross product is the distance from the bridge's middle line, hence
    // the comparison with half the width.
    const float along = glm::dot(away, way), aside = std::abs(away.x * way.y - away.y * way.x);
    // The distance to the nearer end, negative beyond either, which the clamp turns into height 0.
    // On a bridge 6 long and 0.5 high, a place 0.45 from an end is at 0.25, and from 0.9 on it is
    // at the full 0.5.
    const float toEnd = std::min(along, glm::distance(from, to) - along);
    return aside > width / 2 ? 0 : height * std::clamp(toEnd / rise, 0.0f, 1.0f);
}

}  // namespace ground
