/*
 * Applies the COMPONENT macro to NativePlayerDataManager and holds nothing else.
 */
#include "player/NativePlayerDataManager.h"

COMPONENT(NativePlayerDataManager);
