#pragma once

#include <memory>
#include <vector>

#include "quests/orders/HelperOrderModel.h"
#include "quests/orders/PlayerOrderModel.h"

/// The order boards that the player sees, as the server tells them: `PlayerData::Of<PlayerOrders>()`. Slots
/// count from 0; models are replaced, so windows may keep those that they show. Events: `QuestEvents.h`.
class PlayerOrders {
public:
    /// One for each slot; null for an empty one.
    using Orders = std::vector<std::shared_ptr<AOrderModel>>;

    /// The player's own, or those for which the owner of the visited village asks help.
    Orders GetOrders(bool isSelf) const { return isSelf ? GetSelfOrders() : GetHelpOrders(); }
    /// Also slots that wait after an order was given up.
    Orders GetSelfOrders() const;
    Orders GetHelpOrders() const;
    /// The player's own that can be fulfilled, without empty slots.
    Orders GetActiveOrders() const;
    /// Whether one of the player's own is of the best quality, or the one that is paid for an advert.
    bool HasSQualityOrder(bool withAdOrder) const;

    std::shared_ptr<PlayerOrderModel> GetPlayerSingleOrderData(std::int32_t index) const;
    /// Null, with a line in the log, for a slot that there isn't.
    std::shared_ptr<AOrderModel> GetSingleOrderModel(bool isSelf, std::int32_t index) const;

    /// Slots of a player of that level.
    static std::int32_t GetLevelMaxOrderNum(std::uint32_t level);
    bool IsDailyOrderLimit() const { return m_dailyOrderCount >= m_dailyOrderLimit; }

    // Help for the player's own orders

    std::int32_t GetHelpOrderTimesLimit() const;
    std::int32_t GetNowHelpOrderTimes() const { return m_helpTimes; }
    bool HasHelpTimes() const { return m_helpTimes < GetHelpOrderTimesLimit(); }
    /// Who has fulfilled the order; 0 for nobody.
    std::uint32_t GetHelpPlayerId(std::uint8_t index) const;
    bool IsOrderBeHelped(std::uint8_t index) const { return GetHelpPlayerId(index) != 0; }

    // Orders of the visited village

    std::shared_ptr<HelperOrderModel> GetSingleHelpOrderData(std::uint8_t index) const;
    std::uint32_t GetVillageOrderHelpPlayerId(std::uint8_t index) const;
    bool IsVillageOrderBeHelped(std::uint8_t index) const { return GetVillageOrderHelpPlayerId(index) != 0; }
    void ClearVillageHelpOrders() { m_helpOrders.clear(); }

    // New orders

    /// Asks for one for each empty slot that the player's level opens.
    void CheckOrder();
    /// The same, once the next day may have begun.
    void CheckOrderRefresh();
    /// Not while one is on its way to that slot.
    void RequestNewOrder(std::uint8_t index);
    /// Nothing else is asked about the slot until the server has answered, or for a while when it never does.
    void WaitForAnswer(std::uint8_t index);

    /// What is counted by the day.
    void BeginDay() { m_dailyOrderCount = m_helpTimes = 0; }

    // What the server says

    void SetOrderData(const Protocol::Data::PlayerOrderData& data);
    void SetAssistPlayerIds(std::span<const std::uint32_t> playerIds);
    void SetSingleOrder(const Protocol::Outer::Order::RequestNewOrder& data);
    /// What was asked about the slot was refused: it may be asked again.
    void RefuseSingleOrder(std::uint8_t index);
    void SetAbortOrder(const Protocol::Outer::Order::RequestAbortOrder& data);
    void SetCompleteOrder(const Protocol::Outer::Order::CompleteOrder& data);
    void RemoveCooldownOrder(std::uint8_t index);
    void HelpOrderAdd(const Protocol::Outer::Order::A_HelpOrderAdd& data);
    void HelpOrderRemove(std::uint8_t index);
    void HelpOrderClose(std::uint8_t index);
    void HelpOrderAssist(std::uint8_t index);
    void SetVillageHelpOrders(std::span<const Protocol::Data::HelpOrder> orders);
    void HelpOrderNotifyAssist(std::uint32_t ownerPlayerId, std::uint8_t index, std::uint32_t helpPlayerId);
    void HelpOrderNotifyAdd(std::uint32_t ownerPlayerId, const Protocol::Data::HelpOrder& order);
    void HelpOrderNotifyRemove(std::uint32_t ownerPlayerId, std::uint8_t index);

    std::vector<std::shared_ptr<PlayerOrderModel>> m_orders;      // empty until the board has come
    std::vector<std::shared_ptr<HelperOrderModel>> m_helpOrders;  // null where nobody asks for help
    std::uint16_t m_dailyOrderCount = 0;                          // fulfilled today
    std::uint64_t m_refreshTime = 0;  // server time in milliseconds at which the next day begins
    std::int32_t m_dailyOrderLimit = 0, m_dailyHelpTimesLimit = 0;
    std::uint16_t m_helpTimes = 0;                     // asked for help today
    std::vector<std::uint8_t> m_onRequestOrderIndexs;  // slots to which an order is on its way
    std::vector<std::uint32_t> m_assistPlayerIds;

    void Init();

private:
    /// False, with a line in the log, for a number that no board has.
    static bool IsSlot(std::uint8_t index);
    using Slot = std::shared_ptr<PlayerOrderModel>;
    /// Whatever changes in a slot changes here, and then everybody hears of it. False for a slot that the
    /// board doesn't hold.
    template <class Change, class... News>
    bool ChangeSlot(std::uint8_t index, const Change& change, const News&... news);
};
