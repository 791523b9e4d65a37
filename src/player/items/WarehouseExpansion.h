#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <vector>

namespace ConfirmBoxUI {
struct IconItemData;
}

/// Makes the warehouse larger, step by step: `PlayerData::Of<WarehouseExpansion>()`.
class WarehouseExpansion {
public:
    /// Asks whether to unlock the next step.
    void OpenUnlockWarehouseConfirmBox();
    void OnExpandWarehouseContinue();
    /// There is no further step.
    static bool checkUnlockWarehouseIsMax();

private:
    static constexpr std::int32_t UNLOCK_WAREHOUSE_PKEY = 39000200;  // the first step

    std::int32_t _unlockResourceID = 0;  // the step that is on offer
};

/// "2/5": how many of an item the player has and needs, in warning colours when it isn't enough.
std::string getShowItemText(std::int32_t itemPKey, std::int32_t needed);
/// Adds an item that is asked for, as a key and a count, to those that a dialog shows. Key 0 is none.
void addUnlockNeedItem(std::span<const std::int32_t> item, std::vector<ConfirmBoxUI::IconItemData>& icons);
