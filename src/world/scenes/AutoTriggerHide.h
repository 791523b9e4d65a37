#pragma once

#include "engine/core/Binder.h"

class TriggerBox;

/// Something in the scene that isn't seen while a building stands over it. What hides others says `Stay`:
///
///     { "model": "models/Bush", "components": { "AutoTriggerHide": { "Size": [2, 2] } } }
class AutoTriggerHide : public Component {
public:
    enum Kind { Stay, Hide };
    std::int32_t Type = Hide;
    Vector2 Size{1, 1};  // on the ground, x and z

    void EnableRenderer(bool enable);
    void Bind(Binder& bind) override;

protected:
    void Start() override;

private:
    void HandleEntered(TriggerBox& other);
    void HandleExited(TriggerBox& other);
    static bool Hides(const TriggerBox& box);

    int triggerCounter = 0;  // of those that hide it
};
