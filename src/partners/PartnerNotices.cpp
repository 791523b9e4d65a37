// What the server says of partners, the ride and rented things.

#include "engine/core/Log.h"
#include "events/PlayerEvents.h"
#include "events/ZOREvent.h"
#include "player/PlayerData.h"
#include "player/partners/PartnerShowing.h"
#include "player/partners/PlayerPartners.h"
#include "protocol/PacketIds.h"
#include "session/MessageTable.h"
#include "session/SysPluginNet.h"
#include "ui/badges/RedPointKinds.h"
#include "world/entities/players/PlayerEntity.h"

namespace {

using Protocol::ePartnerUpdate;
using Protocol::eRentType;
using Protocol::eRentUpdate;
using Protocol::PktVariableHeader;
using Protocol::Outer::Refresh::ePacketId;
using InformationId = Protocol::Outer::Information::ePacketId;

void Response_A_PartnerList(const PktVariableHeader&, const std::vector<Protocol::Data::PartnerData>& all) {
    PlayerData::Of<PlayerPartners>().SetPartnerDatas(all);
}

void Response_A_Partner(Protocol::eErrorId result) {
    // Nothing is stored here. The partner records change through Response_N_RefreshPartner and the
    // full list.
    SysPluginNet::CheckSuccess(result);
}

void Response_N_RefreshPartner(ePartnerUpdate type, const Protocol::Data::PartnerData& partner) {
    PlayerData::Of<PlayerPartners>().UpdatePartnerData(type, partner);
}

void Response_N_RefreshPartnerCare(const Protocol::Data::PartnerCareData& care) {
    PlayerData::Of<PlayerPartners>().UpdatePartnerCareDatas(care);
}

void Response_N_RefreshPartnerWardrobe(ePartnerUpdate, std::int32_t) {
    Log::Warning("待補上夥伴外觀功能");
}

void Response_N_RefreshRide(std::int32_t partnerId, std::int32_t avatar, Bool8 state) {
    // Unless another one has been chosen in the partner window, it shows the saddled one, and leaves it so.
    auto& showing = PlayerData::Of<PartnerShowing>();
    // Asked before SetRideEquipState, so that the choice is compared with the ride saddled until
    // now. If 5 was saddled and also chosen, a notice for 7 moves the choice to 7; if the player
    // had chosen 6 instead, 6 stays.
    if (PlayerPartners::CheckRideEquiped(showing.CacheRidePartner())) showing.SetCacheRidePartner(partnerId);
    PlayerData::Of<PlayerPartners>().SetRideEquipState(partnerId, avatar, state);
    PlayerEntity* player = PlayerEntity::mainPlayer();
    // The records are up to date by now. Without an entity in the world there is only no look to
    // load and no attributes to work out.
    if (!player) return;
    player->LoadRideStyle(partnerId, avatar, state);
    player->CalculateAttribute();
}

void N_RefreshRent(eRentUpdate type, const Protocol::Data::RentData& rent) {
    auto& partners = PlayerData::Of<PlayerPartners>();
    // Types other than Add and Del leave the stored rents as they are, but the event at the end is
    // raised for them too.
    if (type == eRentUpdate::Add) {
        Log::Info("N_RefreshRent Add : {} {}", TextOf(rent.Type), rent.PKey);
        partners.AddRentData(rent);
    } else if (type == eRentUpdate::Del) {
        Log::Info("N_RefreshRent Remove : {} {}", TextOf(rent.Type), rent.PKey);
        partners.RemoveRentData(rent.Type, rent.PKey);
    }
    // Only rented clothes touch this badge: Add switches it on, the other types up to Del switch
    // it off, and types beyond Del don't touch it.
    if (rent.Type == eRentType::Wardrobe && type <= eRentUpdate::Del)
        RedPointRentClothUnit::SetStatusForCall(rent.PKey, type == eRentUpdate::Add);
    // Comes after the records have changed, so a listener that asks PlayerPartners finds the new
    // state.
    ZOREvent::Raise(OnUpdateRentData{type, rent});
}

/// All that the player rents.
void A_RentList(const Protocol::PktVariableHeader& header,
                const std::vector<Protocol::Data::RentData>& part) {
    // Static, because the list may come in several parts and has to outlive the single call. Until
    // Add reports true, the handler only collects.
    static MessageList<Protocol::Data::RentData> list;
    Log::Info("A_RentList");
    if (!list.Add(header, part)) return;
    auto& partners = PlayerData::Of<PlayerPartners>();
    // Cleared only when the new list is ready, so the old rents can still be looked up while parts
    // come in. Without clearing, rents that the server no longer lists would stay.
    partners.ClearRentData();
    for (const auto& rent : list.Take())
        partners.AddRentData(rent);
}
void A_Rent(Protocol::eErrorId result) {
    Log::Info("A_Rent");
    SysPluginNet::CheckSuccess(result);
}

// Two sets of ids meet here: InformationId for answers to what the client asked, and ePacketId of
// Refresh for the notices. An entry needs the right one, as the short name means Refresh only.
const RegProtocol handlers[] = {
    {InformationId::A_RentList, &A_RentList},
    {InformationId::A_Rent, &A_Rent},
    {InformationId::A_PartnerList, &Response_A_PartnerList},
    {InformationId::A_Partner, &Response_A_Partner},
    {ePacketId::N_RefreshPartner, &Response_N_RefreshPartner},
    {ePacketId::N_RefreshPartnerCare, &Response_N_RefreshPartnerCare},
    {ePacketId::N_RefreshPartnerWardrobe, &Response_N_RefreshPartnerWardrobe},
    {ePacketId::N_RefreshRide, &Response_N_RefreshRide},
    {ePacketId::N_RefreshRent, &N_RefreshRent},
};

}  // namespace
