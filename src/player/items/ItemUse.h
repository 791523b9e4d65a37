#pragma once

#include <optional>

#include "data/rows/ItemsRows.h"
#include "protocol/enums/PlayerEnums.h"

/// Using items. Keys are full.
namespace ItemUse {

/// The item, when the player has one and may use it now.
std::optional<Itemlist> CheckItemValid(std::int32_t itemKey);
/// Uses one. A pack that lets choose opens its window instead.
void UseStorage(std::int32_t itemKey);
/// Tells the player why not, where there is a text for it.
void ShowCanNotUseMsg(Protocol::eTransformType type);

/// The player has so many of an item now: the server says so. Some items are used at once.
void ModifyStorageItem(std::int32_t itemKey, std::uint16_t count);
/// So many more, or fewer.
void ModifyStorageItem(std::int32_t itemKey, std::uint16_t count, bool take);
/// Uses an item that has just come, if it is of a kind that does nothing else.
void AutoTransFormItem(const Itemlist& item, std::int32_t count);

/// Whether a profession has a next level.
bool checkItemCanChangeProfessionExp(std::int32_t professionType);

}  // namespace ItemUse
