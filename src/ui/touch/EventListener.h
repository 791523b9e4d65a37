/*
 * Turns the pointer events of an object into callbacks. Each handler passes on the object that the
 * listener sits on and drops the event, so a callback learns neither position nor pointer id.
 */
#pragma once

#include "engine/core/Component.h"
#include "engine/core/life/Callback.h"
#include "engine/input/Pointer.h"

/// Tells code what a pointer does on any object:
///
///     EventListener::Get(icon)->onDown = {this, &UIBarn::ShowLock};
class EventListener : public Component,
                      public TakesClick,
                      public TakesPointerDown,
                      public TakesPointerUp,
                      public TakesPointerEnter,
                      public TakesPointerExit {
public:
    // Repeated calls give the same listener, so setting a callback replaces the one set there
    // earlier.
    static EventListener* Get(Object* object) { return object->GetOrAdd<EventListener>(); }

    Callback<void(Object*)> onClick, onDown, onUp, onEnter, onExit;

    void Click(PointerEvent&) override { onClick(object); }
    void PointerDown(PointerEvent&) override { onDown(object); }
    void PointerUp(PointerEvent&) override { onUp(object); }
    void PointerEnter(PointerEvent&) override { onEnter(object); }
    void PointerExit(PointerEvent&) override { onExit(object); }
};
