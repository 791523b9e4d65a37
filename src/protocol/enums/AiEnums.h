#pragma once

#include <cstdint>

// What the commands of creatures say (`AiCmd`).

enum class eAIOp : std::int32_t { None, LT, GT, LE, GE, EQ, NE };

enum class eAiCondition : std::int32_t {
    None,
    Flag,
    Monent,
    Season,
    BuildingPkey,
    BuildingGroup,
    Quest,
    TargetDist,
    TargetCheck,
    TargetType,
    TargetAction,
    SelfAction,
    BuildingDist
};

enum class eAiBehavior : std::int32_t {
    None,
    GlobalFlag,
    MoveRandom,
    MoveTo,
    Action,
    ChangeAnimation,
    LockOnTarget,
    FaceTo,
    LocalFlag,
    LockOnTargetRange,
    UnLockTarget,
    MoveRandomByTarget,
    MoveRandomByBuilding,
    InteractiveWithBuilding,
    MoveToInteractiveStart,
    Invisible = 100,
    Destory
};
