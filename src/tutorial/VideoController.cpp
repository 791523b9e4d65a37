/*
 * Loads a film, plays it on the node's picture and reports its end. Playing may be asked for
 * before the film is there: the wish is noted and carried out when the load arrives. The finish
 * callback is reached from the player's own event, from a failed load, or from a clock in the
 * frame update if the film never starts. Hiding the node drops the film and turns the camera back
 * on.
 */
#include "tutorial/VideoController.h"

#include "data/LoadFileManager.h"
#include "engine/core/Log.h"
#include "engine/core/time/Clock.h"
#include "engine/render/Camera.h"
#include "engine/sound/Video.h"
#include "engine/ui/graphics/Picture.h"
#include "ui/TutorialManager2.h"
#include "world/control/UIBasicControlCamera.h"

COMPONENT(VideoController);

void VideoController::Setup(std::string clipPath, bool loop, Callback<void()> onFinish) {
    object->SetActive(true);
    if (!_player) {
        _player = object->GetOrAdd<Video>();
        // Hooked only when the player is first fetched; a second hook would handle each end twice.
        _player->ended.Add({this, &VideoController::HandleEnd});
    }
    _player->loop = loop;
    _onFinish = std::move(onFinish);
    _rawImage = object->Get<Picture>();
    if (_rawImage) _rawImage->SetOn(false);
    _time = 0;
    _play = false;
    _isLoading = true;
    // Each load keeps its own number, so a late result can't replace a film that was asked for
    // after it.
    const auto take = [this, load = ++_loads](std::shared_ptr<const VideoClip> clip) {
        if (load == _loads) HandleLoaded(std::move(clip));
    };
    LoadFileManager::Load<VideoClip>(std::move(clipPath)).Completed.Add({this, take});
}

/// Also while the node is hidden: the film waits there until it is shown.
void VideoController::HandleLoaded(std::shared_ptr<const VideoClip> clip) {
    _isLoading = false;
    if (!clip) {
        // Hidden before the callback runs, so that a film set up by the callback isn't hidden
        // again.
        object->SetActive(false);
        return Finish();
    }
    _player->SetClip(std::move(clip));
    if (_play) {
        _player->Play();
        EnableCamera(false);
    }
    TutorialManager2::CheckStepFinish(TeachConditionType::playerVideoLoadingFinish);
}

bool VideoController::HasClip() const {
    return _isLoading || (_player && _player->Clip());
}

std::shared_ptr<const Texture> VideoController::Texture() const {
    return _player ? _player->Picture() : nullptr;
}

void VideoController::Play(bool play) {
    // Asking again for what is already so changes nothing; a film under way doesn't start over.
    if (play == _play) return;
    _play = play;
    if (!_player || !_player->Clip()) return;
    if (play) {
        _time = 0;
        _player->Play();
    } else {
        _player->Stop();
    }
    EnableCamera(!play);
}

void VideoController::EnableCamera(bool enable) const {
    if (!DisableCamera) return;
    if (Camera* camera = UIBasicControlCamera::main()) camera->SetOn(enable);
    Log::Info("VideoController.EnableCamera {}", enable ? "True" : "False");
}

void VideoController::Update() {
    const auto picture = Texture();
    if (_rawImage) {
        if (_rawImage->GetTexture() != picture) _rawImage->SetTexture(picture);
        _rawImage->SetOn(picture != nullptr);
    }
    // One that never gets going ends all the same.
    if (!_play || !_player || _player->loop || !_player->Clip() || _player->Time() > 0) return;
    // Runs only while the player's own time stands at 0: a film of 5 seconds that never starts is
    // finished after 5.1.
    _time += Clock::Delta();
    if (_player->Length() + 0.1f <= _time) Finish();
}

void VideoController::HandleEnd() {
    if (_player->loop) return;
    Finish();
    EnableCamera(true);
}

void VideoController::Finish() {
    // Emptied before it is called, so it runs once however often the end is noticed, and one that
    // a new Setup stores meanwhile is kept.
    std::exchange(_onFinish, {})();
}

void VideoController::Disabled() {
    _play = false;
    if (_player) _player->SetClip(nullptr);
    if (_rawImage) _rawImage->SetTexture(nullptr);
    // The film may be hidden halfway through, and the camera would otherwise stay off.
    EnableCamera(true);
    TutorialManager2::CheckStepFinish(TeachConditionType::PlayerVideoFinish);
    Log::Info("TutorialManager.Instance.CheckStepFinish(TeachConditionType.PlayerVideoFinish);");
}
