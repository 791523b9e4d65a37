/*
 * Asks for the missing bytes of one label after the other, offers the sum to the player, and then
 * downloads the labels in the same order. Both passes share _labelDataIndex, which goes back to 0
 * between them. A failed step leaves the index alone, so a retry takes up the same label. When
 * nothing is missing, or the last label is there, Finish leads on to StateLaunch.
 */
#include "states/start/StateDownload.h"

#include "account/overlay/UIHintLoading.h"
#include "common/steps/StartEvent.h"
#include "data/LoadFileManager.h"
#include "engine/core/Log.h"
#include "engine/core/time/Timers.h"
#include "engine/render/Camera.h"
#include "engine/system/Settings.h"
#include "render/GraphicsPreference.h"
#include "session/StateCoroutine.h"
#include "session/StateManager.h"
#include "session/SysPlugin.h"

STATE(StateDownload);

namespace {

Ref<Camera> _mainCamera;  // switched off while power is saved

/// From the next frame on. The state may have ended by then.
void SetSavePower(bool save) {
    if (!SysPlugin::instance()) return;
    // Hung on the plugin's object and capturing only the flag, so the call made from Del doesn't
    // need the state any more.
    StartEvent::Set(SysPlugin::instance()->object, [save] {
        constexpr int slowFrames = 20, lowestQuality = 0;
        if (save) {
            SysPlugin::SetFPS(slowFrames);
            // Remembered so that the later call with false turns on the same camera that was
            // turned off here.
            _mainCamera = Camera::Main();
        } else {
            SysPlugin::instance()->DefaultFPS();
        }
        if (_mainCamera) _mainCamera->SetOn(!save);
        // Leaving the state takes the quality from the settings, not from what was active before
        // it.
        GraphicsPreference::SetQuality(save ? lowestQuality : Settings::GetInt("quality"));
    });
}

}  // namespace

void StateDownload::Init(StateBase*) {
    if (UIHintLoading* overlay = UIHintLoading::Instance())
        overlay->SetProgressType(ProgressType::Downloading);
    SetSavePower(true);
    GetDownloadSize();
}

void StateDownload::Del() {
    SetSavePower(false);
}

// How much is missing

void StateDownload::GetDownloadSize() {
    Assets::DownloadSize(_labelDatas[_labelDataIndex].label, {this, &StateDownload::HandleSize});
}

void StateDownload::HandleSize(std::optional<std::int64_t> size) {
    LabelData& group = _labelDatas[_labelDataIndex];
    UIHintLoading* overlay = UIHintLoading::Instance();
    // No size is not the same as size zero: without one the question is asked again, while zero
    // counts as a group that is complete.
    if (!size) {
        Log::Error("The download size of {} is unknown", group.label);
        if (overlay) overlay->SetupRetry({this, &StateDownload::GetDownloadSize});
        return;
    }
    Log::Info("Download size of {}: {}", group.label, *size);
    group.size = *size;
    // Added only after a successful answer, so a retry can't count a group twice. The group's own
    // size is kept as well, because UpdateProgress weighs the groups by it.
    _totalSize += *size;
    if (++_labelDataIndex < _labelDatas.size()) return GetDownloadSize();

    // The download pass starts at the first group even if that one misses nothing: sizes 0 and 300
    // still go through both groups.
    _labelDataIndex = 0;
    if (_totalSize == 0) {
        Log::Info("Nothing to download");
        Finish();
    } else if (overlay) {
        overlay->SetupDownload(_totalSize, {this, &StateDownload::StartLoading});
    }
}

// Download, one group after the other

void StateDownload::StartLoading() {
    const char* label = _labelDatas[_labelDataIndex].label;
    Log::Info("Download of {} begins", label);
    m_downloadHandle = Assets::Download(label, {this, &StateDownload::HandleDownload});
    // The first call sets the flag and starts the routine. Later groups and retries find it set,
    // so a single routine follows the whole download.
    if (!std::exchange(m_isStartDownload, true)) StateCoroutine::instance()->StartRoutine(UpdateProgress());
}

void StateDownload::HandleDownload(bool ok) {
    const char* label = _labelDatas[_labelDataIndex].label;
    if (!ok) {
        Log::Error("Download of {} failed", label);
        if (UIHintLoading* overlay = UIHintLoading::Instance())
            overlay->SetupRetry({this, &StateDownload::StartLoading});
        return;
    }
    Log::Info("Download of {} finished", label);
    if (++_labelDataIndex < _labelDatas.size()) return StartLoading();
    // UpdateProgress sees this when it next wakes, up to a second later, and ends.
    m_isStartDownload = false;
    Finish();
}

Routine StateDownload::UpdateProgress() {
    const auto show = [](float share) {
        if (UIHintLoading* overlay = UIHintLoading::Instance()) overlay->UpdateProgress(share);
    };
    show(0);
    while (true) {
        co_await Seconds(1);
        if (!m_isStartDownload) co_return;
        if (!m_downloadHandle.IsRunning()) continue;  // it failed, and the player is asked
        // The handle counts up to one half while the bytes come in.
        double loaded =
            2.0 * m_downloadHandle.Done() * static_cast<double>(_labelDatas[_labelDataIndex].size);
        // Finished groups count in full. With sizes 100 and 300 and the second handle at 0.25,
        // that is 2 * 0.25 * 300 + 100 = 250, and 250 of 400 shows as 0.625.
        for (std::size_t i = 0; i < _labelDataIndex; ++i)
            loaded += static_cast<double>(_labelDatas[i].size);
        show(static_cast<float>(loaded / static_cast<double>(_totalSize)));
    }
}

// On to the game

void StateDownload::Finish() {
    // Both flags are set before the change of state, so whatever comes next already finds the
    // download finished.
    _isFinish = true;
    LoadFileManager::set_IsDownloadFinish(true);
    EnterLogin();
}

void StateDownload::EnterLogin() {
    constexpr float pause = 0.5f;
    Log::Info("EnterLogin start 1");
    const auto enter = [] {
        Log::Info("EnterLogin ok");
        StateManager::ChangeState<StateLaunch>();
    };
    UIHintLoading* overlay = UIHintLoading::Instance();
    // Without an overlay there is no message to leave standing for half a second, so the state
    // changes at once.
    if (!overlay) return enter();
    Log::Info("EnterLogin start 2");
    overlay->SetProgressType(ProgressType::LoginJUX);
    CallLater(this, pause, enter);
}
