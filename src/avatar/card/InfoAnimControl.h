#pragma once

#include <string>

#include "engine/core/Binder.h"

/// Beside an animator: slides a panel of the player's card in and out. The clip that takes it out calls
/// `CloseEvent` at its end.
class InfoAnimControl : public Component {
public:
    void PlayCutIn();
    void PlayCutOut();

    /// It is out.
    Event<> closed;

    void Bind(Binder& bind) override;

private:
    void CloseEvent() { closed(); }

    std::string CutInAnimation, CutOutAnimation;  // states
};
