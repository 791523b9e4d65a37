#pragma once

#include "protocol/ErrorId.h"
#include "protocol/PktVariableHeader.h"
#include "protocol/records/PlayerRecords.h"

namespace Protocol::Outer::Information {

/// Part of a storage's list of items.
struct A_ItemList {
    eItemType Type{};
    PktVariableHeader Data;  // as many `ItemData`
};
static_assert(PackedSize<A_ItemList> == 8);

}  // namespace Protocol::Outer::Information

/// How many places a storage has.
struct ItemInformation {
    Protocol::eErrorId ErrorId{};
    Protocol::eItemType StorageType{};
    std::uint16_t StorageMaxCount = 0;
    std::uint16_t StorageUseCount = 0;
};
static_assert(PackedSize<ItemInformation> == 12);

struct DropItemResult {
    Protocol::eErrorId ErrorId{};
};
struct SellItemResult {
    Protocol::eErrorId ErrorId{};
};
