/*
 * Walks an entity along a way that the library plans, one straight leg at a time. MovePath stores
 * the goal, tests for arrival, plans when `reset` is set and sends the entity to the next point;
 * it has to be called again after each leg. TryMovePath puts a per-frame watch on top, which
 * starts the walk anew when the entity stands still. Both share the movePath fields and `tryMove`.
 */
#include "world/PathFindComponent.h"

#include <algorithm>
#include <utility>

#include "common/steps/UpdateEvent.h"
#include "engine/core/Binder.h"
#include "engine/math/Direction.h"
#include "world/entities/BlockEntity.h"

COMPONENT(PathFindComponent);

static_assert(BlockSizes<PathFindComponent::TraceC, PathFindComponent::NextPositionC> == std::array{28, 16});

void PathFindComponent::Bind(Binder& bind) {
    BIND_FIELDS(bind, DebugShow);
}

void PathFindComponent::Start() {
    NativeComponent::Start();
    SetMainPlayer::Do(this, entity && entity->IsMainPlayer());
}

bool PathFindComponent::HasWay(Vector3 target) {
    const bool found = Trace(entity->position(), target);
    // The library keeps one way: asking has cost the walk the rest of its own.
    if (entity->pathFindEnable())
        Trace(entity->IsMoving() ? entity->moveTo : entity->position(), movePathPos);
    return found;
}

bool PathFindComponent::Trace(Vector3 start, Vector3 target) {
    return TraceC::Ask(this, start, target) != 0;
}

Vector3 PathFindComponent::NextPosition(Vector3 posEnd) {
    const auto [place, found] = NextPositionC::DoOut(this);
    // When the points run out, the last leg goes straight to the goal.
    return found ? place : posEnd;
}

static Vector3 OnGround(Vector3 way) {
    return {way.x, 0, way.z};
}

bool PathFindComponent::MovePath(Vector3 pos, float det, bool sendMsg, Arrived callback, bool reset) {
    // A fresh walk ends the watch of an earlier TryMovePath. BeginTry therefore sets the flag only
    // after its own call to MovePath.
    if (reset) tryMove = false;
    movePathCallback = std::move(callback);
    movePathPos = pos;
    movePathDet = det;
    movePathSend = sendMsg;

    const Vector3 here = entity->position(), way = OnGround(pos - here);
    const float distance = glm::length(way), speed = entity->fightAttribute.moveSpeed;
    // The slack of 0.1 is added to `det`: with a `det` of 1.5, a flat distance of 1.55 counts as
    // there.
    if (distance <= det + 0.1f) {
        // All is over before others hear of it, who may begin the next walk.
        const Arrived arrived = std::exchange(movePathCallback, {});
        tryMove = false;
        entity->SetPathFindEnable(false);
        if (entity->IsMoving()) {
            entity->FaceTo(way, 0);
            entity->StopMove(here, sendMsg);
        }
        arrived(*entity);
        return true;
    }
    // Gives false because the entity is only on its way, whether or not MoveTo accepts the leg.
    const auto moveTo = [&](Vector3 place, float seconds, bool tellServer) {
        entity->SetPathFindEnable(entity->MoveTo(place, seconds, true, tellServer));
        return false;
    };
    // Must come before the divisions by speed below.
    if (speed <= 0) {
        entity->SetPathFindEnable(false);
        return false;
    }
    if (reset && !Trace(here, pos)) {
        // The step lasts one send interval at most. At speed 4, with 10 units to go and an
        // interval of 0.2 s, it covers 0.8 units.
        const float seconds = std::min(distance / speed, BlockEntity::currentMoveSendTime);
        if (sendMsg) return moveTo(here + Normalized(way) * speed * seconds, seconds, true);
        entity->SetPathFindEnable(false);
        return false;
    }
    if (reset && DebugShow) ShowHeightCube();
    // A leg under way is left to finish, so calling this each frame doesn't use up the points
    // early.
    if (!reset && entity->IsMoving()) return false;
    const Vector3 next = NextPosition(pos);
    // Only flat distance counts for the time: 3 along x and 4 along z at speed 2.5 take 2 s,
    // however steep the ground.
    return moveTo(next, glm::length(OnGround(next - here)) / speed, sendMsg);
}

void PathFindComponent::TryMovePath(Vector3 pos, float det, bool sendMsg, Arrived callback) {
    // Stored first, because BeginTry starts the walk from these fields.
    movePathPos = pos;
    movePathDet = det;
    movePathSend = sendMsg;
    movePathCallback = std::move(callback);
    _tryCounter = 0;
    BeginTry();
}

void PathFindComponent::BeginTry() {
    Log::Info("TryMovePath counter:{}", _tryCounter);
    // On arrival the callback has already run and may have begun another walk, so nothing may be
    // touched after it.
    if (MovePath(true)) return;
    tryMove = true;
    _watched = false;
    _tryPosition = object->transform.Position();
    UpdateEvent::Set(object, Callback<void()>(this, &PathFindComponent::WatchTry));
}

void PathFindComponent::WatchTry() {
    // Arrival, StopTryMove or a new walk clears the flag, and the watch then removes itself on its
    // next call.
    if (!tryMove) return UpdateEvent::Set(object, Callback<void()>());
    const Vector3 before = std::exchange(_tryPosition, object->transform.Position());
    // The first call only takes a position, as the entity may not have moved yet. From then on,
    // the same position in two calls running means stuck.
    if (!std::exchange(_watched, true) || _tryPosition != before) return;
    // The counter goes from 0 to 3, which makes four starts in all. After that the watch ends
    // without telling the callback.
    if (_tryCounter < counterMax) {
        ++_tryCounter;
        return BeginTry();
    }
    tryMove = false;
    UpdateEvent::Set(object, Callback<void()>());
}
