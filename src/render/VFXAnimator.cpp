#include "render/VFXAnimator.h"

#include "data/LoadFileManager.h"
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

void VFXAnimator::FX(const std::string& address) {
    if (object->FindDeep(address)) return void(Play(address));
    const auto name = [address](Object* made) {
        if (made) made->SetName(address);
    };
    LoadFileManager::LoadAndInstantiate<Object>(address, object).Completed.Add({this, name});
}
