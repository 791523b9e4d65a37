/*
 * Registers FriendNativeManager as a component; its behaviour comes from NativeSingleton.
 */
#include "social/FriendNativeManager.h"

COMPONENT(FriendNativeManager);
