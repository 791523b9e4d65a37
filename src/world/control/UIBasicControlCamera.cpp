/*
 * Moves the camera by three means: the pivot follows somebody, an animator that stands still
 * places the camera for a zoom, and a lock carries it to a pose of its own. LateUpdate either
 * blends or follows, so the pivot isn't moved by following while a blend between local poses runs.
 * Lock and Unlock both go through BlendTo. FreeSight is asked last, once the camera has moved.
 */
#include "world/control/UIBasicControlCamera.h"

#include <algorithm>
#include <utility>

#include "data/GameDataManager.h"
#include "engine/core/time/Clock.h"
#include "engine/math/Blend.h"
#include "engine/motion/Animator.h"
#include "engine/render/Camera.h"
#include "events/RegEvent.h"
#include "events/RenderEvents.h"
#include "events/SessionEvents.h"
#include "events/WorldEvents.h"
#include "events/ZOREvent.h"
#include "world/entities/players/PlayerEntity.h"
#include "world/streaming/DynamicObjectTarget.h"

COMPONENT(UIBasicControlCamera);

Camera* UIBasicControlCamera::main() {
    return _instance ? _instance->object->Get<Camera>() : nullptr;
}

void UIBasicControlCamera::Created() {
    _instance = this;
    object->GetOrAdd<DynamicObjectTarget>()->SetSize(40, 3);
    ZOREvent::Register<RequestLockCamera>(this, &UIBasicControlCamera::HandleLock);
    // Behind the loading screen nobody sees it go.
    ZOREvent::Register<OnLoadingScreen>(this, [this](const OnLoadingScreen& screen) {
        // The blend is finished first, since a component that is off gets no LateUpdate to carry
        // it to its end.
        if (screen.isShown && IsBlending()) BlendTo(_target, 0);
        SetOn(!screen.isShown);
    });
    const auto follow = [this](PlayerEntity* player) {
        AttachTransform(player ? player->object : nullptr, nullptr);
    };
    PlayerEntity::MainPlayerChanged().Add({this, follow});
    // Somebody may have become the main player before this camera listened for it.
    if (PlayerEntity* player = PlayerEntity::mainPlayer()) follow(player);
}

void UIBasicControlCamera::Start() {
    cameraAnimator = Pivot()->Get<Animator>();
    if (cameraAnimator) {
        // The animator doesn't play on: the zoom is used as the place within the state, 0 at its
        // start and 1 at its end.
        cameraAnimator->speed = 0;
        _stateName = cameraAnimator->Now().name;
        SetZoom(_zoom);  // it may have been set before
    }
    Pivot()->KeepOverScenes();
}

// Zoom and direction

static void SetZoomRange(const OnQualityChanged& quality) {
    const auto share = [](std::int32_t variable, int usual) {
        return static_cast<float>(GameDataManager::GetVariableInteger(variable, usual)) / 100;
    };
    UIBasicControlCamera::zoomMin = quality.isLowest ? share(166, 0) : 0;
    UIBasicControlCamera::zoomMax = quality.isLowest ? share(167, 100) : 1;
}
static const RegEvent zoomListeners[] = {&SetZoomRange};

void UIBasicControlCamera::SetZoom(float zoom) {
    // The lower limit wins if the two ever cross: 0.6 and 0.4 give 0.6, whatever the zoom.
    _zoom = std::max(zoomMin, std::min(zoom, zoomMax));
    if (!cameraAnimator) return;
    cameraAnimator->Play(_stateName, _zoom);
    if (cameraAnimator->IsActive()) cameraAnimator->Advance(0);
}

float UIBasicControlCamera::direction() const {
    return Rotation::ToEuler(Pivot()->transform.Rotation()).y;
}

void UIBasicControlCamera::SetView(float zoom, float direction) {
    SetZoom(zoom);
    Pivot()->transform.SetRotation(Rotation::FromEuler({0, direction, 0}));
}

// An empty name is pushed as well, so a call that returns false still needs its PopAniState.
bool UIBasicControlCamera::PushAniState(std::string stateName) {
    camearParams.push_back({std::exchange(_stateName, std::move(stateName)), _zoom, direction()});
    return !_stateName.empty();
}

bool UIBasicControlCamera::PopAniState() {
    if (camearParams.empty()) return false;
    const CameraParam before = std::move(camearParams.back());
    camearParams.pop_back();
    // The name goes first, because SetView plays whatever _stateName holds.
    _stateName = before.stateName;
    SetView(before.zoom, before.dir);
    return true;
}

// Close-ups

UIBasicControlCamera::Pose UIBasicControlCamera::PoseNow() const {
    return {object->transform.LocalPosition(), object->transform.LocalRotation()};
}

void UIBasicControlCamera::SetPose(const Pose& pose) {
    object->transform.SetLocalPosition(pose.position);
    object->transform.SetLocalRotation(pose.rotation);
}

// Starts from the pose of this moment, so a blend that is interrupted turns to its new target
// without a jump. With a time of 0, or while the component is off, nothing is left to blend and
// the target is taken at once.
void UIBasicControlCamera::BlendTo(const Pose& target, float time) {
    _source = PoseNow();
    _target = target;
    fadeTime = 0;
    fadeTimeTotal = IsOn() ? time : 0;
    if (IsBlending()) return;
    SetPose(target);
    if (!_isLock && cameraAnimator) cameraAnimator->SetOn(true);
}

// If A was the pose before the first lock, a new lock halfway through the return to A still keeps
// A; PoseNow would store the halfway point. _isLock is set before BlendTo, which would otherwise
// switch the animator on again when the time is 0.
void UIBasicControlCamera::Lock(Vector3 position, const Quaternion& rotation, float time) {
    if (cameraAnimator) cameraAnimator->SetOn(false);
    // On its way back it isn't there yet, but knows where that is.
    const bool keepsOrig = std::exchange(_SkipKeepPos, false) || _isLock || IsBlending();
    if (!keepsOrig) _orig = PoseNow();
    _isLock = true;
    DynamicObjectTarget::SetFocusOf(this);  // it may look at another place than the player's
    BlendTo({position, rotation}, time);
}

void UIBasicControlCamera::LockToGlobal(Vector3 position, const Quaternion& rotation, float time) {
    if (!IsBlending()) Follow();  // the player may have been put elsewhere in this frame
    const Transform& pivot = Pivot()->transform;
    // With the pivot turned by 90 degrees, a world rotation of 120 about the same axis becomes 30.
    Lock(pivot.PointToLocal(position), glm::inverse(pivot.Rotation()) * rotation, time);
}

void UIBasicControlCamera::Unlock(float time) {
    if (!std::exchange(_isLock, false)) return;
    DynamicObjectTarget::SetFocusOf(PlayerEntity::mainPlayer());
    BlendTo(_orig, time);
}

void UIBasicControlCamera::KeepInSight(const BlockEntity* one) {
    _faced = one;
}

void UIBasicControlCamera::HandleLock(const RequestLockCamera& request) {
    LockToGlobal(request.Position, request.Rotation, request.Time);
}

// Each frame

void UIBasicControlCamera::LateUpdate() {
    if (IsBlending())
        Blend();
    else
        Follow();
    // Caravans drive in and out of the places on the big map, which stay.
    const bool follows = !_isLock && attachPosition;
    _sight.Keep(follows ? attachPosition->Get<PlayerEntity>() : nullptr, _faced);
}

void UIBasicControlCamera::Blend() {
    fadeTime += Clock::Delta();
    // After 0.1 of 0.5 seconds the share is 0.2, counted from _source and not from the last
    // frame's pose.
    const float share = std::min(fadeTime / fadeTimeTotal, 1.0f);
    SetPose({Lerp(_source.position, _target.position, share),
             glm::slerp(_source.rotation, _target.rotation, share)});
    if (!IsBlending() && !_isLock && cameraAnimator) cameraAnimator->SetOn(true);
}

void UIBasicControlCamera::Follow() {
    if (attachPosition) Pivot()->transform.SetPosition(attachPosition->transform.Position());
    if (attachRotation) Pivot()->transform.SetRotation(attachRotation->transform.Rotation());
}

void UIBasicControlCamera::AttachTransform(Object* position, Object* rotation) {
    attachPosition = position;
    attachRotation = rotation;
    if (!IsBlending()) Follow();
}
