/*
 * Gives rewards for adverts and counts them by type, up to the limit that `AdSettingList` sets for
 * a day. The requests for a reward and for seeds both go through `adverts::Reward`, handing it a
 * function that gives the thing; only its success raises the count. The counts are shared by all
 * callers, kept with the state, and start anew on the first look at them on another day.
 */
#include "ivra/shop/Adverts.h"

#include <map>

#include "data/rows/ItemsRows.h"
#include "data/rows/ProductionRows.h"
#include "data/rows/SystemRows.h"
#include "ivra/core/Network.h"
#include "ivra/core/RecordJson.h"
#include "ivra/core/State.h"
#include "ivra/player/Deeds.h"
#include "ivra/player/things/Items.h"
#include "ivra/player/things/Rewards.h"
#include "ivra/tables/Table.h"
#include "ivra/tables/Tables.h"
#include "ivra/time/ServerTime.h"

namespace {

using Protocol::eErrorId;
using namespace Protocol::Outer;
using adverts::Type;
constexpr Type seedSupply = 6;

std::map<Type, std::uint32_t> counts;
std::uint64_t countedDay = 0;

const state::Part keptAdverts(
    "adverts",
    [] {
        return Json{{"day", countedDay}, {"counts", ToJson(counts)}};
    },
    [](const Json& json) {
        counts.clear();
        countedDay = 0;
        FromJson(json, "day", countedDay);
        FromJson(json, "counts", counts);
    });

// The day changes here and nowhere else, so go through this to read or raise a count: the first
// call on another day clears all types at once. A type not seen yet begins at 0.
std::uint32_t& CountOf(Type type) {
    const std::uint64_t before = std::exchange(countedDay, servertime::Today());
    if (before != countedDay) counts.clear();
    return counts[type];
}

const network::On question(6051, "Q_Ad", {PackedSize<eErrorId>, Information::ePacketId::A_Ad}, [](auto&) {
    std::vector<std::array<std::uint32_t, 2>> all;
    for (const AdSettingList& row : tables::Rows<AdSettingList>()) {
        // The full key holds more than the row; the remainder is the short number under which
        // `counts` and the client's requests know the advert.
        const Type type = row.Pkey % tables::rowsPerTable;
        all.push_back({static_cast<std::uint32_t>(type), CountOf(type)});
    }
    network::SendList(Information::ePacketId::A_AdList, all);
    network::Send(Information::ePacketId::A_Ad, eErrorId::Success);
});

const network::On reward(7008, "Q_AdReward", 8, [](network::Request& request) {
    const auto type = request.Read<Type>();
    const eErrorId result = adverts::Reward(type, [](const AdSettingList& row) {
        if (!rewards::HaveRoom(row.RewardId)) return eErrorId::PlayerItem_Full;
        rewards::Give(row.RewardId);
        return eErrorId::Success;
    });
    network::Send(Common::ePacketId::A_AdReward, result, type);
});

const network::On seeds(10005, "Q_ADBuySeed", 4, [](network::Request& request) {
    const auto crop = request.Read<std::int32_t>();
    // An unknown crop or a full backpack is returned through `Reward`, so the day's supply isn't
    // used up by it.
    const eErrorId result = adverts::Reward(seedSupply, [&](const AdSettingList&) {
        const auto* row = tables::Find<FarmProductList>(crop);
        if (!row) return eErrorId::Ad_TypeError;
        return items::Add(row->GrowItem, 1) ? eErrorId::Success : eErrorId::PlayerItem_Full;
    });
    network::Send(Shop::ePacketId::A_ADBUYSeed, result);
});

}  // namespace

eErrorId adverts::Reward(Type type, const std::function<eErrorId(const AdSettingList& row)>& give) {
    const auto* row = tables::Find<AdSettingList>(type);
    if (!row) return eErrorId::Ad_NotFound;
    std::uint32_t& count = CountOf(type);
    // A `DailyCount` of 0 sets no limit. With 3, the counts 0, 1 and 2 pass and the fourth try is
    // refused.
    if (row->DailyCount != 0 && std::int64_t{count} >= row->DailyCount) return eErrorId::Ad_Limit;
    const eErrorId result = give(*row);
    if (result != eErrorId::Success) return result;
    ++count;
    state::Changed();
    network::Send(Refresh::ePacketId::N_RefreshAd, Bool8{false}, type, count);
    deeds::Did(Protocol::eQuestCondition::Ad, type);
    return eErrorId::Success;
}
