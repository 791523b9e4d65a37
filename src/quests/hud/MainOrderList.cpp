/*
 * Builds the order list of the panel and decides whether the order badge is lit. Free handlers
 * recount the badge when orders or stored items change, and ask for orders when the level changes;
 * they are separate from the handlers that Shown ties to the time on screen. Both the first
 * display and later refreshes run through DisplayOrderScrollItems, which sorts, fills the rows and
 * sets the hint about a later level.
 */
#include "quests/hud/MainOrderList.h"

#include <algorithm>

#include "data/GameDataManager.h"
#include "data/StringReader.h"
#include "data/rows/BuildingsRows.h"
#include "engine/ui/UIRect.h"
#include "engine/ui/controls/ScrollView.h"
#include "engine/ui/graphics/Text.h"
#include "events/PlayerEvents.h"
#include "events/QuestEvents.h"
#include "events/RegEvent.h"
#include "events/ZOREvent.h"
#include "player/PlayerData.h"
#include "player/PlayerProfile.h"
#include "quests/orders/OrderService.h"
#include "quests/orders/PlayerOrders.h"
#include "quests/orders/window/UIOrder.h"
#include "session/TimeComponent.h"
#include "ui/UIManager.h"
#include "ui/badges/RedPointKinds.h"

COMPONENT(MainOrderList);

namespace {

using Order = std::shared_ptr<AOrderModel>;

bool IsReady(const Order& order) {
    return OrderService::CheckConditions(order->orderConditons());
}

/// The player has given it up, and waits for the next one.
bool IsCooling(const AOrderModel& order) {
    // Other kinds of order have no such cooldown; for them the cast gives null and they never
    // count as cooling.
    const auto* own = dynamic_cast<const PlayerOrderModel*>(&order);
    return own && TimeComponent::GetServerTime() < own->order().GaveUpCooldown;
}

/// Those that are ready stand in reverse: the last one comes first.
std::vector<Order> GetSortOrders() {
    // For A ready, B not, C ready, D not, the list grows as A; A B; C A B; C A B D. Those that
    // aren't ready keep their order.
    std::vector<Order> sorted;
    for (const Order& order : PlayerData::Of<PlayerOrders>().GetActiveOrders())
        if (order->orderList() && !IsCooling(*order))
            sorted.insert(IsReady(order) ? sorted.begin() : sorted.end(), order);
    return sorted;
}

/// The level that brings the first orders, for a player who hasn't reached it.
std::optional<std::uint32_t> LevelOfFirstOrders() {
    const std::uint32_t own = PlayerData::Of<PlayerProfile>().data.Level;
    // The search starts at the player's own level: at level 3 with the first orders at 5 it
    // returns 5, but with orders already at 3 it returns nothing. It also ends with nothing when
    // the table has no further row.
    for (std::uint32_t level = own; const auto row = GameDataManager::GetData<LevelList>(level, Key::Row);
         ++level)
        if (row->OrderPushQuant > 0) return level == own ? std::nullopt : std::optional(level);
    return std::nullopt;
}

template <class Event>
void Count(const Event&) {
    MainOrderList::updateOrderRedPoint();
}
void AskForOrders(const OnLevelChanged&) {
    PlayerData::Of<PlayerOrders>().CheckOrder();
}
const RegEvent listeners[] = {&Count<RequestUpdateOrderBuilding>, &Count<OnAbortOrderSuccess>,
                              &Count<OnOrderCompleted>,           &Count<OnGetNewOrderSuccess>,
                              &Count<OnStorageItemModified>,      &AskForOrders};

}  // namespace

void MainOrderList::Bind(Binder& bind) {
    BIND_FIELDS(bind, m_view, m_orderPrototype, m_laterObj, m_laterText);
}

void MainOrderList::updateOrderRedPoint() {
    RedPointMainUI::SetStatusForCall(
        MainUIType::Order, std::ranges::any_of(PlayerData::Of<PlayerOrders>().GetActiveOrders(), IsReady));
}

void MainOrderList::Shown() {
    ZOREvent::Register<RequestUpdateOrderBuilding, OnAbortOrderSuccess, OnOrderCompleted,
                       OnGetNewOrderSuccess, OnStorageItemModified>(WhileShown(),
                                                                    [this] { CheckResetOrders(); });
    DisplayOrderScrollItems();
}

void MainOrderList::DisplayOrderScrollItems() {
    // Readiness is checked again for each row, as the sorted list holds only the orders and not
    // the result of the check.
    m_orderPrototype.fill(GetSortOrders(), [](UIMainOrderScrollItem& row, const Order& order) {
        row.clicked = &OnOrderItemClicked;
        row.Display(order, IsReady(order));
    });
    constexpr std::int32_t fromLevel = 1780017;
    const auto level = LevelOfFirstOrders();
    m_laterObj->SetActive(level.has_value());
    if (level) m_laterText->SetText(StringReader::GetString(fromLevel, *level));
    // Refreshes set the place too, so an event that arrives while the player scrolls moves the
    // view.
    m_view->SetPlace({0, 1});
}

void MainOrderList::OnOrderItemClicked(const AOrderModel& order) {
    UIManager::OpenUI<UIOrder>(order.orderIndex());
}
