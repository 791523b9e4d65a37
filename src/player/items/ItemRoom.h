#pragma once

#include <functional>
#include <span>
#include <vector>

#include "data/resources/Reward.h"
#include "data/rows/ItemsRows.h"
#include "protocol/records/PlayerRecords.h"

/// Whether the player's storages have room for what they are about to get. Where it is asked for, the player
/// is told what is full.
namespace ItemRoom {

/// So many of an item that come.
struct Gain {
    Itemlist item;
    std::uint32_t count = 0;
};

/// Whether everything fits. `fullType` gets the storage that is too small, `None` when there is another
/// reason.
bool CheckStorageSizeEnought(std::span<const Gain> gains, bool showMessage, Protocol::eItemType& fullType);
bool CheckStorageSizeEnought(std::span<const Gain> gains, bool showMessage);
bool CheckStorageSizeEnought(const Itemlist& item, std::int32_t count, bool showMessage);
/// Any key will do.
bool CheckStorageSizeEnought(std::int32_t itemPKey, std::int32_t count, bool showMessage);
/// Only things take room.
bool CheckStorageSizeEnought(const Reward& reward, bool showMessage);
bool CheckStorageSizeEnought(std::span<const Reward> rewards, bool showMessage,
                             const std::function<void()>& backpackIsShort = nullptr,
                             const std::function<void()>& warehouseIsShort = nullptr);

/// Whether an item's storage has so many free places.
bool CheckHasRemainSize(std::int32_t itemPKey, std::int32_t need);
/// What is in the way of so many free places in both storages: 0 for nothing, or the text that tells it.
std::int32_t WhyNoRoom(std::int32_t need);
/// Whether both storages have.
bool CheckBackpackAndWarehouseHasRemainSize(std::int32_t need, bool showMessage);

/// Places that these items fill.
std::int32_t GetCalculateNeedSize(std::span<const ItemData> items);
/// Further places that so many more of an item need: an open stack is filled up first.
std::int32_t GetNeedSlotCount(const Itemlist& item, std::int64_t count);

}  // namespace ItemRoom
