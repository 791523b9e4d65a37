#pragma once

#include <optional>
#include <vector>

#include "engine/core/life/Callback.h"
#include "events/BigMapEvents.h"

template <class... Result>
class ApiCaller;

// Caravans and trade on the big map. What the server says of them is in `PlayerCaravans` and `PlayerTrade`
// before anybody hears of it.
namespace ZORProtocol {

/// By its number; 255 for all.
void Request_Q_QueryCaravan(std::uint8_t caravanIndex);
/// Sends one to a trade point: `OnTradePointOrderStarted`. Until the answer comes no other one is sent.
void Request_Q_SendCaravanTrade(const Protocol::Data::sSendCaravanData& data);
/// Brings one to a stay station at once.
void Request_Q_FlashCaravanStay(const Protocol::Data::sSendCaravanData& data);
/// Buys the news of a trade point: `OnTradeUseInfoSuccessed`.
void Request_Q_UseInfo(std::uint32_t grid);
/// Asks of which trade points the player has the news: `OnTradeUseInfoSuccessed`.
void Request_Q_QueryLimit();

// These tell once how it went; a failure gives false and zeros, or none.

using StayUnits = std::optional<std::vector<Protocol::Data::sStayUnitData>>;

void Request_Q_QueryTradeMission(std::uint32_t mapId, std::uint32_t grid,
                                 Callback<void(bool, OnGetTradeStrongholdInfoSucceed)> onCallEndFunc);
/// Collects what a caravan has brought. `OnCaravanPlucked` tells everybody else.
void Request_Q_CaravanPluck(std::uint8_t CaravanIndex,
                            Callback<void(bool, Protocol::Outer::BigMap::A_CaravanPluck)> onCallEndFunc);
/// To a stay station, or home.
void Request_Q_SendCaravanStay(
    const Protocol::Data::sSendCaravanData& data,
    Callback<void(bool, Protocol::Outer::BigMap::A_SendCaravanStay)> onCallEndFunc);
void Request_Q_QueryStayUnit(Callback<void(bool, StayUnits)> onCallEndFunc);
/// Gives up the right to stay there.
void Request_Q_CancelStayUnit(std::uint32_t grid, Callback<void(bool, StayUnits)> onCallEndFunc);

// Their `onRespEvent` hears of every answer.

ApiCaller<bool, OnGetTradeStrongholdInfoSucceed>& ApiCaller_Q_QueryTradeMission();
ApiCaller<bool, Protocol::Outer::BigMap::A_CaravanPluck>& ApiCaller_Q_CaravanPluck();
ApiCaller<bool, Protocol::Outer::BigMap::A_SendCaravanStay>& ApiCaller_Q_SendCaravanStay();
ApiCaller<bool, StayUnits>& ApiCaller_Q_QueryStayUnit();
ApiCaller<bool, StayUnits>& ApiCaller_Q_CancelStayUnit();

}  // namespace ZORProtocol
