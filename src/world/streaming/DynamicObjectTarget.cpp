/*
 * Keeps two squares around the focus and spreads the work that follows each change of them over
 * many frames. The focus's Update moves them through UpdatePosition, which raises the shared
 * change count and restarts the shared clock and index. A StreamingTurn compares its own count
 * with that one and asks CheckUpdateTime whether it may go.
 */
#include "world/streaming/DynamicObjectTarget.h"

#include <utility>

#include "events/RegEvent.h"
#include "events/RenderEvents.h"

COMPONENT(DynamicObjectTarget);

void DynamicObjectTarget::SetFocus() {
    _focus = this;
    _forceUpdate = true;
}

void DynamicObjectTarget::SetFocusOf(const Component* on) {
    auto* target = on ? on->object->Get<DynamicObjectTarget>() : nullptr;
    if (target) target->SetFocus();
}

void DynamicObjectTarget::SetSize(float size, float edgeBuffer) {
    _size = size;
    _edgeBuffer = edgeBuffer;
}

void DynamicObjectTarget::SetRegionScale(float scale) {
    _regionScale = scale;
    // Otherwise a focus that stands still would keep the old squares.
    if (_focus) _focus->_forceUpdate = true;
}

static void FollowQuality(const OnQualityChanged& quality) {
    DynamicObjectTarget::SetRegionScale(quality.regionScale);
}
static const RegEvent listeners[] = {&FollowQuality};

void DynamicObjectTarget::UpdatePosition(float x, float y, float z) {
    _prePosition = {x, y, z};
    _forceUpdate = false;
    // With size 30, scale 0.5 and buffer 2 the squares reach 15 and 17; the buffer isn't scaled.
    const Vector2 place(x, z), inner(_size * _regionScale), outer = inner + _edgeBuffer;
    _TargetRegionData = {place - inner, place + inner, place - outer, place + outer};
    ++_UpdateCount;
    // All begin to wait for their turns.
    _updateTime = 0;
    _updateObjectIndex = 0;
}

void DynamicObjectTarget::Start() {
    const Vector3 place = object->transform.Position();
    if (_focus == this) UpdatePosition(place.x, place.y, place.z);
}

void DynamicObjectTarget::Update() {
    if (_focus != this) return;
    if (!_forceUpdate && _updateTime < _updateTimeMax) {
        constexpr float step = 0.02f;  // however long the frame was
        _updateTime += step;
        return;
    }
    const Vector3 place = object->transform.Position();
    if (!_forceUpdate && place == _prePosition) return;
    UpdatePosition(place.x, place.y, place.z);
}

bool DynamicObjectTarget::CheckUpdateTime() {
    // Of 10 that joined, the first goes at once and the sixth, at a share of 0.5, when the clock
    // is at 0.25.
    const float share = static_cast<float>(_updateObjectIndex) / static_cast<float>(_ObjectCount);
    if (share > _updateTime / _updateTimeMax) return false;
    ++_updateObjectIndex;
    return true;
}

void StreamingTurn::Join() {
    if (!std::exchange(_joined, true)) ++DynamicObjectTarget::_ObjectCount;
}
void StreamingTurn::Leave() {
    if (std::exchange(_joined, false)) --DynamicObjectTarget::_ObjectCount;
}

bool StreamingTurn::Comes() {
    // The count is compared first, since CheckUpdateTime would use up a place even for one that
    // has had its turn.
    if (_updateCount == DynamicObjectTarget::_UpdateCount || !DynamicObjectTarget::CheckUpdateTime())
        return false;
    _updateCount = DynamicObjectTarget::_UpdateCount;
    return true;
}
