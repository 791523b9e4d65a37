#pragma once

#include <vector>

class DetailLevels;
class Object;

/// Small graphics tiers do without the finest models. To be called for what has just been loaded.
namespace LevelsOfDetail {

/// How many levels go. The graphics tier says it.
inline int removeLOD = 0;

/// With `destroy` they go for good, else they are only switched off.
void ResetAll(Object& root, bool destroy);
void ResetLODGroup(const std::vector<DetailLevels*>& groups, bool destroy);

}  // namespace LevelsOfDetail
