#pragma once

#include <cstdint>
#include <optional>
#include <span>
#include <vector>

#include "data/resources/ResData.h"
#include "data/resources/RowGroups.h"
#include "engine/core/life/Callback.h"

namespace Protocol::Data {
struct OrderCondition;
}

/// Asked before an action that costs something:
///
///     CheckItemCostUtility::CheckBuildLvUp(level, {this, &UIBuilding::LevelUp});
///
/// The action goes on when the player has all of it. What is missing can be bought on the spot for diamonds;
/// for coins and diamonds themselves there is a way to get more. Where the last of a harvest would be used
/// up, the player is asked first. Windows show costs with `UIConsumeItem`.
namespace CheckItemCostUtility {

enum class CheckCostItemResult : std::int32_t {
    ContinueCost,  // all is there: the action may go on
    NotEnought,    // something is missing and wasn't bought
    DataError,     // a cost that the tables don't know
    CancelCost     // the player would rather keep the last ones
};
using Continue = Callback<void()>;
/// Not told when something is missing that can't be bought: the player has been told why.
using Result = Callback<void(CheckCostItemResult)>;

/// Whether the player has all of it. Shows nothing.
bool JustCheck(const std::vector<ResData>& resDatas);

/// `autoBuyGeneralElseGuildGoods`: who sells what is missing, the village or the guild; without it nothing is
/// for sale. `showCountWillBeZeroMes`: whether to ask before the last of a harvest is used up.
void Check(const std::vector<ResData>& datas, std::optional<bool> autoBuyGeneralElseGuildGoods,
           bool showCountWillBeZeroMes, Continue onContinue, Result onResult = {});
void Check(const ResData& resData, std::optional<bool> autoBuyGeneralElseGuildGoods,
           bool showCountWillBeZeroMes, Continue onContinue, Result onResult = {});
/// Entries without an item don't count.
void Check(std::span<const ItemCount> datas_itemPKey_costNum,
           std::optional<bool> autoBuyGeneralElseGuildGoods, bool showCountWillBeZeroMes, Continue onContinue,
           Result onResult = {});
void Check(std::int32_t itemListPKey, std::int32_t costNum, std::optional<bool> autoBuyGeneralElseGuildGoods,
           bool showCountWillBeZeroMes, Continue onContinue, Result onResult = {});

// What rows of the tables ask for

void CheckDropDatas(std::span<const DropList> dropDatas, Continue onContinue, Result onResult = {});
void CheckBuildLvUp(std::int32_t BuildingListLevelPKey, Continue onContinue, Result onResult = {});
/// Only favours that ask for things cost something.
void CheckItemGiveQuest(std::int32_t questListPKey, Continue onContinue, Result onResult = {});
void CheckConditions(std::span<const Protocol::Data::OrderCondition> conditions, Continue onContinue,
                     Result onResult = {});
void CheckWithProductMaterial(std::int32_t productListPKey, Continue onContinue, Result onResult = {});

}  // namespace CheckItemCostUtility
