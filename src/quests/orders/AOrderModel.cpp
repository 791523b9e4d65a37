/*
 * Turns an order's conditions into a merged list of things, and compares orders by kind and slot.
 */
#include "quests/orders/AOrderModel.h"

#include <algorithm>
#include <typeinfo>

#include "data/GameDataManager.h"
#include "data/rows/ItemsRows.h"

using Protocol::Data::OrderCondition;

const std::vector<ResData>& AOrderModel::conditionDatas() const {
    // Worked out once and then kept, so an order's conditions must not change after the first
    // call.
    if (!_conditionDatas) _conditionDatas = CheckConditions(orderConditons());
    return *_conditionDatas;
}

std::vector<ResData> AOrderModel::CheckConditions(std::span<const OrderCondition> conditions) {
    std::vector<ResData> things;
    for (const OrderCondition& condition : conditions) {
        const auto drop = GameDataManager::GetData<DropList>(condition.PKeyDrop, Key::Full, false);
        if (!drop) continue;
        // Further drops of the same item raise the existing entry: drops of 3 and 4 add 7 to its
        // count.
        const auto same = std::ranges::find(things, drop->DropItemId, &ResData::itemListPKey);
        if (same == things.end())
            things.push_back(ResData::NewDropData(*drop));
        else
            same->count += drop->DropCount;
    }
    return things;
}

bool AOrderModel::checkEquals(const AOrderModel* other) const {
    return other && typeid(*this) == typeid(*other) && orderIndex() == other->orderIndex();
}
