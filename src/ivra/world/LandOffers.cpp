// How many land blocks the player could get, or improve, with what is in store now. Badges show it.

#include <algorithm>
#include <set>

#include "data/rows/BuildingsRows.h"
#include "ivra/core/Twin.h"
#include "ivra/player/things/Cost.h"
#include "ivra/player/things/Items.h"
#include "ivra/tables/Tables.h"
#include "ivra/world/Blocks.h"

namespace {

// Counts owned blocks that have a next level and a cost that can be paid now. Each is judged alone
// against the whole store, so two blocks that need the same goods may both count although only one
// can be paid for.
void GetDomainBlockCanLevelUpCountC(Twin&, std::int32_t& count) {
    const auto& owned = blocks::TheState().owned;
    count = static_cast<std::int32_t>(std::ranges::count_if(owned, [](std::int32_t key) {
        const auto* row = blocks::RowOf(key);
        const auto cost = row && row->NextLevel > 0 ? blocks::CostOfNext(*row) : std::nullopt;
        return cost && cost->WhyNotPay() == Protocol::eErrorId::Success;
    }));
}

void GetDomainBlockCanCanBuyCountC(Twin&, std::int32_t& count) {
    constexpr std::int32_t canBeGot = 2;  // bit of `DomainTab`
    std::set<std::int32_t> groups;
    for (const std::int32_t owned : blocks::TheState().owned)
        if (const auto* row = blocks::RowOf(owned)) groups.insert(row->GroupId);
    count = 0;
    for (const DomainBlockList& row : tables::Rows<DomainBlockList>()) {
        // Inserting both tests and marks the group: it fails for groups already owned or already
        // met, so a group counts once at most. The bit is tested first, so a row that is not
        // offered doesn't use up its group.
        const bool isOffered = (row.DomainTab & canBeGot) != 0 && groups.insert(row.GroupId).second;
        if (isOffered && items::Count(row.DomainFragments1) >= row.NewDomainCost) ++count;
    }
}

TWIN_FUNCTIONS(World, LandOffers) {
    twins.Function("GetDomainBlockCanLevelUpCountC", &GetDomainBlockCanLevelUpCountC);
    twins.Function("GetDomainBlockCanCanBuyCountC", &GetDomainBlockCanCanBuyCountC);
}

}  // namespace
