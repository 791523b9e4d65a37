// What the server says of the player's order board, and of orders for which somebody asks help.

#include "events/RegEvent.h"
#include "events/SessionEvents.h"
#include "events/ShopEvents.h"
#include "events/WorldEvents.h"
#include "player/PlayerData.h"
#include "protocol/PacketIds.h"
#include "quests/orders/PlayerAdOrder.h"
#include "quests/orders/PlayerOrders.h"
#include "session/MessageTable.h"
#include "session/SysPluginNet.h"

namespace {

using namespace Protocol::Outer::Order;
using Protocol::Outer::Information::ePacketId::A_Order;

PlayerOrders& Orders() {
    return PlayerData::Of<PlayerOrders>();
}

// Replaces the whole board. The slots must be set before CheckOrder, which requests an order for
// each empty one: run earlier, it would judge the old slots, and SetOrderData would then wipe its
// list of pending requests.
void Response_A_GetOrderData(const GetOrderData& answer) {
    if (!SysPluginNet::CheckSuccess(answer.ErrorId)) return;
    Orders().SetOrderData(answer.PlayerOrderData);
    Orders().SetAssistPlayerIds(answer.AssistPlayerList);
    Orders().CheckOrder();
}

/// Else the slot waits no longer.
template <class Answer>
bool IsGranted(const Answer& answer) {
    // A refusal clears both the pending request and isLoading of the slot it names, so the player
    // can try again at once instead of after the ten second timeout in PlayerOrders.
    const bool isGranted = SysPluginNet::CheckSuccess(answer.ErrorId);
    if (!isGranted) Orders().RefuseSingleOrder(answer.OrderIndex);
    return isGranted;
}

void Response_A_RequestOrder(const RequestNewOrder& answer) {
    if (IsGranted(answer)) Orders().SetSingleOrder(answer);
}

void Response_A_CompleteOrder(const CompleteOrder& answer) {
    if (IsGranted(answer)) Orders().SetCompleteOrder(answer);
}

void Response_A_PassCooldown(const RemoveCoolDownOrder& answer) {
    // On a grant the slot is emptied and a new order requested. On a refusal IsGranted has already
    // cleared isLoading; otherwise RequestNewOrder below would drop the request.
    if (IsGranted(answer)) return Orders().RemoveCooldownOrder(answer.OrderIndex);
    // It ended on the way, and the board's window asked for nothing meanwhile.
    if (answer.ErrorId == Protocol::eErrorId::Order_CooldownOver) Orders().RequestNewOrder(answer.OrderIndex);
}

void Response_A_HelpOrderAdd(const A_HelpOrderAdd& answer) {
    // A refusal leaves the slot as it is: only a grant sets its help mark and the count of help
    // times.
    if (SysPluginNet::CheckSuccess(answer.ErrorId)) Orders().HelpOrderAdd(answer);
}

void Response_A_HelpOrderRemove(const A_HelpOrderRemove& answer) {
    if (SysPluginNet::CheckSuccess(answer.ErrorId)) Orders().HelpOrderRemove(answer.OrderIndex);
}

void Response_A_HelpOrderClose(const A_HelpOrderClose& answer) {
    if (IsGranted(answer)) Orders().HelpOrderClose(answer.OrderIndex);
}

// The notices name an owner, since they may concern the player's own board or the visited village.
// PlayerOrders tells the two apart.
void Response_N_HelpOrderNotifyAssist(const N_HelpOrderNotifyAssist& news) {
    Orders().HelpOrderNotifyAssist(news.OwnerPlayerId, news.OrderIndex, news.HelpPlayerId);
}

void Response_N_HelpOrderNotifyAdd(const N_HelpOrderNotifyAdd& news) {
    Orders().HelpOrderNotifyAdd(news.OwnerPlayerId, news.Data);
}

void Response_N_HelpOrderNotifyRemove(const N_HelpOrderNotifyRemove& news) {
    Orders().HelpOrderNotifyRemove(news.OwnerPlayerId, news.OrderIndex);
}

// A_Order is one of the Information packets, the others are Order packets, hence the separate
// using above.
const RegProtocol handlers[] = {
    {A_Order, &Response_A_GetOrderData},
    {ePacketId::A_RequestOrder, &Response_A_RequestOrder},
    {ePacketId::A_CompleteOrder, &Response_A_CompleteOrder},
    {ePacketId::A_PassCooldown, &Response_A_PassCooldown},
    {ePacketId::A_HelpOrderAdd, &Response_A_HelpOrderAdd},
    {ePacketId::A_HelpOrderRemove, &Response_A_HelpOrderRemove},
    {ePacketId::A_HelpOrderClose, &Response_A_HelpOrderClose},
    {ePacketId::N_HelpOrderNotifyAssist, &Response_N_HelpOrderNotifyAssist},
    {ePacketId::N_HelpOrderNotifyAdd, &Response_N_HelpOrderNotifyAdd},
    {ePacketId::N_HelpOrderNotifyRemove, &Response_N_HelpOrderNotifyRemove},
};

void ShowRest(const OnChangedToBasicControlState&) {
    // Sets or cancels the timer to match the advert order's present status, and creates that order
    // if nobody has asked for it yet.
    PlayerData::Of<PlayerAdOrder>().checkAdOrderCooldownTimer();
}

void Rest(const OnAdOrderComplete&) {
    PlayerData::Of<PlayerAdOrder>().OnAdOrderComplete();
}

void BeginDay(const OnDayOver&) {
    Orders().BeginDay();
}

const RegEvent listeners[] = {&ShowRest, &Rest, &BeginDay};

}  // namespace
