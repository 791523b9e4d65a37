#pragma once

#include <string>

#include "ui/UIBase.h"

/// Lies over a cut-scene: subtitles, and a button that ends it. There are no cut-scenes yet.
class UITimeline : public UIBase {
public:
    void ShowText(std::string /*text*/) {}
};
