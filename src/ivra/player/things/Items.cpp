/*
 * Keeps how many of each thing the player has, by full item key, and works out the filled places
 * of backpack and warehouse from those counts and each item's stack size. No single place is
 * stored. In play the counts change only through `Set`, which also marks the state as changed and
 * sends the new count; `Add` and `Take` do their checks before they call it. Requests to drop or
 * sell go through `Take`, and a sale then pays through `money`. Whoever hands over several things
 * should ask `HaveRoom` about all of them first.
 */
#include "ivra/player/things/Items.h"

#include <algorithm>
#include <map>

#include "data/rows/ItemsRows.h"
#include "ivra/core/Library.h"
#include "ivra/core/Network.h"
#include "ivra/core/RecordJson.h"
#include "ivra/core/State.h"
#include "ivra/core/Twin.h"
#include "ivra/debug/Commands.h"
#include "ivra/player/Deeds.h"
#include "ivra/player/things/Money.h"
#include "ivra/tables/Table.h"
#include "ivra/tables/Tables.h"
#include "protocol/records/ItemRecords.h"

namespace items {
namespace {

using Protocol::eErrorId;
using Protocol::eItemType;
using namespace Protocol::Outer;

// Counts are sent as 16-bit numbers, and this is the highest that fits.
constexpr std::int32_t mostOfOne = 65'535;
constexpr std::int32_t itemTable = 15'000'000;
/// A little of everything, for the first day.
constexpr ItemData firstThings[] = {{15001001, 20}, {15001002, 10}, {15004001, 30}, {15004002, 30},
                                    {15005001, 1},  {15005002, 2},  {15005003, 5}};

std::map<std::int32_t, std::int32_t> counts;  // by full key
// The warehouse comes first and the backpack second, since the index is the result of comparing
// with `Backpack`.
std::array<std::int32_t, 2> sizes{};          // by eItemType

const state::Part keptItems(
    "items",
    [] {
        return Json{{"places", ToJson(sizes)}, {"counts", ToJson(counts)}};
    },
    [](const Json& json) {
        counts.clear();
        sizes = {50, tables::Variable(33, 60)};
        if (!json.is_object()) {
            // Without a saved object the player gets starting things: a newcomer only the seeds,
            // others the whole list above.
            if (state::IsNewcomer())
                counts[15001001] = 8;  // wheat seeds
            else
                for (const ItemData& first : firstThings)
                    counts[first.PKeyItem] = first.Num;
            return;
        }
        FromJson(json, "places", sizes);
        FromJson(json, "counts", counts);
        // Saved counts are brought into range here because later code casts them to 16 bits
        // unchecked.
        for (auto& [key, count] : counts)
            count = std::clamp(count, 0, mostOfOne);
    });

// A key below `rowsPerTable` is a row number and gets the table's base: 1001 becomes 15001001.
// Larger keys pass unchanged. The map is to be searched and filled with full keys only, else one
// thing would have two counts.
std::int32_t FullKey(std::int32_t key) {
    return key < tables::rowsPerTable ? itemTable + key : key;
}

/// Anything but the backpack means the warehouse.
eItemType StorageOf(const Itemlist& item) {
    return static_cast<eItemType>(item.ItemDepositType) == eItemType::Backpack ? eItemType::Backpack
                                                                               : eItemType::Warehouse;
}
std::int32_t SizeOf(eItemType storage) {
    return sizes[storage == eItemType::Backpack];
}

// Rounds up to whole stacks: 25 things in stacks of 10 need (25 + 9) / 10 = 3 places, and none
// need 0. Without a stack size, one place holds all of them.
std::int32_t PlacesOf(const Itemlist& item, std::int32_t count) {
    const std::int32_t stack = item.ItemMaxStack > 0 ? item.ItemMaxStack : mostOfOne;
    return (count + stack - 1) / stack;
}
/// Places that a storage's things fill.
std::int32_t UsedPlaces(eItemType storage, const std::map<std::int32_t, std::int32_t>& things) {
    std::int32_t places = 0;
    for (const auto& [key, count] : things) {
        const auto* item = tables::Find<Itemlist>(key);
        // A key without a row in the table fills no place.
        if (item && StorageOf(*item) == storage) places += PlacesOf(*item, count);
    }
    return places;
}

// Expects a full key and a count of at most `mostOfOne`. Nothing is checked here, and at zero the
// entry goes, so that the map keeps no empty things.
void Set(std::int32_t key, std::int32_t count) {
    if (count > 0)
        counts[key] = count;
    else
        counts.erase(key);
    state::Changed();
    network::Send(Refresh::ePacketId::N_RefreshItem, key, static_cast<std::uint16_t>(count));
}

struct ItemInformationManager : Twin {};
TWIN(ItemInformationManager) {}

// Requests

const network::On list(
    6027, "Q_Item", {PackedSize<ItemInformation>, Information::ePacketId::A_Item},
    [](network::Request& request) {
        const auto asked = request.Read<eItemType>();
        // What was asked goes back unchanged in the answers, while this value decides which things
        // are listed.
        const eItemType storage = asked == eItemType::Backpack ? asked : eItemType::Warehouse;
        // Gathered before the message is made, because its head already holds their number.
        std::vector<ItemData> things;
        for (const auto& [key, count] : counts) {
            const auto* item = tables::Find<Itemlist>(key);
            if (item && StorageOf(*item) == storage)
                things.push_back({key, static_cast<std::uint16_t>(count)});
        }
        network::Message message(
            Information::ePacketId::A_ItemList,
            Information::A_ItemList{asked, {1, static_cast<std::uint16_t>(things.size())}});
        for (const ItemData& thing : things)
            message.Add(thing);
        network::Send(std::move(message));
        network::Send(Information::ePacketId::A_Item,
                      ItemInformation{eErrorId::Success, asked, static_cast<std::uint16_t>(SizeOf(storage)),
                                      static_cast<std::uint16_t>(UsedPlaces(storage, counts))});
    });

const network::On drop(8201, "Q_Drop", 4, [](network::Request& request) {
    const auto item = request.Read<ItemData>();
    // `Take` succeeds for zero, so an empty drop has to be turned down here.
    const bool isGone = item.Num > 0 && Take(item.PKeyItem, item.Num);
    network::Send(Item::ePacketId::A_Drop, isGone ? eErrorId::Success : eErrorId::PlayerItem_NotEnough);
});

const network::On sell(8203, "Q_Sell", 4, [](network::Request& request) {
    const auto sold = request.Read<ItemData>();
    const auto* item = tables::Find<Itemlist>(sold.PKeyItem);
    const auto* price = item ? tables::Find<ItemPrice>(item->ItemBuyPriceId) : nullptr;
    // The price is settled before anything is taken, so a thing that can't be sold stays with the
    // player.
    if (!price || price->ItemCoinSellPrice <= 0)
        return network::Send(Item::ePacketId::A_Sell, eErrorId::PlayerItem_PriceError);
    if (sold.Num == 0 || !Take(sold.PKeyItem, sold.Num))
        return network::Send(Item::ePacketId::A_Sell, eErrorId::PlayerItem_NotEnough);
    // Multiplied in 64 bits: 65,535 things at 40,000 each make 2,621,400,000, too much for a
    // signed 32-bit number.
    money::Add(Protocol::eCurrencyType::Coin, std::int64_t{price->ItemCoinSellPrice} * sold.Num);
    network::Send(Item::ePacketId::A_Sell, eErrorId::Success);
});

const Command addItem("additem", [](const Words& words) {
    if (!Add(NumberAt(words, 1), NumberAt(words, 2, 1)))
        library::Write(library::LogLevel::Warning, "there is no such item, or no room for it");
});

}  // namespace

std::int32_t Count(std::int32_t key) {
    const auto found = counts.find(FullKey(key));
    return found == counts.end() ? 0 : found->second;
}

bool HaveRoom(std::span<const ItemData> more) {
    // Everything is added to a copy, so things that come together are judged together, and the
    // same key given twice adds up.
    auto then = counts;
    for (const ItemData& one : more)
        then[FullKey(one.PKeyItem)] += one.Num;
    for (const auto& [key, count] : then)
        if (count > mostOfOne) return false;
    for (const eItemType storage : {eItemType::Warehouse, eItemType::Backpack})
        if (UsedPlaces(storage, then) > std::max(SizeOf(storage), UsedPlaces(storage, counts))) return false;
    return true;
}

bool Add(std::int32_t key, std::int32_t count) {
    const auto* item = tables::Find<Itemlist>(FullKey(key));
    // The upper bound must be tested before the cast below, which would turn 65,536 into 0.
    if (!item || count < 1 || count > mostOfOne) return false;
    const ItemData more{item->Pkey, static_cast<std::uint16_t>(count)};
    if (!HaveRoom({&more, 1})) return false;
    Set(item->Pkey, Count(item->Pkey) + count);
    deeds::Did(Protocol::eQuestCondition::ItemGain, item->Pkey, count);
    return true;
}

void Add(std::span<const ItemData> things) {
    // Each thing stands alone: one that doesn't fit is left out, and the others still come in.
    for (const ItemData& thing : things)
        Add(thing.PKeyItem, thing.Num);
}

bool Take(std::int32_t key, std::int32_t count) {
    const std::int32_t left = Count(key) - count;
    // A negative count would raise `left` and so add things, hence its own test.
    if (count < 0 || left < 0) return false;
    // Taking nothing succeeds without a message, even for a thing the player doesn't have.
    if (count > 0) Set(FullKey(key), left);
    return true;
}

void Widen(eItemType storage, std::int32_t places) {
    std::int32_t& size = sizes[storage == eItemType::Backpack];
    // A negative number makes the storage smaller, down to no places, but what lies in it stays.
    size = std::clamp(size + places, 0, mostOfOne);
    state::Changed();
    network::Send(Refresh::ePacketId::N_RefreshItemMaxGrid, storage, static_cast<std::uint16_t>(size));
}

}  // namespace items
