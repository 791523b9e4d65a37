/*
 * Checks in each update whether a visible player, animal or partner stands in a rectangle around
 * root, and passes changes on to the animators found at creation.
 */
#include "world/scenes/AutoAnimator.h"

#include <cmath>

#include "engine/core/Log.h"
#include "engine/motion/Animator.h"
#include "world/entities/Inhabitants.h"

COMPONENT(AutoAnimator);

void AutoAnimator::Bind(Binder& bind) {
    BIND_FIELDS(bind, root, width, height);
}

void AutoAnimator::Created() {
    for (Animator* animator : object->GetAllBelow<Animator>(true))
        animators.emplace_back(animator);
    if (!root) Log::Write(Log::Level::Error, "AutoAnimator root is null", object);
}

/// Heights don't count.
bool AutoAnimator::CheckPlayerHit() const {
    if (!root) return false;
    for (const BlockEntityManager* registry :
         {Inhabitants::players.Get(), Inhabitants::animals.Get(), Inhabitants::partners.Get()}) {
        if (!registry) continue;
        for (const auto& [id, entity] : registry->entities()) {
            const auto* who = dynamic_cast<const ObjectEntity*>(entity.Get());
            if (!who || !who->show()) continue;
            // Measured in root's own space, so the rectangle turns with it. A width of 3 reaches
            // from -1.5 to 1.5 along x, edges included.
            const Vector3 away = root->transform.PointToLocal(who->position());
            if (std::abs(away.x) <= width / 2 && std::abs(away.z) <= height / 2) return true;
        }
    }
    return false;
}

void AutoAnimator::SetDoing(bool now) {
    // The animators are touched only when the state changes; with no animators, doing keeps its
    // value.
    if (now == doing || animators.empty()) return;
    doing = now;
    for (const Ref<Animator>& animator : animators)
        if (animator) animator->SetBool("Doing", doing);
}
