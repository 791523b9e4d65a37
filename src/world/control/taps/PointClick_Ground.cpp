/*
 * Makes the four kinds known as components; their behaviour is in the header.
 */
#include "world/control/taps/PointClick_Ground.h"

COMPONENT(PointClick_Terrain);
COMPONENT(PointClick_Farming);
COMPONENT(PointClick_FishingWater);
COMPONENT(PointClick_Totem);
