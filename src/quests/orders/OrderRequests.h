#pragma once

#include <optional>

#include "engine/core/life/Callback.h"
#include "protocol/records/OrderRecords.h"

template <class... Result>
class ApiCaller;

// What the player asks of the order board. Answers change `PlayerOrders`.
namespace ZORProtocol {

void Request_Q_GetOrderData();
void Request_Q_RequestOrder(std::uint8_t orderIndex);
/// `isDouble`: an advert has doubled the reward.
void Request_Q_CompleteOrder(std::uint8_t orderIndex, bool isDouble);
/// Pays for the end of the wait.
void Request_Q_PassCooldown(std::uint8_t orderIndex);
void Request_Q_HelpOrderAdd(std::uint8_t orderIndex);
void Request_Q_HelpOrderRemove(std::uint8_t orderIndex);
/// Takes the reward of an order that somebody has fulfilled.
void Request_Q_HelpOrderClose(std::uint8_t orderIndex);

// These wait for the answer: their listener gets it, or none after a failure.

template <class Answer>
using OrderListener = Callback<void(std::optional<Answer>)>;

void Request_Q_AbortOrder(std::uint8_t orderIndex,
                          OrderListener<Protocol::Outer::Order::RequestAbortOrder> onCallEndFunc);
/// Fulfils another player's order.
void Request_Q_HelpOrderAssist(std::uint32_t playerId, std::uint8_t orderIndex,
                               OrderListener<Protocol::Outer::Order::A_HelpOrderAssist> onCallEndFunc);
void Request_Q_HelpOrderGetList(std::uint32_t playerId,
                                OrderListener<Protocol::Outer::Order::A_HelpOrderGetList> onCallEndFunc);

// Their `onRespEvent` hears of every answer.

ApiCaller<std::optional<Protocol::Outer::Order::RequestAbortOrder>>& ApiCaller_Q_AbortOrder();
ApiCaller<std::optional<Protocol::Outer::Order::A_HelpOrderAssist>>& ApiCaller_Q_HelpOrderAssist();
ApiCaller<std::optional<Protocol::Outer::Order::A_HelpOrderGetList>>& ApiCaller_Q_HelpOrderGetList();

}  // namespace ZORProtocol
