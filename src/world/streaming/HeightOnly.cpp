/*
 * Shows or hides a remembered set of objects around the taking of heights: a Begin fills the
 * shared list and activates it, End turns it back and empties it.
 */
#include "world/streaming/HeightOnly.h"

COMPONENT(HeightOnly);

void HeightOnly::Bind(Binder& bind) {
    BIND_FIELDS(bind, _invert);
}

std::vector<Ref<HeightOnly>>& HeightOnly::_heightOnlyObjs() {
    static auto& all = *new std::vector<Ref<HeightOnly>>;
    return all;
}

void HeightOnly::Begin() {
    const auto found = Object::FindAll<HeightOnly>();
    _heightOnlyObjs().assign(found.begin(), found.end());
    SetActiveAll(true);
}

void HeightOnly::Begin(const Object& root) {
    const auto found = root.GetAllBelow<HeightOnly>(true);
    _heightOnlyObjs().assign(found.begin(), found.end());
    SetActiveAll(true);
}

void HeightOnly::End() {
    // The list must still be full here, since SetActiveAll goes through it.
    SetActiveAll(false);
    _heightOnlyObjs().clear();
}

void HeightOnly::SetActiveAll(bool isTaking) {
    for (const Ref<HeightOnly>& one : _heightOnlyObjs())
        if (one) one->SetActive(isTaking);
}
