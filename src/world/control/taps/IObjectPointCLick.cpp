/*
 * Puts what can be tapped on the layer "ObjectClick" and logs taps.
 */
#include "world/control/taps/IObjectPointCLick.h"

#include "engine/core/Layers.h"
#include "engine/core/Log.h"

void IObjectPointCLick::Created() {
    static const int layer = Layers::Find("ObjectClick");
    object->SetLayer(layer);
}

void IObjectPointCLick::LogClick() const {
    // "PointClick_NPC" is logged as "NPC". The name must be at least as long as the prefix, or
    // substr throws.
    const std::string_view layer = KindName().substr(std::string_view("PointClick_").size());
    const std::string text = fmt::format("({}, {}, {}) {}", _hitPoint.x, _hitPoint.y, _hitPoint.z, layer);
    Log::Write(Log::Level::Log, text, object);
}
