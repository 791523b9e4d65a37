/*
 * Answers what the player can do with land blocks: which are rented and for how long, what the
 * next piece or level costs, and in what order a list shows them. Ownership and use are asked of
 * the game library, costs come from the data rows, and stocks and rents from the player's data.
 * The status worked out for a row feeds the priority by which lists are sorted. Apart from that,
 * Update watches a flag set when the player heads for a building, and closes certain windows once
 * no land rent runs any more.
 */
#include "build/DBSetManager.h"

#include <algorithm>

#include "data/GameDataManager.h"
#include "data/rows/BuildingsRows.h"
#include "player/PlayerData.h"
#include "player/PlayerMoney.h"
#include "player/items/PlayerStorage.h"
#include "player/partners/PlayerPartners.h"
#include "session/TimeComponent.h"
#include "ui/UIManager.h"
#include "world/domain/Domain.h"
#include "world/domain/DomainBlock.h"

COMPONENT(DBSetManager);

using Protocol::eTransformType;

DBSetManager::GetRentDataResult DBSetManager::GetRentData(std::int32_t pkey) {
    const auto* rent =
        PlayerData::Of<PlayerPartners>().TryGetRentData(Protocol::eRentType::DomainBlock, pkey);
    if (!rent) return {};
    const std::uint64_t now = TimeComponent::GetServerTime();
    // Compared before subtracting because the times are unsigned. With an end of 5000 and now
    // 3000, 2000 remain; with now 6000 the result is 0 and Rent stays true, which is how callers
    // tell a rent that is over from land never rented.
    return {rent->ExpiredTime > now ? rent->ExpiredTime - now : 0, true};
}

DBSetManager::GetUsingRentResult DBSetManager::GetUsingRent() {
    GetUsingRentResult found;
    const std::uint64_t now = TimeComponent::GetServerTime();
    for (const auto& rent : PlayerData::Of<PlayerPartners>().rents) {
        if (rent.Type != Protocol::eRentType::DomainBlock) continue;
        // The two lists are filled independently: a running rent outside the village is only in
        // Total, one that is over but still lies there only in Scene.
        if (rent.ExpiredTime > now) found.Total.push_back(rent.PKey);
        const auto land = GameDataManager::GetData<DomainBlockList>(rent.PKey, Key::Row);
        if (land && CheckBlockGroupInUseC::Ask(_instance(), land->GroupId) > 0)
            found.Scene.push_back(rent.PKey);
    }
    return found;
}

std::optional<DomainBlockList> DBSetManager::GetData(std::int32_t group, std::int32_t level) {
    return GameDataManager::FirstRow<DomainBlockList>(
        [&](const DomainBlockList& row) { return row.GroupId == group && row.DomainLevel == level; });
}

// What it takes

float DBSetManager::CheckDomainBlockResult::ShardShare() const {
    // HasShards also catches a cost of 0, which would otherwise be divided by. With 3 of 12 pieces
    // the share is 0.25, and a surplus stays at 1.
    return HasShards() ? 1 : static_cast<float>(myShardCount) / static_cast<float>(nextShardCount);
}

DBSetManager::CheckDomainBlockResult DBSetManager::CheckDomainBlockStatus(std::int32_t pkey) {
    const auto row = GameDataManager::GetData<DomainBlockList>(pkey, Key::Any);
    // An unknown key gives the empty result, in which nothing is owned and nothing can be bought.
    return row ? CheckDomainBlockStatus(*row) : CheckDomainBlockResult{};
}

DBSetManager::CheckDomainBlockResult DBSetManager::CheckDomainBlockStatus(const DomainBlockList& row) {
    const auto& items = PlayerData::Of<PlayerItems>();
    CheckDomainBlockResult result;
    result.own = OwnsGroup(row.GroupId);
    // Pieces and price depend on ownership: the first kind buys the land, the second raises its
    // level.
    result.shardPkey = result.own ? row.DomainFragments2 : row.DomainFragments1;
    result.nextShardCount = result.own ? row.LevelCost : row.NewDomainCost;
    result.myShardCount = items.GetSingleStorageItem(result.shardPkey).Num;
    // New land costs pieces alone, so the item fields and nextLevel stay 0.
    if (!result.own) {
        result.buyOrUpgrade = result.HasShards();
        return result;
    }
    result.nextLevel = row.NextLevel;
    // The highest level ends here with buyOrUpgrade false, however many pieces the player has.
    if (row.NextLevel < 1) return result;
    // For currency itemPkey stays 0. Any other kind leaves myItemCount at 0, so a cost above 0
    // can't be met.
    switch (eTransformType{row.TransformType01}) {
        case eTransformType::Currency:
            result.myItemCount = static_cast<std::int32_t>(PlayerData::Of<PlayerMoney>().currency.Coin);
            break;
        case eTransformType::Item:
            result.itemPkey = row.CostId01;
            result.myItemCount = items.GetSingleStorageItem(row.CostId01).Num;
            break;
        default:
            break;
    }
    result.nextItemCount = row.CostNum01;
    // Both are needed: with 10 of 10 pieces but 500 of 600 coins the answer is still false.
    result.buyOrUpgrade = result.HasShards() && result.myItemCount >= result.nextItemCount;
    return result;
}

// Lists

void DBSetManager::DomainBlockSortData::Setup(const DomainBlockList& row) {
    Value = row;
    const auto status = CheckDomainBlockStatus(row);
    // Gives 21 for owned land that can be raised and is in use, 20 if it isn't in use, 10 for land
    // that can be bought, 1 for other owned land in use, and 0 for the rest.
    if (status.own)
        Priority = (status.buyOrUpgrade && row.NextLevel != 0 ? 20 : 0) + (IsInUse(row.GroupId) ? 1 : 0);
    else
        Priority = status.buyOrUpgrade ? 10 : 0;
}

void DBSetManager::DomainBlockSortData::SetupRent(const DomainBlockList& row, std::uint64_t remainTime) {
    Value = row;
    // Must stay above 21, the highest value Setup can give, or rented land would no longer lead
    // the list.
    Priority = 30;
    RentRemainTime = remainTime;
}

void DBSetManager::DomainBlockSortList(std::vector<DomainBlockSortData>& list) {
    // The minus puts high priorities first while keys still rise: priorities and keys (21, 5),
    // (21, 3), (30, 9) come out as keys 9, 3, 5. The key also settles ties, which this sort
    // wouldn't keep in order.
    std::ranges::sort(
        list, {}, [](const DomainBlockSortData& line) { return std::pair(-line.Priority, line.Value.Pkey); });
}

// Rents

/// Windows of buildings on rented land close with the last of the rents.
void DBSetManager::Update() {
    NativeSingleton::Update();
    // Spares the walk through the rents in every update where no rented land is concerned.
    if (!CloseUIByRentDB) return;
    const std::uint64_t now = TimeComponent::GetServerTime();
    const auto runs = [&](const auto& rent) {
        return rent.Type == Protocol::eRentType::DomainBlock && rent.ExpiredTime > now;
    };
    if (std::ranges::any_of(PlayerData::Of<PlayerPartners>().rents, runs)) return;
    // Cleared so that the windows are closed once and not again at every update.
    CloseUIByRentDB = false;
    for (const char* window : {"UIProduct", "UIAnimalHouse", "UIBuildLevel"})
        UIManager::CloseUI(UIManager::HashOf(window));
}

/// Whether the player has rented the land block in that slot, and for how many milliseconds more.
static void GetDomainBlockRendDataCS(Domain& domain, std::int32_t slot, std::int32_t& isRented,
                                     std::uint64_t& left) {
    const DomainBlock* there = domain.GetDomainBlock(slot);
    // An empty slot leaves both outputs as the caller set them.
    if (!there) return;
    const auto rent = DBSetManager::GetRentData(there->_Pkey);
    isRented = rent.Rent;
    left = rent.RemainTime;
}
REACHED_BY_LIBRARY(Domain) {
    table.Function("GetDomainBlockRendDataCS", &GetDomainBlockRendDataCS);
}
