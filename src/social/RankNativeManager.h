#pragma once

#include "native/NativeSingleton.h"

/// Takes rank lists from the game library.
class RankNativeManager : public NativeSingleton<RankNativeManager> {};
