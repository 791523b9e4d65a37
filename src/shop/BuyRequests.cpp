/*
 * Sends the purchase and unlock requests of the shops and brings each answer to the listener of
 * its caller. An ApiCaller ties a request to the number of its answer and to the function that
 * reads it. For purchases, goods and count are noted before sending, because a failure, and the
 * guild shop's answer, don't name them.
 */
#include "shop/BuyRequests.h"

#include "protocol/PacketIds.h"
#include "session/ApiCaller.h"
#include "session/SysPluginNet.h"

using Protocol::eErrorId;
using ShopId = Protocol::Outer::Shop::ePacketId;
using GuildId = Protocol::Outer::Guild::ePacketId;

namespace {

/// What the purchase that waits for its answer is for.
struct Purchase {
    std::int32_t goods = 0;
    std::uint32_t count = 0;

    OnBuyGoodResult With(eErrorId result) const {
        return {SysPluginNet::CheckSuccess(result), result, goods, count};
    }
    // The result for a purchase without a server's answer to quote: same goods and count, with the
    // general error `Fail`.
    std::tuple<OnBuyGoodResult> Failed() const { return {{false, eErrorId::Fail, goods, count}}; }
};
Purchase _Pair_Q_Buy, _Pair_Q_BuyShopItem;

// This answer names goods and count itself, so the note serves only for the failure.
ApiCaller<OnBuyGoodResult> buy(
    ShopId::A_Buy,
    +[](eErrorId result, std::int32_t goods, std::uint32_t count) {
        buy.callListenFunc(Purchase{goods, count}.With(result));
    },
    [] { return _Pair_Q_Buy.Failed(); });

// The answer holds nothing but the result; what was bought comes from the note.
ApiCaller<OnBuyGoodResult> buyShopItem(
    GuildId::A_BuyShopItem,
    +[](eErrorId result) { buyShopItem.callListenFunc(_Pair_Q_BuyShopItem.With(result)); },
    [] { return _Pair_Q_BuyShopItem.Failed(); });

ApiCaller<bool, std::int32_t, std::uint32_t> getUnlockShopItem(
    GuildId::A_GetUnlockShopItem, +[](eErrorId result, std::int32_t level, std::uint32_t money) {
        getUnlockShopItem.callListenFunc(SysPluginNet::CheckSuccess(result), level, money);
    });
ApiCaller<bool, std::uint32_t> unlockShopItem(
    GuildId::A_UnlockShopItem, +[](eErrorId result, std::uint32_t money) {
        unlockShopItem.callListenFunc(SysPluginNet::CheckSuccess(result), money);
    });

}  // namespace

void ZORProtocol::Request_Q_Buy(std::int32_t pKeyShop, std::uint32_t BuyNum,
                                Protocol::eCurrencyType currencyType, std::uint32_t totalPrice,
                                BuyListener onCallEndFunc) {
    // The note belongs to the purchase under way. If 2 of goods 7 still wait for their answer, a
    // call for 1 of goods 9 must not change it, or the result would be reported for 9. It has to
    // be written before callApi.
    if (!buy.waitingResponse()) _Pair_Q_Buy = {pKeyShop, BuyNum};
    buy.callApi(ShopId::Q_Buy, onCallEndFunc, pKeyShop, BuyNum, currencyType, totalPrice);
}
void ZORProtocol::GuildRequest_Q_BuyShopItem(std::int32_t shopListPKey, std::uint32_t buyNum,
                                             BuyListener onCallEndFunc) {
    if (!buyShopItem.waitingResponse()) _Pair_Q_BuyShopItem = {shopListPKey, buyNum};
    buyShopItem.callApi(GuildId::Q_BuyShopItem, onCallEndFunc, shopListPKey, buyNum);
}
void ZORProtocol::Request_Q_GetUnlockShopItem(
    Callback<void(bool, std::int32_t, std::uint32_t)> onCallEndFunc) {
    getUnlockShopItem.callApi(GuildId::Q_GetUnlockShopItem, onCallEndFunc);
}
void ZORProtocol::Request_Q_UnlockShopItem(std::int32_t guildShopUnlockPKey,
                                           Callback<void(bool, std::uint32_t)> onCallEndFunc) {
    unlockShopItem.callApi(GuildId::Q_UnlockShopItem, onCallEndFunc, guildShopUnlockPKey);
}
