#pragma once

#include <string>

#include "engine/core/Component.h"

/// Lets a control open a page of pictures: `"click": "OpenImageTutorial"`.
class TeachShowImageTutorial : public Component {
public:
    std::string TutorialAddress;
    float DelayTime = 0;  // seconds before it can be closed

    void OpenImageTutorial();
    void Bind(Binder& bind) override;
};
