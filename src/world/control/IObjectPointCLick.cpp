/*
 * Puts a clickable object on the ObjectClick layer at its creation, and logs where it was hit and
 * its kind.
 */
#include "world/control/IObjectPointCLick.h"

#include "engine/core/Layers.h"
#include "engine/core/Log.h"

void IObjectPointCLick::Created() {
    static const int layer = Layers::Find("ObjectClick");
    object->SetLayer(layer);
}

void IObjectPointCLick::LogClick() const {
    Log::Write(Log::Level::Log,
               fmt::format("({}, {}, {}) {}", _hitPoint.x, _hitPoint.y, _hitPoint.z, KindName()), object);
}
