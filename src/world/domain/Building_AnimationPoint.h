#pragma once

#include "engine/core/Binder.h"

/// Where somebody stands who uses the building, and looks along its z.
class Building_AnimationPoint : public Component {
public:
    std::string pointTag;
    void Bind(Binder& bind) override { BIND_FIELDS(bind, pointTag); }
};
