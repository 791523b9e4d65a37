/*
 * Switches the children of its object on and off by whether their reach on the ground has come in
 * or gone out. The first Update collects them; after that, work is done only when _turn comes, and
 * children that moved get a new reach unless _Static is set.
 */
#include "world/streaming/DynamicDomainObjectRoot.h"

#include <algorithm>
#include <cmath>

#include "engine/render/renderers/ModelRenderer.h"
#include "world/streaming/RendererDistancePrefab.h"

COMPONENT(DynamicDomainObjectRoot);

void DynamicDomainObjectRoot::Bind(Binder& bind) {
    BIND_FIELDS(bind, _DisableFirstTimeAnimation, _Static);
}

// Widens the footprint on all sides by the height of the highest model top above the object's
// position. With a height of 10 and a factor of 2, a side from 0 to 4 becomes -20 to 24.
DynamicObjectData DynamicDomainObjectRoot::ReachOf(const Object& thing) const {
    DynamicObjectData reach = DynamicObjectRoot::FootprintOf(thing);
    if (_FartherByHeight == 0) return reach;
    float height = 0;
    for (const ModelRenderer* renderer : thing.GetAllBelow<ModelRenderer>(true)) {
        const Bounds bounds = renderer->GetBounds();
        if (!bounds.IsEmpty()) height = std::max(height, bounds.max.y - thing.transform.Position().y);
    }
    const float farther = height * _FartherByHeight;
    return {reach.x1 - farther, reach.y1 - farther, reach.x2 + farther, reach.y2 + farther, {}};
}

void DynamicDomainObjectRoot::FindChildren() {
    for (Object* child : std::vector(object->Children().begin(), object->Children().end())) {
        _objList.push_back({child, ReachOf(*child), child->transform.Position(), child->IsShownItself()});
        RendererDistancePrefab::Setup(*child, _DisableFirstTimeAnimation);
    }
}

void DynamicDomainObjectRoot::FollowMoved(ObjData& child) const {
    const Vector3 place = child.Obj->transform.Position();
    // The steps along x and z are added up: 0.6 and 0.5 call for a new reach, 0.5 and 0.5 don't.
    // Position stays until then, so slow drifting adds up too.
    if (std::abs(place.x - child.Position.x) + std::abs(place.z - child.Position.z) <= 1) return;
    child.Position = place;
    child.Data = ReachOf(*child.Obj);
}

void DynamicDomainObjectRoot::Update() {
    if (!std::exchange(_initial, true)) FindChildren();
    if (!_turn.Comes()) return;
    for (ObjData& child : _objList) {
        if (!child.Obj) continue;
        if (!_Static) FollowMoved(child);
        // Its model may have come since.
        if (_FartherByHeight > 0 && child.Active && child.Data.GoesOut()) child.Data = ReachOf(*child.Obj);
        // The test depends on the child's present state, so SetActive is called only for a change.
        if (!(child.Active ? child.Data.GoesOut() : child.Data.ComesIn())) continue;
        child.Active = !child.Active;
        child.Obj->SetActive(child.Active);
    }
}
