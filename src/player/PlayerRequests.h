#pragma once

#include <cstdint>

#include "protocol/enums/PlayerEnums.h"

// What the client asks of the server for the player's state. What changes comes as notices.
namespace ZORProtocol {

// Single questions of those that are asked at game entry
void Q_PlayerData();
void Q_Locate();
void Q_Currency();
void Q_Looks();
void Q_Resume();
void Q_Village();
/// How well the player's village is decorated.
void Request_Q_GetDecorativePoint();
/// What the player has unlocked.
void Request_Q_Unlock();
/// A storage's items and size. What it held is forgotten at once.
void Request_Q_Item_Information(Protocol::eItemType type);

// Items, by full key
void Request_Q_Item_Drop(std::int32_t itemId, std::uint16_t dropNum);
void Request_Q_Item_Sell(std::int32_t itemId, std::uint16_t sellNum);
/// One of it.
void Request_Q_Item_Use(std::int32_t PKeyItem);
/// The player's choice from a pack, counted from 1.
void Request_Q_Decide(std::int32_t itemPKey, std::uint8_t selectIndex);

/// A step of `UnlockResourseList`.
void Request_Q_Unlock(std::int32_t unlockPKey);

void Buff_Q_BuffInfo();
void Q_QueryActionPt();
/// When that begins anew.
void Request_Q_FixedEvent(Protocol::eFixedEvent type);

}  // namespace ZORProtocol
