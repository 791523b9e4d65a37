// The server's notices of the VIP standing and of adverts.

#include "buying/adverts/PlayerAds.h"
#include "player/PlayerData.h"
#include "protocol/PacketIds.h"
#include "session/MessageTable.h"
#include "shop/vip/PlayerVip.h"

namespace {

using Protocol::Outer::Refresh::ePacketId;

// Read as packed bytes, so the order and width of the fields are part of the protocol: 1 for
// `Reset` and 4 each for `Type` and `Count` make the 9 asserted below.
struct N_RefreshAd_Result {
    Bool8 Reset;  // all counts begin anew; the rest means nothing then
    eAdType Type{};
    std::uint32_t Count = 0;
};
static_assert(PackedSize<N_RefreshAd_Result> == 9);

void Response_N_RefreshPlayerVip(std::uint32_t level) {
    PlayerData::Of<PlayerVip>().SetVip(level);
}

void Response_N_RefreshPlayerVipPoint(std::uint32_t points) {
    PlayerData::Of<PlayerVip>().SetVipPoint(points);
}

void Response_N_RefreshAd(const N_RefreshAd_Result& ad) {
    auto& adverts = PlayerData::Of<PlayerAds>();
    // A reset touches every record, otherwise only that of `Type`. Count is the new total, not an
    // increase.
    ad.Reset ? adverts.ReSetAdMobCount() : adverts.UpdateTargetAdModCount(ad.Type, ad.Count);
}

const RegProtocol handlers[] = {
    {ePacketId::N_RefreshPlayerVip, &Response_N_RefreshPlayerVip},
    {ePacketId::N_RefreshPlayerVipPoint, &Response_N_RefreshPlayerVipPoint},
    {ePacketId::N_RefreshAd, &Response_N_RefreshAd},
};

}  // namespace
