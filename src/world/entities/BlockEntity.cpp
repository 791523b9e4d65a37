/*
 * Runs an entity's frame and joins its path, steps, actions and model into one order. `Update`
 * first lets the path choose a step, then moves; only when it neither turns nor goes does an
 * action that `FixAction` has put off get its turn. Each change of place passes through
 * `SetPosition`, which keeps the registry's cells right. Path and will are components made on
 * demand, and distances are measured to the main player, who may be missing.
 */
#include "world/entities/BlockEntity.h"

#include <cmath>
#include <limits>

#include <fmt/core.h>

#include "data/GameDataManager.h"
#include "data/rows/CreaturesRows.h"
#include "engine/core/time/Clock.h"
#include "events/QuestEvents.h"
#include "events/WorldEvents.h"
#include "events/ZOREvent.h"
#include "protocol/PacketIds.h"
#include "protocol/records/MoveRecords.h"
#include "session/ZORProtocol.h"
#include "world/AiComponent.h"
#include "world/PathFindComponent.h"
#include "world/entities/BlockEntityManager.h"
#include "world/entities/players/PlayerEntity.h"

COMPONENT(BlockEntity);

BlockEntity::~BlockEntity() {
    // The registry's cells hold plain pointers, so an entity that is destroyed directly must leave
    // them here. `RemoveEntity` clears the registry first, and then nothing is left to do.
    if (blockEntityManager) blockEntityManager->Leave(*this);
}

void BlockEntity::SetPosition(Vector3 position) {
    // The registry needs the old place to find the old cell, so it is told before the place
    // changes.
    if (blockEntityManager) blockEntityManager->ResetEntity(*this, ObjectEntity::position(), position);
    ObjectEntity::SetPosition(position);
}

void BlockEntity::Update() {
    if (_pathFindEnable) pathFind()->MovePath(false);
    // `moveTo` is read now because `FixMove` may have changed the goal meanwhile. Nothing is under
    // way, so this call plays the action and clears the id.
    if (!UpdateMove() && _fixActionID >= 0) FixAction(_fixActionID, moveTo, _fixActionDir, 0);
    constexpr float haste = 10;
    // What is left shrinks by the same share in equal times, whatever the frame rate: 90 degrees
    // are about 33 after 0.1 seconds. `TurnModel` drops the last degree, which ends it.
    if (_modelBehind != 0) TurnModel(_modelBehind * std::exp(-haste * Clock::Delta()));
    ObjectEntity::Update();
}

void BlockEntity::ChangeAniName(std::string& name, const std::string& to) {
    // The old name must be compared before it is overwritten.
    if (IsAnimationLast(name)) AddAnimation(to, false, false);
    name = to;
}

// Actions

bool BlockEntity::PlayAction(std::int32_t actionID, Vector3 actionPos, float actionDir, float actionTime,
                             bool sendMsg) {
    SetPathFindEnable(false);
    if (actionID != 0) {
        const auto motion = GameDataManager::GetData<MotionList>(actionID, Key::Row);
        if (!motion) return false;
        const bool added = AddAnimation(motion->Motion._String(), true, true);
        if (added && motion->Loop == 0) AddAnimation(_aniIdleName, false, false);
    } else {
        AddAnimation(_aniIdleName, false, false);
    }
    using namespace Protocol::Outer::Action;
    if (sendMsg)
        ZORProtocol::Send(ePacketId::Q_PlayerAction,
                          Q_PlayerAction{actionID, actionDir, actionPos.x, actionPos.z, actionTime});
    SetDirection(actionDir);
    // The action's own message holds place and time, so the step isn't told as a move. The queued
    // motion keeps `ChangeGait` from putting a gait in its place.
    MoveTo(actionPos, actionTime, false, false);
    return true;
}

bool BlockEntity::FixAction(std::int32_t actionID, Vector3 actionPos, float actionDir, float actionTime) {
    // With a time above 0 the action starts at once, even during a step. Without one, `FixMove`
    // only bends the step under way, and the action waits; a later one replaces it.
    if (actionTime <= 0 && !FixMove(actionPos, actionDir)) {
        _fixActionID = actionID;
        _fixActionDir = actionDir;
        return false;
    }
    PlayAction(actionID, actionPos, actionDir, actionTime, false);
    _fixActionID = -1;
    return true;
}

// Its way and its will

PathFindComponent* BlockEntity::pathFind() {
    if (!_pathFind) {
        _pathFind = object->GetOrAdd<PathFindComponent>();
        _pathFind->entity = this;
    }
    return _pathFind;
}

AiComponent* BlockEntity::aiComponent() {
    if (!_aiComponent) {
        _aiComponent = object->GetOrAdd<AiComponent>();
        _aiComponent->entity = this;
        // `SetAiEnable` may have been called before there was a component; its wish is made good
        // here.
        _aiComponent->SetOn(_aiEnable);
    }
    return _aiComponent;
}

void BlockEntity::SetAiEnable(bool enable) {
    _aiEnable = enable;
    if (_aiComponent) _aiComponent->SetOn(enable);
}

// The player's character

bool BlockEntity::IsMainPlayer() const {
    return this == PlayerEntity::mainPlayer();
}

float BlockEntity::GetDistanceWithPlayer() const {
    const BlockEntity* player = PlayerEntity::mainPlayer();
    // Infinity is below no radius, so `CheckInRange` is false without a player.
    return player ? glm::distance(player->position(), position()) : std::numeric_limits<float>::infinity();
}

float BlockEntity::GetRadiusWithPlayer() const {
    const BlockEntity* player = PlayerEntity::mainPlayer();
    return player ? player->fightAttribute.radius + fightAttribute.radius : 0;
}

std::optional<BiologyList> BlockEntity::BiologyListData() const {
    return std::nullopt;
}

void BlockEntity::PlayTalk(std::int32_t dialogGroup, const BiologyList* data) {
    if (dialogGroup > 0) ZOREvent::Raise(RequestTalk{this, dialogGroup, data});
}

void BlockEntity::LockCamera(std::int32_t index) {
    const Object* bone = FindBone(object, fmt::format("InteractCamera{:02}", index));
    if (!bone) return;
    // The camera is placed by the bone, so model and entity are first put as they will stand after
    // their turns. Otherwise it would be held where a half-finished turn had the bone.
    if (_modelBehind != 0) TurnModel(0);
    if (faceTime < faceTimeTotal) object->transform.SetRotation(faceTo);  // as it will stand
    ZOREvent::Raise(RequestLockCamera{bone->transform.Position(), bone->transform.Rotation(), 0.1f});
    SetDirection(direction());
}
