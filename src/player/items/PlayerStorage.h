#pragma once

#include <vector>

#include "protocol/records/PlayerRecords.h"

namespace PlayerStorage {

/// One of the player's storages: the server's list of items, and the stacks that the player sees, cut from
/// it.
class Storage {
public:
    explicit Storage(Protocol::eItemType type = Protocol::eItemType::None) : m_storageType(type) {}

    // The server's list: each item once with its whole count

    /// The stacks stay until `SetItems`.
    void ClearItems() { m_itemsFromServer.clear(); }
    /// Appends.
    void SetItems(const std::vector<ItemData>& items);
    void SetSingleItem(std::int32_t itemKey, std::uint16_t count);
    void AddItem(std::int32_t itemKey, std::uint16_t count);
    void MinusItem(std::int32_t itemKey, std::uint16_t count);
    const std::vector<ItemData>& GetServerItems() const { return m_itemsFromServer; }
    std::vector<ItemData> GetStorageItemsByType(Protocol::eTransformType type) const;
    /// Whether the player has one at least.
    bool HasItem(std::int32_t itemKey) const;

    // The stacks. They are made anew with every change: copy what must outlive it.

    const std::vector<ItemData>& GetItems() const { return m_items; }
    void SetItemsForDisplay();

    // Places: how many the server grants, how many the stacks fill

    void SetStorageSize(std::uint16_t size) { m_storageSize = size; }
    std::uint16_t GetStorageSize() const { return m_storageSize; }
    int GetUseCount() const { return static_cast<int>(m_items.size()); }

private:
    ItemData* Find(std::int32_t itemKey);

    Protocol::eItemType m_storageType;
    std::uint16_t m_storageSize = 0;
    std::vector<ItemData> m_itemsFromServer;
    std::vector<ItemData> m_items;
};

}  // namespace PlayerStorage

/// The player's backpack and warehouse: `PlayerData::Of<PlayerItems>()`. Any storage type but `Backpack`
/// means the warehouse. Item keys are full, unless it is said otherwise.
class PlayerItems {
public:
    PlayerStorage::Storage& Of(Protocol::eItemType type) {
        return type == Protocol::eItemType::Backpack ? m_backPack : m_wareHouse;
    }
    const PlayerStorage::Storage& Of(Protocol::eItemType type) const {
        return const_cast<PlayerItems*>(this)->Of(type);
    }

    // What the player has

    /// An item and how many of it; any key will do. An item is counted in one storage only, the backpack
    /// first.
    ItemData GetSingleStorageItem(std::int32_t itemKey) const;
    bool TryGetSingleStorageItem(std::int32_t itemKey, ItemData& found) const;
    bool TryGetSingleStorageItem(Protocol::eItemType type, std::int32_t tab, std::int32_t itemKey,
                                 ItemData& found) const;
    bool HasItem(std::int32_t itemKey) const;
    /// The stacks of a storage's tab; of all tabs for 0.
    std::vector<ItemData> GetStorageItems(Protocol::eItemType type, std::int32_t tab) const;
    /// Items of one use, of both storages.
    std::vector<ItemData> GetStorageItemsByType(Protocol::eTransformType type) const;
    const std::vector<ItemData>& GetServerAllItem(Protocol::eItemType type) const {
        return Of(type).GetServerItems();
    }

    // Room

    /// The backpack's size is a game variable here, and what the server granted in `IsStorageSizeFull`.
    std::uint16_t GetStorageSize(Protocol::eItemType type) const;
    int GetStorageUseCount(Protocol::eItemType type) const { return Of(type).GetUseCount(); }
    int GetStorageRemainCount(Protocol::eItemType type) const;
    bool IsStorageSizeFull(Protocol::eItemType type) const;

    // What the server says

    void ClearStorageItems(Protocol::eItemType type) { Of(type).ClearItems(); }
    void SetStorageItems(Protocol::eItemType type, const std::vector<ItemData>& items) {
        Of(type).SetItems(items);
    }
    void SetStorageSize(Protocol::eItemType type, std::uint16_t size);

private:
    PlayerStorage::Storage m_backPack{Protocol::eItemType::Backpack};
    PlayerStorage::Storage m_wareHouse{Protocol::eItemType::Warehouse};
};
