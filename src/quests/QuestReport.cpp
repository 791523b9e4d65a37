// Handing in a quest.

#include "player/items/ItemRoom.h"
#include "player/progress/PlayerQuests.h"
#include "quests/QuestRequests.h"
#include "quests/QuestService.h"
#include "ui/UIManager.h"
#include "ui/confirm/CheckItemCostUtility.h"

void PlayerQuests::CheckAndCompleteQuest(std::int32_t pkeyQuest, bool checkItemCost, bool sendApi,
                                         Callback<void(bool)> onCheckEnd) {
    using enum CheckItemCostUtility::CheckCostItemResult;
    // Everything is captured by copy, because the cost check gets this as a callback and may call
    // it after the method has returned.
    const auto end = [=](CheckItemCostUtility::CheckCostItemResult result) {
        const auto rewards = QuestService::GetQuestReward(pkeyQuest);
        // The storage is looked at only when the cost check lets the player go on.
        const bool mayReport = result == ContinueCost && ItemRoom::CheckStorageSizeEnought(rewards, true);
        // The caller hears the verdict before the request is sent, and also when sendApi is false
        // and nothing will be sent.
        onCheckEnd(mayReport);
        if (mayReport && sendApi) ZORProtocol::Request_Q_QuestReport(pkeyQuest);
    };
    if (!checkItemCost) return end(ContinueCost);
    CheckItemCostUtility::CheckItemGiveQuest(pkeyQuest, {}, {UIManager::instance(), end});
}
