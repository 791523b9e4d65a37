// What the server answers about care for partners, and about who has settled in a village.

#include "events/PartnerEvents.h"
#include "events/ZOREvent.h"
#include "partners/PartnerShowProcess.h"
#include "partners/village/ShowPartnerManager.h"
#include "player/CacheLoginData.h"
#include "player/PlayerData.h"
#include "player/partners/PartnerShowing.h"
#include "player/partners/PlayerPartners.h"
#include "protocol/PacketIds.h"
#include "session/MessageTable.h"
#include "session/SysPluginNet.h"

namespace {

using Protocol::eErrorId;
using Protocol::ePartnerUpdate;
using Protocol::PktVariableHeader;
using Protocol::Data::ColonizerData;
using Protocol::Outer::Partner::ePacketId;

void Response_A_PartnerCareList(const PktVariableHeader&,
                                const std::vector<Protocol::Data::PartnerCareData>& all) {
    PlayerData::Of<PlayerPartners>().SetPartnerCareDatas(all);
}

void Response_A_Stroke(eErrorId result, std::int32_t partnerId) {
    // The event goes out only after a success, so listeners hear nothing of a refused stroke.
    if (SysPluginNet::CheckSuccess(result)) ZOREvent::Raise(OnResponse_A_Stroke{partnerId});
}
void Response_A_Gift(eErrorId result, std::int32_t partnerId, std::int32_t itemPKey) {
    if (SysPluginNet::CheckSuccess(result)) ZOREvent::Raise(OnResponse_A_Gift{partnerId, itemPKey});
}

/// The partner itself comes as a notice.
void Response_A_Avatar(eErrorId, std::int32_t, std::int32_t) {}

/// During a visit elsewhere nothing else tells of it. After a refusal the next change is sent all the same.
void Response_A_Settled(eErrorId result, std::int32_t partnerId, bool settled) {
    // Settled becomes Add and not settled becomes Del, and only the partner's id is passed.
    // Nothing is recorded after a refusal.
    if (SysPluginNet::CheckSuccess(result))
        PlayerData::Of<PartnerShowing>().updatePartnerShowingData(
            settled ? ePartnerUpdate::Add : ePartnerUpdate::Del, {partnerId});
    // Stands outside the check on purpose: it drops the answered change from the queue and sends
    // the next. Were it called only after a success, one refusal would leave the rest unsent and
    // the lock in place.
    PartnerShowProcessing(partnerId);
}

void Response_A_ColonizerList(const PktVariableHeader&, const std::vector<ColonizerData>& all) {
    // An empty list changes nothing, neither the player's own records nor the partners that stroll
    // about.
    if (all.empty()) return;
    // During a visit the list tells of somebody else's village, so it mustn't get into the
    // player's own records.
    if (CacheLoginData::IsSelfVillage()) PlayerData::Of<PartnerShowing>().initPartnerShowingDatas(all);
    if (auto* village = ShowPartnerManager::Instance()) village->InitShowPartners(all);
}
void Response_A_Colonizer(eErrorId) {}

void Response_N_Colonizer(ePartnerUpdate type, const ColonizerData& partner) {
    if (CacheLoginData::IsSelfVillage())
        PlayerData::Of<PartnerShowing>().updatePartnerShowingData(type, partner);
    // The village on show is updated at home and on visits alike. The last argument lets it fill
    // free places at once, while the list above goes in without that.
    if (auto* village = ShowPartnerManager::Instance()) village->setShowPartner(type, partner, true);
}

// The care list is spelled out in full because its id belongs to Information, while the short
// ePacketId here means the one of Partner.
const RegProtocol handlers[] = {
    {Protocol::Outer::Information::ePacketId::A_PartnerCareList, &Response_A_PartnerCareList},
    {ePacketId::A_Stroke, &Response_A_Stroke},
    {ePacketId::A_Gift, &Response_A_Gift},
    {ePacketId::A_Avatar, &Response_A_Avatar},
    {ePacketId::A_Settled, &Response_A_Settled},
    {ePacketId::A_ColonizerList, &Response_A_ColonizerList},
    {ePacketId::A_Colonizer, &Response_A_Colonizer},
    {ePacketId::N_Colonizer, &Response_N_Colonizer},
};

}  // namespace
