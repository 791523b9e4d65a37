// What the server says of caravans without being asked, or to questions that nobody waits for.

#include <algorithm>

#include "events/ZOREvent.h"
#include "player/PlayerData.h"
#include "player/caravans/CaravanRequests.h"
#include "player/caravans/PlayerCaravans.h"
#include "player/caravans/PlayerTrade.h"
#include "protocol/PacketIds.h"
#include "session/SysPluginNet.h"
#include "ui/dialog/UIPromptMessage.h"

namespace {

using Protocol::eErrorId;
using Protocol::PktVariableHeader;
using Protocol::Data::sCaravanFullData;
using Protocol::Data::sCaravanMoveData;
using Protocol::Outer::BigMap::ePacketId;

/// One record is news of that caravan; none says nothing.
void Response_A_QueryCaravan(eErrorId result, const PktVariableHeader&,
                             const std::vector<sCaravanFullData>& list) {
    // An empty list has to stop here, or it would go to SetPlayerCaravanFullDatas below as if it
    // were the full set.
    if (!SysPluginNet::CheckSuccess(result) || list.empty()) return;
    auto& caravans = PlayerData::Of<PlayerCaravans>();
    // The number of records decides, not what was asked: two or more are taken as the full set,
    // while a single one updates that caravan, even if all were asked for.
    list.size() == 1 ? caravans.UpdatePlayerCaravanFullData(list[0])
                     : caravans.SetPlayerCaravanFullDatas(list);
    const auto goesHome = [](const sCaravanFullData& caravan) {
        return caravan.MoveData.CaravanState == Protocol::eBigMapCaravanState::Back;
    };
    // Raised after the records are stored, so that whoever draws the map again finds the new
    // state. One returning caravan is enough, and several still raise it once.
    if (std::ranges::any_of(list, goesHome)) ZOREvent::Raise(RequestRefreshBigMapView{});
}

// The notice carries movement data alone, so nothing is stored from it. Its index is used to ask
// for the full record, which arrives in Response_A_QueryCaravan.
void Response_N_CaravanState(const sCaravanMoveData& caravan) {
    ZORProtocol::Request_Q_QueryCaravan(caravan.Idx);
}

void Response_N_ViewCaravan(std::uint32_t /*map*/, const PktVariableHeader&,
                            const std::vector<sCaravanMoveData>& caravans) {
    // These caravans go straight to the listeners and are not put into PlayerCaravans.
    ZOREvent::Raise(OnViewCaravanUpdated{caravans});
}

void Response_A_FlashCaravanStay(eErrorId result, std::uint8_t teleportsLeft) {
    if (SysPluginNet::CheckSuccess(result)) PlayerData::Of<PlayerTrade>().UpdateTeleportNum(teleportsLeft);
}

void Response_A_UseInfo(eErrorId result, std::uint8_t left, const PktVariableHeader&,
                        const std::vector<std::int32_t>& strongholds) {
    constexpr std::int32_t bought = 1810267;
    if (!SysPluginNet::CheckSuccess(result)) return;
    auto& trade = PlayerData::Of<PlayerTrade>();
    // The list and the remaining count are both in place before the event, since its listeners may
    // read them from PlayerTrade.
    trade.TradeUseInfoOpenStrongholds = strongholds;
    trade.UpdateUseInfoNum(left);
    UIPromptMessage::CenterMsg(bought);
    ZOREvent::Raise(OnTradeUseInfoSuccessed{});
}

void Response_A_QueryLimit(eErrorId result, const PktVariableHeader&, std::vector<std::int32_t> strongholds) {
    if (!SysPluginNet::CheckSuccess(result)) return;
    // Zeros are unused places in the answer: 12, 0, 40 is kept as 12, 40. The parameter is a copy
    // of its own, so it can be trimmed and then moved.
    std::erase(strongholds, 0);
    PlayerData::Of<PlayerTrade>().TradeUseInfoOpenStrongholds = std::move(strongholds);
    ZOREvent::Raise(OnTradeUseInfoSuccessed{});
}

// Nothing here calls the handlers by name; this table ties each packet id to its function. A new
// handler needs a row here.
const RegProtocol handlers[] = {
    {ePacketId::A_QueryCaravan, &Response_A_QueryCaravan},
    {ePacketId::N_CaravanState, &Response_N_CaravanState},
    {ePacketId::N_ViewCaravan, &Response_N_ViewCaravan},
    {ePacketId::A_FlashCaravanStay, &Response_A_FlashCaravanStay},
    {ePacketId::A_UseInfo, &Response_A_UseInfo},
    {ePacketId::A_QueryLimit, &Response_A_QueryLimit},
};

}  // namespace
