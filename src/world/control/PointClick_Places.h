#pragma once

#include "world/control/IObjectPointCLick.h"

class CollectEntity;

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

/// A place where things are gathered: the player goes there and sees what there is.
class PointClick_Nature : public IObjectPointCLick {
public:
    PointClick_Nature() : IObjectPointCLick(PointClickEnum::Nature) {}
    bool OnObjectClick() override;

    /// How near the player goes.
    float m_radius = 0.1f;

protected:
    void Created() override;

private:
    Ref<CollectEntity> _entity;
};

/// Sells the next piece of land.
class PointClick_StreetSigh : public IObjectPointCLick {
public:
    PointClick_StreetSigh() : IObjectPointCLick(PointClickEnum::StreetSigh) {}
    bool OnObjectClick() override;
};
