/*
 * Plays sounds through the Mixer, for a component or for a mere place in the world. Play and
 * PlayOnce both lead to StartVoice, which lists each voice with the time it ends. Stop, SetGroup
 * and Motion then work on that list. StrengthAt turns distance from the main camera into loudness,
 * for the component as for PlayAt, whose voices are not listed and so keep the strength they began
 * with.
 */
#include "engine/sound/SoundSource.h"

#include <algorithm>
#include <limits>
#include <map>

#include "engine/assets/AssetField.h"
#include "engine/assets/Assets.h"
#include "engine/core/time/Clock.h"
#include "engine/render/Camera.h"
#include "engine/sound/Sound.h"

COMPONENT(SoundSource);

void SoundSource::Bind(Binder& bind) {
    BIND_FIELDS(bind, loop, playsWhenShown, inWorld);
    bind.AddField("clip", _clip);
    bind.AddField("group", _group);
    BIND_HANDLERS(bind, Play);
}

void SoundSource::Enabled() {
    if (playsWhenShown) Play();
}

void SoundSource::StartVoice(std::shared_ptr<const Sound> sound, bool looping) {
    if (!sound || !IsActive()) return;
    // A looping voice never ends by the clock, so it stays listed until Stop. The length must be
    // read before the sound is moved away below.
    const double end = looping ? std::numeric_limits<double>::infinity() : Clock::Now() + sound->Length();
    _running.push_back({Mixer::Start(std::move(sound), Group(), Strength(), looping), end});
}

void SoundSource::Play() {
    Stop();
    StartVoice(_clip, loop);
}

void SoundSource::PlayOnce(std::shared_ptr<const Sound> sound) {
    StartVoice(std::move(sound), false);
}

void SoundSource::Stop() {
    for (const Running& one : std::exchange(_running, {}))
        Mixer::Stop(one.voice);
}

bool SoundSource::IsPlaying() const {
    return std::any_of(_running.begin(), _running.end(), [](auto& one) { return one.end > Clock::Now(); });
}

void SoundSource::SetClip(std::shared_ptr<const Sound> clip) {
    if (clip == _clip) return;
    Stop();
    _clip = std::move(clip);
}

void SoundSource::SetGroup(Mixer::Group group) {
    _group = Mixer::NameOf(group);
    for (const Running& one : _running)
        Mixer::SetGroup(one.voice, group);
}

float SoundSource::Strength() const {
    return inWorld ? Sounds::StrengthAt(object->transform.Position()) : 1;
}

void SoundSource::Motion() {
    // Ended voices leave the list first, so that only running ones get a new strength as the
    // source or the camera moves.
    std::erase_if(_running, [](const Running& one) { return one.end <= Clock::Now(); });
    if (!inWorld) return;
    for (const Running& one : _running)
        Mixer::SetStrength(one.voice, Strength());
}

namespace Sounds {

float StrengthAt(Vector3 place) {
    constexpr float near = 20, far = 150;
    const Camera* ear = Camera::Main();
    if (!ear) return 1;
    const float distance = glm::distance(ear->object->transform.Position(), place);
    if (distance <= near) return 1;
    // Full up to 20, then falling to 0 at 150: at 85 it is 20 / 85 * 65 / 130, about 0.12. Beyond
    // 150 the term is negative, hence the max.
    return std::max(0.0f, near / distance * (far - distance) / (far - near));
}

void PlayAt(std::shared_ptr<const Sound> sound, Vector3 place, Mixer::Group group) {
    Mixer::Start(std::move(sound), group, StrengthAt(place));
}

void PlayAt(const std::string& address, Vector3 place, Mixer::Group group) {
    static auto& kept = *new std::map<std::string, std::shared_ptr<const Sound>>;
    // A new address gets a null entry before its load begins, so calls that come meanwhile are
    // dropped and start no second load.
    const auto [found, isNew] = kept.try_emplace(address);
    if (found->second) return PlayAt(found->second, place, group);
    if (!isNew) return;  // on its way, or missing
    Assets::Load<Sound>(address, {Forever(), [=](std::shared_ptr<const Sound> sound) {
                                      kept[address] = sound;
                                      PlayAt(std::move(sound), place, group);
                                  }});
}

}  // namespace Sounds
