#pragma once

#include "world/entities/BlockEntity.h"

/// A villager. There are none yet.
class NpcEntity : public BlockEntity {};
