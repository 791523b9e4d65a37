/*
 * Registers RankNativeManager as a component; its behaviour comes from NativeSingleton.
 */
#include "social/RankNativeManager.h"

COMPONENT(RankNativeManager);
