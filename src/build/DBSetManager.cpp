#include "build/DBSetManager.h"

#include "partners/PlayerPartners.h"
#include "player/PlayerData.h"
#include "session/TimeComponent.h"

COMPONENT(DBSetManager);

DBSetManager::GetRentDataResult DBSetManager::GetRentData(std::int32_t pkey) {
    const auto* rent =
        PlayerData::Of<PlayerPartners>().TryGetRentData(Protocol::eRentType::DomainBlock, pkey);
    if (!rent) return {};
    const std::uint64_t now = TimeComponent::GetServerTime();
    return {rent->ExpiredTime > now ? rent->ExpiredTime - now : 0, true};
}
