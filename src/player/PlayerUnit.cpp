// Where the player's village lies, as the server tells it.

#include "player/PlayerUnit.h"

#include "data/GameDataManager.h"
#include "engine/core/Log.h"
#include "events/BigMapEvents.h"
#include "events/ZOREvent.h"
#include "player/PlayerPart.h"
#include "player/caravans/CaravanRequests.h"
#include "player/caravans/PlayerTrade.h"
#include "protocol/PacketIds.h"
#include "session/MessageTable.h"
#include "session/SysPluginNet.h"
#include "session/ZORProtocol.h"
#include "ui/TutorialManager2.h"

PLAYER_PART(PlayerUnit);

using namespace Protocol::Outer::BigMap;

namespace {

/// The lesson that brings the map was begun without it: its record is sent again, for the server opens the
/// map when it gets it.
void AskForPlace() {
    constexpr std::int32_t firstRecordOfMap = 120;
    const std::int32_t record = GameDataManager::GetVariableInteger(firstRecordOfMap, 0);
    // Both must hold: no region is known yet, and the record is already set. Once there is a
    // region, nothing is sent again.
    if (PlayerData::Of<PlayerUnit>().MapId == 0 && TutorialManager2::GetRecord(record))
        TutorialManager2::SetRecord(record, true, true);
}

void TakeSelf(const A_QuerySelf& answer) {
    Log::Info("A_QuerySelf");
    // A refused answer leaves the place and the counts as they were.
    if (!SysPluginNet::CheckSuccess(answer.Res)) return;
    auto& unit = PlayerData::Of<PlayerUnit>();
    unit.MapId = answer.MapId;
    unit.Unit = answer.Data;
    auto& trade = PlayerData::Of<PlayerTrade>();
    trade.UpdateUseInfoNum(answer.InfoNum);
    trade.UpdateTeleportNum(answer.TransNum);
    // MapId must be stored by now, because AskForPlace reads it: an answer with region 0 can send
    // the record again.
    AskForPlace();
    ZOREvent::Raise(OnPlayerUnitChanged{});
}

void OpenMap(const N_BigMapOpen& notice) {
    constexpr std::uint8_t allCaravans = 255;
    Log::Info("N_BigMapOpen");
    if (!SysPluginNet::CheckSuccess(notice.Result)) return;
    auto& unit = PlayerData::Of<PlayerUnit>();
    unit.MapId = notice.MapId;
    // The notice brings only the region and the grid, so the whole of Unit is asked for below.
    unit.Unit.Grid = notice.Grid;
    TutorialManager2::UpdateAllLockUI();
    // Must come after MapId is set: Q_QuerySelf calls AskForPlace, which could send the record
    // again while the region is 0.
    ZORProtocol::Q_QuerySelf();
    ZORProtocol::Request_Q_QueryCaravan(allCaravans);
}

const RegProtocol handlers[] = {{ePacketId::A_QuerySelf, &TakeSelf}, {ePacketId::N_BigMapOpen, &OpenMap}};

}  // namespace

void ZORProtocol::Q_QuerySelf() {
    Log::Info("Q_QuerySelf");
    Send(ePacketId::Q_QuerySelf);
    // Goes by the MapId known at this point; TakeSelf checks once more with the one from the
    // answer.
    AskForPlace();
}
