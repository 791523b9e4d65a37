#pragma once

#include <memory>

#include "common/SceneSingleton.h"
#include "engine/core/Binder.h"

class Sound;
class SoundSource;

/// The sounds of the interface and the place's music: one source for each. It comes with the first scene,
/// before which nothing sounds, and stays. How loud each group of sounds is, the player's settings say
/// (`engine/sound/Mixer.h`).
class UISoundEffectManagaer : public SceneSingleton<UISoundEffectManagaer> {
public:
    /// Once, over whatever sounds already.
    static void PlayAudio(const std::shared_ptr<const Sound>& clip);
    /// Again and again, until `StopLoop`. Not while anything else sounds here.
    static void PlayLoop(std::shared_ptr<const Sound> clip);
    /// Ends what was played once as well.
    static void StopLoop();
    /// From its beginning, in place of the music so far.
    static void PlayBgm(std::shared_ptr<const Sound> clip);

    Ref<SoundSource> SEPlayer, BGMPlayer;
    /// Each sound of the interface goes into the log.
    bool IsDebug = false;

    void Bind(Binder& bind) override;

protected:
    void Start() override;
};
