#pragma once

#include "engine/core/Component.h"
#include "engine/core/time/Routine.h"

/// Begins a lesson when its node is shown for the first time, unless the player has had it.
class TeachFirstShow : public Component {
public:
    int Tid = 0;
    void Bind(Binder& bind) override;

protected:
    void Start() override;

private:
    Routine Begin();
};
