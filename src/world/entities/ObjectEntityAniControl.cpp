/*
 * Turns key presses into a new animation queue for one entity. Each pressed key replaces what was
 * queued, so with several in one frame the last in the list wins.
 */
#include "world/entities/ObjectEntityAniControl.h"

#include <algorithm>

#include "engine/core/Binder.h"
#include "engine/input/Input.h"
#include "world/entities/ObjectEntity.h"

COMPONENT(ObjectEntityAniControl);

void ObjectEntityAniControl::Bind(Binder& bind) {
    BIND_FIELDS(bind, keyDown, aniName, isLoop, entity);
}

void ObjectEntityAniControl::Update() {
    if (!entity) return;
    for (std::size_t i = 0; i < std::min(keyDown.size(), aniName.size()); ++i) {
        if (!Input::KeyWentDown(keyDown[i])) continue;
        // The current name is cleared as well, or AddAnimation would refuse the animation that is
        // already current.
        entity->ClearAnimation(true, true);
        entity->AddAnimation(aniName[i], true, true);
        // A missing entry in isLoop counts as not looping: with three animations and one entry,
        // the second and third lead back to idle.
        if (i >= isLoop.size() || !isLoop[i]) entity->AddAnimation("ID_idle01", true, true);
    }
}
