/*
 * Turns the position, button and wheel of one pointer into events for interface objects. `Move()`
 * finds what lies under the pointer, updates the hover, and then goes to `Press()`, `Release()` or
 * `Drag()`. The press chooses the targets for click, drag and pointer up, and they stay until the
 * release, wherever the pointer goes. They are kept in members that are read afresh after handlers
 * have run, since a handler may destroy its object.
 */
#include "engine/input/Dispatch.h"

#include <glm/geometric.hpp>

#include "engine/input/Handlers.h"
#include "engine/input/HandsTouchesOn.h"
#include "engine/input/Typing.h"
#include "engine/ui/Interface.h"

namespace {

constexpr float dragThreshold = 10;  // picture pixels

Object* TopmostAt(Vector2 point) {
    const auto objects = Interface::ObjectsAt(point);
    return objects.empty() ? nullptr : objects.front();
}

}  // namespace

Object* Dispatch::ClickTakerAt(Vector2 point) {
    for (Object* object : Interface::ObjectsAt(point)) {
        Object* taker = Handlers::FindTaker<TakesClick>(object);
        // A click taker that also hands touches on is passed over for what lies beneath. An object
        // without any taker ends the search with none, so it covers those below.
        if (!taker || Handlers::FindTaker<HandsTouchesOn>(taker) != taker) return taker;
    }
    return nullptr;
}

void Dispatch::Move(Vector2 position, bool pressed, bool clicks) {
    _event.delta = position - _event.position;
    _event.position = position;
    _event.under = TopmostAt(position);
    // Comes before the press, so an object is entered before it is pressed.
    Hover(_event.under);
    const bool changed = pressed != _pressed;
    _pressed = pressed;
    if (changed) return pressed ? Press(clicks) : Release(clicks);
    if (pressed && _event.delta != Vector2(0, 0)) Drag();
}

void Dispatch::Wheel(Vector2 notches) {
    _event.under = TopmostAt(_event.position);
    _event.wheel = notches;
    Handlers::RunNearest(_event.under.Get(), &TakesWheel::Wheel, _event);
    // The event is shared by all handlers, so later ones must not see these notches again.
    _event.wheel = {0, 0};
}

void Dispatch::Press(bool clicks) {
    // A press outside the object being typed in, and outside everything below it, ends the typing.
    if (const Component* typist = Typing::Taker(); typist && clicks) {
        const Object* pressed = _event.under;
        if (!pressed || (pressed != typist->object && !pressed->IsBelow(typist->object))) Typing::End();
    }
    Object* under = _event.under;
    _event.delta = {0, 0};
    _event.pressPosition = _event.position;
    _event.dragging = false;
    _event.clicks = clicks;
    _event.dragTarget = Handlers::FindTaker<TakesDrag>(under);
    _clickTaker = Handlers::FindTaker<TakesClick>(under);
    _event.pressTarget = Handlers::FindTaker<TakesPointerDown>(under);
    Handlers::Run(_event.pressTarget.Get(), &TakesPointerDown::PointerDown, _event);
}

void Dispatch::Drag() {
    if (!_event.dragTarget) return;
    if (!_event.dragging) {
        const Vector2 now = _event.position, way = now - _event.pressPosition;
        // A press at (0, 0) that jumps to (30, 40) has gone 50, so the drag begins at (6, 8) and
        // the first `Drag()` comes at (30, 40). A move to (6, 7) is still too short.
        if (glm::length(way) < dragThreshold) return;
        _event.dragging = true;
        // It begins where the pointer had gone that far, also when a quick one is much further on by now.
        _event.position = _event.pressPosition + glm::normalize(way) * dragThreshold;
        Handlers::Run(_event.dragTarget.Get(), &TakesBeginDrag::BeginDrag, _event);
        _event.position = now;
    }
    // Whoever was pressed but doesn't take the drag is let go, and nobody else's drag ends in a click.
    const bool letGo = _event.pressTarget && _event.pressTarget != _event.dragTarget;
    if (letGo || _clickTaker != _event.dragTarget) _clickTaker = nullptr;
    if (letGo) {
        // Emptied before the handler runs, so the release sends no second pointer up.
        const Ref<Object> pressed = std::exchange(_event.pressTarget, nullptr);
        Handlers::Run(pressed.Get(), &TakesPointerUp::PointerUp, _event);
    }
    Handlers::Run(_event.dragTarget.Get(), &TakesDrag::Drag, _event);
}

void Dispatch::Release(bool clicks) {
    // A click needs the consent of both the press and the release.
    _event.clicks &= clicks;
    Handlers::Run(_event.pressTarget.Get(), &TakesPointerUp::PointerUp, _event);
    // The release must find the same taker that the press found. Pointer up has run by now and may
    // have destroyed it, which the test for `_clickTaker` catches.
    if (_event.clicks && _clickTaker && Handlers::FindTaker<TakesClick>(_event.under) == _clickTaker)
        Handlers::Run(_clickTaker.Get(), &TakesClick::Click, _event);
    if (_event.dragging) Handlers::Run(_event.dragTarget.Get(), &TakesEndDrag::EndDrag, _event);
    _event.dragging = false;
    _event.dragTarget = nullptr;
    _event.pressTarget = _clickTaker = nullptr;
    if (_event.id >= 0) Hover(nullptr);  // a lifted finger is nowhere
}

void Dispatch::Hover(Object* under) {
    Object* exit = Handlers::FindTaker<TakesPointerExit>(under);
    Object* enter = Handlers::FindTaker<TakesPointerEnter>(under);
    // Both takers are stored before any handler runs. Takers are compared, not the objects under
    // the pointer, so moving between two children of one taker tells it nothing.
    const Ref<Object> left = std::exchange(_exitTaker, exit);
    const Ref<Object> before = std::exchange(_enterTaker, enter);
    if (left != exit) Handlers::Run(left.Get(), &TakesPointerExit::PointerExit, _event);
    // Reads the member rather than `enter`, as the exit handler may have destroyed that object.
    if (before != _enterTaker) Handlers::Run(_enterTaker.Get(), &TakesPointerEnter::PointerEnter, _event);
}
