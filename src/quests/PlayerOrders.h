#pragma once

#include <cstdint>
#include <vector>

enum class eOrderStatus : std::int32_t { None, Active, Cooldown };

/// A slot of an order board.
struct AOrderModel {
    eOrderStatus OrderStatus = eOrderStatus::None;
};

/// The order boards that the player sees: `PlayerData::Of<PlayerOrders>()`. Nothing fills them yet.
class PlayerOrders {
public:
    /// The player's own, or those for which the owner of the visited village asks help.
    const std::vector<AOrderModel>& GetOrders(bool isSelf) const { return isSelf ? m_orders : m_helpOrders; }

    std::vector<AOrderModel> m_orders, m_helpOrders;
};
