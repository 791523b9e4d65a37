#pragma once

#include <cstdint>

#include "protocol/records/bigmap/DungeonRecords.h"

// What is to be gathered in a village or a dungeon.
namespace ZORProtocol {

/// The lists of what there is to gather follow.
void Request_Q_GetVillageCollectList();
void Request_Q_GuestGetCollectList(std::uint32_t playerId);

// One at a time: until the answer another one only tells the player to wait.
void Request_Q_VillageCollectItem(const Protocol::Outer::VillageCollect::ProtocolVillageCollectModel& data);
void Request_Q_GuestCollectItem(std::uint32_t hostId,
                                const Protocol::Outer::VillageCollect::ProtocolVillageCollectModel& data);
/// In the dungeon that the player is in.
void Request_Q_CollectItem(const Protocol::Outer::Dungeon::ProtocolDungeonCollectModel& data);
/// An answer is being waited for. A lost one for as long as the screen is locked for one.
bool isSendCollect();

}  // namespace ZORProtocol
