/*
 * Sends the caravan and trade requests of the big map and passes answers back to those who asked.
 * Requests with a callback go through a file-wide ApiCaller, whose handler checks the result,
 * updates shared data or raises events where needed, and then calls callListenFunc. Requests sent
 * with plain Send have no callback here; their answers are handled as general messages. The
 * accessors at the end give out the same caller objects, so that others can listen to the answers
 * too.
 */
#include "player/caravans/CaravanRequests.h"

#include "events/ZOREvent.h"
#include "player/PlayerData.h"
#include "player/caravans/PlayerCaravans.h"
#include "protocol/PacketIds.h"
#include "session/ApiCaller.h"
#include "session/SysPluginNet.h"

using Protocol::eErrorId;
using Protocol::PktVariableHeader;
using Protocol::Data::sSendCaravanData;
using Protocol::Data::sStayUnitData;
using Protocol::Data::sTradeMissionData;
using Protocol::Outer::BigMap::ePacketId;
using ZORProtocol::StayUnits;

namespace {

// The plus turns the lambda into a plain function pointer, which works because it captures
// nothing. It can name queryTradeMission since that variable has static storage and is used when
// an answer comes, not while it is being built.
ApiCaller<bool, OnGetTradeStrongholdInfoSucceed> queryTradeMission(
    ePacketId::A_QueryTradeMission,
    +[](eErrorId result, const sTradeMissionData& mission, const sTradeMissionData& stay) {
        if (SysPluginNet::CheckSuccess(result))
            queryTradeMission.callListenFunc(true, {mission, stay});
        else
            queryTradeMission.callListenFunc(false, {});
    });

ApiCaller<bool> sendCaravanTrade(
    ePacketId::A_SendCaravanTrade, +[](eErrorId result) {
        const bool isDone = SysPluginNet::CheckSuccess(result);
        if (isDone)
            ZOREvent::Raise(OnTradePointOrderStarted{});
        else
            ZOREvent::Raise(RequestRefreshBigMapView{});
        sendCaravanTrade.callListenFunc(isDone);
    });

using Protocol::Outer::BigMap::A_CaravanPluck;
// This handler takes the whole answer as one record, because both the event and the callback pass
// it on.
ApiCaller<bool, A_CaravanPluck> caravanPluck(
    ePacketId::A_CaravanPluck, +[](const A_CaravanPluck& answer) {
        const bool isDone = SysPluginNet::CheckSuccess(answer.Res);
        // Raised on failure as well, so listeners have to look at Res in the answer before they
        // count anything as collected.
        ZOREvent::Raise(OnCaravanPlucked{answer});
        caravanPluck.callListenFunc(isDone, answer);
    });

using Protocol::Outer::BigMap::A_SendCaravanStay;
ApiCaller<bool, A_SendCaravanStay> sendCaravanStay(
    ePacketId::A_SendCaravanStay, +[](const A_SendCaravanStay& answer) {
        sendCaravanStay.callListenFunc(SysPluginNet::CheckSuccess(answer.Res), answer);
    });

using StayCaller = ApiCaller<bool, StayUnits>;
// Shared by the query and the cancel answers, which both bring the full list of stay units. The
// list is stored before the callback, so the callback can already read it from PlayerCaravans. A
// failure gives nullopt and leaves the stored list alone, while a success without units gives an
// empty list.
void TellStayUnits(StayCaller& caller, eErrorId result, const std::vector<sStayUnitData>& units) {
    if (!SysPluginNet::CheckSuccess(result)) return caller.callListenFunc(false, std::nullopt);
    PlayerData::Of<PlayerCaravans>().setCanStayUnitDatas(units);
    caller.callListenFunc(true, units);
}
StayCaller queryStayUnit(
    ePacketId::A_QueryStayUnit,
    +[](eErrorId result, const PktVariableHeader&, const std::vector<sStayUnitData>& units) {
        TellStayUnits(queryStayUnit, result, units);
    });
// A caller of its own, although the answer looks the same, so that a cancel does not end the wait
// of a query.
StayCaller cancelStayUnit(
    ePacketId::A_CancelStayUnit,
    +[](eErrorId result, const PktVariableHeader&, const std::vector<sStayUnitData>& units) {
        TellStayUnits(cancelStayUnit, result, units);
    });

}  // namespace

void ZORProtocol::Request_Q_QueryCaravan(std::uint8_t caravanIndex) {
    // The answer is handled in Response_A_QueryCaravan, which also serves the requests that follow
    // a state notice.
    Send(ePacketId::Q_QueryCaravan, caravanIndex);
}
void ZORProtocol::Request_Q_SendCaravanTrade(const sSendCaravanData& data) {
    // No callback is given, as the outcome is told through events. It still goes through the
    // caller and not through Send, which is what holds back a second order while one is open.
    sendCaravanTrade.callApi(ePacketId::Q_SendCaravanTrade, {}, data);
}
void ZORProtocol::Request_Q_FlashCaravanStay(const sSendCaravanData& data) {
    // Takes the same data as a normal trip, but under its own packet id; the answer brings the
    // number of teleports left.
    Send(ePacketId::Q_FlashCaravanStay, data);
}
void ZORProtocol::Request_Q_UseInfo(std::uint32_t grid) {
    Send(ePacketId::Q_UseInfo, grid);
}
void ZORProtocol::Request_Q_QueryLimit() {
    Send(ePacketId::Q_QueryLimit);
}

void ZORProtocol::Request_Q_QueryTradeMission(
    std::uint32_t mapId, std::uint32_t grid,
    Callback<void(bool, OnGetTradeStrongholdInfoSucceed)> onCallEndFunc) {
    // The arguments after the callback are the packet's content, so their order has to stay map
    // first, then grid.
    queryTradeMission.callApi(ePacketId::Q_QueryTradeMission, onCallEndFunc, mapId, grid);
}
void ZORProtocol::Request_Q_CaravanPluck(std::uint8_t CaravanIndex,
                                         Callback<void(bool, A_CaravanPluck)> onCallEndFunc) {
    caravanPluck.callApi(ePacketId::Q_CaravanPluck, onCallEndFunc, CaravanIndex);
}
void ZORProtocol::Request_Q_SendCaravanStay(const sSendCaravanData& data,
                                            Callback<void(bool, A_SendCaravanStay)> onCallEndFunc) {
    sendCaravanStay.callApi(ePacketId::Q_SendCaravanStay, onCallEndFunc, data);
}
void ZORProtocol::Request_Q_QueryStayUnit(Callback<void(bool, StayUnits)> onCallEndFunc) {
    queryStayUnit.callApi(ePacketId::Q_QueryStayUnit, onCallEndFunc);
}
void ZORProtocol::Request_Q_CancelStayUnit(std::uint32_t grid,
                                           Callback<void(bool, StayUnits)> onCallEndFunc) {
    cancelStayUnit.callApi(ePacketId::Q_CancelStayUnit, onCallEndFunc, grid);
}

// Returns a reference to the one caller used by the requests above; a copy would not hear their
// answers.
ApiCaller<bool, OnGetTradeStrongholdInfoSucceed>& ZORProtocol::ApiCaller_Q_QueryTradeMission() {
    return queryTradeMission;
}
ApiCaller<bool, Protocol::Outer::BigMap::A_CaravanPluck>& ZORProtocol::ApiCaller_Q_CaravanPluck() {
    return caravanPluck;
}
ApiCaller<bool, Protocol::Outer::BigMap::A_SendCaravanStay>& ZORProtocol::ApiCaller_Q_SendCaravanStay() {
    return sendCaravanStay;
}
ApiCaller<bool, StayUnits>& ZORProtocol::ApiCaller_Q_QueryStayUnit() {
    return queryStayUnit;
}
ApiCaller<bool, StayUnits>& ZORProtocol::ApiCaller_Q_CancelStayUnit() {
    return cancelStayUnit;
}
