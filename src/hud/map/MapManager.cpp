/*
 * Converts between ground and map by scaling alone: ground x and z become map x and y, and the
 * height is lost.
 */
#include "hud/map/MapManager.h"

#include <glm/geometric.hpp>

#include "world/domain/Domain.h"

Vector3 MapManager::Middle() {
    const Domain* land = Domain::GetDomainByIndex(0);
    return land ? land->object->transform.Position() : Vector3(0);
}

Vector3 MapManager::PlayerPosToMiniMap(Vector3 playerPos, float proportion) {
    // The map slides against the player's walk: at x 10 with a proportion of 2 it moves to -20.
    return ObjectPosToMap(playerPos, 1, -proportion);
}

Vector3 MapManager::ObjectPosToMiniMap(Vector3 playerPos, Vector3 objectPos, float proportion) {
    const Vector3 away = ObjectPosToMap(objectPos - playerPos, 1, proportion);
    const float distance = glm::length(away);
    // A mark at (90, 120) is 150 away, so it is halved to (45, 60), on the rim. A distance of 0
    // takes the first branch and is never divided by.
    return distance < MINIMAP_RADIUS ? away : away * (MINIMAP_RADIUS / distance);
}

Vector3 MapManager::ObjectPosToMap(Vector3 objectPos, float mapScale, float proportion) {
    return Vector3(objectPos.x, objectPos.z, 0) * (mapScale * proportion);
}

Vector3 MapManager::ClickPosToMovePos(Vector3 mapPos, float mapScale, float proportion) {
    // Undoes ObjectPosToMap; neither scale nor proportion may be 0.
    return Vector3(mapPos.x, 0, mapPos.y) / mapScale / proportion;
}

Vector3 MapManager::DestinationChange(Vector3 shownPos, float scaleWhenTapped, float scaleNow) {
    return Vector3(shownPos.x, shownPos.y, 0) * (scaleNow / scaleWhenTapped);
}

Quaternion MapManager::PlayerRotationInMap(float direction) {
    return Rotation::FromEuler({0, 0, 360 - direction});
}
