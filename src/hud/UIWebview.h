#pragma once

#include <string>

#include "ui/UIBase.h"

/// Shows a web page over the game. There is no window for it yet.
class UIWebview : public UIBase {
public:
    void Open(std::string /*url*/) {}
};
