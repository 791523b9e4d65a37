#include "build/DBSetManager.h"

#include "partners/PlayerPartners.h"
#include "player/PlayerData.h"
#include "session/TimeComponent.h"
#include "world/domain/Domain.h"
#include "world/domain/DomainBlock.h"

COMPONENT(DBSetManager);

DBSetManager::GetRentDataResult DBSetManager::GetRentData(std::int32_t pkey) {
    const auto* rent =
        PlayerData::Of<PlayerPartners>().TryGetRentData(Protocol::eRentType::DomainBlock, pkey);
    if (!rent) return {};
    const std::uint64_t now = TimeComponent::GetServerTime();
    return {rent->ExpiredTime > now ? rent->ExpiredTime - now : 0, true};
}

/// Whether the player has rented the land block in that slot, and for how many milliseconds more.
static void GetDomainBlockRendDataCS(Domain& domain, std::int32_t slot, std::int32_t& isRented,
                                     std::uint64_t& left) {
    const DomainBlock* there = domain.GetDomainBlock(slot);
    if (!there) return;
    const auto rent = DBSetManager::GetRentData(there->_Pkey);
    isRented = rent.Rent;
    left = rent.RemainTime;
}
REACHED_BY_LIBRARY(Domain) {
    table.Function("GetDomainBlockRendDataCS", &GetDomainBlockRendDataCS);
}
