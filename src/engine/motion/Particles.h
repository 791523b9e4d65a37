#pragma once

#include <span>

#include "engine/core/Binder.h"
#include "engine/motion/EffectGraphic.h"
#include "engine/motion/EffectMesh.h"

/// Many small pictures that fly out of one place. They begin when the object is shown.
class Particles : public Component {
public:
    struct Particle {
        Vector3 position, velocity;  // in the object's own space
        float age, life;
    };

    /// With `alsoBelow` all of these reach the particles of the objects below as well.
    void Restart(bool alsoBelow = true);
    void Play(bool alsoBelow = true);
    /// The round goes on to its end, and what flies lives out its life.
    void StopLooping(bool alsoBelow = true);
    bool IsPlaying() const { return _playing || !_particles.empty(); }
    /// Seconds of one round.
    float Length() const { return seconds; }

    float seconds = 1;
    bool loops = false;
    int burst = 0;                    // at the beginning of each round
    float rate = 10;                  // a second
    Vector2 life{1, 1}, speed{1, 1};  // lowest and highest
    float spread = 25;                // degrees from the object's up
    Vector3 pull{0};                  // gravity, in units a second, a second
    Vector2 size{0.2f, 0.2f};         // its height at the beginning and the end of its life
    Color color{1, 1, 1, 1}, endColor{1, 1, 1, 0};
    std::string texture;

    std::span<const Particle> All() const { return _particles; }

    void Bind(Binder& bind) override;

protected:
    void Enabled() override { Restart(false); }
    void Disabled() override;
    void Motion() override;
    void LateUpdate() override;

private:
    template <class Do>
    void Each(bool alsoBelow, Do action);
    void Emit(int count);
    /// Its size and its colour at its age.
    std::pair<float, Color> LookOf(const Particle& one) const;
    void Paint(Painter& painter) const;

    std::vector<Particle> _particles;
    float _time = 0, _due = 0;
    bool _playing = false, _lastRound = false;
    EffectMesh _mesh;
    Ref<EffectGraphic> _picture;
};
