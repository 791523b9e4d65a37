#pragma once

#include "world/entities/ObjectEntity.h"

/// Covers a piece of ground outside of all open regions.
class BigMapAreaOutside : public ObjectEntity {};
