#include "player/items/ItemInformationManager.h"

#include "player/PlayerData.h"
#include "player/items/PlayerStorage.h"

COMPONENT(ItemInformationManager);

REACHED_BY_LIBRARY(ItemInformationManager) {
    table.Function("GetItemCountCS", [](std::int32_t key, std::int32_t& count) {
        count = PlayerData::Of<PlayerItems>().GetSingleStorageItem(key).Num;
    });
}
