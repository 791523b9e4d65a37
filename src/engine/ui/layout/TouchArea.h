#pragma once

#include "engine/ui/Graphic.h"

/// Draws nothing and takes touches.
class TouchArea : public Graphic {
public:
    void Paint(Painter&) override {}
};
