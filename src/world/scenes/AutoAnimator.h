#pragma once

#include <vector>

#include "engine/core/Binder.h"

class Animator;

/// Something that moves while somebody stands there, such as a gate that opens:
///
///     { "name": "gate", "components": { "AutoAnimator": { "root": "gate/floor", "width": 3 } } }
///
/// Its animators have their "Doing" set meanwhile.
class AutoAnimator : public Component {
public:
    /// The same as a frame's step.
    void UpdatePlayer() { SetDoing(CheckPlayerHit()); }
    void SetDoing(bool doing);
    bool CheckPlayerHit() const;

    void Bind(Binder& bind) override;

protected:
    void Created() override;
    void Update() override { UpdatePlayer(); }

private:
    Ref<Object> root;
    float width = 2, height = 2;  // along x and z
    std::vector<Ref<Animator>> animators;
    bool doing = false;
};
