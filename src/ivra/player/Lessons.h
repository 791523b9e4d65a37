#pragma once

#include <cstdint>

/// Which steps of the tutorial the player has behind them, by the numbers of their records.
namespace lessons {
bool Has(std::int32_t step);
}
