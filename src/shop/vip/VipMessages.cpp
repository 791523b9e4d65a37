// The player's VIP standing, as the server tells it, and what is taken there for nothing.

#include "engine/core/Log.h"
#include "events/ShopEvents.h"
#include "events/ZOREvent.h"
#include "player/PlayerData.h"
#include "protocol/PacketIds.h"
#include "session/MessageTable.h"
#include "session/SendOnce.h"
#include "session/SysPluginNet.h"
#include "shop/vip/PlayerVip.h"
#include "shop/vip/VipRequests.h"

using Protocol::eErrorId;
using namespace Protocol::Outer::VipInfo;

void ZORProtocol::Vip_Q_Information() {
    Log::Info("Vip_Q_Information");
    Send(ePacketId::Q_Information);
}
// Sends no amount or day with it. The success of the request alone raises no event here.
void ZORProtocol::Vip_Q_RewardVipPoint() {
    Log::Info("Vip_Q_RewardVipPoint");
    SendOnce(ePacketId::Q_RewardVipPoint);
}
// Doesn't name the gift either; UIVIP::DailyFreeGift has kept its id for the display.
void ZORProtocol::Vip_Q_RewardDaily() {
    Log::Info("Vip_Q_RewardDaily");
    SendOnce(ePacketId::Q_RewardDaily);
}

namespace {

// Brings a result and no values. The event makes the window redraw what PlayerVip holds by then.
void VIP_A_Information(eErrorId result) {
    Log::Info("VIP_A_Information");
    if (SysPluginNet::CheckSuccess(result)) ZOREvent::Raise(OnVipChanged{});
}

/// The points have come by themselves.
void VIP_A_RewardVipPoint(eErrorId result) {
    Log::Info("VIP_A_RewardVipPoint");
    // The result isn't needed further: the panel of today's points is opened by VIP_N_Information.
    SysPluginNet::CheckSuccess(result);
}

void VIP_A_RewardDaily(eErrorId result) {
    Log::Info("VIP_A_RewardDaily");
    // After a failure there is no event, so nothing flies.
    if (SysPluginNet::CheckSuccess(result)) ZOREvent::Raise(OnVipDailyReward{});
}

/// The window shows where something came from before it shows what is new.
void VIP_N_Information(const N_Information& info) {
    enum Notify { pointsOfDay = 2, packBought = 4 };
    Log::Info("VIP_N_Information");
    // With type 4 the pack's box is still shown while its reward starts from it; SetVipInfo then
    // brings in the new purchase bits. Other types just store the standing.
    if (info.notifyType == packBought) ZOREvent::Raise(OnVipPackBought{});
    if (info.notifyType == pointsOfDay) ZOREvent::Raise(OnVipPointsOfDay{});
    PlayerData::Of<PlayerVip>().SetVipInfo(info);
}

// Changes the level alone, where VIP_N_Information replaces the whole standing.
void Response_N_RefreshPlayerVip(std::uint32_t level) {
    PlayerData::Of<PlayerVip>().SetVip(level);
}
void Response_N_RefreshPlayerVipPoint(std::uint32_t points) {
    PlayerData::Of<PlayerVip>().SetVipPoint(points);
}

// Each handler's parameter has to fit what its packet carries: a result, a record or a plain
// number. The first two ids belong to Refresh and are written out, since the bare ePacketId is the
// one of VipInfo.
const RegProtocol handlers[] = {
    {Protocol::Outer::Refresh::ePacketId::N_RefreshPlayerVip, &Response_N_RefreshPlayerVip},
    {Protocol::Outer::Refresh::ePacketId::N_RefreshPlayerVipPoint, &Response_N_RefreshPlayerVipPoint},
    {ePacketId::A_Information, &VIP_A_Information},
    {ePacketId::A_RewardVipPoint, &VIP_A_RewardVipPoint},
    {ePacketId::A_RewardDaily, &VIP_A_RewardDaily},
    {ePacketId::N_Information, &VIP_N_Information},
};

}  // namespace
