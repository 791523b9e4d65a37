#pragma once

#include <cstdint>

// Into a village.
namespace ZORProtocol {

void Q_EnterVillage(std::uint32_t village);

}  // namespace ZORProtocol
