#include "build/DBSetManager.h"

#include "data/GameDataManager.h"
#include "data/rows/BuildingsRows.h"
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

DBSetManager::GetUsingRentResult DBSetManager::GetUsingRent() {
    GetUsingRentResult found;
    const std::uint64_t now = TimeComponent::GetServerTime();
    for (const auto& rent : PlayerData::Of<PlayerPartners>().rents) {
        if (rent.Type != Protocol::eRentType::DomainBlock) continue;
        if (rent.ExpiredTime > now) found.Total.push_back(rent.PKey);
        const auto land = GameDataManager::GetData<DomainBlockList>(rent.PKey, Key::Row);
        if (land && CheckBlockGroupInUseC::Ask(_instance(), land->GroupId) > 0)
            found.Scene.push_back(rent.PKey);
    }
    return found;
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
