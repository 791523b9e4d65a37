#pragma once

#include <cstdint>
#include <functional>
#include <vector>

#include "engine/math/Vector.h"

/// Tiles in rows, and the shortest ways over those that are open.
class TileGrid {
public:
    /// All are open then.
    void Resize(int newWidth, int newHeight) {
        width = newWidth;
        height = newHeight;
        blocked.assign(static_cast<std::size_t>(width) * height, 0);
    }

    int width = 0, height = 0;
    std::vector<std::uint8_t> blocked;  // 0 for open ones

    bool IsOpen(int x, int y) const {
        return x >= 0 && y >= 0 && x < width && y < height && !blocked[x + y * width];
    }
    /// From tile to tile; empty when there is no way.
    std::vector<int> Way(int from, int to) const;
    /// For each tile, how many one gets to from there, itself included; 0 for those that aren't open.
    std::vector<int> AreaSizes() const;

private:
    template <class Visit>
    void EachNext(int tile, Visit&& visit) const;
    bool IsShutOff(int tile, int from) const;
};

/// The fewest places of a way that one can walk to straight, one after the other; without the first.
std::vector<Vector2> Straightened(const std::vector<Vector2>& way,
                                  const std::function<bool(Vector2 from, Vector2 to)>& isFree);
