#include "world/labels/ShowInfoLinkObj.h"

#include "engine/core/Binder.h"
#include "farm/gathering/CollectEntity.h"
#include "world/labels/ShowInfoKinds.h"

COMPONENT(ShowInfoLinkObj);

void ShowInfoLinkObj::Bind(Binder& bind) {
    BIND_HANDLERS(bind, clickBtn);
}

void ShowInfoLinkObj::clickBtn(int idx) {
    if (TargetObj) TargetObj->ckickBtn(idx);
}

std::int32_t ShowInfoLinkObj::GetPKey() const {
    const auto* info = dynamic_cast<const ShowInfo_Collection*>(TargetObj.Get());
    return info && info->entity && info->entity->CollectData ? info->entity->CollectData->Pkey : 0;
}

void ShowInfoLinkObj::Update() {
    if (!TargetObj) object->SetActive(false);
}
