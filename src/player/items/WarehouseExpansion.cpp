/*
 * Offers the next step of enlarging the warehouse in a dialog and sends the unlock request once
 * the player agrees. OpenUnlockWarehouseConfirmBox stores the step's key in _unlockResourceID,
 * where OnExpandWarehouseContinue reads it, so it has to run first. The free functions at the end
 * prepare the items that a dialog asks for.
 */
#include "player/items/WarehouseExpansion.h"

#include "data/GameDataManager.h"
#include "data/StringReader.h"
#include "data/resources/Reward.h"
#include "data/rows/BuildingsRows.h"
#include "engine/core/Log.h"
#include "player/PlayerPart.h"
#include "player/PlayerRequests.h"
#include "player/items/PlayerStorage.h"
#include "player/unlock/UnlockService.h"
#include "ui/UIManager.h"
#include "ui/confirm/IconItemData.h"
#include "ui/confirm/UIUnlockConfirm.h"

PLAYER_PART(WarehouseExpansion);

void WarehouseExpansion::OpenUnlockWarehouseConfirmBox() {
    _unlockResourceID = UnlockService::GetNowUnlockProgress(UNLOCK_WAREHOUSE_PKEY);
    const auto step = GameDataManager::GetData<UnlockResourseList>(_unlockResourceID, Key::Full);
    if (!step) return Log::Error("UnlockResourseList no target Data data ID : {}", _unlockResourceID);
    const int size = PlayerData::Of<PlayerItems>().GetStorageSize(Protocol::eItemType::Warehouse);
    // The text receives the size now and the size afterwards: 100 places and a step of 20 give 100
    // and 120.
    const std::string tips = StringReader::GetString(step->UnlockTips, size, size + step->Variable01);
    UIManager::OpenUI<UIUnlockConfirm>(
        *step, tips, StringReader::GetString(1810133),
        +[] { PlayerData::Of<WarehouseExpansion>().OnExpandWarehouseContinue(); });
}

void WarehouseExpansion::OnExpandWarehouseContinue() {
    ZORProtocol::Request_Q_Unlock(_unlockResourceID);
}

bool WarehouseExpansion::checkUnlockWarehouseIsMax() {
    return UnlockService::IsUnlockProgressMax(UNLOCK_WAREHOUSE_PKEY);
}

std::string getShowItemText(std::int32_t itemPKey, std::int32_t needed) {
    const std::uint32_t owned = Reward(eRewardType::Item, itemPKey).GetPlayerHaveNum();
    return StringReader::GetOwnedOfNeeded(owned, needed);
}

void addUnlockNeedItem(std::span<const std::int32_t> item, std::vector<ConfirmBoxUI::IconItemData>& icons) {
    // A span of fewer than two numbers adds no icon, and checking its length first keeps item[0]
    // and item[1] within bounds.
    if (item.size() < 2 || item[0] == 0) return;
    icons.push_back(ConfirmBoxUI::IconItemData::Create_Item(item[0], getShowItemText(item[0], item[1])));
}
