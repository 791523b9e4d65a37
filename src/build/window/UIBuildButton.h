#pragma once

#include "engine/core/Binder.h"

/// Beside the bar's build button: shows it only while the player's own land is there.
class UIBuildButton : public Component {
public:
    void Bind(Binder& bind) override { BIND_FIELDS(bind, _button); }

protected:
    void Start() override { Update(); }
    void Update() override;

private:
    Ref<Object> _button;
    bool _isShown = true;
};
