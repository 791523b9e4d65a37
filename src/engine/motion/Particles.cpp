/*
 * Moves, ages and emits particles in `Motion`, then shows them in `LateUpdate`: through an
 * `EffectGraphic` that calls `Paint` in the interface, or as faces turned to the main camera in
 * the world. Places are kept in the object's own space, so what flies moves along with the object.
 * `_playing` concerns only the emitting; particles already out live on without it.
 */
#include "engine/motion/Particles.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/core/time/Clock.h"
#include "engine/math/Blend.h"
#include "engine/math/Random.h"
#include "engine/render/Camera.h"

COMPONENT(Particles);

void Particles::Bind(Binder& bind) {
    BIND_FIELDS(bind, seconds, loops, burst, rate, life, speed, spread, pull, size, color, endColor, texture);
}

template <class Do>
void Particles::Each(bool alsoBelow, Do action) {
    if (!alsoBelow) return action(*this);
    for (Particles* particles : object->GetAllBelow<Particles>(true))
        action(*particles);
}

void Particles::Restart(bool alsoBelow) {
    Each(alsoBelow, [](Particles& one) {
        one._particles.clear();
        one._time = one._due = 0;
        one._playing = true;
        // Without this an effect that was told to stop looping would end after one round when
        // started again.
        one._lastRound = false;
        one.Emit(one.burst);
    });
}

void Particles::Play(bool alsoBelow) {
    Each(alsoBelow, [](Particles& one) {
        // `Each` already reaches the objects below, so each one restarts only itself. One that no
        // longer emits but still has particles out loses them here.
        if (!one._playing) one.Restart(false);
    });
}

void Particles::StopLooping(bool alsoBelow) {
    Each(alsoBelow, [](Particles& one) { one._lastRound = true; });
}

void Particles::Disabled() {
    _particles.clear();
    _playing = false;
}

void Particles::Emit(int count) {
    // The limit is for particles alive at once; what goes beyond it is dropped, not made up for
    // later.
    constexpr std::size_t most = 1000;
    for (; count > 0 && _particles.size() < most; --count) {
        const float around = Random::Range(0, 2 * std::numbers::pi_v<float>);
        // Evenly over that part of a ball.
        const float up = Random::Range(std::cos(glm::radians(spread)), 1);
        // `up` is the cosine of the angle from the object's up: a spread of 90 gives half a ball,
        // 180 a whole one. The max keeps a rounding error from putting a negative number under the
        // root.
        const float out = std::sqrt(std::max(0.0f, 1 - up * up));
        const Vector3 way(out * std::cos(around), up, out * std::sin(around));
        _particles.push_back(
            {Vector3(0), way * Random::Range(speed.x, speed.y), 0, Random::Range(life.x, life.y)});
    }
}

void Particles::Motion() {
    const float delta = Clock::Delta();
    for (Particle& one : _particles) {
        one.age += delta;
        one.velocity += pull * delta;
        one.position += one.velocity * delta;
    }
    // Comes before emitting, so new particles are first shown at age 0 and in the middle.
    std::erase_if(_particles, [](const Particle& one) { return one.age >= one.life; });
    if (!_playing) return;

    // Only the part of the frame within the round counts: with 1 second, `_time` at 0.9 and a
    // delta of 0.3, a rate of 10 adds about 1, not 3.
    _due += rate * std::min(delta, std::max(seconds - _time, 0.0f));
    const float whole = std::floor(_due);
    // The fraction waits for later frames. At a rate of 10 and 0.016 seconds a frame, 0.16 is
    // added each time, so one comes out about every sixth frame.
    _due -= whole;
    // Limited before the cast, as a float too large for an int has no defined result.
    Emit(static_cast<int>(std::min(whole, 1000.0f)));
    _time += delta;
    if (_time < seconds) return;
    // A round of no length can't loop, which also keeps `fmod` below from dividing by zero.
    _playing = loops && !_lastRound && seconds > 0;
    if (!_playing) return;
    // Keeps what ran over, so rounds don't drift: 1.05 of 1 second goes on at 0.05. A frame longer
    // than several rounds still gives only one burst.
    _time = std::fmod(_time, seconds);
    Emit(burst);
}

std::pair<float, Color> Particles::LookOf(const Particle& one) const {
    // A particle without any life counts as at its end.
    const float share = one.life > 0 ? one.age / one.life : 1;
    return {Lerp(size.x, size.y, share), Lerp(color, endColor, share)};
}

/// How wide it is for its height.
static float ShapeOf(const Texture& picture) {
    return static_cast<float>(picture.Width()) / static_cast<float>(picture.Height());
}

void Particles::LateUpdate() {
    const auto show = [](const Component& effect, Painter& painter) {
        static_cast<const Particles&>(effect).Paint(painter);
    };
    // True means that the object lies in the interface and its picture does the drawing.
    if (EffectGraphic::Update(_picture, *this, show, !_particles.empty())) return;
    const Camera* camera = Camera::Main();
    if (!camera || _particles.empty()) return;
    const Transform& view = camera->object->transform;
    const Vector3 right = view.Right(), up = view.Up();
    // Halved because the corners lie this far to both sides of the middle.
    const float scale = object->transform.Scale().x / 2;
    const auto picture = FindTexture(texture, SoftDot());
    const float shape = ShapeOf(*picture);
    _mesh.Begin();
    for (const Particle& one : _particles) {
        const auto [height, look] = LookOf(one);
        const Vector3 place = object->transform.PointToWorld(one.position);
        const Vector3 x = right * (height * shape * scale), y = up * (height * scale);
        _mesh.Add({place - x - y, place + x - y, place + x + y, place - x + y}, look, look);
    }
    _mesh.Show(picture, object->Layer());
}

void Particles::Paint(Painter& painter) const {
    const auto picture = FindTexture(texture, SoftDot());
    const float shape = ShapeOf(*picture);
    for (const Particle& one : _particles) {
        const auto [height, look] = LookOf(one);
        const float width = height * shape;
        // The position is the middle of the picture, while the area is given by its corner.
        const Rect area{one.position.x - width / 2, one.position.y - height / 2, width, height};
        painter.Quad(area, picture, {0, 0, 1, 1}, {look, look, look, look});
    }
}
