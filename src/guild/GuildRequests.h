#pragma once

namespace ZORProtocol {

/// Asks for all about the player's guild; the answer leads to its window.
void Request_Q_GetMainData();

}  // namespace ZORProtocol
