#include "world/streaming/DynamicDomainObjectRoot.h"

#include <cmath>

#include "world/streaming/RendererDistancePrefab.h"

COMPONENT(DynamicDomainObjectRoot);

void DynamicDomainObjectRoot::Bind(Binder& bind) {
    BIND_FIELDS(bind, _DisableFirstTimeAnimation, _Static);
}

void DynamicDomainObjectRoot::FindChildren() {
    for (Object* child : std::vector(object->Children().begin(), object->Children().end())) {
        _objList.push_back({child, DynamicObjectRoot::FootprintOf(*child), child->transform.Position(),
                            child->IsShownItself()});
        RendererDistancePrefab::Setup(*child, _DisableFirstTimeAnimation);
    }
}

void DynamicDomainObjectRoot::FollowMoved(ObjData& child) {
    const Vector3 place = child.Obj->transform.Position();
    if (std::abs(place.x - child.Position.x) + std::abs(place.z - child.Position.z) <= 1) return;
    child.Position = place;
    child.Data = DynamicObjectRoot::FootprintOf(*child.Obj);
}

void DynamicDomainObjectRoot::Update() {
    if (!std::exchange(_initial, true)) FindChildren();
    if (!_turn.Comes()) return;
    for (ObjData& child : _objList) {
        if (!child.Obj) continue;
        if (!_Static) FollowMoved(child);
        if (!(child.Active ? child.Data.GoesOut() : child.Data.ComesIn())) continue;
        child.Active = !child.Active;
        child.Obj->SetActive(child.Active);
    }
}
