#pragma once

#include <algorithm>

#include "protocol/records/DomainRecords.h"

/// The cells that a building covers: its size before the turn, quarter turns, and its smallest cell.
struct Footprint {
    std::int32_t sizeX = 1, sizeY = 1;
    std::int32_t turn = 0;
    GridPosition corner;

    std::int32_t Width() const { return turn % 2 != 0 ? sizeY : sizeX; }
    std::int32_t Depth() const { return turn % 2 != 0 ? sizeX : sizeY; }
    DomainRecords::RegionData Region() const { return {corner.x, corner.y, Width(), Depth()}; }

    bool Covers(GridPosition cell) const {
        return cell.x >= corner.x && cell.x < corner.x + Width() && cell.y >= corner.y &&
               cell.y < corner.y + Depth();
    }
    bool Meets(const Footprint& other) const {
        return corner.x < other.corner.x + other.Width() && other.corner.x < corner.x + Width() &&
               corner.y < other.corner.y + other.Depth() && other.corner.y < corner.y + Depth();
    }

    // On an area of so many cells

    bool Fits(std::int32_t width, std::int32_t depth) const {
        return corner.x >= 0 && corner.y >= 0 && corner.x + Width() <= width && corner.y + Depth() <= depth;
    }
    /// Moved by as little as it takes to fit.
    Footprint PushedInside(std::int32_t width, std::int32_t depth) const {
        Footprint inside = *this;
        inside.corner = {std::clamp(corner.x, 0, std::max(width - Width(), 0)),
                         std::clamp(corner.y, 0, std::max(depth - Depth(), 0))};
        return inside;
    }
};
