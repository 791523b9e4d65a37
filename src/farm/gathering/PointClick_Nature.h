#pragma once

#include "world/control/taps/IObjectPointCLick.h"

class CollectEntity;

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
