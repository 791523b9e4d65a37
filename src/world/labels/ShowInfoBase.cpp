/*
 * Keeps a widget of the interface over an object: Start registers with UICharShowInfo, each
 * LateUpdate moves LinkUIObj and shows or hides it, and Destroyed unregisters. Until there is a
 * widget, the update does nothing.
 */
#include "world/labels/ShowInfoBase.h"

#include "engine/core/Binder.h"
#include "engine/render/Camera.h"
#include "engine/ui/Interface.h"
#include "engine/ui/UIRect.h"
#include "world/labels/ShowInfoLinkObj.h"
#include "world/labels/UICharShowInfo.h"

void ShowInfoBase::Bind(Binder& bind) {
    BIND_FIELDS(bind, _offset3D, _offset2D, farthest);
}

void ShowInfoBase::Start() {
    UICharShowInfo* labels = UICharShowInfo::Instance();
    if (!labels) return;
    if (_uid.empty()) _uid = UICharShowInfo::GetNewUid();
    labels->Register(*this);
}

void ShowInfoBase::UpdateLinkUI() {
    if (!LinkUIObj) return;
    const Camera* camera = Camera::Main();
    const Vector3 seen =
        camera ? camera->WorldToScreen(object->transform.Position() + _offset3D) : Vector3(0);
    const Vector2 middle = glm::floor(Interface::Root()->Rect()->Size() / 2.0f);
    LinkUIObj->Position()->SetAnchoredPosition(Vector2(seen) - middle + _offset2D + Vector2(0, lift));
    // Only what has a depth above 0 is in front of the camera; without a camera the depth is 0, so
    // the widget hides as well. IsWanted is asked last, just for what is in range.
    const bool isSeen = seen.z > 0 && seen.z < farthest && IsWanted();
    // Read before SetActive, so that OnShow comes only when hidden turns to shown.
    const bool wasSeen = LinkUIObj->object->IsShownItself();
    LinkUIObj->object->SetActive(isSeen);
    if (isSeen && !wasSeen) OnShow();
}

void ShowInfoBase::Disabled() {
    if (LinkUIObj) LinkUIObj->object->SetActive(false);
}

void ShowInfoBase::Destroyed() {
    if (UICharShowInfo* labels = UICharShowInfo::Instance()) labels->Unregister(*this);
}
