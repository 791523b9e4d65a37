/*
 * Shows a countdown until a given-up order's slot is free again, and the price of ending the wait
 * now. Display stores the order, starts the countdown and calls Update, which writes the price for
 * the time left. A click works out the price again, asks for confirmation and, once that is given,
 * sends the request for the slot. The methods that work on the stored order need Display to have
 * run first.
 */
#include "quests/orders/window/UIOrderCooldown.h"

#include "buying/BuyItemUtility.h"
#include "engine/ui/graphics/Text.h"
#include "farm/ProduceManager.h"
#include "player/PlayerData.h"
#include "quests/orders/OrderRequests.h"
#include "quests/orders/PlayerOrders.h"
#include "session/TimeComponent.h"
#include "session/clock/Countdown.h"

COMPONENT(UIOrderCooldown);

/// Milliseconds.
static std::uint64_t LeftOf(const PlayerOrderModel* order) {
    // Both times are unsigned, so the comparison must come before the subtraction: an end of 5000
    // at time 3000 leaves 2000, but an end of 3000 at time 5000 would wrap to a huge number
    // instead of giving 0.
    const std::uint64_t end = order ? order->order().GaveUpCooldown : 0, now = TimeComponent::GetServerTime();
    return end > now ? end - now : 0;
}

void UIOrderCooldown::Bind(Binder& bind) {
    BIND_FIELDS(bind, m_countDownText, m_needCashText);
    BIND_HANDLERS(bind, OnSpeedUpBtnClicked);
}

void UIOrderCooldown::Display(std::shared_ptr<AOrderModel> orderModel) {
    _orderModel = std::move(orderModel);
    const auto* order = dynamic_cast<const PlayerOrderModel*>(_orderModel.get());
    Countdown::Show(m_countDownText, order ? order->order().GaveUpCooldown : 0);
    object->SetActive(true);
    Update();
}

void UIOrderCooldown::Update() {
    m_needCashText->SetText(std::to_string(GetResetCash()));
}

std::uint32_t UIOrderCooldown::GetResetCash() const {
    return GetResetOrderNeedCash(_orderModel->orderIndex());
}

std::uint32_t UIOrderCooldown::GetResetOrderNeedCash(std::int32_t orderIndex) {
    const std::uint64_t left =
        LeftOf(PlayerData::Of<PlayerOrders>().GetPlayerSingleOrderData(orderIndex).get());
    return left > 0 ? ProduceManager::GetSpeedUpCost(ProduceManager::eSpeedUpType::Order, left) : 0;
}

void UIOrderCooldown::OnSpeedUpBtnClicked() {
    using namespace ConfirmBoxUI;
    constexpr std::int32_t title = 1880034, content = 1880035, diamond = 38;
    auto& orders = PlayerData::Of<PlayerOrders>();
    const std::uint8_t index = _orderModel->orderIndex();
    // While the slot is still loading, a second click must not pay again.
    if (const auto order = orders.GetPlayerSingleOrderData(index); order && order->isLoading) return;
    // Taken once, so that the box names the same price that is checked, even if time passes before
    // the player confirms.
    const std::uint32_t price = GetResetCash();
    const auto pay = [&orders, index] {
        ZORProtocol::Request_Q_PassCooldown(index);
        orders.WaitForAnswer(index);
    };
    BuyItemUtility::CheckCostDiamond(title, Mes(content, price), {IconItemData::Create_Addressable(diamond)},
                                     price, {this, pay});
}
