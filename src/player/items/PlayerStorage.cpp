/*
 * Keeps the backpack and the warehouse, each as the server's list of counts and as the stacks cut
 * from it. The methods here that change a server list end in SetItemsForDisplay, which rebuilds
 * the stacks and tells listeners. Checks for owning an item and searches by use read the server's
 * list, while tabs, single lookups and used places go by the stacks. PlayerItems picks the storage
 * or joins the two.
 */
#include "player/items/PlayerStorage.h"

#include <algorithm>
#include <limits>

#include "data/GameDataManager.h"
#include "data/rows/ItemsRows.h"
#include "engine/core/Log.h"
#include "events/PlayerEvents.h"
#include "events/ZOREvent.h"
#include "player/PlayerPart.h"

PLAYER_PART(PlayerItems);

using Protocol::eItemType;
using Protocol::eTransformType;

namespace PlayerStorage {

// The pointer leads into the vector, so it is good only until the list grows or is cleared. Key 0
// finds an entry that MinusItem has emptied.
ItemData* Storage::Find(std::int32_t itemKey) {
    const auto found = std::find_if(m_itemsFromServer.begin(), m_itemsFromServer.end(),
                                    [&](const ItemData& item) { return item.PKeyItem == itemKey; });
    return found == m_itemsFromServer.end() ? nullptr : &*found;
}

// Nothing is merged: an item already listed would get a second entry, so a fresh list needs
// ClearItems first.
void Storage::SetItems(const std::vector<ItemData>& items) {
    m_itemsFromServer.insert(m_itemsFromServer.end(), items.begin(), items.end());
    SetItemsForDisplay();
}

// A count of 0 keeps the entry, but it yields no stack and HasItem says no.
void Storage::SetSingleItem(std::int32_t itemKey, std::uint16_t count) {
    if (ItemData* item = Find(itemKey))
        item->Num = count;
    else
        m_itemsFromServer.push_back({itemKey, count});
    SetItemsForDisplay();
}

void Storage::AddItem(std::int32_t itemKey, std::uint16_t count) {
    // An int, because the sum below is one too and can pass the 16-bit limit: 65000 + 1000 is held
    // at 65535 instead of wrapping round to 464.
    constexpr int most = std::numeric_limits<std::uint16_t>::max();
    // A new item takes over an emptied entry before the list is made longer.
    if (ItemData* item = Find(itemKey))
        item->Num = static_cast<std::uint16_t>(std::min(item->Num + count, most));
    else if (ItemData* empty = Find(0))
        *empty = {itemKey, count};
    else
        m_itemsFromServer.push_back({itemKey, count});
    SetItemsForDisplay();
}

void Storage::MinusItem(std::int32_t itemKey, std::uint16_t count) {
    if (ItemData* item = Find(itemKey)) {
        // Taking as many as there are, or more, empties the entry without erasing it, so the count
        // never drops below 0 and AddItem can fill the place again.
        if (item->Num > count)
            item->Num = static_cast<std::uint16_t>(item->Num - count);
        else
            *item = {};
    }
    SetItemsForDisplay();
}

std::vector<ItemData> Storage::GetStorageItemsByType(eTransformType type) const {
    std::vector<ItemData> items;
    for (const ItemData& item : m_itemsFromServer) {
        // Emptied entries are passed over before the lookup, which would otherwise log an error
        // for them.
        if (item.Num == 0) continue;
        const auto row = GameDataManager::GetData<Itemlist>(item.PKeyItem, Key::Full);
        if (!row)
            Log::Error("No item data = {}", item.PKeyItem);
        else if (eTransformType{row->TransformType} == type)
            items.push_back(item);
    }
    return items;
}

bool Storage::HasItem(std::int32_t itemKey) const {
    return std::any_of(m_itemsFromServer.begin(), m_itemsFromServer.end(),
                       [&](const ItemData& item) { return item.PKeyItem == itemKey && item.Num > 0; });
}

void Storage::SetItemsForDisplay() {
    m_items.clear();
    for (const ItemData& item : m_itemsFromServer) {
        if (item.PKeyItem == 0) continue;
        const auto row = GameDataManager::GetData<Itemlist>(item.PKeyItem, Key::Full);
        if (!row) {
            Log::Error("no data in Itemlist itemPkey : {}", item.PKeyItem);
            continue;
        }
        // With a limit of 99, a count of 250 becomes stacks of 99, 99 and 52. Without a limit the
        // whole count is one stack; if that count is 0 the loop isn't entered, so its step of 0
        // does no harm.
        const int most = row->ItemMaxStack > 0 ? row->ItemMaxStack : item.Num;
        for (int left = item.Num; left > 0; left -= most)
            m_items.push_back({item.PKeyItem, static_cast<std::uint16_t>(std::min(left, most))});
    }
    // Raised last, so that listeners read the finished stacks.
    ZOREvent::Raise(OnStorageItemModified{m_storageType});
}

}  // namespace PlayerStorage

bool PlayerItems::TryGetSingleStorageItem(eItemType type, std::int32_t tab, std::int32_t itemKey,
                                          ItemData& found) const {
    // A key below rowsPerTable is only the row's part and is completed first, since stacks carry
    // full keys.
    if (itemKey < TableName::rowsPerTable) itemKey = TableTool<Itemlist>::MakeFullID(itemKey);
    found = {};
    // The tab's stacks need a name of their own: the loop below refers either to them or to the
    // storage's list, without copying.
    const auto tabItems = tab == 0 ? std::vector<ItemData>() : GetStorageItems(type, tab);
    for (const ItemData& item : tab == 0 ? Of(type).GetItems() : tabItems) {
        if (item.PKeyItem != itemKey) continue;
        // Adds the stacks up again: 99, 99 and 52 give 250. If none matches, found stays empty.
        found = {itemKey, static_cast<std::uint16_t>(found.Num + item.Num)};
    }
    return found.PKeyItem == itemKey;
}

bool PlayerItems::TryGetSingleStorageItem(std::int32_t itemKey, ItemData& found) const {
    return TryGetSingleStorageItem(eItemType::Backpack, 0, itemKey, found) ||
           TryGetSingleStorageItem(eItemType::Warehouse, 0, itemKey, found);
}

ItemData PlayerItems::GetSingleStorageItem(std::int32_t itemKey) const {
    ItemData found;
    // The key is full when the item is found; otherwise the caller gets back the key as it was
    // given, with a count of 0.
    return TryGetSingleStorageItem(itemKey, found) ? found : ItemData{itemKey, 0};
}

bool PlayerItems::HasItem(std::int32_t itemKey) const {
    return m_backPack.HasItem(itemKey) || m_wareHouse.HasItem(itemKey);
}

std::vector<ItemData> PlayerItems::GetStorageItems(eItemType type, std::int32_t tab) const {
    std::vector<ItemData> items = Of(type).GetItems();
    if (tab != 0) {
        // Works on a copy, so the storage keeps its stacks. Items without a row belong to no tab
        // and drop out.
        std::erase_if(items, [&](const ItemData& item) {
            const auto row = GameDataManager::GetData<Itemlist>(item.PKeyItem, Key::Full);
            return !row || row->ItemTab != tab;
        });
    }
    return items;
}

// These are whole counts, not stacks; an item held in both storages appears twice.
std::vector<ItemData> PlayerItems::GetStorageItemsByType(eTransformType type) const {
    std::vector<ItemData> items = m_backPack.GetStorageItemsByType(type);
    const std::vector<ItemData> more = m_wareHouse.GetStorageItemsByType(type);
    items.insert(items.end(), more.begin(), more.end());
    return items;
}

std::uint16_t PlayerItems::GetStorageSize(eItemType type) const {
    constexpr std::int32_t backpackSize = 2000033;
    if (type != eItemType::Backpack) return m_wareHouse.GetStorageSize();
    if (!GameDataManager::ContainData(backpackSize)) {
        Log::Error("請企劃填表 表格名稱：VariableIntegerint pKey：{}", backpackSize);
        return 0;
    }
    return static_cast<std::uint16_t>(GameDataManager::GetVariableInteger(backpackSize, 0));
}

int PlayerItems::GetStorageRemainCount(eItemType type) const {
    // Worked out as int, so it can fall below 0: 53 stacks in 50 places give -3.
    return GetStorageSize(type) - GetStorageUseCount(type);
}

bool PlayerItems::IsStorageSizeFull(eItemType type) const {
    // The granted size starts at 0, so a storage counts as full until SetStorageSize has been
    // called.
    return GetStorageUseCount(type) >= Of(type).GetStorageSize();
}

void PlayerItems::SetStorageSize(eItemType type, std::uint16_t size) {
    Of(type).SetStorageSize(size);
    ZOREvent::Raise(OnStorageSizeChanged{type, size});
}
