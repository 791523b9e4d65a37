/*
 * Sends the requests about partners and rides to the server. Most go straight to Send with a
 * packet id and its arguments. The care request goes through partnerCare instead, which passes the
 * outcome to the caller's callback, and the request for rides goes through SendOnce.
 */
#include "player/partners/PartnerRequests.h"

#include "engine/core/Log.h"
#include "player/CacheLoginData.h"
#include "player/PlayerData.h"
#include "player/partners/PartnerShowing.h"
#include "protocol/PacketIds.h"
#include "session/ApiCaller.h"
#include "session/SendOnce.h"
#include "session/SysPluginNet.h"

using InformationId = Protocol::Outer::Information::ePacketId;
using PartnerId = Protocol::Outer::Partner::ePacketId;
using RideId = Protocol::Outer::Ride::ePacketId;

// Turns the answer's error id into a bool for the listening callback. The lambda can name
// partnerCare without capturing it, because it is static.
static ApiCaller<bool> partnerCare(
    InformationId::A_PartnerCare,
    +[](Protocol::eErrorId result) { partnerCare.callListenFunc(SysPluginNet::CheckSuccess(result)); });

void ZORProtocol::Request_Q_Partner() {
    Send(InformationId::Q_Partner);
}
void ZORProtocol::Q_Rent() {
    Log::Info("Q_Rent");
    Send(InformationId::Q_Rent);
}

void ZORProtocol::Request_Q_PartnerCare(Callback<void(bool)> callback) {
    partnerCare.callApi(InformationId::Q_PartnerCare, callback);
}
void ZORProtocol::Request_Q_Stroke(std::int32_t partnerId) {
    Send(PartnerId::Q_Stroke, partnerId);
}
void ZORProtocol::Request_Q_Gift(std::int32_t partnerId, std::int32_t itemPKey) {
    Send(PartnerId::Q_Gift, partnerId, itemPKey);
}

void ZORProtocol::Request_Q_Avatar(std::int32_t partnerId, std::int32_t biologyPKey) {
    Send(PartnerId::Q_Avatar, partnerId, biologyPKey);
}
void ZORProtocol::Request_Q_Settled(std::int32_t partnerId, bool settled) {
    // The flag travels as a 32-bit number, 1 or 0, so the packet carries two numbers of the same
    // width.
    Send(PartnerId::Q_Settled, partnerId, std::int32_t{settled});
}
// For the player's own village the list is emptied before the request goes out, so the answer
// isn't wiped.
void ZORProtocol::Request_Q_Colonizer(std::uint32_t playerId) {
    // A village where nobody has settled answers with an empty list, which changes nothing.
    if (CacheLoginData::IsSelfVillage()) PlayerData::Of<PartnerShowing>().initPartnerShowingDatas({});
    Send(PartnerId::Q_Colonizer, playerId);
}

// Hands back what Send returns, which the other requests here drop.
bool ZORProtocol::Request_Q_Equip(std::int32_t rideGroup) {
    return Send(RideId::Q_Equip, rideGroup);
}
void ZORProtocol::Request_Q_UnEquip() {
    Send(RideId::Q_UnEquip);
}
void ZORProtocol::Request_Q_Ride() {
    SendOnce(RideId::Q_Ride);
}
