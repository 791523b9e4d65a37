#pragma once

#include "native/NativeSingleton.h"

/// Tells the game library how many of an item the player has.
class ItemInformationManager : public NativeSingleton<ItemInformationManager> {};
