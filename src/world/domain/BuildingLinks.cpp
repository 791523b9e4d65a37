// Fences and ways: how a building joins its neighbours.

#include <algorithm>
#include <cstdlib>

#include "engine/math/Rotation.h"
#include "world/domain/Building.h"

// Gives fences and ways their shape from the neighbours they touch, and finds where the next piece
// of a row would go. Ways have one model for each kind of junction: `InitialLikingWayModel`
// gathers those that exist, so it must run before `SetLinkingWayCS` can show one. Fences instead
// grow a rail towards each neighbour, with `ConnectToNearIDs` noting which of the two has drawn
// it. `FindNextConnectBuild` builds on `FindNearConnectBuild` and goes by the key and cell of
// pieces in the pool, not by rails or models.
void Building::InitialLikingWayModel() {
    using enum LinkingWayModelType;
    linkingWayPool.clear();
    for (const auto& [type, way] :
         {std::pair(LinkingWay0, linkingWay0), std::pair(LinkingWay1, linkingWay1),
          std::pair(LinkingWay2, linkingWay2), std::pair(LinkingWay2L, linkingWay2L),
          std::pair(LinkingWay3, linkingWay3), std::pair(LinkingWay4, linkingWay4)})
        if (way) linkingWayPool[type] = way;
}

// `sides` is a sum of bits used as an index: 1 + 4 = 5 goes on at +z and -z and gets the straight
// `LinkingWay2` unturned, while 2 + 8 = 10 gets the same model turned by 90. Angles from 360 up
// simply wrap, so 540 is 180.
void Building::SetLinkingWayCS(std::int32_t sides) {
    using enum LinkingWayModelType;
    struct LinkingWayData {
        LinkingWayModelType type;
        float rotation;
    };
    // By the sides on which it goes on: 1, 2, 4, 8 for +z, +x, -z, -x
    static constexpr std::array<LinkingWayData, 16> linkWayData{{{LinkingWay0, 0},
                                                                 {LinkingWay1, 180},
                                                                 {LinkingWay1, 270},
                                                                 {LinkingWay2L, 180},
                                                                 {LinkingWay1, 360},
                                                                 {LinkingWay2, 0},
                                                                 {LinkingWay2L, 270},
                                                                 {LinkingWay3, 540},
                                                                 {LinkingWay1, 450},
                                                                 {LinkingWay2L, 450},
                                                                 {LinkingWay2, 90},
                                                                 {LinkingWay3, 450},
                                                                 {LinkingWay2L, 360},
                                                                 {LinkingWay3, 360},
                                                                 {LinkingWay3, 270},
                                                                 {LinkingWay4, 0}}};
    // A sum outside 0 to 15 leaves the present shape as it is.
    if (sides < 0 || sides >= std::ssize(linkWayData)) return;
    const LinkingWayData& shape = linkWayData[static_cast<std::size_t>(sides)];
    for (const auto& [type, way] : linkingWayPool) {
        if (!way) continue;
        way->SetActive(type == shape.type);
        if (type == shape.type) way->transform.SetLocalRotation(Rotation::FromEuler({0, shape.rotation, 0}));
    }
}

void Building::SetConnetObjectCS(std::uint64_t near1, std::uint64_t near2, std::uint64_t near3,
                                 std::uint64_t near4) {
    SetConnetObject({near1, near2, near3, near4});
}

// Rebuilds this piece's rails from scratch, given the ids of its neighbours, 0 for a side without
// one.
void Building::SetConnetObject(const std::array<std::uint64_t, 4>& nears) {
    if (connectType == ConnectType::None || !connectBuildingStart || connectBuildingBody.empty()) return;
    for (Object* rail : connectToNearObjects)
        if (rail) rail->Destroy();
    connectToNearObjects.clear();
    ConnectToNearIDs.clear();
    for (const std::uint64_t id : nears) {
        // The neighbour's list decides: if it already names this building, its rail spans the gap.
        // This building's own list was emptied above, so on a repeated call it draws its own rails
        // again.
        const Building* other = id != 0 ? GetBuildingByID(id) : nullptr;
        // One of the two draws the rail.
        if (!other || std::ranges::count(other->ConnectToNearIDs, BuildingID) > 0) continue;
        ConnectToNearIDs.push_back(id);
        // The counter runs on from rail to rail and call to call, so the bodies take turns: with
        // three of them, counts 0 to 3 pick 0, 1, 2, 0.
        const Object* rail = connectBuildingBody[ConnetObjectIndex++ % connectBuildingBody.size()];
        if (!rail) continue;
        Object* joint = Object::Create("connectObj", rail->Parent());
        connectToNearObjects.push_back(joint);
        rail->Clone(joint)->SetActive(true);
        const Vector3 way = other->object->transform.LocalPosition() - object->transform.LocalPosition();
        // `Look` points z at the neighbour; the quarter turn lays the rail's x axis along that
        // line instead.
        joint->transform.SetLocalRotation(Rotation::Look(way) * Rotation::FromEuler({0, 90, 0}));
    }
    // Goes by the ids alone, so a piece that left the rail to its neighbour hides its start too.
    connectBuildingStart->SetActive(std::ranges::all_of(nears, [](std::uint64_t id) { return id == 0; }));
}

// Placing one piece after the other

std::vector<Building*> Building::FindNearConnectBuild() const {
    std::vector<Building*> found;
    if (connectType == ConnectType::None) return found;
    // A distance of 1 summed over both axes takes the four side neighbours and leaves out
    // diagonals (2) and the building itself (0).
    for (const auto& [id, other] : BuildingPool())
        if (other && other->BuildingPkey == BuildingPkey &&
            std::abs(other->x - x) + std::abs(other->y - y) == 1)
            found.push_back(other);
    return found;
}

// Prefers to carry on a line: with a neighbour at (9, 5), a piece at (10, 5) gives (11, 5). Its
// own cell as the answer means that there is no next one.
GridPosition Building::FindNextConnectBuild() const {
    constexpr std::int32_t cells = 80;
    const auto nears = FindNearConnectBuild();
    // A lone piece goes on towards lower x, except at the edge, where x 0 gives 1.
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
