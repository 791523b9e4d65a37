/*
 * Sells news in the towns: each purchase shows the player one more hidden stronghold until the day
 * is over. `Buy` goes through the town, the player's learning, the limit of the day and the price,
 * and then adds the stronghold to a list that is saved with the game. The list is emptied by
 * `Today` at its first use on a new day, so it has to be called before `news` is touched. The rest
 * of the map asks through `IsKnown`, `KnownPlaces` and `NewsLeft`.
 */
#include "ivra/bigmap/trade/News.h"

#include <algorithm>
#include <vector>

#include "data/rows/MapRows.h"
#include "ivra/bigmap/Units.h"
#include "ivra/bigmap/trade/Places.h"
#include "ivra/core/Network.h"
#include "ivra/core/RecordJson.h"
#include "ivra/core/State.h"
#include "ivra/player/Profile.h"
#include "ivra/player/Progress.h"
#include "ivra/player/things/Cost.h"
#include "ivra/tables/Table.h"
#include "ivra/tables/Tables.h"
#include "ivra/time/ServerTime.h"
#include "native/Read.h"
#include "protocol/enums/TradeBaseType.h"

using Protocol::eErrorId;
using Protocol::Outer::BigMap::ePacketId;

namespace {

// What was bought on `day`; `strongholds` holds row keys of `MapAreaStronghold`, in the order of
// buying.
struct News {
    std::uint64_t day = 0;
    std::int32_t bought = 0;
    std::vector<std::int32_t> strongholds;
};
News news;

const state::Kept keptTradeNews("tradeNews", news);

News& Today() {
    // Sets the day and with it `bought` to 0 and the list to empty. This needn't be marked for
    // saving: an old day read back later is thrown away again here.
    if (news.day != servertime::Today()) news = {servertime::Today()};
    return news;
}

/// Whether the player has learned enough to understand it.
bool IsReadyFor(const TradeBaseList& town) {
    constexpr std::int32_t playerLevel = 1, skill = 2;
    // Two numbers, of which the second is the level needed. For a skill the first says which: 3
    // and 5 ask for level 5 in profession 3. For the player's own level the first isn't used.
    const auto needed = ListOf<std::int32_t>(town.InfoValue);
    if (needed.size() < 2) return false;
    const std::uint32_t level = town.InfoType == playerLevel ? TheProfile().data.Level
                                : town.InfoType == skill     ? professions::Level(needed[0])
                                                             : 0;
    return static_cast<std::int32_t>(level) >= needed[1];
}

/// So many hidden places, the first ones of the table: all that a town can tell of.
std::vector<std::int32_t> Hidden(std::int32_t count) {
    std::vector<std::int32_t> found;
    for (const MapAreaStronghold& row : tables::Rows<MapAreaStronghold>()) {
        const auto* base = tables::Find<TradeBaseList>(row.Variable);
        const bool isHidden = base && base->Type == static_cast<std::int32_t>(eTradeBaseType::IdleStronghold);
        if (isHidden && std::ssize(found) < count) found.push_back(row.Pkey);
    }
    return found;
}

// Whether the player's level is high enough to enter it; a place without its rows counts as
// closed.
bool IsOpen(std::int32_t stronghold) {
    const auto* row = tables::Find<MapAreaStronghold>(stronghold);
    const auto* base = row ? tables::Find<TradeBaseList>(row->Variable) : nullptr;
    return base && base->EnterLevel <= static_cast<std::int32_t>(TheProfile().data.Level);
}

eErrorId Buy(std::uint32_t cell) {
    const trade::Place town = trade::At(cell);
    if (!town.row) return eErrorId::BigMap_UseInfoFail_NoEntity;
    if (!IsReadyFor(*town.row)) return eErrorId::BigMap_UseInfoFail_NoInfoComp;
    std::vector<std::int32_t> unknown = Hidden(town.row->UseNumber);
    // Taken out after counting, so a town that tells of three places has one left when two are
    // known, and doesn't move on to a fourth.
    std::erase_if(unknown, &trade::IsKnown);
    if (trade::NewsLeft() == 0 || unknown.empty()) return eErrorId::BigMap_UseInfoFail_CheatNum;
    // The first in table order that the player may enter, so those of a higher level are passed
    // over and not sold.
    const auto found = std::ranges::find_if(unknown, &IsOpen);
    if (found == unknown.end())
        return eErrorId::BigMap_UseInfoFail_NoInfoComp;  // they open at a higher level
    const auto price = ListOf<std::int32_t>(town.row->InfoCost);
    Cost cost;
    if (price.size() >= 2) cost.Add(Protocol::eCurrencyType{static_cast<std::uint32_t>(price[0])}, price[1]);
    if (const eErrorId paid = cost.Pay(); paid != eErrorId::Success) return paid;
    // This call also makes sure that the next line adds to the list of today.
    ++Today().bought;
    news.strongholds.push_back(*found);
    state::Changed();
    return eErrorId::Success;
}

const network::On buy(10832, "Q_UseInfo", 9, [](network::Request& request) {
    const eErrorId result = Buy(request.Read<std::uint32_t>());
    // The list goes out on failure too, so the client has the present state either way.
    network::SendList(ePacketId::A_UseInfo, Today().strongholds, result, trade::NewsLeft());
});

const network::On question(10834, "Q_QueryLimit", 8, [](auto&) {
    network::SendList(ePacketId::A_QueryLimit, Today().strongholds, eErrorId::Success);
});

}  // namespace

bool trade::IsKnown(std::int32_t stronghold) {
    return std::ranges::count(Today().strongholds, stronghold) > 0;
}

std::vector<Protocol::Data::sDynUnitData> trade::KnownPlaces() {
    std::vector<Protocol::Data::sDynUnitData> places;
    // Keys whose row is gone from the table are left out.
    for (const std::int32_t stronghold : Today().strongholds)
        if (const auto* row = tables::Find<MapAreaStronghold>(stronghold))
            places.push_back(
                {units::CellOf(*row), eBigMapUnitType::Trade, row->Variable % tables::rowsPerTable, 0, 0});
    return places;
}

std::uint8_t trade::NewsLeft() {
    constexpr std::int32_t aDay = 67;
    // Held at 0 before the cast: with a limit of 3 and 5 bought, -2 would turn into 254.
    return static_cast<std::uint8_t>(std::max(0, tables::Variable(aDay, 0) - Today().bought));
}
