#pragma once

#include "engine/core/Binder.h"
#include "engine/sound/Mixer.h"

class Sound;

/// Something that sounds: one clip, looping or not, and any number of others once over it. Hidden it is
/// silent.
class SoundSource : public Component {
public:
    /// Begins its clip anew. Animations beside it say so too: `"events": [[1, "Play"]]`.
    void Play();
    void Stop();
    /// Its clip, or a sound that was played once over it.
    bool IsPlaying() const;
    void PlayOnce(std::shared_ptr<const Sound> sound);

    /// Changed while it plays, the old one stops.
    void SetClip(std::shared_ptr<const Sound> clip);
    const std::shared_ptr<const Sound>& Clip() const { return _clip; }

    Mixer::Group Group() const { return Mixer::FindGroup(_group); }
    void SetGroup(Mixer::Group group);

    bool loop = false;
    bool playsWhenShown = false;
    /// Heard less the farther the main camera is away.
    bool inWorld = false;

    void Bind(Binder& bind) override;

protected:
    void Enabled() override;
    void Disabled() override { Stop(); }
    void Motion() override;

private:
    float Strength() const;
    void StartVoice(std::shared_ptr<const Sound> sound, bool looping);

    struct Running {
        Mixer::Voice voice;
        double end;  // by the frame's clock
    };
    std::shared_ptr<const Sound> _clip;
    std::string _group = "env";
    std::vector<Running> _running;
};

namespace Sounds {

/// Once at a place in the world.
void PlayAt(std::shared_ptr<const Sound> sound, Vector3 place,
            Mixer::Group group = Mixer::Group::Surroundings);
/// The same by its address. Each is loaded once and kept: it will be heard again.
void PlayAt(const std::string& address, Vector3 place, Mixer::Group group = Mixer::Group::Surroundings);
/// How strong a sound from there is heard: 1 near the main camera or without one, 0 far away.
float StrengthAt(Vector3 place);

}  // namespace Sounds
