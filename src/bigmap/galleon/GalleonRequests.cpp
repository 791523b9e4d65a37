/*
 * Sends the galleon's four requests and turns their answers into calls to the listeners. Each
 * request has one ApiCaller, which pairs the outgoing packet with the handler of its answer.
 * Paying a cell marks it in PlayerGalleon's data, while settling and cancelling a cooldown have
 * the whole order fetched again. The handlers run in a fixed order: marking comes before the
 * listener, fetching after it.
 */
#include "bigmap/galleon/GalleonRequests.h"

#include "bigmap/galleon/PlayerGalleon.h"
#include "engine/core/Log.h"
#include "player/PlayerData.h"
#include "protocol/PacketIds.h"
#include "session/ApiCaller.h"
#include "session/SysPluginNet.h"

using namespace Protocol::Outer::GalleonOrder;
using Protocol::eErrorId;

namespace {

using Missions = std::vector<GalleonOrderMission>;

ApiCaller<std::optional<A_QuerySelf>, Missions> querySelf(
    ePacketId::A_QuerySelf, +[](const A_QuerySelf& galleon, const Missions& missions) {
        // A state of `None` means that the account has no order. Listeners get an empty optional
        // for it and needn't know that state.
        if (galleon.State != eGalleonOrderState::None) return querySelf.callListenFunc(galleon, missions);
        Log::Error("玩家還沒帆船訂單資料（帆船系統建立前的舊帳號不會有資料）");
        querySelf.callListenFunc(std::nullopt, {});
    });

/// The cell that is being paid.
struct Cell {
    std::uint8_t row = 0, col = 0;
} _Pair_GalleonOrder_Q_PayOneMission;

ApiCaller<bool> payOneMission(
    ePacketId::A_PayOneMission, +[](eErrorId result) {
        const bool isDone = SysPluginNet::CheckSuccess(result);
        const auto& galleon = PlayerData::Of<PlayerGalleon>().galleonData;
        // The answer brings only a result, so the cell comes from what was kept at the sending.
        const auto [row, col] = _Pair_GalleonOrder_Q_PayOneMission;
        if (isDone && galleon) galleon->setSingleRequestDone(row, col);
        payOneMission.callListenFunc(isDone);
    });

/// It has another state now, also when the answer is late and whoever asked waits no longer.
void LookAgain() {
    // The listener runs first and may have sent the query itself, as PlayerGalleon does after
    // settling. The order is then not asked for twice.
    if (!querySelf.waitingResponse()) PlayerData::Of<PlayerGalleon>().renewGalleonDataFromServer(false);
}

ApiCaller<bool, std::uint8_t> settleStage(
    ePacketId::A_SettleStage, +[](eErrorId result, std::uint8_t reward) {
        const bool isDone = SysPluginNet::CheckSuccess(result);
        // After a failure the number in the answer is replaced by 0, so that no listener takes it
        // for a reward.
        settleStage.callListenFunc(isDone, isDone ? reward : std::uint8_t{0});
        if (isDone) LookAgain();
    });

ApiCaller<bool, std::uint32_t> cancelCooldown(
    ePacketId::A_CancelCooldown, +[](eErrorId result, std::uint32_t value) {
        const bool isDone = SysPluginNet::CheckSuccess(result);
        cancelCooldown.callListenFunc(isDone, isDone ? value : 0);
        if (isDone) LookAgain();
    });

}  // namespace

void ZORProtocol::GalleonOrderRequest_Q_QuerySelf(GalleonListener onCallEndFunc) {
    querySelf.callApi(ePacketId::Q_QuerySelf, onCallEndFunc);
}
void ZORProtocol::GalleonOrderRequest_Q_PayOneMission(std::uint8_t row, std::uint8_t col,
                                                      Callback<void(bool)> onCallEndFunc) {
    // While a payment is waiting its cell must stay, or the answer to the first would mark the
    // second cell as done.
    if (!payOneMission.waitingResponse()) _Pair_GalleonOrder_Q_PayOneMission = {row, col};
    // The server counts cells from 1: row 0, column 2 is sent as 1 and 3, while the kept cell
    // remains 0 and 2.
    payOneMission.callApi(ePacketId::Q_PayOneMission, onCallEndFunc, static_cast<std::uint8_t>(row + 1),
                          static_cast<std::uint8_t>(col + 1));
}
void ZORProtocol::GalleonOrderRequest_Q_SettleStage(Callback<void(bool, std::uint8_t)> onCallEndFunc) {
    settleStage.callApi(ePacketId::Q_SettleStage, onCallEndFunc);
}
void ZORProtocol::GalleonOrderRequest_Q_CancelCooldown(Callback<void(bool, std::uint32_t)> onCallEndFunc) {
    cancelCooldown.callApi(ePacketId::Q_CancelCooldown, onCallEndFunc);
}

// These hand out the very objects that send the requests, so whoever listens to them hears the
// answers to the functions above.
ApiCaller<std::optional<Protocol::Outer::GalleonOrder::A_QuerySelf>,
          std::vector<Protocol::Outer::GalleonOrder::GalleonOrderMission>>&
ZORProtocol::ApiCaller_GalleonOrder_Q_QuerySelf() {
    return querySelf;
}
ApiCaller<bool>& ZORProtocol::ApiCaller_GalleonOrder_Q_PayOneMission() {
    return payOneMission;
}
ApiCaller<bool, std::uint8_t>& ZORProtocol::ApiCaller_GalleonOrder_Q_SettleStage() {
    return settleStage;
}
ApiCaller<bool, std::uint32_t>& ZORProtocol::ApiCaller_GalleonOrder_Q_CancelCooldown() {
    return cancelCooldown;
}
