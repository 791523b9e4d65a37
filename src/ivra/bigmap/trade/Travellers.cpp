/*
 * Makes up the caravans of other people without storing any. Who has one, where it goes and how
 * far it has come follow from the owner's id, the tables and the clock, so a later call finds the
 * same trips further along. Travellers picks the owners around the window, CaravanOf works out the
 * trip and CellNow its present cell, which decides whether it is shown.
 */
#include "ivra/bigmap/trade/Travellers.h"

#include <algorithm>
#include <cmath>

#include "data/rows/CreaturesRows.h"
#include "ivra/bigmap/Lands.h"
#include "ivra/bigmap/trade/Places.h"
#include "ivra/partners/Settled.h"
#include "ivra/player/OwnVillage.h"
#include "ivra/player/people/People.h"
#include "ivra/tables/Tables.h"
#include "ivra/time/ServerTime.h"
#include "protocol/TradeRules.h"

using Protocol::eBigMapCaravanState;
using Protocol::Data::PartnerData;
using Protocol::Data::sCaravanMoveData;

namespace {

// Counts neither weather, terrain nor the player's bonuses, unlike road::Time. An unknown animal
// or one without speed gives 0, and its owner then has no caravan.
std::uint64_t Time(std::int32_t partner, float distance) {
    const auto* ride = tables::Find<RideList>(PartnerData::GetPartnerPKey(partner, 1));
    if (!ride || ride->TradeSpeed <= 0) return 0;
    return static_cast<std::uint64_t>(
        TradeRules::Seconds(distance, static_cast<float>(ride->TradeSpeed),
                            {.perCell = static_cast<float>(tables::Variable(22, 0)) / 1000,
                             .atLeast = static_cast<float>(tables::Variable(108, 0))}));
}

/// There and back without end; each began at another time.
sCaravanMoveData CaravanOf(const people::Person& owner, std::uint32_t market) {
    const auto rides = settled::RidesOf(owner);
    if (rides.empty()) return {};
    const std::uint64_t need = Time(rides[0].PartnerId, TradeRules::Distance(owner.cell, market));
    if (need == 0) return {};
    const std::uint64_t now = servertime::Seconds();
    // Seconds into the round trip, shifted by a fixed number for each owner. With a need of 600, a
    // sum of 5000 leaves 200: on the way out for 200 seconds. A sum of 5800 leaves 1000: on the
    // way back for 400.
    const std::uint64_t gone = (now + people::Draw(owner.id, "sets out", 10'000)) % (2 * need);
    sCaravanMoveData caravan{.Owner = owner.id, .NeedTime = need, .PartnerId = rides[0].PartnerId};
    const bool comesBack = gone >= need;
    caravan.StartGrid = comesBack ? market : owner.cell;
    caravan.EndGrid = comesBack ? owner.cell : market;
    caravan.StartTime = now - gone % need;
    caravan.CaravanState = comesBack ? eBigMapCaravanState::Back : eBigMapCaravanState::Leave;
    return caravan;
}

/// Where the caravan is now, as the crow flies.
std::uint32_t CellNow(const sCaravanMoveData& caravan) {
    using namespace BigMapGrid;
    // Subtracts as whole numbers before the cast, since a float can't hold the seconds of today's
    // clock exactly.
    const float done =
        static_cast<float>(servertime::Seconds() - caravan.StartTime) / static_cast<float>(caravan.NeedTime);
    const auto between = [done](std::int32_t from, std::int32_t to) {
        return static_cast<std::int32_t>(std::lerp(static_cast<float>(from), static_cast<float>(to), done));
    };
    return GridAt(between(XOf(caravan.StartGrid), XOf(caravan.EndGrid)),
                  between(ZOf(caravan.StartGrid), ZOf(caravan.EndGrid)));
}

}  // namespace

std::vector<sCaravanMoveData> trade::Travellers(const units::Window& window, std::uint32_t middle) {
    constexpr std::uint32_t oneIn = 10;
    constexpr std::size_t most = 10;
    constexpr std::int32_t farthest = 100;  // who is on the road here may live elsewhere
    // Only the search for villages is widened, and cut off at the edges of the map: a left of 40
    // becomes 0. The test against the window itself follows once the caravan's cell is known.
    const units::Window around{std::max(window.left - farthest, 0), std::max(window.bottom - farthest, 0),
                               std::min(window.right + farthest, BigMapGrid::width),
                               std::min(window.top + farthest, BigMapGrid::width)};
    auto markets = Markets();
    std::erase_if(markets, [](std::uint32_t cell) { return !lands::IsOpen(lands::Of(cell)); });
    std::vector<sCaravanMoveData> found;
    for (const auto& unit : units::In(ownvillage::Region(), around)) {
        const people::Person owner = people::Of(static_cast<std::uint32_t>(unit.Param_2));
        const bool hasOne = unit.Type == eBigMapUnitType::Village && owner.id != 0 &&
                            people::Draw(owner.id, "caravan", oneIn) == 0 &&
                            lands::IsOpen(lands::Of(owner.cell));
        // Without a market min_element would return the end, which must not be read.
        if (!hasOne || markets.empty()) continue;
        const std::uint32_t market = *std::ranges::min_element(
            markets, {}, [&](std::uint32_t cell) { return TradeRules::Distance(owner.cell, cell); });
        const auto caravan = CaravanOf(owner, market);
        // Owner is 0 in the empty caravan that CaravanOf returns when there is no trip.
        if (caravan.Owner != 0 && window.Has(CellNow(caravan))) found.push_back(caravan);
    }
    // Sorting has to come before the cut, or the list would lose near caravans instead of the
    // farthest.
    std::ranges::sort(found, {}, [=](const sCaravanMoveData& caravan) {
        return TradeRules::Distance(CellNow(caravan), middle);
    });
    if (found.size() > most) found.resize(most);
    return found;
}
