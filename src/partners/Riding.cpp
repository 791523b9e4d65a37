// Getting on and off the player's animals.

#include "data/GameDataManager.h"
#include "data/rows/CreaturesRows.h"
#include "events/PartnerEvents.h"
#include "events/RegEvent.h"
#include "player/PlayerData.h"
#include "player/PlayerPartners.h"
#include "player/PlayerProfile.h"
#include "protocol/PacketIds.h"
#include "session/MessageTable.h"
#include "session/SysPluginNet.h"
#include "session/TimeComponent.h"
#include "session/ZORProtocol.h"
#include "ui/dialog/UIPromptMessage.h"
#include "world/entities/players/PlayerRide.h"

namespace {

using Protocol::eErrorId;
using Protocol::Data::PartnerData;
using Protocol::Outer::Ride::ePacketId;

bool IsRide(const PartnerData& partner) {
    return partner.PartnerId != 0 && partner.PKey == TableTool<RideList>::MakeFullID(partner.PKey);
}

/// Not when it was rented, and the rent is over.
bool IsUsable(const PartnerData& ride) {
    const auto* rent = PlayerData::Of<PlayerPartners>().TryGetRentData(Protocol::eRentType::Ride, ride.PKey);
    return !rent || (rent->ExpiredTime != 0 && rent->ExpiredTime >= TimeComponent::GetServerTime());
}

/// Once the animal that was asked for is saddled, the player gets on.
bool isGettingOn = false;

void GetOn(const OnEquiped& saddled) {
    if (std::exchange(isGettingOn, false) && saddled.success) ZORProtocol::Send(ePacketId::Q_Ride);
}
const RegEvent listeners[] = {&GetOn};

void Response_A_Equip(eErrorId result, std::int32_t) {
    ZOREvent::Raise(OnEquiped{SysPluginNet::CheckSuccess(result)});
}
void Response_A_UnEquip(eErrorId result) {
    ZOREvent::Raise(OnUnEquiped{SysPluginNet::CheckSuccess(result)});
}
void Response_A_Ride(eErrorId result) {
    SysPluginNet::CheckSuccess(result);
}
void Response_A_UnRide(eErrorId result) {
    ZOREvent::Raise(OnUnRided{SysPluginNet::CheckSuccess(result)});
}
const RegProtocol handlers[] = {
    {ePacketId::A_Equip, &Response_A_Equip},
    {ePacketId::A_UnEquip, &Response_A_UnEquip},
    {ePacketId::A_Ride, &Response_A_Ride},
    {ePacketId::A_UnRide, &Response_A_UnRide},
};

}  // namespace

void PlayerRide::SetUpRide(bool autoEquip, bool showErrWhenFail) {
    constexpr std::int32_t noAnimal = 1810292;
    const std::int32_t saddled = PlayerData::Of<PlayerProfile>().looks.Avatar.RidePartnerId;
    std::int32_t first = 0;
    for (const PartnerData& partner : PlayerData::Of<PlayerPartners>().partners) {
        if (!IsRide(partner)) continue;
        if (partner.PartnerId == saddled) return void(ZORProtocol::Send(ePacketId::Q_Ride));
        if (first == 0 && IsUsable(partner)) first = partner.PartnerId;
    }
    if (first == 0) {
        if (showErrWhenFail) UIPromptMessage::CenterMsg(noAnimal);
    } else if (autoEquip) {
        isGettingOn = ZORProtocol::Send(ePacketId::Q_Equip, first);
    }
}
