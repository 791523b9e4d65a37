#include "ivra/world/ground/TileGrid.h"

#include <algorithm>
#include <cstdlib>
#include <limits>
#include <queue>
#include <utility>

constexpr float diagonal = 0.41421f;  // so much longer than a straight step

template <class Visit>
void TileGrid::EachNext(int tile, Visit&& visit) const {
    const int x = tile % width, y = tile / width;
    for (int dy = -1; dy <= 1; ++dy)
        for (int dx = -1; dx <= 1; ++dx)
            if ((dx != 0 || dy != 0) && IsOpen(x + dx, y + dy))
                visit(tile + dx + dy * width, dx != 0 && dy != 0 ? 1 + diagonal : 1);
}

// What a search needs for each tile is kept, and the next one clears only what this has touched: on a large
// grid fresh memory takes several times as long as all the rest.

/// Whether the tile lies in a small place that nobody gets out of. Only what is open takes long to search.
bool TileGrid::IsShutOff(int tile, int from) const {
    constexpr std::size_t small = 3000;
    static std::vector<int> found;
    static std::vector<std::uint8_t> seen;
    for (const int old : found)
        seen[old] = 0;
    seen.resize(std::max(seen.size(), blocked.size()));
    found = {tile};
    seen[tile] = 1;
    for (std::size_t next = 0; next < found.size(); ++next) {
        if (found[next] == from || found.size() > small) return false;
        EachNext(found[next], [&](int other, float) {
            if (!std::exchange(seen[other], 1)) found.push_back(other);
        });
    }
    return true;
}

std::vector<int> TileGrid::Way(int from, int to) const {
    if (IsShutOff(to, from)) return {};
    constexpr float unknown = std::numeric_limits<float>::infinity();
    static std::vector<float> length;
    static std::vector<int> before, reached;
    for (const int old : reached)
        length[old] = unknown;
    length.resize(std::max(length.size(), blocked.size()), unknown);
    before.resize(length.size());
    using Stop = std::pair<float, int>;  // the least that the whole way can be, the tile
    std::priority_queue<Stop, std::vector<Stop>, std::greater<>> open;
    // What it takes on open ground, and a hair more: of two such ways it stays with the one it has begun.
    const auto guess = [&](int tile) {
        const auto [low, high] =
            std::minmax({std::abs(tile % width - to % width), std::abs(tile / width - to / width)});
        return (static_cast<float>(high) + diagonal * static_cast<float>(low)) * 1.001f;
    };
    reached = {from};
    length[from] = 0;
    before[from] = -1;
    open.emplace(guess(from), from);
    while (!open.empty() && open.top().second != to) {
        const auto [all, tile] = open.top();
        open.pop();
        if (all > length[tile] + guess(tile) + 0.001f) continue;  // a shorter way came later
        EachNext(tile, [&](int next, float step) {
            if (length[tile] + step >= length[next]) return;
            if (length[next] == unknown) reached.push_back(next);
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

std::vector<int> TileGrid::AreaSizes() const {
    std::vector<int> sizes(blocked.size(), 0);
    std::vector<int> area;
    for (int tile = 0; tile < std::ssize(sizes); ++tile) {
        if (blocked[tile] || sizes[tile] != 0) continue;
        area = {tile};
        sizes[tile] = 1;
        for (std::size_t next = 0; next < area.size(); ++next)
            EachNext(area[next], [&](int other, float) {
                if (std::exchange(sizes[other], 1) == 0) area.push_back(other);
            });
        for (const int one : area)
            sizes[one] = static_cast<int>(area.size());
    }
    return sizes;
}

/// A far place that one can walk straight to, again and again: twice as far each time, then back by halves.
std::vector<Vector2> Straightened(const std::vector<Vector2>& way,
                                  const std::function<bool(Vector2 from, Vector2 to)>& isFree) {
    std::vector<Vector2> places;
    for (std::size_t from = 0; from + 1 < way.size();) {
        std::size_t seen = from + 1, hidden = way.size(), step = 2;
        while (seen + 1 < hidden) {
            const std::size_t next =
                hidden == way.size() ? std::min(from + step, hidden - 1) : (seen + hidden) / 2;
            (isFree(way[from], way[next]) ? seen : hidden) = next;
            step *= 2;
        }
        places.push_back(way[seen]);
        from = seen;
    }
    return places;
}
