#pragma once

#include <cstdint>

namespace workshops {

/// Something is being made there, or waits to be fetched.
bool IsBusy(std::uint64_t building);

}  // namespace workshops
