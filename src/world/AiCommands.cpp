// The commands of creatures: whether one may be carried out now, and the deed.

#include <algorithm>
#include <limits>

#include <glm/geometric.hpp>

#include "data/resources/PlayerHas.h"
#include "data/rows/CreaturesRows.h"
#include "engine/math/Random.h"
#include "session/TimeComponent.h"
#include "world/AiComponent.h"
#include "world/PathFindComponent.h"
#include "world/domain/Building.h"
#include "world/entities/BlockEntityManager.h"

// Distances of commands are hundredths of a unit.
static float Units(std::int32_t hundredths) {
    // 250 becomes 2.5.
    return static_cast<float>(hundredths) / 100;
}

// Conditions. The command's value stands on the left, what is on the right.

std::optional<int> AiComponent::FlagOf(std::int32_t owner, std::int32_t id) const {
    // The order gives the values used in the commands: 0, 1 and 2. Any other owner, or a missing
    // target, yields no flag at all, which Check takes as a failed condition whatever the
    // operator.
    enum { Everybody, Self, Target };
    if (owner == Everybody) return GetGlobalAiFlag(id);
    if (owner == Self) return GetLoaclAiFlag(id);
    const AiComponent* target = owner == Target ? GetLockOnAiComponet() : nullptr;
    return target ? std::optional<int>(target->GetLoaclAiFlag(id)) : std::nullopt;
}

// One building closer than the view range is enough; a distance equal to it doesn't count. An
// empty list or a missing entity gives false.
bool AiComponent::IsNear(const std::vector<Building*>& buildings) const {
    return entity && std::ranges::any_of(buildings, [this](const Building* building) {
               const Vector3 place = building->object->transform.Position();
               return glm::distance(place, entity->position()) < entity->fightAttribute.viewRange;
           });
}

bool AiComponent::Plays(const BlockEntity* who, const AiCmd& cmd) const {
    const std::string motion = AnimationName(cmd.ConditionParam01);
    // Answered before the comparison, so that no operator can turn a missing creature or an
    // unnamed animation into a true condition.
    if (!who || motion.empty()) return false;
    const int plays = who->IsAnimationPlay(motion, cmd.ConditionParam02 == 1, cmd.ConditionParam03 == 1);
    return CmpValue(static_cast<eAIOp>(cmd.ConditionOp), cmd.ConditionParam04, plays);
}

// Tells whether the command's condition holds now, and changes nothing in the creature. What a
// condition needs, such as a target or a building, is tested before the comparison, so its absence
// gives false even for an operator that asks for inequality.
bool AiComponent::Check(const AiCmd& cmd) const {
    const auto condition = static_cast<eAiCondition>(cmd.ConditionType);
    const auto op = static_cast<eAIOp>(cmd.ConditionOp);
    const std::int32_t first = cmd.ConditionParam01, second = cmd.ConditionParam02;
    if (aiDebug)
        Note(fmt::format("AI Check [{}] [{}({})][{}({}][{}][{}][{}][{}]", cmd.Pkey, cmd.ConditionType,
                         EnumName(condition), cmd.ConditionOp, EnumName(op), first, second,
                         cmd.ConditionParam03, cmd.ConditionParam04));
    switch (condition) {
        case eAiCondition::None:
            return true;
        case eAiCondition::Flag: {
            const auto flag = FlagOf(first, second);
            return flag && CmpValue(op, cmd.ConditionParam03, *flag);
        }
        case eAiCondition::Monent:
            return CmpValue(op, first, TimeComponent::CurrentMonent());
        case eAiCondition::Season:
            return CmpValue(op, first, TimeComponent::CurrentSeason());
        // The two building conditions ignore the operator and the other parameters: they ask only
        // whether such a building is within view.
        case eAiCondition::BuildingPkey:
            return IsNear(Building::GetBuildingByPkey(first));
        case eAiCondition::BuildingGroup:
            return IsNear(Building::GetBuildingByLevelGroup(first));
        case eAiCondition::Quest:
            return CmpValue(op, second, static_cast<std::int32_t>(PlayerHas(Owned::Quest, first)));
        case eAiCondition::TargetDist:
            // With a first parameter of 300, 3.0 stands on the left and the measured distance on
            // the right, so the operator reads from the command's side.
            return lockOnObj && entity &&
                   CmpValue(op, Units(first),
                            glm::distance(lockOnObj->transform.Position(), entity->position()));
        case eAiCondition::TargetCheck:
            // A yes or no is turned into 1 or 0 so that the same operators serve here too.
            return CmpValue(op, first, lockOnObj ? 1 : 0);
        case eAiCondition::TargetType:
            return CmpValue(op, cmd.ConditionParam03, CheckTargetType(first, second) ? 1 : 0);
        case eAiCondition::TargetAction:
            return Plays(GetLockOnBlockEntity(), cmd);
        case eAiCondition::SelfAction:
            return Plays(entity, cmd);
        case eAiCondition::BuildingDist: {
            const Building* building = LockOnBuilding();
            return building && entity &&
                   CmpValue(op, Units(first), glm::distance(building->GetCenterPos(), entity->position()));
        }
    }
    return false;
}

// Deeds. One that takes its time is done when it says so.

bool AiComponent::Walk(Vector3 place, float distance) {
    // The deeds from here on use entity without testing it; Do has made sure of it before it calls
    // them.
    return entity->pathFind()->MovePath(place, distance, entity->IsMainPlayer(), {}, true);
}

bool AiComponent::WalkAbout(Vector3 middle, const AiCmd& cmd) {
    const float range = Units(cmd.BehaviorParam01);
    const auto away = [=] { return Random::Range(-range, range + 1); };
    // Both axes are drawn separately, so the goal lies in a square around the middle, not in a
    // circle. The height stays that of the middle.
    const float x = away(), z = away();
    return Walk(middle + Vector3(x, 0, z), Units(cmd.BehaviorParam02));
}

// Parameter one chooses between a fixed direction (0), a turn from the present one (1) and the
// target (2). For the target, the degrees are added after facing it, so 180 turns the creature's
// back to it.
bool AiComponent::Face(const AiCmd& cmd) {
    enum { Direction, Turn, Target };
    const auto degrees = static_cast<float>(cmd.BehaviorParam02);
    // Kept from before any turn, because LetModelFollow needs the old direction once the new one
    // is set.
    const float before = entity->direction();
    if (cmd.BehaviorParam01 == Target) {
        if (!lockOnObj) return false;
        entity->FaceTo(lockOnObj->transform.Position() - entity->position(), 0);
    }
    if (cmd.BehaviorParam01 == Direction)
        entity->SetDirection(degrees);
    else if (cmd.BehaviorParam01 == Turn || cmd.BehaviorParam01 == Target)
        entity->SetDirection(entity->direction() + degrees);
    entity->LetModelFollow(before);
    return true;
}

bool AiComponent::UseBuilding(Building& building, std::int32_t action) {
    constexpr float near = 0.1f;
    const Vector3 point = building.GetAnimationPointPos();
    // Creatures farther than 0.1 from the animation point are refused, so a walk such as
    // MoveToInteractiveStart has to bring them there first. The small rest is closed by setting
    // the position outright.
    if (glm::distance(entity->position(), point) > near) return false;
    const float before = entity->direction();
    entity->SetPosition(point);
    entity->SetDirection(building.GetAnimationPointDirection());
    entity->LetModelFollow(before);
    // The building starts its part before the creature's action is tried, and so plays even if
    // PlayAction returns false.
    building.PlayInteractive();
    return entity->PlayAction(action, entity->position(), entity->direction(), 0, entity->IsMainPlayer());
}

// Carries out the command's deed and returns whether it was accepted. Flags come first because
// they work without an entity; everything after them needs one. Deeds that lack their target or
// building return false and do nothing.
bool AiComponent::Do(const AiCmd& cmd, float /*elapsedTime*/) {
    const std::int32_t first = cmd.BehaviorParam01, second = cmd.BehaviorParam02;
    const auto behaviour = static_cast<eAiBehavior>(cmd.BehaviorType);
    if (aiDebug)
        Note(fmt::format("AI Do [{}] [{}({})][{}][{}][{}][{}]", cmd.Pkey, cmd.BehaviorType,
                         EnumName(behaviour), first, second, cmd.BehaviorParam03, cmd.BehaviorParam04));
    if (behaviour == eAiBehavior::None) return true;
    // A second parameter of 1 sets the flag, and any other value clears it. The comma makes the
    // result true either way.
    if (behaviour == eAiBehavior::GlobalFlag) return _setGlobalAiFlag(first, second == 1), true;
    if (behaviour == eAiBehavior::LocalFlag) return _setLocalAiFlag(first, second == 1), true;
    if (!entity) return false;
    Building* building = LockOnBuilding();
    switch (behaviour) {
        case eAiBehavior::MoveRandom:
            return WalkAbout(entity->position(), cmd);
        case eAiBehavior::MoveRandomByTarget:
            return lockOnObj && WalkAbout(lockOnObj->transform.Position(), cmd);
        case eAiBehavior::MoveRandomByBuilding:
            return building && WalkAbout(building->GetCenterPos(), cmd);
        // Parameter four chooses the goal: 1 is the target, 0 the point given by the first two
        // parameters, and anything else fails. The point is in whole units, unlike the distance,
        // so 12 means 12 and not 0.12.
        case eAiBehavior::MoveTo: {
            const float distance = Units(cmd.BehaviorParam03);
            if (cmd.BehaviorParam04 == 1) return lockOnObj && Walk(lockOnObj->transform.Position(), distance);
            return cmd.BehaviorParam04 == 0 &&
                   Walk({static_cast<float>(first), 0, static_cast<float>(second)}, distance);
        }
        case eAiBehavior::Action:
            return entity->PlayAction(first, entity->position(), entity->direction(), 0,
                                      entity->IsMainPlayer());
        // A first parameter outside 0 to 2 changes no animation, yet the deed still counts as
        // done.
        case eAiBehavior::ChangeAnimation:
            if (first == 0) entity->SetAniIdleName(AnimationName(second));
            if (first == 1) entity->SetAniWalkName(AnimationName(second));
            if (first == 2) entity->SetAniRunName(AnimationName(second));
            return true;
        case eAiBehavior::LockOnTarget:
            // The largest float stands for no limit on the range.
            return LockOnNewTarget(first, second, std::numeric_limits<float>::max());
        case eAiBehavior::LockOnTargetRange:
            return LockOnNewTarget(first, second, Units(cmd.BehaviorParam03));
        case eAiBehavior::UnLockTarget:
            lockOnObj = nullptr;
            return true;
        case eAiBehavior::FaceTo:
            return Face(cmd);
        case eAiBehavior::InteractiveWithBuilding:
            return building && UseBuilding(*building, first);
        case eAiBehavior::MoveToInteractiveStart:
            return building && Walk(building->GetAnimationPointPos(), 0);
        case eAiBehavior::Invisible:
            entity->SetShow(first == 1);
            return true;
        case eAiBehavior::Destory:
            // The entity is taken out of the registry while its ID can still be read, and only
            // then is its object destroyed.
            if (BlockEntityManager* registry = entity->blockEntityManager)
                registry->RemoveEntity(entity->entityID, false);
            entity->object->Destroy();
            return true;
        default:
            return false;
    }
}
