/*
 * Picks orders from the table by level and weight, and works out which things they ask for. An
 * order holds only the keys of its drops: Draw chooses one for each drop group, and WantsOf later
 * turns the keys into things and counts. AskedAt goes through the same rows and groups without
 * luck, to list what could be asked. A row chosen by command is shared state that the next
 * successful Draw uses up.
 */
#include "ivra/quests/orders/Orders.h"

#include <algorithm>
#include <utility>

#include "data/rows/ItemsRows.h"
#include "data/rows/QuestsRows.h"
#include "ivra/debug/Commands.h"
#include "ivra/player/Profile.h"
#include "ivra/player/things/Drops.h"
#include "ivra/tables/Tables.h"
#include "ivra/time/ServerTime.h"

namespace orders {

using Protocol::Data::Order;
using Protocol::Data::OrderConditions;

static std::array<std::int32_t, 8> DropGroupsOf(const OrderList& row) {
    return {row.OrderDropGroupId01, row.OrderDropGroupId02, row.OrderDropGroupId03, row.OrderDropGroupId04,
            row.OrderDropGroupId05, row.OrderDropGroupId06, row.OrderDropGroupId07, row.OrderDropGroupId08};
}

/// The village's, for a player of that level.
static bool Suits(const OrderList& row, std::int32_t level) {
    constexpr std::int32_t ofVillage = 1;
    // Both ends belong to the range: a row for 3 to 5 suits level 5 but not 6.
    return row.OrderType == ofVillage && level >= row.LvBlockOrderGroupMinimun &&
           level <= row.LvBlockOrderGroupMaximun;
}

/// The next order: a row of `OrderList`, for any level. 0 leaves it to luck.
static std::int32_t chosen = 0;
static const Command choose("order", [](const Words& words) { chosen = NumberAt(words, 1); });

Order Draw(std::span<const std::int32_t> hanging, bool isBeginner) {
    const auto level = static_cast<std::int32_t>(TheProfile().data.Level);
    std::vector<const OrderList*> fitting;
    std::vector<double> weights;
    for (const OrderList& row : tables::Rows<OrderList>()) {
        if (!Suits(row, level) || std::ranges::count(hanging, row.Pkey)) continue;
        // Rows and weights grow in step, so the place picked among the weights is also that of the
        // row.
        fitting.push_back(&row);
        weights.push_back(row.OrderWeight);
    }
    Order order;
    // Leaves before the chosen row is taken, so that it stays for a later draw.
    if (fitting.empty()) return order;
    // Taken once, then back to luck. The chosen row skips the tests for level and for hanging
    // already; a key that isn't in the table falls back to the pick.
    const auto* wanted = tables::Find<OrderList>(std::exchange(chosen, 0));
    const OrderList& row = wanted ? *wanted : *fitting[isBeginner ? 0 : drops::Pick(std::move(weights))];
    order.PKeyOrder = row.Pkey;
    // Equal weights give each listed currency the same chance. An empty list has nothing to pick
    // from and leaves the currency unset.
    if (const auto paid = row.AutoRewardType.GetArray<std::int32_t>(); paid && !paid->empty())
        order.AutoRewardCurrencyType = Protocol::eCurrencyType{
            static_cast<std::uint32_t>((*paid)[drops::Pick(std::vector<double>(paid->size(), 1))])};
    // The place moves on only when a group yields a drop, so conditions fill up from the front:
    // drop, none, drop takes places 0 and 1.
    for (std::size_t place = 0; const std::int32_t group : DropGroupsOf(row))
        if (const DropList* drop = drops::Draw(group); drop && place < order.OrderConditon.size())
            order.OrderConditon[place++].PKeyDrop = drop->Pkey;
    return order;
}

// The first count found for a thing stands: listed with 3 and later with 5, it stays at 3. Nothing
// is added up, as these are possibilities and not one order.
std::vector<ItemData> AskedAt(std::int32_t level) {
    std::vector<ItemData> asked;
    for (const OrderList& row : tables::Rows<OrderList>()) {
        if (!Suits(row, level)) continue;
        for (const std::int32_t group : DropGroupsOf(row))
            for (const DropList* drop : drops::Of(group))
                if (!std::ranges::count(asked, drop->DropItemId, &ItemData::PKeyItem))
                    asked.push_back({drop->DropItemId, static_cast<std::uint16_t>(drop->DropCount)});
    }
    return asked;
}

std::vector<ItemData> WantsOf(const OrderConditions& conditions) {
    std::vector<ItemData> wants;
    for (const auto& condition : conditions) {
        const auto* drop = tables::Find<DropList>(condition.PKeyDrop);
        if (!drop) continue;
        const auto count = static_cast<std::uint16_t>(drop->DropCount);
        // Two conditions may ask for the same thing. With 3 and 5 they become one entry of 8, so
        // that the player must have enough for both together.
        const auto same = std::ranges::find(wants, drop->DropItemId, &ItemData::PKeyItem);
        if (same == wants.end())
            wants.push_back({drop->DropItemId, count});
        else
            same->Num += count;
    }
    return wants;
}

std::uint64_t NextDay() {
    return servertime::Today() + servertime::day;
}

}  // namespace orders
