/*
 * Makes the slider component known to the engine; its methods live in the header.
 */
#include "render/ShapeSystem.h"

COMPONENT(ShapeSystem);
