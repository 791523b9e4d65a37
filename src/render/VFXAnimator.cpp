#include "render/VFXAnimator.h"

#include "engine/core/Log.h"

COMPONENT(VFXAnimator);

Object* VFXAnimator::Play(std::string_view name) {
    Object* effect = name.empty() ? nullptr : object->FindDeep(name);
    if (!effect) {
        Log::Warning("miss vfx : {}", name);
        return nullptr;
    }
    effect->SetActive(false);
    effect->SetActive(true);
    return effect;
}
