#pragma once

#include "native/NativeSingleton.h"

/// Takes the lists of friends, invitations and blocked players from the game library.
class FriendNativeManager : public NativeSingleton<FriendNativeManager> {};
