// Quests that send the player to a place: the client sees when somebody stands there, not the server.

#include <algorithm>

#include "data/GameDataManager.h"
#include "data/rows/QuestsRows.h"
#include "engine/core/AtStart.h"
#include "player/PlayerData.h"
#include "player/progress/PlayerQuests.h"
#include "quests/QuestRequests.h"
#include "world/entities/players/PlayerEntity.h"

using Protocol::eQuestCondition;
using Protocol::Data::QuestConditionData;

namespace {

/// The place that the quest leads to, if it leads to one.
std::optional<QuestConditionData> PlaceOf(const Protocol::Data::QuestData& quest) {
    const auto row = GameDataManager::GetData<QuestList>(quest.PKeyQuest, Key::Full, false);
    // A quest without a row counts as leading nowhere, so both callers pass over it.
    if (!row || row->ConditionType != static_cast<std::int32_t>(eQuestCondition::Locate)) return std::nullopt;
    return QuestConditionData{eQuestCondition::Locate, row->ConditionParam01, row->ConditionParam02,
                              row->ConditionParam03};
}

/// Heights don't count.
bool IsThere(const PlayerEntity& player, const QuestConditionData& place) {
    const Vector3 at = player.position();
    // `Param2` is the place's x and `Param3` its z. With the place at (100, 200) and the player at
    // x 97, z 196, the way is (3, 4) and its length 5, so the radius must be more than 5.
    const Vector2 way(static_cast<float>(place.Param2) - at.x, static_cast<float>(place.Param3) - at.z);
    return glm::length(way) < player.fightAttribute.radius;
}

void LookForPlaces() {
    PlayerData::Of<PlayerQuests>().CheckReachQuestPosition();
}

// Without a main player the check below changes nothing, so it is repeated when the main player
// changes.
const AtStart arrivals([] {
    PlayerEntity::MainPlayerChanged().Add(
        +[](PlayerEntity*) { PlayerData::Of<PlayerQuests>().CheckHasGoToLocationQuest(); });
});

}  // namespace

void PlayerQuests::CheckHasGoToLocationQuest() const {
    if (!PlayerEntity::mainPlayer()) return;
    const bool leadsSomewhere = std::ranges::any_of(
        m_playerQuests, [](const QuestData& quest) { return PlaceOf(quest).has_value(); });
    // An empty callback ends the looking when no quest leads to a place.
    PlayerEntity::QuestCheckPositionCallback =
        leadsSomewhere ? Callback<void()>(&LookForPlaces) : Callback<void()>();
}

void PlayerQuests::CheckReachQuestPosition() const {
    const PlayerEntity* player = PlayerEntity::mainPlayer();
    if (!player) return;
    for (const QuestData& quest : m_playerQuests) {
        const auto place = PlaceOf(quest);
        if (!place || !IsThere(*player, *place)) continue;
        // The loop goes on after a hit: two quests whose places are both reached send a request
        // each.
        ZORProtocol::Request_Q_UpdateQuestProgress(*place);
        // Left in place, the callback would send the same arrival again at its next call.
        PlayerEntity::QuestCheckPositionCallback = {};  // until the server says what has changed
    }
}
