/*
 * Restarts an effect's particles, animators and sounds together whenever its object is switched
 * on, and switches it off when its time is up. Reset comes before FX, since it records the bone,
 * the local transform and the lists that FX uses; Enabled makes up for it if it hasn't run.
 */
#include "render/VFXObject.h"

#include "engine/core/Binder.h"
#include "engine/core/time/Clock.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Particles.h"
#include "engine/sound/SoundSource.h"

COMPONENT(VFXObject);

void VFXObject::Bind(Binder& bind) {
    BIND_FIELDS(bind, boneName, lifeTime);
}

template <class T>
static void Collect(std::vector<Ref<T>>& list, const Object& from) {
    // A list that is filled already is kept, so a repeated Reset doesn't enter its parts twice.
    if (!list.empty()) return;
    for (T* one : from.GetAllBelow<T>(true))
        list.emplace_back(one);
}

void VFXObject::Reset(Object* root) {
    rootTransform = root;
    if (root && !boneName.empty()) boneTransform = root->FindDeep(boneName);
    s = object->transform.LocalScale();
    q = object->transform.LocalRotation();
    t = object->transform.LocalPosition();
    Collect(particleSystems, *object);
    Collect(animators, *object);
    Collect(audioSources, *object);
    isReady = true;
}

void VFXObject::Enabled() {
    if (!isReady) Reset(rootTransform);
    FX();
}

void VFXObject::FX() {
    time = lifeTime;
    // The parent changes first, so that the remembered local values count from the bone.
    if (boneTransform && object->Parent() != boneTransform) object->SetParent(boneTransform);
    object->transform.SetLocalScale(s);
    object->transform.SetLocalRotation(q);
    object->transform.SetLocalPosition(t);
    for (const auto& particles : particleSystems)
        if (particles) particles->Restart(false);
    for (const auto& animator : animators)
        if (animator && animator->controller) animator->Play(animator->Now().name, 0);
    for (const auto& source : audioSources)
        if (source) source->Play();
}

void VFXObject::Update() {
    // A lifeTime of -1 stops here each time; 0 passes and hides the effect at its first update.
    if (time < 0) return;
    time -= Clock::Delta();
    if (time <= 0) object->SetActive(false);
}
