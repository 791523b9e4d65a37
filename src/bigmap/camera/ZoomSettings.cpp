/*
 * Fits objects to the zoom. Two components take a level and look up in a list whether to show or
 * where to lie; `BigMapFixedSize` scales all its objects together through `UpdateAll`, and
 * `BigMapLayerScale` scales once, when made.
 */
#include "bigmap/camera/ZoomSettings.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>

#include "bigmap/view/BigMapView.h"
#include "engine/core/Binder.h"

COMPONENT(BigMapShowSetting);
COMPONENT(BigMapPosSetting);
COMPONENT(BigMapFixedSize);
COMPONENT(BigMapLayerScale);

template <class List>
static auto At(const List& list, std::int32_t level) {
    // A negative level becomes a huge number and so, like one past the end, gives the default:
    // hidden, or no offset.
    const auto place = static_cast<std::size_t>(level);
    return place < list.size() ? list[place] : typename List::value_type{};
}

void BigMapShowSetting::Bind(Binder& bind) {
    BIND_FIELDS(bind, isShow);
}

void BigMapShowSetting::Attached() {
    ZoomSettings::Attached();
    object->SetActive(false);
}

void BigMapShowSetting::Take(std::int32_t level) {
    if (const bool want = At(isShow, level); std::exchange(show, want) != want) object->SetActive(want);
}

void BigMapPosSetting::Bind(Binder& bind) {
    BIND_FIELDS(bind, pos);
}

void BigMapPosSetting::Take(std::int32_t level) {
    const Vector3 place = level < 0 ? Vector3(0) : At(pos, level);
    if (object->transform.LocalPosition() != place) object->transform.SetLocalPosition(place);
}

void BigMapFixedSize::Start() {
    factor = object->transform.LocalScale();
    settings.emplace_back(this);
    // Lets the next `UpdateAll` through even if the size is the same, or the new one would stay
    // unscaled.
    areNew = true;
}

void BigMapFixedSize::UpdateAll(float s) {
    constexpr float rounding = 0.0001f;  // is all that changes while the map is only moved
    const bool isSame = std::abs(s - size) <= size * rounding;
    if (!std::exchange(areNew, false) && isSame) return;
    // Small changes leave `size` alone, so that slow drift adds up until it counts.
    if (!isSame) size = s;
    std::erase_if(settings, [](const auto& setting) { return !setting; });
    for (BigMapFixedSize* setting : settings)
        if (std::exchange(setting->_size, size) != size)
            setting->object->transform.SetLocalScale(setting->factor * size);
}

void BigMapLayerScale::Bind(Binder& bind) {
    BIND_FIELDS(bind, layerScale);
}

void BigMapLayerScale::Created() {
    const BigMapView* view = BigMapView::instance();
    if (!view || layerScale == 0) return;
    const auto& seen = view->frustumScale;
    // 2 scales by seen[2] / seen[0] and -2 by the inverse; numbers past the end take the last
    // entry.
    const float factor = seen[std::min<std::size_t>(std::abs(layerScale), seen.size() - 1)] / seen[0];
    Transform& place = object->transform;
    place.SetLocalScale(place.LocalScale() * (layerScale > 0 ? factor : 1 / factor));
}
