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

/// Slot of a domain: writes whether the player has rented the land block there, and for how many milliseconds
/// more.
static void GetDomainBlockRendDataCS(Domain& domain, void* block) {
    using Block = TNativeStruct<std::int32_t, std::int32_t, std::uint64_t>;
    const std::int32_t index = std::get<0>(Block::Read(block));
    const DomainBlock* there = domain.GetDomainBlock(index);
    if (!there) return;
    const auto rent = DBSetManager::GetRentData(there->_Pkey);
    Block::Set(index, std::int32_t{rent.Rent}, rent.RemainTime).Pack(block);
}
REACHED_BY_LIBRARY(Domain) {
    table.Method("GetDomainBlockRendDataCS", &GetDomainBlockRendDataCS);
}
