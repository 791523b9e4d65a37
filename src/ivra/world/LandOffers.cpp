// How many land blocks the player could get, or improve, with what is in store now. Badges show it.

#include <algorithm>
#include <set>

#include "data/rows/BuildingsRows.h"
#include "ivra/core/Twin.h"
#include "ivra/player/Items.h"
#include "ivra/player/Money.h"
#include "ivra/tables/Tables.h"
#include "ivra/world/Land.h"
#include "protocol/enums/PlayerEnums.h"

namespace {

using Protocol::eCurrencyType;
using Protocol::eTransformType;

/// Rows of the land blocks that lie in the village.
std::set<const DomainBlockList*> Owned() {
    std::set<const DomainBlockList*> rows;
    for (const land::Block& block : land::blocks)
        if (const auto* row = tables::Find<DomainBlockList>(block.pkey)) rows.insert(row);
    return rows;
}

bool CanPay(const DomainBlockList& row) {
    switch (eTransformType{row.TransformType01}) {
        case eTransformType::Item:
            return items::Count(row.CostId01) >= row.CostNum01;
        case eTransformType::Currency:
            return money::Has(eCurrencyType::Coin) >= static_cast<std::uint32_t>(std::max(row.CostNum01, 0));
        default:
            return row.CostNum01 <= 0;
    }
}

void GetDomainBlockCanLevelUpCountC(Twin&, std::int32_t& count) {
    const auto owned = Owned();
    count = static_cast<std::int32_t>(std::ranges::count_if(owned, [](const DomainBlockList* row) {
        return row->NextLevel > 0 && items::Count(row->DomainFragments2) >= row->LevelCost && CanPay(*row);
    }));
}

void GetDomainBlockCanCanBuyCountC(Twin&, std::int32_t& count) {
    constexpr std::int32_t canBeGot = 2;  // bit of `DomainTab`
    std::set<std::int32_t> groups;
    for (const DomainBlockList* row : Owned())
        groups.insert(row->GroupId);
    count = 0;
    for (const DomainBlockList& row : tables::Rows<DomainBlockList>()) {
        const bool isOffered = (row.DomainTab & canBeGot) != 0 && groups.insert(row.GroupId).second;
        if (isOffered && items::Count(row.DomainFragments1) >= row.NewDomainCost) ++count;
    }
}

TWIN_FUNCTIONS(World, LandOffers) {
    twins.Function("GetDomainBlockCanLevelUpCountC", &GetDomainBlockCanLevelUpCountC);
    twins.Function("GetDomainBlockCanCanBuyCountC", &GetDomainBlockCanCanBuyCountC);
}

}  // namespace
