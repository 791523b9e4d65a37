#pragma once

#include <cstdint>

#include "engine/core/life/Signal.h"

namespace ZORProtocol {

/// Called with the play points before and now.
Signal<std::uint32_t, std::uint32_t>& onRefreshPlayerPointEvent();

}  // namespace ZORProtocol
