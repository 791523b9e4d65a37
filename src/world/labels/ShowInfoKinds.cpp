/*
 * Decides for three kinds of label when they may be seen and what their widget shows. A widget may
 * have served another label, so OnLink puts the notice's text in again and looks up the effect for
 * numbers. Notices and bubbles hide where a panel covers them.
 */
#include "world/labels/ShowInfoKinds.h"

#include "engine/ui/UIRect.h"
#include "engine/ui/graphics/Text.h"
#include "render/VFXAnimator.h"
#include "render/VFXObject.h"
#include "world/control/FreeSight.h"
#include "world/labels/CoversNames.h"

COMPONENT(ShowInfo_Notice);
COMPONENT(ShowInfo_Other);
COMPONENT(ShowInfo_Damage);

/// Where it would be if no other label was there.
static bool IsCovered(const ShowInfoBase& info, Vector2 size) {
    // Needs LinkUIObj, which UpdateLinkUI has checked before it asks IsWanted.
    const Vector2 place = info.LinkUIObj->Position()->ScreenRect().Center();
    // The lift is taken off again, so that moving a label out of another's way doesn't change
    // whether a panel covers it.
    return CoversNames::IsAt(place - Vector2(0, info.lift), size);
}

// Text

ShowInfo_Notice::ShowInfo_Notice() : ShowInfoBase(ShowInfoType::ShowInfo_Notice) {
    farthest = 40;  // from here on it would only be clutter
}

void ShowInfo_Notice::SetText(std::string text) {
    _text = std::move(text);
    // Without a widget the text waits in _text until OnLink.
    if (LinkUIObj) OnLink();
}

void ShowInfo_Notice::OnLink() {
    if (Text* label = LinkUIObj->object->GetBelow<Text>(true)) label->SetText(_text);
}

bool ShowInfo_Notice::IsWanted() {
    return !IsCovered(*this, {90, 22}) && !FreeSight::IsBehindHouse(object->transform.Position());
}

// Bubbles and icons

bool ShowInfo_Other::IsWanted() {
    return isForceShow && !IsCovered(*this, {40, 40});
}

// Numbers

ShowInfo_Damage::ShowInfo_Damage() : ShowInfoBase(ShowInfoType::ShowInfo_Damage) {
    _offset3D.y = 1.6f;  // over a person's head
}

void ShowInfo_Damage::OnLink() {
    _vfx = LinkUIObj->object->GetBelow<VFXAnimator>(true);
    if (_vfx) _vfx->object->SetActive(true);
}

void ShowInfo_Damage::ActionPt(std::int32_t value) {
    // Needs the effect found in OnLink; without it, or without a Text below what it plays, no
    // number is written.
    const VFXObject* effect = _vfx ? _vfx->Play("VFXStamina") : nullptr;
    if (Text* number = effect ? effect->object->GetBelow<Text>(true) : nullptr)
        number->SetText(std::to_string(value));
}
