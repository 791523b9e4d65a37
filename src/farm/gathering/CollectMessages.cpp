/*
 * Sends the requests about gathering and takes in the server's messages for the player's own
 * village, another player's village and dungeons. Lists and updates go into VillageCollects or
 * DungeonCollects. Requests to gather share one guard, which lets the next one out after an answer
 * has ended the wait. What was gathered and the result of it go to the entity in
 * m_nowCollectEntity, which serves villages and dungeons alike.
 */
#include "farm/gathering/CollectMessages.h"

#include "engine/core/Log.h"
#include "events/WorldEvents.h"
#include "events/ZOREvent.h"
#include "farm/FarmInteractService.h"
#include "farm/gathering/CollectEntity.h"
#include "farm/gathering/DungeonCollects.h"
#include "farm/gathering/VillageCollects.h"
#include "player/CacheLoginData.h"
#include "player/PlayerData.h"
#include "protocol/PacketIds.h"
#include "session/AskedOnce.h"
#include "session/MessageTable.h"
#include "session/SysPluginNet.h"
#include "session/ZORProtocol.h"
#include "ui/dialog/UIPromptMessage.h"

using Protocol::eErrorId;
using namespace Protocol::Outer::VillageCollect;
using Collect = Protocol::Outer::VillageCollect::ePacketId;
using InDungeon = Protocol::Outer::Dungeon::ePacketId;

namespace {

VillageCollects& Collects() {
    return PlayerData::Of<VillageCollects>();
}

// Shared by the gather requests of village, guest and dungeon, so one that is under way holds up
// the other two.
AskedOnce<> collecting;

/// Sends unless an answer is still awaited.
template <class Message, class... Payload>
void SendCollect(Message message, const Payload&... payload) {
    constexpr std::int32_t wait = 1900144;
    // Begin both asks and marks: when it succeeds the wait has started, and the message must go
    // out so that an answer can end it.
    if (!collecting.Begin()) return UIPromptMessage::StackMsg(wait);
    ZORProtocol::Send(message, payload...);
}

// Guards the guest messages: one about a village that the player has left, or about another host,
// is dropped.
bool IsHost(std::uint32_t player) {
    return CacheLoginData::IsOtherVillage() && player == CacheLoginData::VillageOwnerId;
}

}  // namespace

// Requests

void ZORProtocol::Request_Q_GetVillageCollectList() {
    // Goes out without the guard, so a list can be asked for while an answer about gathering is
    // awaited.
    Send(Collect::Q_GetCollectList);
}

void ZORProtocol::Request_Q_GuestGetCollectList(std::uint32_t playerId) {
    Send(Collect::Q_GuestGetCollectList, playerId);
}

bool ZORProtocol::isSendCollect() {
    return collecting.IsWaiting();
}

void ZORProtocol::Request_Q_VillageCollectItem(const ProtocolVillageCollectModel& data) {
    SendCollect(Collect::Q_CollectItem, data);
}

void ZORProtocol::Request_Q_GuestCollectItem(std::uint32_t hostId, const ProtocolVillageCollectModel& data) {
    SendCollect(Collect::Q_GuestCollectItem, hostId, data);
}

void ZORProtocol::Request_Q_CollectItem(const Protocol::Outer::Dungeon::ProtocolDungeonCollectModel& data) {
    SendCollect(InDungeon::Q_CollectItem, data);
}

namespace {

// What there is to gather in the player's own village

void Response_A_GetVillageCollectList(eErrorId result, std::int32_t seed, std::uint64_t refreshTime) {
    collecting.End();
    if (!SysPluginNet::CheckSuccess(result)) return Log::Error("ResponceGetVillageCollectList error");
    // The answer brings just the seed and the time of the next refresh; what grows arrives in
    // separate list messages, one for each land block.
    Collects().SetCollectRandomSeed(seed);
    Collects().HomeVillageRefreshTime = refreshTime;
}

/// All grows as the list says.
void TakeList(const VillageCollectInfo& info) {
    // Stored before the event is raised, so that whoever listens finds the new data. The event
    // names just the land block.
    Collects().AddVillageDomainCollectData(info);
    ZOREvent::Raise(OnVillageCollectRefreshed{info.PKeyDomain});
}

void Response_N_VillageCollectList(const VillageCollectInfo& info) {
    Log::Info("Responce_N_VillageCollectList");
    // A list that arrives after the player has gone elsewhere is ignored.
    if (CacheLoginData::IsSelfVillage()) TakeList(info);
}

void Response_N_VillageCollectRefresh() {
    Log::Info("Response_N_VillageCollectRefresh");
    // The notice carries no data, so the list is asked for anew.
    if (CacheLoginData::IsSelfVillage()) ZORProtocol::Request_Q_GetVillageCollectList();
}

void Response_N_VIllageCollectUpdate(const N_CollectUpdate& update) {
    Log::Info("Response_N_VIllageCollectUpdate");
    // Changes the stored counts; unlike a whole list it raises no refresh event here.
    if (CacheLoginData::IsSelfVillage()) Collects().UpdateVillageCollectData(update);
}

// In another player's village

void Response_A_GuestGetCollectList(const A_GuestGetCollectList& answer) {
    collecting.End();
    if (!SysPluginNet::CheckSuccess(answer.ErrorId)) return;
    Collects().SetCollectRandomSeed(answer.CollectSeed);
    Collects().GuestVillageRefreshTime = answer.NextRefreshTime;
}

void Response_N_GuestCollectList(const N_GuestCollectList& list) {
    if (IsHost(list.HostId)) TakeList(list.Info);
}

void Response_N_GuestCollectRefresh(std::uint32_t host) {
    // The host in the notice has just been checked against the current village, so it can serve as
    // the address of the new request.
    if (IsHost(host)) ZORProtocol::Request_Q_GuestGetCollectList(host);
}

void Response_N_GuestCollectUpdate(const N_GuestCollectUpdate& update) {
    if (IsHost(update.HostId)) Collects().UpdateVillageCollectData(update.CollectUpdate);
}

// The player has gathered something

template <class Things>
void HandleThings(const Things&, const std::vector<ItemData>& things) {
    // The place may be gone by the time the answer comes; then nothing flies.
    if (CollectEntity* place = Collects().m_nowCollectEntity) place->DisplayFlyObject(things);
}
// The message type is part of the handler's signature, so each message needs its own instance
// though the body is the same.
constexpr auto Response_A_VillageCollectItemGet = &HandleThings<A_CollectItemGet>;
constexpr auto Response_A_GuestCollectItemGet = &HandleThings<A_GuestCollectItemGet>;

template <class Result>
void HandleCollected(const Result& result) {
    // Ends the wait before the result is looked at, so that after a failure the player can try
    // again. A failure raises its event and stops there. After a success the help is counted even
    // if the place no longer exists.
    collecting.End();
    if (!SysPluginNet::CheckSuccess(result.ErrorId)) return ZOREvent::Raise(OnCollectFailed{});
    if (CollectEntity* place = Collects().m_nowCollectEntity) place->CollectSuccess(result.IsSpirt);
    FarmInteractService::DoCost(Protocol::eHelpActionType::Collect, result.PKeyCollect);
}
constexpr auto Response_A_VillageCollectItem = &HandleCollected<VillageCollectItemResult>;
void Response_A_GuestCollectItem(const A_GuestCollectItem& answer) {
    // The guest's answer wraps the same result as in the own village, so only that part is passed
    // on.
    HandleCollected(answer.Result);
}

// In a dungeon

void N_DungeonCollectList(const Protocol::Outer::Dungeon::DungeonCollectInfo& list) {
    // Replaces the whole list, including the counts that updates have changed since the last one.
    PlayerData::Of<DungeonCollects>().DungeonCollectData = list;
}
void N_DungeonCollectUpdate(const Protocol::Outer::Dungeon::N_DungeonCollectUpdate& update) {
    PlayerData::Of<DungeonCollects>().UpdateDungeonCollectData(update);
}

// Ties packet ids to handlers. The dungeon's item message uses the village handler as it is, and
// its result goes through the same template.
const RegProtocol handlers[] = {
    {Collect::A_GetCollectList, &Response_A_GetVillageCollectList},
    {Collect::N_CollectList, &Response_N_VillageCollectList},
    {Collect::N_CollectRefresh, &Response_N_VillageCollectRefresh},
    {Collect::N_CollectUpdate, &Response_N_VIllageCollectUpdate},
    {Collect::A_CollectItemGet, Response_A_VillageCollectItemGet},
    {Collect::A_CollectItem, Response_A_VillageCollectItem},
    {Collect::A_GuestGetCollectList, &Response_A_GuestGetCollectList},
    {Collect::N_GuestCollectList, &Response_N_GuestCollectList},
    {Collect::N_GuestCollectRefresh, &Response_N_GuestCollectRefresh},
    {Collect::N_GuestCollectUpdate, &Response_N_GuestCollectUpdate},
    {Collect::A_GuestCollectItemGet, Response_A_GuestCollectItemGet},
    {Collect::A_GuestCollectItem, &Response_A_GuestCollectItem},
    {InDungeon::N_CollectList, &N_DungeonCollectList},
    {InDungeon::A_CollectItemGet, Response_A_VillageCollectItemGet},
    {InDungeon::A_CollectItem, &HandleCollected<Protocol::Outer::Dungeon::DungeonCollectResult>},
    {InDungeon::N_CollectUpdate, &N_DungeonCollectUpdate},
};

}  // namespace
