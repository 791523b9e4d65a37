#pragma once

#include <cstdint>
#include <string_view>

// From the login server's key into the village. `Q_EnterGame` begins; each answer leads to the next request.
namespace ZORProtocol {

void Q_EnterGame();
void Q_CreateVillage();
/// Asks for all that the client knows of the player, in one message.
void EnterGame_Enquire();
void Q_ReadyGame();

/// An account's or game's id from the stored settings; 0 when there is none.
std::uint64_t StoredId(std::string_view setting);

}  // namespace ZORProtocol
