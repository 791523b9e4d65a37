/*
 * Plays one state of an animator and switches the animator off when its clip has run out. The
 * public functions check the arguments and hand over to a helper component on the animator's
 * object, which is reused, so that a new play finds the wait of the earlier one and stops it. The
 * helper starts the state, reads its length, and then either ends at once or leaves the ending to
 * a routine. Length and loop flag are written before the callback can run; on failure they stay 0
 * and false.
 */
#include "common/AnimUtility.h"

#include <algorithm>

#include "engine/core/Log.h"
#include "engine/core/time/Clock.h"
#include "engine/core/time/Routine.h"
#include "engine/motion/Animator.h"

namespace {

/// Sits beside an animator and switches it off when the clip that was asked for has run out.
class WaitToAnimClipEnd : public Component {
public:
    /// Drops the wait that is in progress, if any.
    bool Play(Animator& anim, const std::string& stateName, float& animClipSec, bool& isLoopClip,
              float normalizeTime, float delayToEndSec, const Callback<void()>& onEndFunc);

protected:
    // Hiding the object ends the routine, so its callback is never called. The animator is tested
    // because none is known before the first play.
    void Disabled() override {
        StopRoutines();
        if (_anim) _anim->SetOn(false);
    }

private:
    // Takes the name and the callback by value: the routine goes on after the caller has returned,
    // when references to its arguments may be dead.
    Routine Wait(std::string stateName, float seconds, Callback<void()> onEndFunc);

    Ref<Animator> _anim;
};

/// A state whose clip is missing lasts no time, but so does one that only sets a pose.
bool HasClip(Animator& anim, const Animator::StateInfo& state) {
    // A length of 0 passes only if the animator owns some clip without length; it need not be the
    // one of this state.
    if (state.length > 0) return true;
    const auto clips = anim.Clips();
    return std::any_of(clips.begin(), clips.end(), [](const auto& clip) { return clip->length <= 0; });
}

bool WaitToAnimClipEnd::Play(Animator& anim, const std::string& stateName, float& animClipSec,
                             bool& isLoopClip, float normalizeTime, float delayToEndSec,
                             const Callback<void()>& onEndFunc) {
    // Must come first, or the earlier wait could switch the animator off in the middle of the new
    // state.
    StopRoutines();
    _anim = &anim;
    const auto fail = [&](const std::string& why) {
        Log::Write(Log::Level::Error, why, object);
        onEndFunc();
        return false;
    };
    anim.SetOn(true);
    anim.keepsState = true;
    if (!anim.HasState(stateName)) return fail("無法切換到指定的 Animator State：" + stateName);
    normalizeTime = std::clamp(normalizeTime, 0.0f, 1.0f);
    anim.Play(stateName, normalizeTime);
    const Animator::StateInfo state = anim.Now();  // before the pose is shown: at its end another may follow
    if (!HasClip(anim, state)) return fail("抓不到當前動畫資料：" + stateName + ", clipInfos: []");
    anim.Advance(0);

    animClipSec = state.length;
    isLoopClip = state.loops;
    // The comparison is exact because the clamp turns 1 and anything above it into precisely 1.
    if (normalizeTime == 1) {
        anim.SetOn(false);
        onEndFunc();
    } else if (isLoopClip) {
        // Never ends.
    } else if (object->IsShown()) {
        // A clip of 2 seconds begun at 0.25 with a delay of 0.5 waits 0.75 * 2 + 0.5 = 2 seconds.
        StartRoutine(Wait(stateName, (1 - normalizeTime) * animClipSec + delayToEndSec, onEndFunc));
    } else {
        Log::Write(Log::Level::Error, "無法使用 Coroutine 等待 Animator 結束！", object);
        onEndFunc();
    }
    return true;
}

Routine WaitToAnimClipEnd::Wait(std::string stateName, float seconds, Callback<void()> onEndFunc) {
    co_await Seconds(seconds);
    // The clip may lag a little behind the clock, or more when the animator runs slowly.
    const double latest = Clock::Now() + 1;
    // Also over when the animator is gone or has moved on to another state.
    const auto isOver = [&] {
        if (!_anim) return true;
        const Animator::StateInfo now = _anim->Now();
        return now.name != stateName || now.share >= 1;
    };
    co_await Until([&] { return isOver() || Clock::Now() >= latest; });
    if (!isOver()) {
        Log::Error("{} 的 Animator 相同狀態超過 1 秒，等不到結束，直接繼續：{}", object->Name(), stateName);
    }
    // Switched off before the callback, which may start the next state on this same animator.
    if (_anim) _anim->SetOn(false);
    onEndFunc();
}

}  // namespace

bool AnimUtility::PlayAnimAndDisableWhenEnd(const Ref<Animator>& anim, const std::string& stateName,
                                            float normalizeTime, float delayToEndSec,
                                            Callback<void()> onEndFunc) {
    float animClipSec;
    bool isLoopClip;
    return PlayAnimAndDisableWhenEnd(anim, stateName, animClipSec, isLoopClip, normalizeTime, delayToEndSec,
                                     std::move(onEndFunc));
}

bool AnimUtility::PlayAnimAndDisableWhenEnd(const Ref<Animator>& anim, const std::string& stateName,
                                            float& animClipSec, bool& isLoopClip, float normalizeTime,
                                            float delayToEndSec, Callback<void()> onEndFunc) {
    // Set before the first return, so the caller never reads values left undefined.
    animClipSec = 0;
    isLoopClip = false;
    if (!anim || stateName.empty()) return false;
    auto* wait = anim->object->GetOrAdd<WaitToAnimClipEnd>();
    return wait->Play(*anim, stateName, animClipSec, isLoopClip, normalizeTime, delayToEndSec, onEndFunc);
}
