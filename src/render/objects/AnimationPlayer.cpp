/*
 * Passes calls for named clips on to the `ClipPlayer` that `Created` finds on the same object.
 * Calls that need a certain clip go through `Find` first, which logs a warning and stops them if
 * it is missing. `Stop` and `IsPlaying` don't, so they stay silent.
 */
#include "render/objects/AnimationPlayer.h"

#include "engine/core/Log.h"
#include "engine/motion/Clip.h"
#include "engine/motion/ClipPlayer.h"

COMPONENT(AnimationPlayer);

void AnimationPlayer::Created() {
    animComp = object->Get<ClipPlayer>();
}

const Clip* AnimationPlayer::Find(std::string_view operation, std::string_view clipName) {
    // Null stands for a missing clip and for a missing player alike. A result therefore also
    // proves that `animComp` is set, and callers use it without a check of their own.
    const Clip* clip = animComp ? animComp->Find(clipName) : nullptr;
    if (!clip) Log::Warning("AnimationPlayer.{} no clip {}", operation, clipName);
    return clip;
}

void AnimationPlayer::Play(std::string_view clipName, float time) {
    if (Find("Play", clipName)) animComp->Play(clipName, time);
}
void AnimationPlayer::Stop() {
    if (animComp) animComp->Stop();
}
void AnimationPlayer::CrossFade(std::string_view clipName, float fadeLength) {
    if (Find("CrossFade", clipName)) animComp->CrossFade(clipName, fadeLength);
}
void AnimationPlayer::Sample(std::string_view clipName, float time) {
    if (Find("Sample", clipName)) animComp->Sample(clipName, time);
}

void AnimationPlayer::SetEvent(std::string_view clipName, std::string cbName, float cbTime) {
    if (Find("SetEvent", clipName)) animComp->SetEvent(clipName, std::move(cbName), cbTime);
}
void AnimationPlayer::ClearEvent(std::string_view clipName) {
    if (Find("ClearEvent", clipName)) animComp->ClearEvents(clipName);
}

float AnimationPlayer::GetClipLength(std::string_view clipName) {
    const Clip* clip = Find("GetClipLength", clipName);
    return clip ? clip->length : 0;
}
bool AnimationPlayer::IsPlaying(std::string_view clipName) const {
    return animComp && animComp->IsPlaying(clipName);
}
