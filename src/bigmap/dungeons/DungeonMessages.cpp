/*
 * Sends the requests about dungeons and handles the server's messages, which reach their handlers
 * through the table at the end. A successful entry keeps the answer for gathering and prepares the
 * next scene; a switch prepares the scene too, or leads to the player's own village if it fails.
 * Changed times and the closing of a dungeon are passed on as events, so this code needs no
 * knowledge of who shows them.
 */
#include "bigmap/dungeons/DungeonRequests.h"
#include "data/GameDataManager.h"
#include "data/rows/MapRows.h"
#include "data/rows/SystemRows.h"
#include "events/BigMapEvents.h"
#include "events/ZOREvent.h"
#include "farm/gathering/DungeonCollects.h"
#include "player/CacheLoginData.h"
#include "player/PlayerData.h"
#include "protocol/PacketIds.h"
#include "session/MessageTable.h"
#include "session/SendOnce.h"
#include "session/SysPluginNet.h"

using namespace Protocol::Outer::Dungeon;

void ZORProtocol::Request_Q_EnterDungeon(std::int32_t PKeyDungeon) {
    SendOnce(ePacketId::Q_EnterDungeon, PKeyDungeon);
}
void ZORProtocol::Request_Q_GetDungeonRoom(std::int32_t PKeyDungeon) {
    Send(ePacketId::Q_GetDungeonRoom, PKeyDungeon);
}
void ZORProtocol::Request_Q_SwitchDungeon(std::uint32_t DungeonRoomId) {
    SendOnce(ePacketId::Q_SwitchDungeon, DungeonRoomId);
}
void ZORProtocol::Request_Q_QueryDungeonTimes(std::int32_t PKeyDungeon) {
    Send(ePacketId::Q_QueryDungeonTimes, PKeyDungeon);
}

namespace {

/// Nobody's village lies around the player there.
void PrepareScene(const EnterDungeon_Response& entry) {
    const auto dungeon = GameDataManager::GetData<DungeonList>(entry.PKeyDungeon, Key::Full);
    const auto scene = GameDataManager::GetLinked<SceneList>(dungeon, &DungeonList::SceneId, Key::Any);
    // Without a scene row nothing in the login cache is changed.
    if (!scene) return;
    // The server's X and Y lie on the ground, so Y becomes the third coordinate and the height is
    // 0: X 12 and Y 30 give {12, 0, 30}.
    CacheLoginData::SettingDataBeforeEnterScene(*scene, eBigMapUnitType::Dungeon, entry.PKeyDungeon,
                                                {entry.X, 0, entry.Y});
    CacheLoginData::VillageOwnerId = 0;
    CacheLoginData::set_dungeon_id(entry.PKeyDungeon);
}

void Response_A_EnterDungeon(const EnterDungeon_Response& entry) {
    if (!SysPluginNet::CheckSuccess(entry.ErrorId)) return;
    // The whole answer is kept until Dungeon::Destroyed clears it with the scene.
    PlayerData::Of<DungeonCollects>().DungeonData = entry;
    PrepareScene(entry);
}

void Response_A_SwitchDungeon(const EnterDungeon_Response& entry) {
    // A failed switch sends the player home, while a failed entry leaves them where they are.
    SysPluginNet::CheckSuccess(entry.ErrorId) ? PrepareScene(entry) : CacheLoginData::EnterOwnVillage();
}

void Response_A_GetDungeonRoom(const A_GetDungeonRoom& answer) {
    SysPluginNet::CheckSuccess(answer.ErrorId);
}
void Response_N_GetDungeonRoomList(const N_GetDungeonRoomList&) {}

void Response_A_QueryDungeonTimes(const A_QueryDungeonTimes& answer) {
    // A refused query raises no event, so listeners keep the times they had.
    if (SysPluginNet::CheckSuccess(answer.ErrorId))
        ZOREvent::Raise(OnDungeonTimesChanged{answer.PKeyDungeon, answer.Times});
}
void Response_N_RefreshDungeonTimes(std::int32_t dungeonId, std::int16_t times) {
    // The same event as for an answered query, so a listener need not tell a notice from an
    // answer.
    ZOREvent::Raise(OnDungeonTimesChanged{dungeonId, times});
}

void Response_N_DungeonClose(std::int32_t dungeonId, eDungeonReason reason) {
    ZOREvent::Raise(OnDungeonClose{dungeonId, reason});
}

// The last entry takes its id from the Refresh protocol, not the Dungeon one, and so has to be
// written with its full name.
const RegProtocol handlers[] = {
    {ePacketId::A_EnterDungeon, &Response_A_EnterDungeon},
    {ePacketId::A_GetDungeonRoom, &Response_A_GetDungeonRoom},
    {ePacketId::N_GetDungeonRoomList, &Response_N_GetDungeonRoomList},
    {ePacketId::A_SwitchDungeon, &Response_A_SwitchDungeon},
    {ePacketId::A_QueryDungeonTimes, &Response_A_QueryDungeonTimes},
    {ePacketId::N_DungeonClose, &Response_N_DungeonClose},
    {Protocol::Outer::Refresh::ePacketId::N_RefreshDungeonTimes, &Response_N_RefreshDungeonTimes},
};

}  // namespace
