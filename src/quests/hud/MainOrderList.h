#pragma once

#include "engine/core/Panel.h"

/// The orders in the list beside the village.
class MainOrderList : public Panel {
protected:
    void Shown() override {}
};
