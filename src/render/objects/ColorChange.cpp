/*
 * Passes the player's place on the ground, scaled by -0.1, to both materials in each `Update`, and
 * `Growing` to the first alone. Without a player nothing is sent.
 */
#include "render/objects/ColorChange.h"

#include "render/objects/SharedMaterial.h"

COMPONENT(ColorChange);

void ColorChange::Bind(Binder& bind) {
    BIND_FIELDS(bind, M1, M2, player, Radius, PositionArray, Growing);
}

void ColorChange::Update() {
    if (!player) return;
    const Vector3 at = player->transform.Position();
    const Vector4 PlayerPosition(at.x * -0.1f, at.z * -0.1f, Radius, PositionArray);
    for (const auto& material : {M1, M2})
        SetForAllUsers(material, "_PlayerPosition", PlayerPosition);
    SetForAllUsers(M1, "_Growing", Growing);
}
