/*
 * Registers a window that adds nothing to what UIBase does.
 */
#include "bigmap/windows/UIBigMapControl.h"

COMPONENT(UIBigMapControl);
