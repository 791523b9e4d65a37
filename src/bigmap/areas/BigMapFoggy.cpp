/*
 * Shows or hides six clouds over one area. The place-based reset asks `AreaLocks` about the area
 * itself and three of its neighbours, one area's width away, and switches each cloud by the
 * answers.
 */
#include "bigmap/areas/BigMapFoggy.h"

#include "bigmap/places/AreaLocks.h"
#include "engine/core/Binder.h"
#include "protocol/BigMapGrid.h"

COMPONENT(BigMapFoggy);

void BigMapFoggy::Bind(Binder& bind) {
    BIND_FIELDS(bind, cloud_0, cloud_1, cloud_1_5, cloud_2, cloud_2_5, cloud_3);
    BIND_HANDLERS(bind, Clear);
}

static void Show(Object* cloud, bool visible) {
    if (cloud) cloud->SetActive(visible);
}

void BigMapFoggy::Reset(bool visible) {
    for (Object* cloud : {&*cloud_0, &*cloud_1, &*cloud_1_5, &*cloud_2, &*cloud_2_5, &*cloud_3})
        Show(cloud, visible);
}

void BigMapFoggy::Reset(float x, float z) {
    constexpr float side = BigMapGrid::areaWidth;
    const auto isLocked = [=](float right, float up) {
        return AreaLocks::IsInLockedArea(x + right * side, z + up * side);
    };
    const bool here = isLocked(0, 0);
    // An open area asks for no neighbour: with `here` false all six stay off, whatever is locked
    // around it.
    const bool below = here && isLocked(0, -1), right = here && isLocked(1, 0),
               left = here && isLocked(-1, 0);
    Show(cloud_0, here);
    Show(cloud_1, right);
    Show(cloud_1_5, right && below);
    Show(cloud_2, below);
    Show(cloud_2_5, left && below);
    Show(cloud_3, left);
}
