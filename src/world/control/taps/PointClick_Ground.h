/*
 * Targets that keep the base's answer of false to a tap, so the player walks to them. They differ
 * in the number given to the base, which ranks them against others at a like distance.
 */
#pragma once

#include "world/control/taps/IObjectPointCLick.h"

// What is only walked to.

/// Lies on the layer "Terrain" already.
class PointClick_Terrain : public IObjectPointCLick {
public:
    PointClick_Terrain() : IObjectPointCLick(PointClickEnum::Terrain) {}

protected:
    // The base would move the object to "ObjectClick", and rays that look for "Terrain" would miss
    // it.
    void Created() override {}
};

class PointClick_Farming : public IObjectPointCLick {
public:
    PointClick_Farming() : IObjectPointCLick(PointClickEnum::Farming) {}
};

class PointClick_FishingWater : public IObjectPointCLick {
public:
    PointClick_FishingWater() : IObjectPointCLick(PointClickEnum::FishingWater) {}
};

class PointClick_Totem : public IObjectPointCLick {
public:
    PointClick_Totem() : IObjectPointCLick(PointClickEnum::Totem) {}
};
