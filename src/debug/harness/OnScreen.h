#pragma once

#include "engine/core/Binder.h"

/// Brings a panel onto the screen for as long as its object is there: `"OnScreen": { "panel":
/// "widgets/test/Grid" }`. So a test scene has buttons and numbers without the game's windows.
class OnScreen : public Component {
public:
    std::string panel;
    void Bind(Binder& bind) override;

protected:
    void Created() override;
    void Destroyed() override;

private:
    Ref<Object> _shown;
};
