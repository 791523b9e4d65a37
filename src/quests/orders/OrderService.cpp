/*
 * Compares an order's conditions with the player's storage and maps a quality number to its icon.
 * Neither function keeps state of its own.
 */
#include "quests/orders/OrderService.h"

#include <map>

#include "data/GameDataManager.h"
#include "data/rows/ItemsRows.h"
#include "engine/core/Log.h"
#include "player/PlayerData.h"
#include "player/items/PlayerStorage.h"
#include "quests/orders/AOrderModel.h"

bool OrderService::CheckConditions(std::span<const Protocol::Data::OrderCondition> conditions) {
    if (conditions.empty()) return false;
    // Sums the demand for each item, so that the same goods don't satisfy two conditions: with 5
    // owned and conditions of 3 and 4, the first passes and the second fails at 7.
    std::map<std::int32_t, std::int64_t> needed;  // by item
    for (const auto& condition : conditions) {
        // A blank condition asks for nothing, so a list of blanks alone passes, unlike an empty
        // list.
        if (condition.PKeyDrop == 0) continue;
        const auto drop = GameDataManager::GetData<DropList>(condition.PKeyDrop, Key::Full, false);
        if (!drop) {
            Log::Error("no dropData");
            return false;
        }
        const auto owned = PlayerData::Of<PlayerItems>().GetSingleStorageItem(drop->DropItemId).Num;
        if (owned < (needed[drop->DropItemId] += drop->DropCount)) return false;
    }
    return true;
}

std::string OrderService::GetQualityIconPath(std::int32_t quality) {
    switch (static_cast<eOrderQuality>(quality)) {
        case eOrderQuality::S:
            return "Icon/img_072_1";
        case eOrderQuality::A:
            return "Icon/img_070";
        case eOrderQuality::B:
            return "Icon/img_071";
        case eOrderQuality::C:
            return "Icon/img_072";
        default:
            Log::Error("例外的訂單等級列舉：{}", quality);
            return {};
    }
}
