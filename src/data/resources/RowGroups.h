#pragma once

#include <array>
#include <cstdint>
#include <span>
#include <string>

#include "data/resources/Reward.h"

struct BuildingListCombine;
struct BuildingListLevel;
struct BuildingListList;
struct DomainBlockSpaceUnlock;
struct ExchangeList;
struct NArray;
struct ProductList;
struct RewardList;
struct TreasureboxList;
struct UnlockResourseList;

// Columns that rows number (`RewardType01`, `RewardType02`, ...), as arrays. Unused places are 0.

/// So many of an item. The key 0 is no item.
struct ItemCount {
    std::int32_t pkey = 0;
    std::int32_t count = 0;
};
/// From a column that holds an item's key and a count; no item when it holds less.
ItemCount ItemCountOf(const NArray& column);
/// As the player reads them: "Planks × 4, Cut stone × 2".
std::string NamesAndCounts(std::span<const ItemCount> items);

// What is asked for
std::array<ItemCount, 4> ItemsOf(const ExchangeList& exchange);
std::array<ItemCount, 4> ItemsOf(const ProductList& product);
std::array<ItemCount, 4> ItemsOf(const UnlockResourseList& step);
std::array<ItemCount, 4> ItemsOf(const DomainBlockSpaceUnlock& space);
std::array<ItemCount, 3> ItemsOf(const BuildingListList& building);
std::array<ItemCount, 4> ItemsOf(const BuildingListLevel& level);
std::array<ItemCount, 4> ItemsOf(const BuildingListCombine& recipe);
/// Keys of the buildings that are given up.
std::array<std::int32_t, 4> BuildingsOf(const BuildingListCombine& recipe);

// What is given
std::array<Reward, 6> RewardsOf(const RewardList& list);
/// How a pack gives what is in it: `TreasueboxType` of `TreasureboxList`.
enum class GiftPackType : std::int32_t { None, RandPack, SelectPack, DailyReward, All };
/// `DropGroupId` of `DropList`.
std::array<std::int32_t, 4> DropGroupsOf(const TreasureboxList& box);
