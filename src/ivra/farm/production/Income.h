#pragma once

#include <cstdint>

namespace income {

/// Something has piled up there that nobody has fetched.
bool IsWaiting(std::uint64_t building);

}  // namespace income
