// Fences and ways: how a building joins its neighbours.

#include <algorithm>
#include <cstdlib>

#include "world/domain/Building.h"

void Building::InitialLikingWayModel() {
    using enum LinkingWayModelType;
    linkingWayPool.clear();
    for (const auto& [type, way] :
         {std::pair(LinkingWay0, linkingWay0), std::pair(LinkingWay1, linkingWay1),
          std::pair(LinkingWay2, linkingWay2), std::pair(LinkingWay2L, linkingWay2L),
          std::pair(LinkingWay3, linkingWay3), std::pair(LinkingWay4, linkingWay4)})
        if (way) linkingWayPool[type] = way;
}

// Placing one piece after the other

std::vector<Building*> Building::FindNearConnectBuild() const {
    std::vector<Building*> found;
    if (connectType == ConnectType::None) return found;
    for (const auto& [id, other] : BuildingPool())
        if (other && other->BuildingPkey == BuildingPkey &&
            std::abs(other->x - x) + std::abs(other->y - y) == 1)
            found.push_back(other);
    return found;
}

GridPosition Building::FindNextConnectBuild() const {
    constexpr std::int32_t cells = 80;
    const auto nears = FindNearConnectBuild();
    if (nears.empty()) return {x == 0 ? 1 : x - 1, y};
    const auto isNear = [&](std::int32_t atX, std::int32_t atY) {
        return std::ranges::any_of(nears,
                                   [=](const Building* other) { return other->x == atX && other->y == atY; });
    };
    if (nears.size() > 3) return {x, y};
    for (const auto& [alongX, alongY] :
         {std::pair(1, 0), std::pair(-1, 0), std::pair(0, 1), std::pair(0, -1)}) {
        const GridPosition next{x + alongX, y + alongY};
        const bool isInside = next.x >= 0 && next.x < cells && next.y >= 0 && next.y < cells;
        if (isInside && !isNear(next.x, next.y) && isNear(x - alongX, y - alongY)) return next;
    }
    return {x, y};
}
