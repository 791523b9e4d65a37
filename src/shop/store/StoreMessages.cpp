// What the top-up store asks the server, and what it hears.

#include "engine/core/Log.h"
#include "events/ShopEvents.h"
#include "events/ZOREvent.h"
#include "player/PlayerData.h"
#include "protocol/PacketIds.h"
#include "session/MessageTable.h"
#include "session/SendOnce.h"
#include "session/SysPluginNet.h"
#include "shop/store/DepositactiveData.h"
#include "shop/store/StorePurchase.h"
#include "shop/store/StoreRequests.h"

using Protocol::eErrorId;
using namespace Protocol::Outer::InGameShop;

// The answer comes to Response_A_InGameShopInformation, which replaces the stored offers.
void ZORProtocol::Request_Q_InGameShopInformation(std::int32_t getType) {
    Send(ePacketId::Q_InGameShopInfo, getType);
}
void ZORProtocol::Request_Q_GetIngameshopReward(std::int32_t inGameShopPKey) {
    SendOnce(ePacketId::Q_GetIngameshopReward, inGameShopPKey);
}
void ZORProtocol::Request_Q_InGameShopCheckCanBuy(std::int32_t inGameShopPKey) {
    // Typed, so that the count is passed on as an unsigned 32-bit number. One purchase is checked
    // at a time.
    constexpr std::uint32_t count = 1;
    SendOnce(ePacketId::Q_InGameShopCheckCanBuy, inGameShopPKey, count);
}

namespace {

// How a closed store is taken depends on who asked. During login it is only marked as unusable; at
// other times InGameshopIsCloseProcess takes over.
void TakeRefusal(DepositactiveData& store, eErrorId result) {
    if (result == eErrorId::PlayerShop_Closed) {
        if (store.LoginDepositactiveFlag)
            store.DepositactiveCanUseStatus = false;
        else
            store.InGameshopIsCloseProcess(true);
    }
    // Cleared only after it was read above, and for every kind of refusal, so that the next
    // request doesn't pass for one made at login.
    store.LoginDepositactiveFlag = false;
}

void Response_A_InGameShopInformation(const A_InGameShopInfo_Result& answer,
                                      const std::vector<InGameShopGoods>& goods) {
    auto& store = PlayerData::Of<DepositactiveData>();
    if (!SysPluginNet::CheckSuccess(answer.ErrorId)) return TakeRefusal(store, answer.ErrorId);
    // Cleared before the goods are checked, so an empty answer ends the login request too.
    store.LoginDepositactiveFlag = false;
    // Without goods the handler stops before it touches the lists, so the offers of the last
    // answer remain.
    if (goods.empty()) return Log::Error("ingameShopGoods parse to array has error!!");
    store.DepositactiveCanUseStatus = true;
    // Has to precede SetIngameShopAllItem, which removes finished pages from the list that is
    // built here.
    store.InitInGameShopInfos();
    // Gets the goods unfiltered, because the filing on the next line leaves out the offer for the
    // first purchase.
    store.SetFirstBuyStatus(answer.iRewardCount, goods);
    store.SetIngameShopAllItem(goods);
    store.SetAccuBaseData(answer.uAccuPayAmt, answer.uAccuPayAmtExpiredTime);
    // Raised once the goods and the totals are in place, so that listeners read a complete state.
    ZOREvent::Raise(OnInitIngameshopUI{});
    store.OpenUIIngameshop(answer.iUpdateFlag == 1);
}

void Response_A_GetIngameshopReward(eErrorId result, std::int32_t inGameShopPKey) {
    // The status changes only after the server has agreed. Of the refusals, only a closed store
    // needs more than CheckSuccess.
    auto& store = PlayerData::Of<DepositactiveData>();
    if (SysPluginNet::CheckSuccess(result))
        store.TakeIngameShopRewardProcess(inGameShopPKey);
    else if (result == eErrorId::PlayerShop_Closed)
        store.InGameshopIsCloseProcess(false);
}

void Response_A_InGameShopCheckCanBuy(eErrorId result, std::int32_t inGameShopPKey) {
    // Handed on in every case, also on failure, because HandleCanBuy has to release the screen
    // that Buy locked.
    StorePurchase::HandleCanBuy(result, inGameShopPKey);
}

// Each answer is tied to its handler here; the parameters of a handler have to follow the order of
// the fields in its packet.
const RegProtocol handlers[] = {
    {ePacketId::A_InGameShopInfo, &Response_A_InGameShopInformation},
    {ePacketId::A_GetIngameshopReward, &Response_A_GetIngameshopReward},
    {ePacketId::A_InGameShopCheckCanBuy, &Response_A_InGameShopCheckCanBuy},
};

}  // namespace
