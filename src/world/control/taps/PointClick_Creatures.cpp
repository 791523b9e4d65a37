/*
 * Answers taps on animals, villagers, players and the characters to choose from. Start finds the
 * entity, and without it every tap is declined. A click on an animal or villager checks whether a
 * meeting is possible, sends the player walking and leaves the rest to a callback, Greet or Meet.
 * Taps on players and characters raise an event at once.
 */
#include "world/control/taps/PointClick_Creatures.h"

#include <algorithm>

#include "data/rows/CreaturesRows.h"
#include "engine/core/Binder.h"
#include "engine/core/Log.h"
#include "events/SocialEvents.h"
#include "events/WorldEvents.h"
#include "events/ZOREvent.h"
#include "player/CacheLoginData.h"
#include "player/PlayerData.h"
#include "player/PlayerProfile.h"
#include "player/activities/PlayerActivity.h"
#include "ui/UIManager.h"
#include "ui/dialog/UIPromptMessage.h"
#include "world/AiComponent.h"
#include "world/entities/players/PlayerEntity.h"
#include "world/entities/players/PlayerRide.h"

COMPONENT(PointClick_Animal);
COMPONENT(PointClick_NPC);
COMPONENT(PointClick_Players);
COMPONENT(PointClick_Avatar);

static std::int32_t GreetingOf(const std::optional<BiologyList>& row) {
    return row ? row->BiologyGreetTalk : 0;
}

// Animal

void PointClick_Animal::Start() {
    entity = object->GetAbove<BlockEntity>();
    if (!entity) return Log::Write(Log::Level::Error, "PointClick_Animal : miss AnimalEntity", object);
    // Lets the entity pass on clicks that reach it by other ways, such as the button of its label.
    entity->objectPointCLick = this;
}

bool PointClick_Animal::OnObjectClick() {
    LogClick();
    const std::uint32_t ownVillage = PlayerData::Of<PlayerProfile>().village.VillageId;
    // Declined taps return false, so the player just walks there.
    if (!entity || !entity->show() || CacheLoginData::village_id() != static_cast<std::int32_t>(ownVillage))
        return false;
    PlayerEntity::WalkTo(entity->position(), entity->fightAttribute.radius,
                         {this, &PointClick_Animal::Greet});
    return true;
}

void PointClick_Animal::Greet() {
    // Asked again, for the entity may have gone during the walk. If the animal doesn't join in,
    // the player stays mounted.
    if (!entity || !entity->aiComponent()->AnimalInteract()) return;
    PlayerRide::GetOff();
    const auto row = entity->BiologyListData();
    // The pointer leads into the local row and is good only until this method returns.
    entity->PlayTalk(GreetingOf(row), row ? &*row : nullptr);
}

// Villager

void PointClick_NPC::Bind(Binder& bind) {
    BIND_FIELDS(bind, type, offset);
}

void PointClick_NPC::Start() {
    entity = object->GetAbove<BlockEntity>();
    if (!entity) return Log::Write(Log::Level::Error, "PointClick_NPC : miss BioEntity", object);
    entity->objectPointCLick = this;
}

std::int32_t PointClick_NPC::WhyNotMeet() const {
    // Talking is always possible; only the events window depends on what the player is doing.
    return type == PointClickNPC_ClickType::Talk ? 0 : PlayerActivity::WhyNotOpen();
}

bool PointClick_NPC::OnObjectClick() {
    LogClick();
    if (!entity || !entity->show() || UIPromptMessage::Refuse(WhyNotMeet())) return false;
    const Vector3 before = entity->position() + entity->object->transform.Forward() + offset;
    // The walk may end that early, and still its bubble is to be seen from there.
    constexpr float early = 0.2f;
    // Whoever stops within reach of that place is still inside the entity's radius, with 0.2 to
    // spare. With a radius of 3 and no offset the place is 1 away, so reach is 3 - 1 - 0.2 = 1.8.
    // A far offset can make it negative, hence the lower bound of 0; the upper bound is the
    // entity's own radius.
    const float reach = entity->GetRadiusWithPlayer() - glm::distance(before, entity->position()) - early;
    PlayerEntity::WalkTo(before, std::clamp(reach, 0.0f, entity->fightAttribute.radius),
                         {this, &PointClick_NPC::Meet});
    return true;
}

void PointClick_NPC::Meet() {
    // Needs no entity, so the window opens even if the villager has gone meanwhile.
    if (type == PointClickNPC_ClickType::OpenUIEvent) return UIManager::OpenUI("UIEvent");
    if (entity) entity->PlayTalk(GreetingOf(entity->BiologyListData()), nullptr);
}

// Player

void PointClick_Players::Start() {
    // Looked for on this very object, not above it as for animals and villagers.
    playerEntity = object->Get<PlayerEntity>();
    if (!playerEntity) Log::Write(Log::Level::Error, "PointClick_Players : miss PlayerEntity", object);
}

bool PointClick_Players::OnObjectClick() {
    LogClick();
    // A tap on oneself isn't taken.
    if (!playerEntity || playerEntity->entityID == OwnId()) return false;
    ZOREvent::Raise(RequestShowProfile{static_cast<std::uint32_t>(playerEntity->entityID)});
    return true;
}

bool PointClick_Avatar::OnObjectClick() {
    // There is no test for the own id here, unlike in the base class, whose Start has set
    // playerEntity.
    if (!playerEntity) return false;
    ZOREvent::Raise(RequestSelectPlayer{playerEntity});
    return true;
}
