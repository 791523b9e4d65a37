#pragma once

#include "engine/math/Vector.h"

class RenderTexture;

/// What is done to the world's picture before the interface is laid over it. All is off at first.
namespace PostEffects {

/// Switched off, it counts as the value that it had at first.
template <class T>
struct Setting {
    explicit Setting(T first) : value(first), _first(first) {}
    T Used() const { return on ? value : _first; }

    T value;
    bool on = true;

private:
    T _first;
};

/// Bright places glow.
struct Bloom {
    bool on = false;
    Setting<float> intensity{0.0f};
    Setting<float> threshold{0.9f};  // how bright a place must be
    Setting<float> softKnee{0.5f};   // how gently it begins there, 0 to 1
};

struct ColorGrading {
    bool on = false;
    Setting<float> postExposure{0.0f};  // 1 more is twice the light
    Setting<Color> colorFilter{{1, 1, 1, 1}};
    Setting<float> hueShift{0.0f};    // degrees
    Setting<float> saturation{0.0f};  // -100 is grey
    Setting<float> contrast{0.0f};    // -100 leaves none
    bool hdr = true;                  // otherwise nothing is brighter than white before it is graded
};

Bloom& GetBloom();
ColorGrading& GetColorGrading();

/// For the renderer: whether there is anything to do, and doing it on the way from one texture to the other.
bool AreOn();
void Draw(const RenderTexture& from, const RenderTexture& to);

}  // namespace PostEffects
