/*
 * Loads each listed prefab when the focus's inner square reaches its rectangle, and destroys the
 * object once the rectangle lies outside the outer square. Update acts only when its StreamingTurn
 * comes, so at most once for each change of the squares. A load ends later in TakeLoaded, which
 * has to check whether the object is still wanted. The rectangle functions serve other components
 * too.
 */
#include "world/streaming/DynamicObjectRoot.h"

#include "data/LoadFileManager.h"
#include "engine/motion/Animator.h"
#include "engine/render/renderers/ModelRenderer.h"
#include "session/StateManager.h"
#include "world/streaming/RendererDistancePrefab.h"

COMPONENT(DynamicObjectRoot);

// Rectangles

void DynamicObjectData::Bind(Binder& bind) {
    BIND_FIELDS(bind, x1, y1, x2, y2, address);
}

static bool Meets(const DynamicObjectData& data, Vector2 start, Vector2 end) {
    return data.x2 >= start.x && data.x1 <= end.x && data.y2 >= start.y && data.y1 <= end.y;
}

bool DynamicObjectData::ComesIn() const {
    const auto& region = DynamicObjectTarget::TargetRegionData();
    return Meets(*this, region.InnerStart, region.InnerEnd);
}
// Between the squares neither this nor ComesIn holds, and a thing keeps its state. With the inner
// edge at x 130 and the outer at 132, one that begins at 131 isn't loaded, nor destroyed if it is
// there.
bool DynamicObjectData::GoesOut() const {
    const auto& region = DynamicObjectTarget::TargetRegionData();
    return !Meets(*this, region.OuterStart, region.OuterEnd);
}

bool DynamicObjectRoot::CheckBound(const DynamicObjectData& a, const DynamicObjectData& b) {
    return Meets(a, {b.x1, b.y1}, {b.x2, b.y2});
}

int DynamicObjectRoot::GetMaxBounds(DynamicObjectData& data, const Object& object, int counter) {
    for (const ModelRenderer* renderer : object.GetAllBelow<ModelRenderer>(true)) {
        const Bounds bounds = renderer->GetBounds();
        if (bounds.IsEmpty()) continue;
        // Data that starts at 0 and meets bounds from 10 to 12 becomes 10 to 12, not 0 to 12.
        // Passing the returned count on with the next object keeps widening instead.
        const bool isFirst = counter++ == 0;
        data.x1 = isFirst ? bounds.min.x : std::min(data.x1, bounds.min.x);
        data.y1 = isFirst ? bounds.min.z : std::min(data.y1, bounds.min.z);
        data.x2 = isFirst ? bounds.max.x : std::max(data.x2, bounds.max.x);
        data.y2 = isFirst ? bounds.max.z : std::max(data.y2, bounds.max.z);
    }
    return counter;
}

DynamicObjectData DynamicObjectRoot::FootprintOf(const Object& object) {
    const Vector3 place = object.transform.Position();
    DynamicObjectData data{place.x, place.z, place.x, place.z, {}};
    GetMaxBounds(data, object);
    return data;
}

// Its life

void DynamicObjectRoot::Bind(Binder& bind) {
    BIND_FIELDS(bind, _prefabArray, m_recordAnimatorState);
}

void DynamicObjectRoot::Created() {
    _turn.Join();
    // Entry i belongs to entry i of _prefabArray. Left empty, it makes the loop in Update run over
    // nothing.
    if (object->ChildCount() == 0) m_recordModels.resize(_prefabArray.size());
}

void DynamicObjectRoot::Update() {
    if (!_turn.Comes()) return;
    for (std::size_t i = 0; i < m_recordModels.size(); ++i) {
        RecordModel& model = m_recordModels[i];
        const DynamicObjectData& data = _prefabArray[i];
        if (data.address.empty()) continue;
        if (!model.active && data.ComesIn()) {
            model.active = true;
            // A load still on its way serves a player who left and came back, so none is started
            // twice.
            if (!std::exchange(model.loading, true)) Load(i);
        } else if (model.active && data.GoesOut()) {
            model.active = false;
            Drop(model);
        }
    }
}

void DynamicObjectRoot::Load(std::size_t index) {
    LoadFileManager::LoadAndInstantiate<Object>(_prefabArray[index].address, object)
        .Completed.Add({this, [this, index](Object* made) { TakeLoaded(index, made); }});
}

/// One that fails is tried again when the player has been away.
void DynamicObjectRoot::TakeLoaded(std::size_t index, Object* made) {
    RecordModel& model = m_recordModels[index];
    model.loading = false;
    if (!made) return;
    // The player left while it was loading.
    if (!model.active) return made->Destroy();
    RendererDistancePrefab::Setup(*made, false);
    StateManager::ResetAll(*made, true);
    model.ActiveObject = made;
    if (model.AnimatorPlayState.empty()) return;
    if (auto* animator = made->GetBelow<Animator>(true)) animator->Play(model.AnimatorPlayState);
}

void DynamicObjectRoot::Drop(RecordModel& model) {
    // Null while it is loading or after a failed load.
    if (!model.ActiveObject) return;
    auto* animator = m_recordAnimatorState ? model.ActiveObject->GetBelow<Animator>(true) : nullptr;
    if (animator) model.AnimatorPlayState = animator->Now().name;
    model.ActiveObject->Destroy();
    model.ActiveObject = nullptr;
}
