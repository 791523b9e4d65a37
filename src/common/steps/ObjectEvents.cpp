// Work that is given to an object from outside: `StartEvent`, `UpdateEvent` and `OnDisableEvent`.

#include "common/steps/OnDisableEvent.h"
#include "common/steps/StartEvent.h"
#include "common/steps/UpdateEvent.h"

void StartEvent::Set(const Ref<Object>& obj, Callback<void()> onStart) {
    if (onStart) obj->GetOrAdd<StartEvent>()->_onStart.Add(std::move(onStart));
}

void StartEvent::Start() {
    Destroy();  // first: an action given meanwhile goes to a new one
    _onStart();
}

void UpdateEvent::Set(const Ref<Object>& obj, Callback<void()> onUpdate) {
    UpdateEvent* event = Get(obj);
    event->SetOn(static_cast<bool>(onUpdate));
    event->_onUpdate.Clear();
    if (onUpdate) event->_onUpdate.Add(std::move(onUpdate));
}

Callback<void()> UpdateEvent::Add(const Ref<Object>& obj, Callback<void()> onUpdate) {
    UpdateEvent* event = Get(obj);
    if (!onUpdate) return onUpdate;
    event->_onUpdate.Add(onUpdate);
    event->SetOn(true);
    return onUpdate;
}

void OnDisableEvent::Set(const Ref<Object>& obj, Callback<void()> onDisable) {
    if (!onDisable || !obj || !obj->IsShown()) return;
    obj->GetOrAdd<OnDisableEvent>()->_onDisable.Add(std::move(onDisable));
}

void OnDisableEvent::Disabled() {
    Destroy();
    _onDisable();
}
