#include "player/progress/ProfessionManager.h"

#include "native/NativeTable.h"
#include "player/progress/UITalent.h"
#include "protocol/PacketIds.h"
#include "session/MessageTable.h"

COMPONENT(ProfessionManager);

REACHED_BY_LIBRARY(ProfessionManager) {
    table.Method<ProfessionManager>(
        "UpdateUICS", +[](ProfessionManager&, void*) { UITalent::UpdateUI(); });
    // The server's notice, by another way.
    table.Method<ProfessionManager>(
        "N_RefreshProfession", +[](ProfessionManager&, void* block) {
            using Protocol::Outer::Refresh::ePacketId;
            MessageTable::Dispatch(static_cast<std::int32_t>(ePacketId::N_RefreshProfession), block);
        });
}

std::optional<sProfessionInfo> ProfessionManager::GetData(std::int32_t type) {
    if (type < 1 || !_instance()) return std::nullopt;
    const auto [asked, info, found] = GetDataByType::DoInOut(_instance(), type, {}, 0);
    return found ? std::optional(info) : std::nullopt;
}
