/*
 * Puts a trigger box on a child node and, for those of type Hide, counts the overlapping boxes of
 * type Stay. The renderers go off with the first of these and come back with the last.
 */
#include "world/scenes/AutoTriggerHide.h"

#include "engine/core/Object.h"
#include "engine/physics/TriggerBox.h"
#include "engine/render/renderers/ModelRenderer.h"

COMPONENT(AutoTriggerHide);

void AutoTriggerHide::Bind(Binder& bind) {
    BIND_FIELDS(bind, Type, Size);
}

void AutoTriggerHide::Start() {
    auto* box = Object::Create("AutoTirggerHideCollider", object)->Add<TriggerBox>();
    box->center = {0, 0.5f, 0};
    box->size = {Size.x, 1, Size.y};
    // One that stays only needs a box for others to meet, and doesn't listen itself.
    if (Type == Stay) return;
    box->entered.Add({this, &AutoTriggerHide::HandleEntered});
    box->exited.Add({this, &AutoTriggerHide::HandleExited});
}

bool AutoTriggerHide::Hides(const TriggerBox& box) {
    const Object* owner = box.object->Parent();
    const auto* other = owner ? owner->Get<AutoTriggerHide>() : nullptr;
    return other && other->Type == Stay;
}

void AutoTriggerHide::HandleEntered(TriggerBox& other) {
    // With two buildings the counter goes 1, 2, 1, 0, and only the first and last steps switch the
    // renderers.
    if (Hides(other) && triggerCounter++ == 0) EnableRenderer(false);
}

/// The other may be going for good: that it was counted is known by the counter alone.
void AutoTriggerHide::HandleExited(TriggerBox& other) {
    if (triggerCounter > 0 && Hides(other) && --triggerCounter == 0) EnableRenderer(true);
}

void AutoTriggerHide::EnableRenderer(bool enable) {
    for (ModelRenderer* renderer : object->GetAllBelow<ModelRenderer>(true))
        renderer->SetOn(enable);
}
