#include "player/items/ItemInformationManager.h"

#include "native/NativeTable.h"
#include "native/Read.h"
#include "player/PlayerData.h"
#include "player/items/PlayerStorage.h"

COMPONENT(ItemInformationManager);

namespace {

struct ItemCountBlock {
    std::int32_t key = 0, count = 0;
};

void GetItemCountCS(ItemInformationManager&, void* block) {
    auto asked = InpPtrEX::ToStruct<ItemCountBlock>(block);
    asked.count = PlayerData::Of<PlayerItems>().GetSingleStorageItem(asked.key).Num;
    Pack(static_cast<std::byte*>(block), asked);
}

REACHED_BY_LIBRARY(ItemInformationManager) {
    table.Method("GetItemCountCS", &GetItemCountCS);
}

}  // namespace
