/*
 * Holds the player's own order slots and the help orders of the visited village, and applies the
 * server's answers to both. An own slot is known by its position in m_orders and keeps a model
 * even when empty. Answers about a single slot go through ChangeSlot, which changes it before
 * raising events, so listeners read the new state. A request is marked in m_onRequestOrderIndexs
 * and, where a model exists, by isLoading; a new order, a refusal or a ten second timeout clears
 * the marks.
 */
#include "quests/orders/PlayerOrders.h"

#include <algorithm>

#include "data/GameDataManager.h"
#include "data/rows/BuildingsRows.h"
#include "engine/core/Log.h"
#include "engine/core/time/Timers.h"
#include "events/QuestEvents.h"
#include "events/ZOREvent.h"
#include "player/CacheLoginData.h"
#include "player/PlayerPart.h"
#include "player/PlayerProfile.h"
#include "player/progress/PlayerBuffs.h"
#include "quests/orders/OrderRequests.h"
#include "quests/orders/PlayerAdOrder.h"
#include "session/TimeComponent.h"

PLAYER_PART(PlayerOrders);

using Protocol::Data::HelpOrder;
using Protocol::Data::Order;
using Protocol::Data::PlayerOrderData;
using namespace Protocol::Outer::Order;

void PlayerOrders::Init() {
    constexpr std::int32_t DAILY_ORDER_LIMIT_VARIABLE_PKEY = 31, HELP_ORDER_LIMIT_VARIABLE_PKEY = 81;
    m_dailyOrderLimit = GameDataManager::GetVariableInteger(DAILY_ORDER_LIMIT_VARIABLE_PKEY, 0);
    m_dailyHelpTimesLimit = GameDataManager::GetVariableInteger(HELP_ORDER_LIMIT_VARIABLE_PKEY, 0);
}

// What there is

PlayerOrders::Orders PlayerOrders::GetSelfOrders() const {
    // Keeps each slot at its own position and puts null for an empty one: with the middle of three
    // slots empty, the result is order, null, order.
    Orders orders;
    for (const auto& order : m_orders)
        orders.push_back(order->order().GaveUpCooldown != 0 || order->order().PKeyOrder != 0 ? order
                                                                                             : nullptr);
    return orders;
}

PlayerOrders::Orders PlayerOrders::GetHelpOrders() const {
    Orders orders;
    // Unlike m_orders, this list can hold null, for a place without an order. A removed order is a
    // model with key 0. Both come out as null.
    for (const auto& order : m_helpOrders)
        orders.push_back(order && order->order().PKeyOrder != 0 ? order : nullptr);
    return orders;
}

PlayerOrders::Orders PlayerOrders::GetActiveOrders() const {
    // Leaves the other slots out, so a position in this list isn't a slot number. Ask the model
    // for its orderIndex.
    Orders orders;
    for (const auto& order : m_orders)
        if (order->OrderStatus() == eOrderStatus::Active) orders.push_back(order);
    return orders;
}

bool PlayerOrders::HasSQualityOrder(bool withAdOrder) const {
    const auto isBest = [](const AOrderModel& order) {
        // A key that the tables don't know leaves orderList empty, so that is tested before the
        // quality is read.
        return order.orderList() &&
               order.orderList()->OrderQuality == static_cast<std::int32_t>(eOrderQuality::S);
    };
    for (const auto& order : m_orders) {
        // The status comes first: an order that was given up keeps its row, which would otherwise
        // still count.
        if (order->OrderStatus() != eOrderStatus::Active) continue;
        if (!order->orderList()) Log::Error("錯誤的 order pkey：{}", order->order().PKeyOrder);
        if (isBest(*order)) return true;
    }
    if (!withAdOrder) return false;
    const AdOrderModel& adOrder = *PlayerData::Of<PlayerAdOrder>().adOrderData();
    return isBest(adOrder) && adOrder.OrderStatus() == eOrderStatus::Active;
}

std::shared_ptr<PlayerOrderModel> PlayerOrders::GetPlayerSingleOrderData(std::int32_t index) const {
    // The signed size lets a negative index fail the test too. Null is an ordinary answer here and
    // isn't logged, as CheckOrder also probes slots beyond the list.
    return index >= 0 && index < std::ssize(m_orders) ? m_orders[index] : nullptr;
}

std::shared_ptr<AOrderModel> PlayerOrders::GetSingleOrderModel(bool isSelf, std::int32_t index) const {
    if (index >= 0 && index < (isSelf ? std::ssize(m_orders) : std::ssize(m_helpOrders))) {
        // For a help order, null may also come back for an index within range.
        if (isSelf) return m_orders[index];
        return m_helpOrders[index];
    }
    Log::Error("{}{}", isSelf ? "要求取得超出範圍的玩家訂單資料：" : "要求取得超出範圍的協助訂單資料：",
               index);
    return nullptr;
}

std::int32_t PlayerOrders::GetLevelMaxOrderNum(std::uint32_t level) {
    const auto row = GameDataManager::GetData<LevelList>(level, Key::Row);
    // An unknown level has no slots, so CheckOrder then requests nothing.
    if (!row) Log::Info("GetLevelMaxOrderNum no level data");
    return row ? row->OrderPushQuant : 0;
}

// Help

std::int32_t PlayerOrders::GetHelpOrderTimesLimit() const {
    const auto& buffs = PlayerData::Of<PlayerBuffs>();
    constexpr auto more = eBuffType::Buff_HelpOrderTimes;
    // The bonus is a number of times, not a percentage: a limit of 5 with a bonus of 2 allows 7.
    return m_dailyHelpTimesLimit + (buffs.CheckHaveBuffByServer(more) ? buffs.GetBuffValueOrg(more) : 0);
}

std::uint32_t PlayerOrders::GetHelpPlayerId(std::uint8_t index) const {
    // 0 means that nobody has helped, also for a slot the list doesn't reach yet.
    return index < m_assistPlayerIds.size() ? m_assistPlayerIds[index] : 0;
}

std::shared_ptr<HelperOrderModel> PlayerOrders::GetSingleHelpOrderData(std::uint8_t index) const {
    // Compares the number that the model carries, and skips the null places.
    const auto isIt = [index](const auto& order) { return order && order->orderIndex() == index; };
    const auto found = std::ranges::find_if(m_helpOrders, isIt);
    return found == m_helpOrders.end() ? nullptr : *found;
}

std::uint32_t PlayerOrders::GetVillageOrderHelpPlayerId(std::uint8_t index) const {
    const auto order = GetSingleHelpOrderData(index);
    return order ? order->order().AssistPlayerId : 0;
}

// New orders

void PlayerOrders::CheckOrder() {
    // Forgets the pending requests, so a slot without a model can be asked for again. One that has
    // a model and still waits is held back by isLoading in RequestNewOrder.
    m_onRequestOrderIndexs.clear();
    const std::int32_t slots = GetLevelMaxOrderNum(PlayerData::Of<PlayerProfile>().data.Level);
    for (std::int32_t i = 0; i < slots; ++i) {
        const auto order = GetPlayerSingleOrderData(i);
        // A slot on cooldown counts as taken, or the request would go out before the wait is over.
        const bool isTaken = order && (order->order().PKeyOrder != 0 || order->order().GaveUpCooldown != 0);
        if (!isTaken) RequestNewOrder(static_cast<std::uint8_t>(i));
    }
}

void PlayerOrders::CheckOrderRefresh() {
    // The day is begun first, so that the requests of CheckOrder already fall in the new one.
    if (m_refreshTime < TimeComponent::GetServerTime()) BeginDay();
    CheckOrder();
}

void PlayerOrders::RequestNewOrder(std::uint8_t index) {
    // Two guards against asking twice: this list also covers slots without a model, and isLoading
    // below also covers a delivery that awaits its answer.
    if (std::ranges::count(m_onRequestOrderIndexs, index)) return;
    const auto order = GetPlayerSingleOrderData(index);
    // A cooldown doesn't stop the request. CheckOrder skips such slots itself, but the answer that
    // a cooldown is already over leads straight here and must get through.
    if (order && (order->OrderStatus() == eOrderStatus::Active || order->isLoading)) return;
    m_onRequestOrderIndexs.push_back(index);
    ZORProtocol::Request_Q_RequestOrder(index);
    WaitForAnswer(index);
}

void PlayerOrders::WaitForAnswer(std::uint8_t index) {
    const auto order = GetPlayerSingleOrderData(index);
    if (order) order->isLoading = true;
    // The copied pointer keeps the old model alive, so no new one can take its address and be
    // mistaken for it. If the slot has a new model after ten seconds, the answer has come and
    // nothing happens; otherwise the slot is released as after a refusal.
    const auto giveUp = [=] {
        auto& orders = PlayerData::Of<PlayerOrders>();
        if (orders.GetPlayerSingleOrderData(index) == order) orders.RefuseSingleOrder(index);
    };
    CallLater({Forever(), giveUp}, 10);
}

// What the server says

static std::shared_ptr<PlayerOrderModel> EmptySlot(std::uint8_t index) {
    // Emptying a slot means giving it a model with a default order. Erasing it from the list would
    // shift the numbers of the slots behind it.
    return std::make_shared<PlayerOrderModel>(index, Order());
}

bool PlayerOrders::IsSlot(std::uint8_t index) {
    // The index comes from messages and some callers enlarge a list to fit it, so it is bounded
    // here first.
    if (index < Protocol::Constant::cPlayerMaxOrder) return true;
    Log::Error("No order board has a slot {}", index);
    return false;
}

template <class Change, class... News>
bool PlayerOrders::ChangeSlot(std::uint8_t index, const Change& change, const News&... news) {
    // A number no board can have is logged, one past the present list is dropped silently. Either
    // way nothing changes, no event is raised, and false keeps the caller from requesting an
    // order.
    if (!IsSlot(index) || index >= m_orders.size()) return false;
    change(m_orders[index]);
    (ZOREvent::Raise(news), ...);
    return true;
}

void PlayerOrders::SetOrderData(const PlayerOrderData& data) {
    m_orders.clear();
    m_onRequestOrderIndexs.clear();  // answers to an old connection don't come any more
    // The slot number is the size before the push, so the first order gets 0 and the next 1.
    for (const Order& order : data.OrderList)
        m_orders.push_back(
            std::make_shared<PlayerOrderModel>(static_cast<std::uint8_t>(m_orders.size()), order));
    m_dailyOrderCount = data.DailyOrderCount;
    m_refreshTime = data.NextDailyResetTime;
    m_helpTimes = data.HelpTimes;
    // Raised last, since the order building reads the new slots as soon as it hears of this.
    ZOREvent::Raise(RequestUpdateOrderBuilding{});
}

void PlayerOrders::SetAssistPlayerIds(std::span<const std::uint32_t> playerIds) {
    m_assistPlayerIds.assign(playerIds.begin(), playerIds.end());
}

void PlayerOrders::SetSingleOrder(const Protocol::Outer::Order::RequestNewOrder& data) {
    const std::uint8_t index = data.OrderIndex;
    // Cleared before the events, so a listener can request this slot again, and cleared even if
    // ChangeSlot turns the index down.
    std::erase(m_onRequestOrderIndexs, index);
    const auto hang = [&](Slot& slot) {
        m_refreshTime = data.RefreshTime;
        slot = std::make_shared<PlayerOrderModel>(index, data.OrderData);
        // The helper belonged to the previous order. Without this the new one would appear to have
        // been helped already.
        if (index < m_assistPlayerIds.size()) m_assistPlayerIds[index] = 0;
    };
    ChangeSlot(index, hang, OnGetNewOrderSuccess{index});
}

void PlayerOrders::RefuseSingleOrder(std::uint8_t index) {
    // Clears the two marks of a request and leaves the order itself in place, so a refused
    // delivery can be repeated. No event is raised.
    std::erase(m_onRequestOrderIndexs, index);
    ChangeSlot(index, [](const Slot& slot) { slot->isLoading = false; });
}

void PlayerOrders::SetAbortOrder(const RequestAbortOrder& data) {
    // The model stays in its slot and turns to cooldown, unlike a delivered order, which is
    // replaced.
    const auto abort = [&](const Slot& slot) { slot->SetAbortOrder(data); };
    ChangeSlot(data.OrderIndex, abort, OnAbortOrderSuccess{data.OrderIndex});
}

void PlayerOrders::SetCompleteOrder(const CompleteOrder& data) {
    const auto leave = [&](Slot& slot) {
        // The new model has isLoading unset, which lets CheckOrder request this slot. That call
        // comes after the events and looks at the whole board, not only at this slot.
        slot = EmptySlot(data.OrderIndex);
        m_dailyOrderCount = data.DailyOrderCount;
    };
    if (ChangeSlot(data.OrderIndex, leave, OnOrderCompleted{}, RequestOrderBuildingPerform{false}))
        CheckOrder();
}

void PlayerOrders::RemoveCooldownOrder(std::uint8_t index) {
    // Replacing the model drops the old isLoading mark together with the cooldown, so the request
    // that follows isn't held back.
    const auto empty = [index](Slot& slot) { slot = EmptySlot(index); };
    if (ChangeSlot(index, empty, OnOrderSlotChanged{index})) RequestNewOrder(index);
}

void PlayerOrders::HelpOrderAdd(const A_HelpOrderAdd& data) {
    const auto ask = [&](const Slot& slot) {
        slot->SetIsHelp(true);
        // The server's own count is taken over rather than adding one here, so the two can't drift
        // apart.
        m_helpTimes = data.HelpOrderTimes;
    };
    ChangeSlot(data.OrderIndex, ask, OnHelpOrderAddSuccess{data.OrderIndex});
}

void PlayerOrders::HelpOrderRemove(std::uint8_t index) {
    ChangeSlot(
        index, [](const Slot& slot) { slot->SetIsHelp(false); }, OnOrderSlotChanged{index});
}

void PlayerOrders::HelpOrderClose(std::uint8_t index) {
    // Another player has fulfilled this order, so the slot empties as after a delivery, but the
    // daily count stays and only this slot is requested.
    const auto empty = [index](Slot& slot) { slot = EmptySlot(index); };
    if (ChangeSlot(index, empty, OnOrderCompleted{}, RequestOrderBuildingPerform{false}))
        RequestNewOrder(index);
}

// The visited village

void PlayerOrders::HelpOrderAssist(std::uint8_t index) {
    // The caller has checked that the answer is about the visited village. The event is raised
    // even if the order is no longer in the list.
    if (const auto order = GetSingleHelpOrderData(index)) order->SetAssistPlayerId(OwnId());
    ZOREvent::Raise(OnHelpOrderAssistSuccessed{});
}

void PlayerOrders::SetVillageHelpOrders(std::span<const HelpOrder> orders) {
    if (orders.empty()) Log::Error("server 沒傳來訂單資料!");
    // Sized by the number of orders received, with null in each place, so nothing remains of the
    // former village. An empty list clears everything and still raises the event.
    m_helpOrders.assign(orders.size(), nullptr);
    // Orders are placed by their own number, not by arrival: numbers 2, 0, 1 fill places 2, 0 and
    // 1. One without a key, or with a number past the size, is left out.
    for (const HelpOrder& order : orders)
        if (order.PKeyOrder > 0 && IsSlot(order.OrderIndex) && order.OrderIndex < orders.size())
            m_helpOrders[order.OrderIndex] = std::make_shared<HelperOrderModel>(order.OrderIndex, order);
    ZOREvent::Raise(OnVillageHelpOrders{});
}

void PlayerOrders::HelpOrderNotifyAssist(std::uint32_t ownerPlayerId, std::uint8_t index,
                                         std::uint32_t helpPlayerId) {
    if (!IsSlot(index)) return;
    // The own board is tested first, so a notice about it changes m_assistPlayerIds and never the
    // village list.
    if (ownerPlayerId == OwnId()) {
        // Grows to reach the slot and fills the gap with 0, for nobody: with 2 entries and index 4
        // it grows to 5. IsSlot above limits how far.
        if (index >= m_assistPlayerIds.size()) m_assistPlayerIds.resize(index + 1);
        m_assistPlayerIds[index] = helpPlayerId;
    } else if (ownerPlayerId == CacheLoginData::VillageOwnerId) {
        if (const auto order = GetSingleHelpOrderData(index)) order->SetAssistPlayerId(helpPlayerId);
    } else {
        return Log::Warning("不知道誰的訂單資料 通知有幫助訂單協助: {}, 當前所在農場：{}", ownerPlayerId,
                            CacheLoginData::VillageOwnerId);
    }
    ZOREvent::Raise(OnGetHelpOrderNotifyAssist{index});
}

void PlayerOrders::HelpOrderNotifyAdd(std::uint32_t ownerPlayerId, const HelpOrder& order) {
    const std::uint8_t index = order.OrderIndex;
    // The player's own requests for help are recorded by HelpOrderAdd from the answer, so the
    // notice about them is dropped without a warning.
    if (ownerPlayerId == OwnId() || !IsSlot(index)) return;
    if (ownerPlayerId != CacheLoginData::VillageOwnerId)
        return Log::Warning("不知道誰的訂單資料 通知有幫助訂單新增: {}, 當前所在農場：{}", ownerPlayerId,
                            CacheLoginData::VillageOwnerId);
    // The places added in between are null, which the readers of this list must expect.
    if (index >= m_helpOrders.size()) m_helpOrders.resize(index + 1);
    m_helpOrders[index] = std::make_shared<HelperOrderModel>(index, order);
    ZOREvent::Raise(OnHelpOrderNotifyAdd{index});
}

void PlayerOrders::HelpOrderNotifyRemove(std::uint32_t ownerPlayerId, std::uint8_t index) {
    if (ownerPlayerId == OwnId() || !IsSlot(index)) return;
    if (ownerPlayerId != CacheLoginData::VillageOwnerId)
        return Log::Warning("不知道誰的訂單資料 通知有幫助訂單移除: {}, 當前所在農場：{}", ownerPlayerId,
                            CacheLoginData::VillageOwnerId);
    // The order is replaced by an empty one under the same number, so the others keep their
    // places, GetHelpOrders gives null for it, and the search by number still finds it. The inner
    // find can't fail, as the order has just come from this list.
    if (const auto order = GetSingleHelpOrderData(index))
        *std::ranges::find(m_helpOrders, order) = std::make_shared<HelperOrderModel>(index, HelpOrder());
    ZOREvent::Raise(OnHelpOrderNotifyRemove{index});
}
