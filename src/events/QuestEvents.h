#pragma once

#include <cstdint>

#include "engine/core/life/Ref.h"
#include "engine/math/Vector.h"
#include "protocol/enums/quests/NpcQuestState.h"

class BlockEntity;
struct BiologyList;

/// Somebody in the village has something to say to the player.
struct RequestTalk {
    Ref<BlockEntity> Speaker;
    std::int32_t DialogGroup = 0;
    const BiologyList* Creature = nullptr;  // the speaker's row, if it has one
};

// The player's order board. Its slots count from 0.

/// The board has come, at game entry or after a lost connection: whatever shows it looks at it anew.
struct RequestUpdateOrderBuilding {};
/// A new order lies in the slot.
struct OnGetNewOrderSuccess {
    std::int32_t OrderIndex = 0;
};
/// The slot is empty, and so for a while.
struct OnAbortOrderSuccess {
    std::int32_t OrderIndex = 0;
};
/// The player delivers an order: a key of `OrderList`. The server hasn't answered yet.
struct OnOrderDelivering {
    std::int32_t PKeyOrder = 0;
};
/// The slot is empty until the next order comes, or its order asks for help no longer.
struct OnOrderSlotChanged {
    std::int32_t OrderIndex = 0;
};
/// An order has been fulfilled, and its slot is empty.
struct OnOrderCompleted {};
/// Asks the order building to show that an order leaves.
struct RequestOrderBuildingPerform {
    bool isAdOrder = false;
};

// Orders that ask for help, the player's own or those of the village being visited

/// The player's order asks for help now.
struct OnHelpOrderAddSuccess {
    std::int32_t OrderIndex = 0;
};
/// The player has helped.
struct OnHelpOrderAssistSuccessed {};
/// Somebody has helped.
struct OnGetHelpOrderNotifyAssist {
    std::int32_t OrderIndex = 0;
};
/// Those of the village being visited are known, or known anew.
struct OnVillageHelpOrders {};
/// In the village being visited an order asks for help.
struct OnHelpOrderNotifyAdd {
    std::int32_t orderIndex = 0;
};
/// In the village being visited an order asks no longer.
struct OnHelpOrderNotifyRemove {
    std::int32_t orderIndex = 0;
};

/// Leads the player to somebody or something (`quests/guide/PlayerGuideManager.h`): the kind of guidance, and
/// what it needs to know.
struct RequestGuidePlayer {
    std::int32_t GuideType = 0;
    std::int32_t Param1 = 0, Param2 = 0, Param3 = 0;
};

// Quests

/// The player's quests have changed, or one couldn't be started.
struct RequestQuestRefresh {};
/// The answer to the report of a quest: its key, or 0 when it was refused.
struct OnQuestCompleted {
    std::int32_t PKeyQuest = 0;
};
/// The player has taken one of the four boxes of the day.
struct OnQuestDailyRewardReceived {
    std::uint16_t flagId = 0;  // from 0
};

// Villagers

/// A conversation begins, the shop of a villager opens, or the wardrobe.
struct OnInteractiveStarted {};
/// The conversation is over, a shop without a villager opens, or the wardrobe is left.
struct OnInteractiveEnded {};
/// Where a villager stands, and what the small map shows there.
struct RequestUIMapDisplayIcon {
    std::int32_t BiologyId = 0;
    eNPCQuestState QuestState = eNPCQuestState::None;
    Vector3 Position;
};
