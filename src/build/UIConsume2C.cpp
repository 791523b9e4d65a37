/*
 * Applies the COMPONENT macro to UIConsume2C and holds no further logic.
 */
#include "build/UIConsume2C.h"

COMPONENT(UIConsume2C);
