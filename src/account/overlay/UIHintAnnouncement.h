#pragma once

#include <string>

#include "engine/core/Binder.h"

class Text;

/// News before the game begins. Closing it goes on with the start.
class UIHintAnnouncement : public Component {
public:
    void Setup(std::string desc);
    void Bind(Binder& bind) override;

private:
    void OnClickExit();

    Ref<Text> _desc;
};
