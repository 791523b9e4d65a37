// Fences and ways: how a building joins its neighbours.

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
