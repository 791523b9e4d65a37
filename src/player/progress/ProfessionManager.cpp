/*
 * Passes profession queries on to the game library and turns the library's UpdateUICS call into
 * OnProfessionsChanged.
 */
#include "player/progress/ProfessionManager.h"

#include "events/PlayerEvents.h"
#include "events/ZOREvent.h"

COMPONENT(ProfessionManager);

REACHED_BY_LIBRARY(ProfessionManager) {
    table.Function("UpdateUICS", [] { ZOREvent::Raise(OnProfessionsChanged{}); });
}

std::optional<sProfessionInfo> ProfessionManager::GetData(std::int32_t type) {
    // Without the library's instance there is nobody to ask, which looks the same to the caller as
    // a missing profession.
    if (type < 1 || !_instance()) return std::nullopt;
    const auto [asked, info, found] = GetDataByType::DoInOut(_instance(), type, {}, 0);
    return found ? std::optional(info) : std::nullopt;
}
