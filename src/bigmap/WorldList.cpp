/*
 * Asks the server for the state of the regions, writes it into their flags, and then changes to
 * the big map or tells the player that it is closed. The wished cell is set once the request has
 * gone out, and TakeWishedCell hands it over a single time.
 */
#include "bigmap/WorldList.h"

#include <algorithm>
#include <utility>

#include "bigmap/places/BigMapRegion.h"
#include "engine/core/Log.h"
#include "player/PlayerData.h"
#include "player/PlayerUnit.h"
#include "protocol/PacketIds.h"
#include "protocol/records/bigmap/BigMapRecords.h"
#include "session/MessageTable.h"
#include "session/StateManager.h"
#include "session/SysPluginNet.h"
#include "session/ZORProtocol.h"
#include "ui/dialog/ScreenLock.h"
#include "ui/dialog/UIPromptMessage.h"

using namespace Protocol::Outer::BigMap;

static std::uint32_t wishedCell = 0;

std::uint32_t TakeWishedCell() {
    return std::exchange(wishedCell, 0);
}

bool ZORProtocol::Q_QueryWorldList() {
    return Q_QueryWorldList(0);
}
bool ZORProtocol::Q_QueryWorldList(std::uint32_t cell) {
    Log::Info("Q_QueryWorldList");
    // When sending fails, neither the wish nor the screen lock is touched.
    if (!Send(ePacketId::Q_QueryWorldList)) return false;
    wishedCell = cell;
    AnswerLock<A_QueryWorldList>::Begin();
    return true;
}

/// What the list doesn't name is closed.
static void TakeStatus(const A_QueryWorldList& answer) {
    for (auto& [id, region] : BigMapRegion::Regions())
        region.isLock = region.isRepair = true;
    // The count comes with the message, so it is capped at the array's size to keep the loop
    // within it.
    const std::size_t count = std::min<std::size_t>(answer.MapCount, answer.MapId.size());
    for (std::size_t i = 0; i < count; ++i) {
        BigMapRegion* region = BigMapRegion::FindRegion(answer.MapId[i], false);
        const eMapStatus status = answer.MapStatus[i];
        // Unknown ids and other states leave the region closed. Repair ends with isLock false and
        // isRepair true, Open with both false.
        if (!region || (status != eMapStatus::Open && status != eMapStatus::Repair)) continue;
        region->isLock = false;
        region->isRepair = status == eMapStatus::Repair;
    }
}

static void TakeWorldList(const A_QueryWorldList& answer) {
    constexpr std::int32_t mapIsClosed = 1900002;
    // Ended before the result is checked, so that a refusal ends the lock too.
    const bool isInTime = AnswerLock<A_QueryWorldList>::End();
    Log::Info("A_QueryWorldList");
    if (!SysPluginNet::CheckSuccess(answer.Res)) return;
    TakeStatus(answer);
    // If not in time, the flags are still updated, but neither a change of state nor a message
    // follows.
    if (!isInTime) return;
    const BigMapRegion* home = BigMapRegion::FindRegion(PlayerData::Of<PlayerUnit>().MapId, false);
    const bool isOpen = home && !home->isLock && !home->isRepair;
    if (isOpen && !StateManager::IsState<StateBigMap>()) {
        StateManager::ChangeState<StateBigMap>();
    } else {
        wishedCell = 0;
        UIPromptMessage::CenterMsg(mapIsClosed);
    }
}
static const RegProtocol handlers[] = {{ePacketId::A_QueryWorldList, &TakeWorldList}};
