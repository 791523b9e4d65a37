#include "ui/sound/UISoundEffectManagaer.h"

#include "engine/core/Log.h"
#include "engine/sound/Sound.h"
#include "engine/sound/SoundSource.h"
#include "engine/ui/controls/Control.h"
#include "ui/sound/UISoundEffectPlayer.h"

COMPONENT(UISoundEffectManagaer);

namespace {
UISoundEffectManagaer* manager = nullptr;
}

UISoundEffectManagaer* UISoundEffectManagaer::instance() {
    return manager;
}

void UISoundEffectManagaer::Bind(Binder& bind) {
    BIND_FIELDS(bind, SEPlayer, BGMPlayer, IsDebug);
}

/// Every button and switch answers with its own sound, or with the one that lies beside the manager.
void UISoundEffectManagaer::Start() {
    manager = this;
    object->KeepOverScenes();
    Control::Tapped().Add({this, [this](const Control& control) {
                               auto* own = control.object->Get<UISoundEffectPlayer>();
                               if (!own) own = object->Get<UISoundEffectPlayer>();
                               if (own) own->PlaySE();
                           }});
}

void UISoundEffectManagaer::Destroyed() {
    if (manager == this) manager = nullptr;
}

void UISoundEffectManagaer::PlayAudio(const std::shared_ptr<const Sound>& clip) {
    if (!manager || !clip) return;
    if (manager->IsDebug) Log::Info("Audio play :{}", clip->name);
    manager->SEPlayer->PlayOnce(clip);
}

void UISoundEffectManagaer::PlayLoop(std::shared_ptr<const Sound> clip) {
    if (!manager || manager->SEPlayer->IsPlaying()) return;
    manager->SEPlayer->SetClip(std::move(clip));
    manager->SEPlayer->loop = true;
    manager->SEPlayer->Play();
}

void UISoundEffectManagaer::StopLoop() {
    if (!manager || !manager->SEPlayer->IsPlaying()) return;
    manager->SEPlayer->Stop();
    manager->SEPlayer->SetClip(nullptr);
    manager->SEPlayer->loop = false;
}

void UISoundEffectManagaer::PlayBgm(std::shared_ptr<const Sound> clip) {
    if (!manager) return;
    Log::Warning("PlayBgm{}", clip ? clip->name : "");
    manager->BGMPlayer->SetClip(std::move(clip));
    manager->BGMPlayer->loop = true;
    manager->BGMPlayer->Play();
}
