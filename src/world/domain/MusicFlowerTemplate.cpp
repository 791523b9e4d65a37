/*
 * Starts the sound filed under a note's index among the surroundings, at 1.5 times the strength
 * that sounds have where the flower stands.
 */
#include "world/domain/MusicFlowerTemplate.h"

#include "engine/assets/AssetField.h"
#include "engine/sound/Sound.h"
#include "engine/sound/SoundSource.h"

COMPONENT(MusicFlowerTemplate);

void MusicFlowerTemplate::Bind(Binder& bind) {
    BIND_FIELDS(bind, _audioArray);
}

void MusicFlowerTemplate::Play(std::int32_t note) {
    constexpr float volume = 1.5f;
    // A negative index or one past the end stays silent.
    if (note >= 0 && note < std::ssize(_audioArray))
        Mixer::Start(_audioArray[static_cast<std::size_t>(note)], Mixer::Group::Surroundings,
                     volume * Sounds::StrengthAt(object->transform.Position()));
}
