#pragma once

#include <cstdint>

// Dungeons. What is gathered there: `farm/gathering/CollectMessages.h`.
namespace ZORProtocol {

/// The place's state asks when the player comes. The answer fills `CacheLoginData`; after a refusal none
/// does, and the player goes home.
void Request_Q_EnterDungeon(std::int32_t PKeyDungeon);
void Request_Q_GetDungeonRoom(std::int32_t PKeyDungeon);
/// Into another room of the same dungeon. After a refusal the player goes home.
void Request_Q_SwitchDungeon(std::uint32_t DungeonRoomId);
/// How often the player has been there today.
void Request_Q_QueryDungeonTimes(std::int32_t PKeyDungeon);

}  // namespace ZORProtocol
