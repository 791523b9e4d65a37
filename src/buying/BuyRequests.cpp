/*
 * Sends purchases to the server, from the game's own shops and from the guild's, and turns each
 * outcome into an `OnBuyGoodResult`. Both kinds go through `Buy`, which notes the purchase in the
 * slot of its caller before it sends the request. The answer comes back to the handler of that
 * caller, passes through `Finish`, which updates the `PlayerShop`, and reaches the listener
 * through `callListenFunc`. Two further callers ask for the guild's unlocked goods and unlock new
 * ones; they use no such slot.
 */
#include "buying/BuyRequests.h"

#include "buying/PlayerShop.h"
#include "engine/core/Log.h"
#include "events/ZOREvent.h"
#include "player/PlayerData.h"
#include "player/guild/GuildData.h"
#include "protocol/PacketIds.h"
#include "protocol/records/ShopRecords.h"
#include "protocol/records/social/GuildRecords.h"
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

    OnBuyGoodResult Failed() const { return {false, eErrorId::Fail, goods, count}; }
};
// One slot for each purchase caller. The guild's answer carries nothing but an error id, so its
// slot is what still tells which goods and how many it was about.
Purchase _Pair_Q_Buy, _Pair_Q_BuyShopItem;

/// The answer has come.
OnBuyGoodResult Finish(eErrorId result, Purchase purchase) {
    const bool isSuccess = SysPluginNet::CheckSuccess(result);
    // `BuyGoodSuccess` runs before the result is handed on, so a listener is called after the
    // player's shop has been told.
    if (isSuccess) PlayerData::Of<PlayerShop>().BuyGoodSuccess(purchase.goods, purchase.count);
    if (result == eErrorId::PlayerShop_Refresh) ZOREvent::Raise(RequestRefreshShop{});
    return {isSuccess, result, purchase.goods, purchase.count};
}

ApiCaller<OnBuyGoodResult> _ApiCaller_Q_Buy(
    ShopId::A_Buy,
    +[](const Protocol::Outer::Shop::ShopBuyResult& answer) {
        // This answer names its goods and count itself, so they are taken from it; `_Pair_Q_Buy`
        // is read only by the failure lambda below.
        _ApiCaller_Q_Buy.callListenFunc(Finish(answer.ErrorId, {answer.PKeyGoods, answer.BuyNum}));
    },
    [] { return std::tuple(_Pair_Q_Buy.Failed()); });

ApiCaller<OnBuyGoodResult> _ApiCaller_Q_BuyShopItem(
    GuildId::A_BuyShopItem,
    +[](eErrorId result) { _ApiCaller_Q_BuyShopItem.callListenFunc(Finish(result, _Pair_Q_BuyShopItem)); },
    [] { return std::tuple(_Pair_Q_BuyShopItem.Failed()); });

/// While another purchase waits, a new one fails at once: it must not hear that the other has been bought.
template <class... Payload>
void Buy(ApiCaller<OnBuyGoodResult>& caller, Purchase& underWay, auto request, Purchase purchase,
         const ZORProtocol::BuyListener& listener, const Payload&... payload) {
    // `underWay` is left alone here, because the answer still to come belongs to the purchase
    // noted in it. The refused one is reported with its own goods and count.
    if (caller.waitingResponse()) {
        Log::Error("重複呼叫 Api : {}", static_cast<std::int32_t>(request));
        return listener(purchase.Failed());
    }
    // Filled before `callApi`, so that whatever reads the slot from then on, the failure lambda
    // included, sees this purchase and not the one before.
    underWay = purchase;
    caller.callApi(request, listener, purchase.goods, purchase.count, payload...);
}

ApiCaller<bool, std::int32_t, std::uint32_t> _ApiCaller_Q_GetUnlockShopItem(
    GuildId::A_GetUnlockShopItem, +[](eErrorId result, std::int32_t level, std::uint32_t money) {
        const bool isSuccess = SysPluginNet::CheckSuccess(result);
        auto& guild = PlayerData::Of<GuildData>().PlayerGuild;
        // On failure the guild data keep their old values, yet the listener still gets the level
        // and money of the answer, so it has to look at the flag first.
        if (isSuccess) {
            guild.SetGuildLevel(level);
            guild.SetGuildMoney(money);
        }
        _ApiCaller_Q_GetUnlockShopItem.callListenFunc(isSuccess, level, money);
    });
ApiCaller<bool, std::uint32_t> _ApiCaller_Q_UnlockShopItem(
    GuildId::A_UnlockShopItem, +[](eErrorId result, std::uint32_t money) {
        // Unlike the query above, this hands the money only to the listener and leaves the guild
        // data untouched.
        _ApiCaller_Q_UnlockShopItem.callListenFunc(SysPluginNet::CheckSuccess(result), money);
    });

void Responce_N_UnlockShopItemList(const Protocol::Outer::Guild::N_GetUnlockShopItem&,
                                   const std::vector<std::uint32_t>& goods) {
    ZORProtocol::OnResponce_N_GetUnlockShopItem()(goods);
}
const RegProtocol handlers[] = {{GuildId::N_UnlockShopItemList, &Responce_N_UnlockShopItemList}};

}  // namespace

Signal<std::vector<std::uint32_t>>& ZORProtocol::OnResponce_N_GetUnlockShopItem() {
    // Made on first use and never deleted, so it works in whatever order other statics are set up
    // and destroyed.
    static auto& signal = *new Signal<std::vector<std::uint32_t>>;
    return signal;
}
ApiCaller<OnBuyGoodResult>& ZORProtocol::ApiCaller_Q_Buy() {
    return _ApiCaller_Q_Buy;
}
void ZORProtocol::Request_Q_Buy(std::int32_t pKeyShop, std::uint32_t BuyNum,
                                ResType_ShopCurrency currencyType, std::uint32_t totalPrice,
                                BuyListener onCallEndFunc) {
    Buy(_ApiCaller_Q_Buy, _Pair_Q_Buy, ShopId::Q_Buy, {pKeyShop, BuyNum}, onCallEndFunc, currencyType,
        totalPrice);
}
ApiCaller<OnBuyGoodResult>& ZORProtocol::ApiCaller_Q_BuyShopItem() {
    return _ApiCaller_Q_BuyShopItem;
}
ApiCaller<bool, std::int32_t, std::uint32_t>& ZORProtocol::ApiCaller_Q_GetUnlockShopItem() {
    return _ApiCaller_Q_GetUnlockShopItem;
}
ApiCaller<bool, std::uint32_t>& ZORProtocol::ApiCaller_Q_UnlockShopItem() {
    return _ApiCaller_Q_UnlockShopItem;
}
void ZORProtocol::GuildRequest_Q_BuyShopItem(std::int32_t shopListPKey, std::uint32_t buyNum,
                                             BuyListener onCallEndFunc) {
    Buy(_ApiCaller_Q_BuyShopItem, _Pair_Q_BuyShopItem, GuildId::Q_BuyShopItem, {shopListPKey, buyNum},
        onCallEndFunc);
}
void ZORProtocol::Request_Q_GetUnlockShopItem(
    Callback<void(bool, std::int32_t, std::uint32_t)> onCallEndFunc) {
    _ApiCaller_Q_GetUnlockShopItem.callApi(GuildId::Q_GetUnlockShopItem, onCallEndFunc);
}
void ZORProtocol::Request_Q_UnlockShopItem(std::int32_t guildShopUnlockPKey,
                                           Callback<void(bool, std::uint32_t)> onCallEndFunc) {
    _ApiCaller_Q_UnlockShopItem.callApi(GuildId::Q_UnlockShopItem, onCallEndFunc, guildShopUnlockPKey);
}
