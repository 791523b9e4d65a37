#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "data/resources/ResData.h"
#include "engine/core/life/Callback.h"

/// Asked before an action that costs something.
namespace CheckItemCostUtility {

enum class CheckCostItemResult : std::int32_t {
    ContinueCost,  // all is there: the action may go on
    NotEnought,
    DataError,  // a cost that the tables don't know
    CancelCost  // the player would rather keep the last ones
};

/// Whether the player has all of it. Shows nothing.
bool JustCheck(const std::vector<ResData>& resDatas);

/// Goes on when the player has all of it. With `showCountWillBeZeroMes` the player is asked first when the
/// last of a harvest would be used up. With `autoBuyGeneralElseGuildGoods` what is missing is shown.
void Check(const std::vector<ResData>& datas, std::optional<bool> autoBuyGeneralElseGuildGoods,
           bool showCountWillBeZeroMes, Callback<void()> onContinue,
           Callback<void(CheckCostItemResult)> onResult = {});

}  // namespace CheckItemCostUtility
