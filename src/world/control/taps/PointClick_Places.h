#pragma once

#include "world/control/taps/IObjectPointCLick.h"

/// A building: a tap opens what it does, a long press moves it.
class PointClick_Building : public IObjectPointCLick {
public:
    PointClick_Building() : IObjectPointCLick(PointClickEnum::Building) {}
    bool OnObjectClick() override;
    bool OnObjectLongPress() override;
    bool OnObjectPointerDown() override;

private:
    bool _down = false;  // the press under way began here
};

/// Sells the next piece of land.
class PointClick_StreetSigh : public IObjectPointCLick {
public:
    PointClick_StreetSigh() : IObjectPointCLick(PointClickEnum::StreetSigh) {}
    bool OnObjectClick() override;
};
