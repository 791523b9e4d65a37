// Whether the player may do something on a farm now, at home or as a guest.

#include <algorithm>

#include "data/GameDataManager.h"
#include "data/rows/BuildingsRows.h"
#include "farm/FarmInteractService.h"
#include "player/CacheLoginData.h"
#include "player/PlayerData.h"
#include "player/progress/ActionPoints.h"

using Protocol::eHelpActionType;

/// What the player is told when no help of that kind is left; -1 for nothing.
static constexpr std::pair<eHelpActionType, std::int32_t> refusals[] = {
    {eHelpActionType::Harvest, 1900034}, {eHelpActionType::Watering, 1900031},
    {eHelpActionType::Fishing, 1900032}, {eHelpActionType::Collect, 1900033},
    {eHelpActionType::Gacha, -1},
};

std::int32_t FarmInteractService::CheckCost(eHelpActionType kind, std::int32_t apCost) {
    constexpr std::int32_t tired = 1900030;
    const auto* refusal = std::ranges::find(refusals, kind, &std::pair<eHelpActionType, std::int32_t>::first);
    if (refusal == std::end(refusals)) return -1;
    if (!GameDataManager::GetData<PlayerVisit>(static_cast<std::int32_t>(kind), Key::Row)) return -1;
    if (PlayerData::Of<ActionPoints>().ActionPt() < apCost) return tired;
    return !CacheLoginData::IsOtherVillage() || HelpNumber(kind) != 0 ? 0 : refusal->second;
}
