/*
 * Loads the model for one gather point and keeps its entity in step with what the list gives the
 * point. The list and the model may come in either order: the point keeps the data in its own
 * fields, and SetCollectEntityData applies them both when they are given and when the model has
 * loaded.
 */
#include "farm/gathering/CollectPoint.h"

#include <fmt/core.h>

#include "data/GameDataManager.h"
#include "data/LoadFileManager.h"
#include "engine/core/Binder.h"
#include "engine/core/Log.h"
#include "farm/gathering/CollectEntity.h"

COMPONENT(CollectPoint);

void CollectPoint::Bind(Binder& bind) {
    BIND_FIELDS(bind, PKeyCollectPoint, GuidePoint);
}

void CollectPoint::InstantiateCollectObj(eCollectEntityType type) {
    m_collectEntityType = type;
    const auto kind = GameDataManager::GetData<CollectionList>(PKeyCollectPoint, Key::Full);
    // Without a row no model is loaded and the entity stays null, so later data have no effect
    // here.
    if (!kind) return Log::Error("No CollectionList");
    // A hidden child node turns the local GuidePoint into a position in the world, which
    // HandleLoaded reads.
    _GuideObj = Object::Create("GuideObj", object);
    _GuideObj->SetActive(false);
    _GuideObj->transform.SetLocalPosition(GuidePoint);

    // Holds a Ref because the point may be destroyed during loading; a model that comes too late
    // is destroyed instead of being left in the scene.
    const auto take = [place = Ref<CollectPoint>(this), pkey = PKeyCollectPoint](Object* made) {
        if (!made) return Log::Error("沒有採集點({0})模型的Addressable Key", pkey);
        if (place) return place->HandleLoaded(made);
        Log::Warning("地塊已經刪除");
        made->Destroy();
    };
    LoadFileManager::LoadAndInstantiate<Object>(kind->CollectionModel._String())
        .Completed.Add({Forever(), take});
}

void CollectPoint::HandleLoaded(Object* made) {
    CollectObj = made;
    made->SetName(fmt::format("{}_{}", PKeyCollectPoint, CollectPointIndex));
    made->SetParent(object);
    made->transform.SetLocalPosition({0, 0, 0});
    made->transform.SetLocalRotation(Quaternion(1, 0, 0, 0));
    made->transform.SetLocalScale(Vector3(1));
    _entity = made->Get<CollectEntity>();
    if (!_entity) return Log::Error("{}: a place to gather needs a CollectEntity", made->Path());
    _entity->GuidePoint = _GuideObj->transform.Position();
    _entity->SetPosition(made->transform.Position());
    // Applies data that arrived while the model was still loading.
    SetCollectEntityData();
}

void CollectPoint::SetCollectEntityData() {
    if (!_entity) return;
    // A count of 0 also passes kind 0, which means that nothing grows. SetCollect comes last, when
    // kind, land block and type are in place.
    _entity->SetDatas(MaxCollectCount > 0 ? PKeyCollectPoint : 0, CollectPointIndex, MaxCollectCount);
    _entity->PKeyDomain = PKeyDomain;
    _entity->CollectEntityType = m_collectEntityType;
    _entity->SetCollect(_entity->CollectNum() > 0);
}

void CollectPoint::ClearCollectEntityData() {
    // Resets the point's own fields too, so that a model still loading comes up empty.
    PKeyDomain = MaxCollectCount = CollectPointIndex = 0;
    SetCollectEntityData();
}
