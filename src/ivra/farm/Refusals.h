#pragma once

#include "protocol/ErrorId.h"

/// Whether the player's wish was granted. Where it wasn't, and no answer says why, they are told here.
bool Granted(Protocol::eErrorId result);
