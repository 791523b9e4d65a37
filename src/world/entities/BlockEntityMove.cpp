// How entities turn and go, and how the server hears of it.

#include <algorithm>
#include <cmath>

#include <glm/gtc/quaternion.hpp>

#include "engine/core/time/Clock.h"
#include "engine/math/Direction.h"
#include "events/WorldEvents.h"
#include "events/ZOREvent.h"
#include "protocol/PacketIds.h"
#include "protocol/records/MoveRecords.h"
#include "session/StateManager.h"
#include "session/ZORProtocol.h"
#include "ui/TutorialManager2.h"
#include "world/PathFindComponent.h"
#include "world/World.h"
#include "world/entities/BlockEntity.h"

void BlockEntity::FaceTo(Vector3 dir, float time) {
    if (dir == Vector3(0)) return;  // that is no direction
    // The angle to the z axis has no side, so the sign comes from x: (1, 0, 0) gives 90, (-1, 0,
    // 0) gives -90. A height in `dir` would count into the angle.
    const float yaw = AngleBetween(dir, {0, 0, 1}) * (dir.x < 0 ? -1.0f : 1.0f);
    if (time <= 0) SetDirection(yaw);
    faceFrom = object->transform.Rotation();
    faceTo = Rotation::FromEuler({0, yaw, 0});
    faceTime = 0;
    faceTimeTotal = time;
}

void BlockEntity::LetModelFollow(float directionBefore) {
    // What was still left of an earlier turn is added, so the model stays as it was seen and
    // `Update` brings it round from there.
    TurnModel(_modelBehind + directionBefore - direction());
}

void BlockEntity::TurnModel(float behind) {
    // The remainder takes the short way round: from 350 to 10 degrees leaves 340, which becomes
    // -20.
    _modelBehind = std::abs(behind) < 1 ? 0 : std::remainder(behind, 360.0f);
    if (entityObj) entityObj->transform.SetLocalRotation(Rotation::FromEuler({0, _modelBehind, 0}));
}

bool BlockEntity::MoveTo(Vector3 pos, float time, bool face, bool sendMsg) {
    // At once means before `from` is read, so start and goal are then the same place.
    if (time <= 0) {
        SetPosition(pos);
        ChangeGait(_aniIdleName);
    }
    const Vector3 from = position();
    if (sendMsg) {
        Vector3 grounded = pos;
        // For a timed step, a blocked line returns before any field changes, so the step under way
        // goes on.
        if (!World::CheckLineMove(from, grounded)) return false;
        const float way = glm::distance(grounded, from);
        if (way > 0) time *= std::min(1.0f, glm::distance(pos, from) / way);
        pos = grounded;
        // `UpdateMove` tells it once the wait is over. Further moves until then cost no message of
        // their own, as `MoveSend` reads the latest goal.
        _moveSendCkeck = true;
    }
    moveFrom = from;
    moveTo = pos;
    moveTime = 0;
    moveTimeTotal = time;
    if (const Vector3 way{pos.x - from.x, 0, pos.z - from.z}; face && glm::length(way) > 0.001f)
        FaceTo(way, 0.2f);
    // A halt doesn't wait for its turn as steps do.
    if (_moveSendCkeck && time <= 0) MoveSend(currentMoveSendTime);
    if (!IsMainPlayer()) return true;
    // Last of all: the next step may move the player on.
    TutorialManager2::CheckStepFinish(TeachConditionType::PlayerMove);
    if (time <= 0) TutorialManager2::CheckStepFinish(TeachConditionType::PosCheck);
    return true;
}

bool BlockEntity::MoveDir(Vector3 dir, float time, bool face, bool sendMsg) {
    // The length of `dir` counts too; it must be 1 for the entity's own speed.
    const Vector3 step = dir * (fightAttribute.moveSpeed * time);
    // Straight on first, then ever wider to either side, so it leaves its direction no more than
    // it must. The first free line is taken.
    for (const float turn : {0, 30, -30, 60, -60, 90, -90}) {
        const Vector3 to = position() + Rotation::FromEuler({0, turn, 0}) * step;
        Vector3 end = to;
        if (World::CheckLineMove(position(), end)) return MoveTo(to, time, face, sendMsg);
    }
    return false;
}

bool BlockEntity::StopMove(Vector3 pos, bool sendMsg) {
    if (_pathFind) _pathFind->StopTryMove();  // also between two tries, when it follows no way
    SetPathFindEnable(false);
    // Without `sendMsg` this drops a move that still waits, which `MoveTo` would otherwise send
    // for a time of 0.
    _moveSendCkeck = sendMsg;
    MoveTo(pos, 0, false, sendMsg);
    _moveSendCkeck = sendMsg;  // told once more, in case the first was too soon after another
    return true;
}

bool BlockEntity::FixMove(Vector3 pos, float dir) {
    SetDirection(dir);
    if (IsMoving()) {
        // Start and time stay, so it arrives at the new goal when it would have reached the old
        // one.
        moveTo = pos;
        return false;
    }
    SetPosition(pos);
    return true;
}

bool BlockEntity::CanMove() const {
    const auto isGait = [this](const std::string& name) {
        return name.empty() || name == _aniIdleName || name == _aniWalkName || name == _aniRunName;
    };
    // Queued motions count as well, so an action that hasn't begun yet already forbids walking.
    return isGait(currentAniName()) && std::all_of(playAniName.begin(), playAniName.end(), isGait);
}

void BlockEntity::ChangeGait(const std::string& gait) {
    if (IsAnimationLast(gait) || !CanMove()) return;
    if (IsAnimationPlay(gait)) ClearAnimation(true, true);
    // Walking goes in between, so that standing and running pass into each other through it.
    AddAnimation(_aniWalkName, true, true);
    AddAnimation(gait, true, true);
}

// Each frame

bool BlockEntity::UpdateMove() {
    _moveSendTime -= Clock::Delta();
    // A quarter shorter than after a halt: 0.15 seconds at the least, 0.6 at the most.
    if (_moveSendCkeck && _moveSendTime <= 0) MoveSend(currentMoveSendTime * moveSendFactor);
    // Both are called before either result is looked at, or a turn would hold up the step.
    const bool turned = UpdateFace();
    const bool went = UpdateStep();
    if (!turned && !went) return false;
    // Frames without turn or step have returned above, so this is reached once, when the later of
    // the two ends.
    if (faceTime >= faceTimeTotal && moveTime >= moveTimeTotal) {
        const auto call = moveCallBack;  // which may set another
        call(*this);
    }
    return true;
}

bool BlockEntity::UpdateFace() {
    if (faceTimeTotal <= 0 || faceTime >= faceTimeTotal) {
        // Marks the turn as ended even when its whole time is 0 or less, as `UpdateMove` compares
        // the two.
        faceTime = faceTimeTotal;
        return false;
    }
    faceTime = std::min(faceTime + Clock::Delta(), faceTimeTotal);
    const Quaternion turn = glm::slerp(faceFrom, faceTo, faceTime / faceTimeTotal);
    SetDirection(Rotation::ToEuler(turn).y);
    return true;
}

bool BlockEntity::UpdateStep() {
    if (!IsMoving()) {
        moveTime = moveTimeTotal;
        return false;
    }
    moveTime += Clock::Delta();
    const bool isThere = moveTime >= moveTimeTotal || position() == moveTo;
    // The last frame mostly overshoots; cut to the whole time, the mix ends exactly at the goal.
    if (isThere) moveTime = moveTimeTotal;
    Vector3 place = glm::mix(moveFrom, moveTo, moveTime / moveTimeTotal);
    place.y = World::GetHeightByPosition(place);
    SetPosition(place);
    if (isThere && IsMainPlayer()) TutorialManager2::CheckStepFinish(TeachConditionType::PosCheck);
    if (isThere && _pathFindEnable) pathFind()->MovePath(false);  // no halt where the way turns
    // The path may just have begun another step, so `IsMoving` is asked afresh and running goes on
    // without a stop.
    ChangeGait(IsMoving() ? _aniRunName : _aniIdleName);
    return true;
}

void BlockEntity::SetPathFindEnable(bool enable) {
    // Only a real change is announced, and the flag is already set when listeners hear of it.
    if (std::exchange(_pathFindEnable, enable) != enable && IsMainPlayer())
        ZOREvent::Raise(OnAutoMove{enable});
}

// The server

void BlockEntity::MoveSend(float sendTime) {
    using namespace Protocol::Outer::Action;
    // The server knows nothing of that farm: it would take the steps for some in the village before.
    if (StateManager::IsState<StateGuideFarm>()) return;
    echoMoveSendTime = Clock::Now();
    // The time that is left, not the whole: a step of 2 seconds told after 0.5 goes out with 1.5.
    ZORProtocol::Send(ePacketId::Q_PlayerMove, Q_PlayerMove{{moveTo.x, moveTo.z}, moveTimeTotal - moveTime});
    _moveSendCkeck = false;
    _moveSendTime = sendTime;
}

void BlockEntity::MeasureMoveEcho() {
    if (echoMoveSendTime <= 0) return;
    // An answer after 0.3 seconds counts as 0.4, of which `UpdateMove` waits three quarters, 0.3
    // again. The slowest one stays in force, so the wait never gets shorter; 0.9 would count as
    // 1.2 and be cut to 0.8.
    const auto echo = static_cast<float>((Clock::Now() - echoMoveSendTime) / 0.75);
    realMoveSendTime = std::max(realMoveSendTime, echo);
    currentMoveSendTime = std::clamp(realMoveSendTime, minMoveSendTime, maxMoveSendTime);
}
