/*
 * Looks up the rod, the times a day and the drop for the water in focus. Without an area, or
 * without a row for it, those stay 0 and `drop` empty.
 */
#include "farm/fishing/FishingSpot.h"

#include "data/GameDataManager.h"
#include "data/rows/BuildingsRows.h"
#include "data/rows/SystemRows.h"
#include "farm/fishing/FishingArea.h"
#include "player/CacheLoginData.h"
#include "world/domain/DomainBlock.h"

FishingSpot FishingSpot::Here() {
    FishingSpot spot;
    const auto take = [&spot](const auto& row) {
        if (!row) return;
        spot.rodKey = row->FishingRod;
        spot.timesADay = row->FishingTimes;
        spot.dropKey = row->FishingDrop;
        spot.drop = GameDataManager::GetData<::FishingDrop>(row->FishingDrop, Key::Any, false);
    };
    const FishingArea* area = FishingArea::FocusArea();
    if (!area) return spot;
    if (const DomainBlock* block = area->DomainBlock()) {
        // The key is kept before the row is looked up, so it is set even when the table has no
        // such row.
        spot.blockKey = TableTool<DomainBlockList>::MakeFullID(block->_Pkey);
        take(GameDataManager::GetData<DomainBlockList>(spot.blockKey, Key::Full));
    } else {
        take(GameDataManager::GetData<SceneList>(CacheLoginData::GetNowSceneId(), Key::Any, false));
    }
    return spot;
}
