/*
 * Finds out whether the player stands in a fishing area's box by casting a ray down through the
 * player each frame, and turns the player towards the nearest of the area's water points.
 */
#include "farm/fishing/FishingArea.h"

#include <limits>

#include "engine/physics/Colliders.h"
#include "engine/physics/Physics.h"
#include "world/domain/DomainBlock.h"
#include "world/entities/players/PlayerEntity.h"

COMPONENT(FishingArea);

void FishingArea::Bind(Binder& bind) {
    BIND_FIELDS(bind, _faceToTargets);
}

void FishingArea::Start() {
    _collider = object->Get<BoxCollider>();
    _domainBlock = object->GetAbove<::DomainBlock>();
}

void FishingArea::Disabled() {
    // The set holds plain pointers, so a disabled area has to leave it. Giving up the focus lets
    // another area take it.
    EnabledFishingAreas.erase(this);
    if (_focusArea == this) _focusArea = nullptr;
}

void FishingArea::Update() {
    constexpr float above = 2, farDown = 999;
    const PlayerEntity* player = PlayerEntity::mainPlayer();
    // While another area has the focus this one does nothing, so only the holder clears it, by its
    // own ray missing.
    if (!player || !_collider || (_focusArea && _focusArea != this)) return;
    const Ray down{player->position() + Vector3(0, above, 0), {0, -1, 0}};
    _focusArea = Physics::Raycast(down, farDown, *_collider) ? this : nullptr;
}

Object* FishingArea::FindNearestTarget(Vector3 pos) const {
    Object* nearest = nullptr;
    float least = std::numeric_limits<float>::infinity();
    for (const auto& target : _faceToTargets) {
        if (!target) continue;
        const Vector3 way = target->transform.Position() - pos;
        // Height is ignored, and the square is enough for comparing.
        const float distance = way.x * way.x + way.z * way.z;
        if (distance >= least) continue;
        least = distance;
        nearest = target;
    }
    return nearest;
}

void FishingArea::RotatePlayerToTarget() const {
    PlayerEntity* player = PlayerEntity::mainPlayer();
    const Object* target = player ? FindNearestTarget(player->position()) : nullptr;
    if (target) player->FaceTo(target->transform.Position() - player->position(), 0.2f);
}
