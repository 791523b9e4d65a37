#pragma once

#include "debug/panel/FrameRate.h"
#include "engine/core/Binder.h"

class Text;

/// Shows over the game how fast it runs, and on what.
class FrameCounter : public Component {
public:
    struct Parts {
        bool rate, memory, device;
    };
    void Show(Parts parts);

    void Bind(Binder& bind) override;

protected:
    void Update() override;

private:
    void ShowNow();

    Ref<Text> text;
    Parts _parts{true, true, true};
    FrameRate _rate{0.5};
};
