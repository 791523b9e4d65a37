/*
 * Holds just the COMPONENT entry; the class is complete in its header.
 */
#include "engine/ui/layout/TouchArea.h"

COMPONENT(TouchArea);
