/*
 * Loads a sound by its address and plays it through the shared manager. Start launches a routine
 * that waits for the game data; until the clip has come, both play methods do nothing.
 */
#include "ui/sound/UISoundEffectPlayer.h"

#include "data/GameDataManager.h"
#include "data/LoadFileManager.h"
#include "engine/sound/Sound.h"
#include "ui/sound/UISoundEffectManagaer.h"

COMPONENT(UISoundEffectPlayer);
COMPONENT(BGMPlayer);

void SoundByAddress::Start() {
    StartRoutine(Load());
}

Routine SoundByAddress::Load() {
    co_await Until(&GameDataManager::IsLoaded);
    LoadFileManager::Load<Sound>(_address).Completed.Add({this, [this](std::shared_ptr<const Sound> clip) {
                                                              _audioClip = std::move(clip);
                                                              if (_audioClip) Loaded();
                                                          }});
}

void UISoundEffectPlayer::PlaySE() const {
    if (_audioClip) UISoundEffectManagaer::PlayAudio(_audioClip);
}

void BGMPlayer::Loaded() {
    // Enabled usually comes before the clip and then plays nothing, so the music is started here,
    // unless the node has been hidden meanwhile.
    if (IsActive()) PlayBGM();
}

void BGMPlayer::PlayBGM() const {
    if (_audioClip) UISoundEffectManagaer::PlayBgm(_audioClip);
}
