/*
 * Only applies the `COMPONENT` macro to `FishingManager`.
 */
#include "farm/FishingManager.h"

COMPONENT(FishingManager);
