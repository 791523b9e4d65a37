#pragma once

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

/// What is in the way of all of these together: 0 for nothing, or the text that tells which storage is full.
std::int32_t WhyNoRoom(std::span<const Gain> gains);
/// Only things take room.
std::int32_t WhyNoRoom(std::span<const Reward> rewards);
constexpr std::int32_t backpackIsFull = 1810055, warehouseIsFull = 1810053;

/// Whether everything fits.
bool CheckStorageSizeEnought(std::span<const Gain> gains, bool showMessage);
bool CheckStorageSizeEnought(std::span<const Reward> rewards, bool showMessage);
bool CheckStorageSizeEnought(const Itemlist& item, std::int32_t count, bool showMessage);
/// Any key will do.
bool CheckStorageSizeEnought(std::int32_t itemPKey, std::int32_t count, bool showMessage);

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
