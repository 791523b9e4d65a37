/*
 * Applies the COMPONENT macro to ItemInformationManager and holds nothing else.
 */
#include "player/ItemInformationManager.h"

COMPONENT(ItemInformationManager);
