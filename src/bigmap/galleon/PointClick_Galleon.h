#pragma once

#include "world/control/taps/IObjectPointCLick.h"

/// The ship in the bay: a tap leads to whoever has the list of what it wants.
class PointClick_Galleon : public IObjectPointCLick {
public:
    PointClick_Galleon() : IObjectPointCLick(PointClickEnum::Building) {}
    bool OnObjectClick() override;
};
