#pragma once

#include <string>
#include <vector>

#include "engine/core/Component.h"
#include "engine/math/Rotation.h"

class Animator;
class Particles;
class SoundSource;

/// One effect of a `VFXAnimator`. Shown, it begins anew where it belongs; after its time it hides itself.
class VFXObject : public Component {
public:
    /// The lower-case name by which the animator finds it.
    std::string key;

    /// Learns where it belongs and what it has to play. Its bone is looked for below `root`.
    void Reset(Object* root);
    /// Begins anew.
    void FX();

    void Bind(Binder& bind) override;

protected:
    void Enabled() override;
    void Update() override;

private:
    std::string boneName;  // it follows the bone; empty: it stays where it is
    float lifeTime = 3;    // seconds; below 0 it never ends
    float time = 0;        // left

    Vector3 s{1, 1, 1}, t{0, 0, 0};
    Quaternion q{1, 0, 0, 0};
    Ref<Object> rootTransform, boneTransform;
    bool isReady = false;
    std::vector<Ref<Particles>> particleSystems;
    std::vector<Ref<Animator>> animators;
    std::vector<Ref<SoundSource>> audioSources;
};
