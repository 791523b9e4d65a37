/*
 * Shows one mark on a map and lets its owner place, scale and turn it. The picture comes from a
 * `MapList` row or straight from an address, and the row's key also decides whether the mark
 * turns.
 */
#include "hud/map/UIMapIcon.h"

#include <cmath>

#include "data/GameDataManager.h"
#include "data/rows/SystemRows.h"
#include "engine/core/time/Clock.h"
#include "engine/motion/Animator.h"
#include "engine/ui/graphics/Picture.h"
#include "hud/map/MapManager.h"
#include "ui/look/IconManager.h"

COMPONENT(UIMapIcon);

void UIMapIcon::Bind(Binder& bind) {
    BIND_FIELDS(bind, IconImg, IconAnimator, scaleRange);
}

void UIMapIcon::SetMapIconData(eMapIconPkey usePKey) {
    _iconPKey = usePKey;
    const auto row = GameDataManager::GetData<MapList>(static_cast<std::int32_t>(usePKey), Key::Full);
    SetPicture(row ? row->MapIcon._String() : "");
}

void UIMapIcon::SetPicture(std::string address) {
    IconManager::GetRawImageIcon(IconImg, std::move(address));
    if (IconAnimator) IconAnimator->SetOn(false);
}

void UIMapIcon::UpdateMapPosition(Vector3 objPos, float mapScale, float proportion) {
    object->transform.SetLocalPosition(
        MapManager::ObjectPosToMap(objPos - MapManager::Middle(), mapScale, proportion));
}

void UIMapIcon::UpdateMapScale(float ratio) {
    // The ratio isn't clamped here: with a scaleRange of 1 to 2, 0.5 gives 1.5, but 1.5 would give
    // 2.5.
    const float scale = std::lerp(scaleRange.x, scaleRange.y, ratio);
    object->transform.SetLocalScale({scale, scale, 1});
}

void UIMapIcon::UpdateMapRotation(float direction) {
    if (_iconPKey == eMapIconPkey::Player)
        object->transform.SetLocalRotation(MapManager::PlayerRotationInMap(direction));
}

void UIMapIcon::Update() {
    if (!IconAnimator) return;
    // Gathered time is handed over whole, so fewer steps don't slow the animation: with frames of
    // 0.025, the third one steps it by 0.075.
    _refreshTime += Clock::Delta();
    if (_refreshTime <= UPDATE_ANIMATOR_TIME) return;
    IconAnimator->Advance(_refreshTime);
    _refreshTime = 0;
}
