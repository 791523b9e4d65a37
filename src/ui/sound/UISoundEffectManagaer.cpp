/*
 * Plays interface sounds through one source and music through another, so neither cuts off the
 * other. The static calls reach the sources through the scene's instance and do nothing while
 * there is none. Taps on controls are answered here for the whole interface, through a
 * UISoundEffectPlayer.
 */
#include "ui/sound/UISoundEffectManagaer.h"

#include "engine/core/Log.h"
#include "engine/sound/Sound.h"
#include "engine/sound/SoundSource.h"
#include "engine/ui/controls/Control.h"
#include "ui/sound/UISoundEffectPlayer.h"

COMPONENT(UISoundEffectManagaer);

void UISoundEffectManagaer::Bind(Binder& bind) {
    BIND_FIELDS(bind, SEPlayer, BGMPlayer, IsDebug);
}

/// Every button and switch answers with its own sound, or with the one that lies beside the manager.
void UISoundEffectManagaer::Start() {
    Control::Tapped().Add({this, [this](const Control& control) {
                               auto* own = control.object->Get<UISoundEffectPlayer>();
                               // The fallback is for controls without a player. One whose own
                               // sound hasn't loaded stays silent.
                               if (!own) own = object->Get<UISoundEffectPlayer>();
                               if (own) own->PlaySE();
                           }});
}

void UISoundEffectManagaer::PlayAudio(const std::shared_ptr<const Sound>& clip) {
    if (!instance() || !clip) return;
    if (instance()->IsDebug) Log::Info("Audio play :{}", clip->name);
    instance()->SEPlayer->PlayOnce(clip);
}

void UISoundEffectManagaer::PlayLoop(std::shared_ptr<const Sound> clip) {
    // The clip is dropped, not queued, if the source is busy, so calling this repeatedly doesn't
    // restart the loop.
    if (!instance() || instance()->SEPlayer->IsPlaying()) return;
    instance()->SEPlayer->SetClip(std::move(clip));
    instance()->SEPlayer->loop = true;
    instance()->SEPlayer->Play();
}

void UISoundEffectManagaer::StopLoop() {
    if (!instance() || !instance()->SEPlayer->IsPlaying()) return;
    instance()->SEPlayer->Stop();
    instance()->SEPlayer->SetClip(nullptr);
    // The source is shared with PlayAudio, so the loop setting is taken back along with the clip.
    instance()->SEPlayer->loop = false;
}

void UISoundEffectManagaer::PlayBgm(std::shared_ptr<const Sound> clip) {
    if (!instance()) return;
    // The name is read here because the clip is moved away on the next line.
    Log::Warning("PlayBgm{}", clip ? clip->name : "");
    instance()->BGMPlayer->SetClip(std::move(clip));
    instance()->BGMPlayer->loop = true;
    instance()->BGMPlayer->Play();
}
