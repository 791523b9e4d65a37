#pragma once

#include <cstdint>

// Red points on single things that are new to the player. There are none yet.

namespace RedPointItem {
inline void SetStatusForCall(std::int32_t /*itemPkey*/, bool /*status*/) {}
}  // namespace RedPointItem

namespace RedPointClothUnit {
inline void SetStatusForCall(std::int32_t /*closePKey*/, bool /*status*/) {}
}  // namespace RedPointClothUnit

namespace RedPointRentClothUnit {
inline void SetStatusForCall(std::int32_t /*closePKey*/, bool /*status*/) {}
}  // namespace RedPointRentClothUnit
