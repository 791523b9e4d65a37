/*
 * Queues the player's new levels and opens UILevelUP for them; once the queue is empty, the held
 * callbacks run. DoNextStep leaves the key in the queue, and the window takes it out.
 */
#include "player/levelup/LevelUps.h"

#include "data/TableTool.h"
#include "data/rows/BuildingsRows.h"
#include "engine/core/Log.h"
#include "player/PlayerPart.h"
#include "player/levelup/UILevelUP.h"
#include "ui/UIManager.h"

PLAYER_PART(LevelUps);

void LevelUps::OnLevelUp(Protocol::eProfessionType type, std::int32_t lv) {
    if (type != Protocol::eProfessionType::None) return Log::Warning("暫時關閉專精等級的顯示 lv: {}", lv);
    waitLevelListKeys.push_back(TableTool<LevelList>::MakeFullID(lv));
    if (!UIManager::IsShow<UILevelUP>()) DoNextStep();
}

void LevelUps::DoNextStep() {
    if (!waitLevelListKeys.empty()) return UIManager::OpenUI<UILevelUP>();
    // The list is emptied before the calls, so a callback that registers again waits for the next
    // round and doesn't disturb this loop.
    for (const auto& callback : std::exchange(waitConfirmCallback, {}))
        callback();
}

bool LevelUps::OnTurnOnFeatureFlagChange(const Callback<void()>& callback, bool addEventWhenUiShowing) {
    const bool isAnnouncing = !waitLevelListKeys.empty() || UIManager::IsShow<UILevelUP>();
    if (addEventWhenUiShowing && !isAnnouncing) return false;
    std::erase(waitConfirmCallback, callback);
    waitConfirmCallback.push_back(callback);
    return true;
}
