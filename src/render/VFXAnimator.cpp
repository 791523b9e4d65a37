/*
 * Keeps a model's effects in one list and plays them by lower-case key. The list is filled by the
 * bound fields, by the presets that Created loads, by LoadFX, and by FindFX when it copies an
 * effect that is still running. Loads end in callbacks, so an effect can be found only once its
 * callback has put it into the list. Playing switches the effect's object off and on, and the
 * VFXObject restarts itself when it is enabled.
 */
#include "render/VFXAnimator.h"

#include <algorithm>

#include "data/AddressReader.h"
#include "data/LoadFileManager.h"
#include "engine/core/Log.h"
#include "render/VFXObject.h"
#include "render/objects/LevelsOfDetail.h"

COMPONENT(VFXAnimator);

static std::string KeyOf(std::string_view name) {
    std::string key(name);
    // The letters pass as unsigned char because tolower isn't defined for negative values other
    // than EOF.
    std::ranges::transform(key, key.begin(), [](unsigned char letter) { return std::tolower(letter); });
    return key;
}

void VFXAnimator::Bind(Binder& bind) {
    BIND_FIELDS(bind, vfxObjectRoot, vfxList);
    BIND_HANDLERS(bind, FX, SD);
}

VFXObject* VFXAnimator::Play(std::string_view name, bool bInstantiate) {
    if (name.empty()) return nullptr;
    VFXObject* effect = FindFX(name, bInstantiate);
    if (effect) {
        // Switching off first matters for an effect that is still shown: without it, switching on
        // would change nothing and Enabled wouldn't run.
        effect->object->SetActive(false);
        effect->object->SetActive(true);
    } else if (loadCount == 0) {
        Log::Warning("miss vfx : {}", name);
    }
    return effect;
}

VFXObject* VFXAnimator::FindFX(std::string_view name, bool bInstantiate) {
    if (name.empty()) return nullptr;
    // Some have gone with the body part that they hung on.
    std::erase_if(vfxList, [](const auto& effect) { return !effect; });
    const std::string key = KeyOf(name);
    VFXObject* first = nullptr;
    for (VFXObject* effect : vfxList) {
        if (effect->key != key) continue;
        // Without bInstantiate the first match will do, even a running one. With it a hidden match
        // is used again, and a copy is made only when all matches are shown.
        if (!bInstantiate || !effect->object->IsShownItself()) return effect;
        if (!first) first = effect;
    }
    if (!first) return nullptr;
    Object* copy = first->object->Clone(object);
    copy->SetActive(false);
    // The local values have to be in place before Reset, which remembers them as the place the
    // effect returns to.
    copy->transform.SetLocalScale(first->object->transform.LocalScale());
    copy->transform.SetLocalRotation(first->object->transform.LocalRotation());
    copy->transform.SetLocalPosition(first->object->transform.LocalPosition());
    auto* effect = copy->Get<VFXObject>();
    effect->key = key;
    effect->Reset(object);
    vfxList.emplace_back(effect);
    return effect;
}

// Loading

void VFXAnimator::LoadFX(const std::string& name, Callback<void()> finishAction) {
    const std::string key = KeyOf(name);
    if (FindFX(name, false) || std::ranges::find(vfxLoad, key) != vfxLoad.end()) return;
    // The key is noted before the load begins, so a second request for the same name is dropped,
    // together with its action.
    vfxLoad.push_back(key);
    ++loadCount;
    const auto take = [this, key, finishAction = std::move(finishAction)](Object* made) {
        // Count and key are cleared before the result is looked at, so that a failed load can be
        // asked for again.
        --loadCount;
        std::erase(vfxLoad, key);
        if (!made) return;
        auto* effect = made->Get<VFXObject>();
        if (!effect) {
            Log::Error("load vfx error : {}", made->Name());
            return made->Destroy();
        }
        LevelsOfDetail::ResetAll(*made, true);
        effect->key = key;
        effect->Reset(object);
        made->SetActive(false);
        // It must be in the list before the action runs, as the action of LoadAndPlay looks for it
        // there.
        vfxList.emplace_back(effect);
        finishAction();
    };
    LoadFileManager::LoadAndInstantiate<Object>(name, object).Completed.Add({this, take});
}

void VFXAnimator::LoadAndPlay(const std::string& address) {
    if (FindFX(address, false)) return FX(address);
    LoadFX(address, {this, [this, address] { FX(address); }});
}

void VFXAnimator::Created() {
    for (VFXObject* effect : vfxList) {
        if (!effect) continue;
        effect->key = KeyOf(effect->object->Name());
        effect->Reset(object);
    }
    if (vfxObjectRoot.empty()) return;
    loadCount = 0;
    for (const std::string& address : vfxObjectRoot) {
        if (!AddressReader::IsValid(address)) continue;
        ++loadCount;
        LoadFileManager::LoadAndInstantiate<Object>(address, object)
            .Completed.Add({this, &VFXAnimator::TakePreset});
    }
}

/// One effect, or a bundle of several, which stays shown itself.
void VFXAnimator::TakePreset(Object* made) {
    --loadCount;
    if (!made) return;
    for (VFXObject* effect : made->GetAllBelow<VFXObject>(true)) {
        // The key is the node's name here, not the address as in LoadFX, because one address may
        // bring several effects.
        effect->key = KeyOf(effect->object->Name());
        effect->Reset(object);
        effect->object->SetActive(false);
        vfxList.emplace_back(effect);
    }
    LevelsOfDetail::ResetAll(*made, true);
}
