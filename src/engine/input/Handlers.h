#pragma once

#include "engine/core/Component.h"
#include "engine/core/life/Guarded.h"
#include "engine/input/Pointer.h"

/// Runs pointer handlers of one kind, named by the operation: `RunNearest(object, &TakesClick::Click,
/// event)`.
namespace Handlers {

/// The object, or the nearest one above it, that takes this kind of event; else none.
template <class Takes>
Object* FindTaker(Object* from) {
    for (; from; from = from->Parent())
        for (const auto& component : from->Components())
            if (component->IsActive() && dynamic_cast<Takes*>(component.get())) return from;
    return nullptr;
}

/// Runs the handlers of this very object. False when it has none, or is hidden or gone.
template <class Takes>
bool Run(Object* object, void (Takes::*handler)(PointerEvent&), PointerEvent& event) {
    if (!object) return false;
    // A handler may add, switch off or destroy components: walk a copy, and test each before its call.
    std::vector<std::pair<Ref<Component>, Takes*>> takers;
    for (const auto& component : object->Components())
        if (auto* taker = dynamic_cast<Takes*>(component.get())) takers.emplace_back(component.get(), taker);
    bool taken = false;
    for (const auto& [component, taker] : takers) {
        if (!component || !component->IsActive()) continue;
        taken = true;
        Guarded("pointer handler", object, [&, taker = taker] { (taker->*handler)(event); });
    }
    return taken;
}

/// Runs the handlers of the object or of the nearest one above that has any. Gives that object or none.
template <class Takes>
Object* RunNearest(Object* from, void (Takes::*handler)(PointerEvent&), PointerEvent& event) {
    Object* taker = FindTaker<Takes>(from);
    Run(taker, handler, event);
    return taker;
}

}  // namespace Handlers
