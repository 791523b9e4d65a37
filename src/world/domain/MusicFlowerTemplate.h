#pragma once

#include "engine/core/Binder.h"

class Sound;

/// Plays the notes of a music flower.
class MusicFlowerTemplate : public Component {
public:
    /// Nothing for a note that it hasn't.
    void Play(std::int32_t note);
    void Bind(Binder& bind) override;

private:
    std::vector<std::shared_ptr<const Sound>> _audioArray;
};
