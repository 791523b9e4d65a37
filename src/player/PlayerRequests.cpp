/*
 * Sends the client's questions and wishes about the player's state; none of the functions returns
 * a result. Simple questions go through Ask, which also logs them, and the others pass their
 * packet id and arguments on themselves. The requests for unlock flags and for a storage drop the
 * local copy before they send.
 */
#include "player/PlayerRequests.h"

#include <algorithm>

#include "engine/core/Log.h"
#include "player/PlayerData.h"
#include "player/items/PlayerStorage.h"
#include "player/unlock/NativePlayerDataManager.h"
#include "protocol/PacketIds.h"
#include "session/SendOnce.h"

using namespace Protocol::Outer;

namespace {
// For questions that consist of the packet id alone; the name serves only the log.
void Ask(const char* name, Information::ePacketId question) {
    Log::Info("{}", name);
    ZORProtocol::Send(question);
}
}  // namespace

void ZORProtocol::Q_PlayerData() {
    Ask("Q_PlayerData", Information::ePacketId::Q_PlayerData);
}
void ZORProtocol::Q_Locate() {
    Ask("Q_Locate", Information::ePacketId::Q_Locate);
}
void ZORProtocol::Q_Currency() {
    Ask("Q_Currency", Information::ePacketId::Q_Currency);
}
void ZORProtocol::Q_Looks() {
    Ask("Q_Looks", Information::ePacketId::Q_Looks);
}
void ZORProtocol::Q_Resume() {
    Ask("Q_Resume", Information::ePacketId::Q_Resume);
}
void ZORProtocol::Q_Village() {
    Ask("Q_Village", Information::ePacketId::Q_Village);
}
void ZORProtocol::Request_Q_GetDecorativePoint() {
    Send(Village::ePacketId::Q_GetDecorativePoint);
}
void ZORProtocol::Request_Q_Unlock() {
    // Without an instance there are no flags to forget, and the question is sent all the same.
    if (auto* flags = NativePlayerDataManager::_instance()) flags->ForgetUnlockFlags();
    Send(Information::ePacketId::Q_Unlock);
}
void ZORProtocol::Request_Q_Item_Information(Protocol::eItemType type) {
    // Emptied before the question goes out, so that clearing can't wipe items that the answer
    // brings.
    PlayerData::Of<PlayerItems>().ClearStorageItems(type);
    Send(Information::ePacketId::Q_Item, type);
}

void ZORProtocol::Request_Q_Item_Drop(std::int32_t itemId, std::uint16_t dropNum) {
    Send(Item::ePacketId::Q_Drop, itemId, dropNum);
}
void ZORProtocol::Request_Q_Item_Sell(std::int32_t itemId, std::uint16_t sellNum) {
    Send(Item::ePacketId::Q_Sell, itemId, sellNum);
}
void ZORProtocol::Request_Q_Item_Use(std::int32_t PKeyItem) {
    Log::Info("Request_Q_Item_Use {}", PKeyItem);
    const int owned = PlayerData::Of<PlayerItems>().GetSingleStorageItem(PKeyItem).Num;
    // The first argument is the number owned, but at least 1: 5 owned give 5, and 0 still gives 1.
    SendUpTo(std::max(owned, 1), Item::ePacketId::Q_Use, PKeyItem);
}
void ZORProtocol::Request_Q_Decide(std::int32_t itemPKey, std::uint8_t selectIndex) {
    Send(Treasure::ePacketId::Q_Decide, itemPKey, selectIndex);
}

void ZORProtocol::Request_Q_Unlock(std::int32_t unlockPKey) {
    // The overload without a key asks what is unlocked; this one uses the Unlock packet and goes
    // through SendOnce.
    SendOnce(Unlock::ePacketId::Q_Unlock, unlockPKey);
}

void ZORProtocol::Buff_Q_BuffInfo() {
    Log::Info("Buff_Q_BuffInfo");
    Send(Buff::ePacketId::Q_BuffInfo);
}
void ZORProtocol::Q_QueryActionPt() {
    Log::Info("Q_QueryActionPt");
    Send(Friendship::ePacketId::Q_QueryActionPt);
}
void ZORProtocol::Request_Q_FixedEvent(Protocol::eFixedEvent type) {
    Send(FixedEvent::ePacketId::Q_FixedEvent, type);
}
