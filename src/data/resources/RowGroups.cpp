/*
 * Gathers numbered columns of table rows into fixed arrays, so that callers can loop over them.
 * Rows come in two layouts: some hold key and count in separate columns, which are copied straight
 * across, others hold both in one array column, which goes through `ItemCountOf`. Places keep
 * their column's position and empty ones aren't squeezed out, so index 0 is the column numbered 1.
 * The item arrays differ in length, but each fits the span that `NamesAndCounts` turns into text.
 */
#include "data/resources/RowGroups.h"

#include "data/GameDataManager.h"
#include "data/StringReader.h"
#include "data/rows/BuildingsRows.h"
#include "data/rows/ItemsRows.h"
#include "data/rows/ProductionRows.h"
#include "data/rows/QuestsRows.h"

// The first number is the key, the second the count, and further ones are ignored: {1001, 4} gives
// key 1001 and count 4, while {1001} alone gives 0 and 0.
ItemCount ItemCountOf(const NArray& column) {
    const auto values = column.GetArray<std::int32_t>();
    return values && values->size() >= 2 ? ItemCount{(*values)[0], (*values)[1]} : ItemCount();
}

std::string NamesAndCounts(std::span<const ItemCount> items) {
    // Key of the text that joins one name and one count; the name goes in first, then the count.
    constexpr std::int32_t thingAndCount = 1811080;
    std::string names;
    // An item without a row is left out. The comma depends on the text so far, not on the index,
    // so a skipped first place leaves no comma in front. Counts aren't checked: a known item with
    // count 0 is still listed.
    for (const auto& [item, count] : items)
        if (const auto row = GameDataManager::GetData<Itemlist>(item, Key::Full, false))
            names += (names.empty() ? "" : ", ") +
                     StringReader::GetString(thingAndCount, StringReader::GetString(row->ItemName), count);
    return names;
}

// Key before count: both are plain integers, so the compiler wouldn't notice a swap. The extra
// pair of braces is needed because the elements are braced lists themselves; without it the first
// pair would be taken for the whole inner array.
std::array<ItemCount, 4> ItemsOf(const ExchangeList& exchange) {
    return {{{exchange.RequireItem01, exchange.RequireItemCount01},
             {exchange.RequireItem02, exchange.RequireItemCount02},
             {exchange.RequireItem03, exchange.RequireItemCount03},
             {exchange.RequireItem04, exchange.RequireItemCount04}}};
}

std::array<ItemCount, 4> ItemsOf(const ProductList& product) {
    return {{{product.MaterialId1, product.Materialcount1},
             {product.MaterialId2, product.Materialcount2},
             {product.MaterialId3, product.Materialcount3},
             {product.MaterialId4, product.Materialcount4}}};
}

std::array<ItemCount, 4> ItemsOf(const UnlockResourseList& step) {
    return {ItemCountOf(step.Item01), ItemCountOf(step.Item02), ItemCountOf(step.Item03),
            ItemCountOf(step.Item04)};
}

std::array<ItemCount, 4> ItemsOf(const DomainBlockSpaceUnlock& space) {
    return {ItemCountOf(space.Item01), ItemCountOf(space.Item02), ItemCountOf(space.Item03),
            ItemCountOf(space.Item04)};
}

// Three places here, where the other item lists have four.
std::array<ItemCount, 3> ItemsOf(const BuildingListList& building) {
    return {{{building.BuildingItem01, building.BuildingItem01Amount},
             {building.BuildingItem02, building.BuildingItem02Amount},
             {building.BuildingItem03, building.BuildingItem03Amount}}};
}

std::array<ItemCount, 4> ItemsOf(const BuildingListLevel& level) {
    return {ItemCountOf(level.BuildingItem01), ItemCountOf(level.BuildingItem02),
            ItemCountOf(level.BuildingItem03), ItemCountOf(level.BuildingItem04)};
}

std::array<ItemCount, 4> ItemsOf(const BuildingListCombine& recipe) {
    return {ItemCountOf(recipe.BuildingItem01), ItemCountOf(recipe.BuildingItem02),
            ItemCountOf(recipe.BuildingItem03), ItemCountOf(recipe.BuildingItem04)};
}

std::array<std::int32_t, 4> BuildingsOf(const BuildingListCombine& recipe) {
    return {recipe.BuildingCost01, recipe.BuildingCost02, recipe.BuildingCost03, recipe.BuildingCost04};
}

std::array<Reward, 6> RewardsOf(const RewardList& list) {
    return {{{list.RewardType01, list.RewardId01, list.RewardItemQuant01},
             {list.RewardType02, list.RewardId02, list.RewardItemQuant02},
             {list.RewardType03, list.RewardId03, list.RewardItemQuant03},
             {list.RewardType04, list.RewardId04, list.RewardItemQuant04},
             {list.RewardType05, list.RewardId05, list.RewardItemQuant05},
             {list.RewardType06, list.RewardId06, list.RewardItemQuant06}}};
}

std::array<std::int32_t, 4> DropGroupsOf(const TreasureboxList& box) {
    return {box.DropGroup01, box.DropGroup02, box.DropGroup03, box.DropGroup04};
}
