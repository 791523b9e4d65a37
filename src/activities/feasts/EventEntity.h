#pragma once

#include "world/creatures/NpcEntity.h"

/// The villager who tells of the feasts. There is a bubble over them while there are any and the player is
/// near.
class EventEntity : public NpcEntity {
public:
    /// That comes by itself here.
    bool ForceShow(bool) override { return false; }
    void Bind(Binder& bind) override;

protected:
    void Update() override;

private:
    float showRadius = 10;
};
