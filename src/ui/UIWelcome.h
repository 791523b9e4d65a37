#pragma once

#include "engine/core/Component.h"

class Text;

/// Greets whoever starts the client before there is a game to enter.
class UIWelcome : public Component {
public:
    void Bind(Binder& bind) override;

private:
    void ClickGreet();

    Ref<Text> title;
    int _greetings = 0;
};
