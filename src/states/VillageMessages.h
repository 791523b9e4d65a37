#pragma once

#include <cstdint>

// Into a village.
namespace ZORProtocol {

void Q_EnterVillage(std::uint32_t village);
/// How well the player's village is decorated.
void Request_Q_GetDecorativePoint();

}  // namespace ZORProtocol
