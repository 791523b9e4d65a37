/*
 * Turns rows of `RewardList` into entries and hands each to the part of the player's state that it
 * concerns. `Of` reads a row, `HaveRoom` judges its items together, and `Give` passes the entries
 * on in their order. `Give` doesn't ask for room itself, so callers do that first.
 */
#include "ivra/player/things/Rewards.h"

#include <array>
#include <vector>

#include "data/rows/ItemsRows.h"
#include "ivra/player/Features.h"
#include "ivra/player/Profile.h"
#include "ivra/player/Progress.h"
#include "ivra/player/things/Items.h"
#include "ivra/player/things/Money.h"
#include "ivra/tables/Table.h"
#include "ivra/tables/Tables.h"

std::vector<rewards::Entry> rewards::Of(std::int32_t list) {
    const auto* row = tables::Find<RewardList>(list);
    if (!row) return {};
    std::vector<Entry> entries;
    // The row has six groups of three columns, and those without a count are left out. A tool
    // stays even with a count of 0, because `GiveOne` raises it by one level whatever the count
    // is.
    for (const auto& [type, id, count] :
         {std::array{row->RewardType01, row->RewardId01, row->RewardItemQuant01},
          {row->RewardType02, row->RewardId02, row->RewardItemQuant02},
          {row->RewardType03, row->RewardId03, row->RewardItemQuant03},
          {row->RewardType04, row->RewardId04, row->RewardItemQuant04},
          {row->RewardType05, row->RewardId05, row->RewardItemQuant05},
          {row->RewardType06, row->RewardId06, row->RewardItemQuant06}})
        if (count > 0 || eRewardType{type} == eRewardType::PlayerTool)
            entries.push_back({eRewardType{type}, id, count});
    return entries;
}

static void GiveOne(const rewards::Entry& entry) {
    switch (entry.type) {
        using enum eRewardType;
        case PlayerExp:
            return AddPlayerExp(static_cast<std::uint32_t>(entry.count));
        case ProfessionExp:  // named by its talent
            return professions::AddExp(entry.id % tables::rowsPerTable,
                                       static_cast<std::uint32_t>(entry.count));
        case Currency:
            return money::Add(Protocol::eCurrencyType{static_cast<std::uint32_t>(entry.id)}, entry.count);
        case Item:
            // Does nothing when the item doesn't fit, and the result is dropped here, so
            // `HaveRoom` has to come before.
            items::Add(entry.id, entry.count);
            return;
        case PlayerTool:
            return tools::SetLevel(entry.id, tools::Level(entry.id) + 1);
        case SystemFlag:
            return features::TurnOn(Protocol::eTurnOnFeatureType{static_cast<std::uint8_t>(entry.id)}, true);
        default:
            return;
    }
}

bool rewards::HaveRoom(std::span<const Entry> entries) {
    // Only items need places. Currencies aren't looked at: `money::Add` stops at their limit.
    std::vector<ItemData> things;
    for (const Entry& entry : entries)
        if (entry.type == eRewardType::Item)
            things.push_back({entry.id, static_cast<std::uint16_t>(entry.count)});
    return items::HaveRoom(things);
}
bool rewards::HaveRoom(std::int32_t list) {
    return HaveRoom(Of(list));
}

void rewards::Give(std::span<const Entry> entries) {
    for (const Entry& entry : entries)
        GiveOne(entry);
}
void rewards::Give(std::int32_t list) {
    Give(Of(list));
}
