#include "player/items/ItemRoom.h"

#include <map>

#include "data/GameDataManager.h"
#include "engine/core/Log.h"
#include "player/PlayerData.h"
#include "player/items/PlayerStorage.h"
#include "ui/dialog/UIPromptMessage.h"

using Protocol::eItemType;

namespace {

constexpr std::int32_t warehouseIsTooSmall = 1810054;
constexpr std::int32_t noStorage = -1;  // an item that its row puts nowhere

/// By what the server grants.
std::int64_t FreePlaces(eItemType type) {
    const auto& storage = PlayerData::Of<PlayerItems>().Of(type);
    return storage.GetStorageSize() - storage.GetUseCount();
}

std::int64_t RoundUp(std::int64_t count, std::int64_t stack) {
    return (count + stack - 1) / stack;
}

}  // namespace

std::int32_t ItemRoom::WhyNoRoom(std::span<const Gain> gains) {
    std::map<std::int32_t, Gain> sums;  // of each item: an open stack is filled up only once
    for (const Gain& gain : gains)
        sums.try_emplace(gain.item.Pkey, gain.item).first->second.count += gain.count;
    std::int64_t backpack = 0, warehouse = 0;
    for (const auto& [key, gain] : sums) {
        const Itemlist& item = gain.item;
        switch (static_cast<eItemType>(item.ItemDepositType)) {
            case eItemType::Warehouse:
                warehouse += GetNeedSlotCount(item, gain.count);
                break;
            case eItemType::Backpack:
                backpack += GetNeedSlotCount(item, gain.count);
                break;
            case eItemType::None:
                break;
            default:
                Log::Error("ItemList {} 出現例外的放置空間：{}", item.Pkey, item.ItemDepositType);
                return noStorage;
        }
    }
    if (FreePlaces(eItemType::Backpack) < backpack) return backpackIsFull;
    return FreePlaces(eItemType::Warehouse) < warehouse ? warehouseIsFull : 0;
}

std::int32_t ItemRoom::WhyNoRoom(std::span<const Reward> rewards) {
    std::vector<Gain> gains;
    for (const Reward& reward : rewards) {
        if (reward.RewardType != eRewardType::Item) continue;
        if (const auto item = reward.getItemListData())
            gains.push_back({*item, static_cast<std::uint32_t>(std::max(reward.Num, 0))});
    }
    return WhyNoRoom(gains);
}

static bool IsNothing(std::int32_t why, bool showMessage) {
    if (showMessage && why == noStorage) UIPromptMessage::CenterMsg("err_slot_not_enought");
    return showMessage ? !UIPromptMessage::Refuse(why) : why == 0;
}

bool ItemRoom::CheckStorageSizeEnought(std::span<const Gain> gains, bool showMessage) {
    return IsNothing(WhyNoRoom(gains), showMessage);
}

bool ItemRoom::CheckStorageSizeEnought(std::span<const Reward> rewards, bool showMessage) {
    return IsNothing(WhyNoRoom(rewards), showMessage);
}

bool ItemRoom::CheckStorageSizeEnought(const Itemlist& item, std::int32_t count, bool showMessage) {
    const Gain gain{item, static_cast<std::uint32_t>(std::max(count, 0))};
    return CheckStorageSizeEnought(std::span(&gain, 1), showMessage);
}

bool ItemRoom::CheckStorageSizeEnought(std::int32_t itemPKey, std::int32_t count, bool showMessage) {
    const auto item = GameDataManager::GetData<Itemlist>(itemPKey, Key::Any);
    return item && CheckStorageSizeEnought(*item, count, showMessage);
}

bool ItemRoom::CheckHasRemainSize(std::int32_t itemPKey, std::int32_t need) {
    const auto item = GameDataManager::GetData<Itemlist>(itemPKey, Key::Any);
    if (!item) return false;
    const auto type = static_cast<eItemType>(item->ItemDepositType);
    return PlayerData::Of<PlayerItems>().GetStorageRemainCount(type) >= need;
}

std::int32_t ItemRoom::WhyNoRoom(std::int32_t need) {
    const auto& items = PlayerData::Of<PlayerItems>();
    if (items.GetStorageRemainCount(eItemType::Backpack) < need) return backpackIsFull;
    return items.GetStorageRemainCount(eItemType::Warehouse) < need ? warehouseIsTooSmall : 0;
}

bool ItemRoom::CheckBackpackAndWarehouseHasRemainSize(std::int32_t need, bool showMessage) {
    return IsNothing(WhyNoRoom(need), showMessage);
}

std::int32_t ItemRoom::GetCalculateNeedSize(std::span<const ItemData> items) {
    std::int64_t places = 0;
    for (const ItemData& entry : items) {
        const auto item = GameDataManager::GetData<Itemlist>(entry.PKeyItem, Key::Full);
        if (!item || entry.Num == 0) continue;
        places += item->ItemMaxStack > 0 ? RoundUp(entry.Num, item->ItemMaxStack) : 1;
    }
    return static_cast<std::int32_t>(places);
}

std::int32_t ItemRoom::GetNeedSlotCount(const Itemlist& item, std::int64_t count) {
    if (count < 1) return 0;
    const std::int64_t stack = item.ItemMaxStack;
    if (stack <= 0) {
        Log::Error("物品被設定堆疊量為 0！{}", item.Pkey);
        return 0;
    }
    const std::int64_t open = PlayerData::Of<PlayerItems>().GetSingleStorageItem(item.Pkey).Num % stack;
    if (open > 0) count -= stack - open;
    return static_cast<std::int32_t>(std::max<std::int64_t>(RoundUp(count, stack), 0));
}
