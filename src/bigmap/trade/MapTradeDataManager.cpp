/*
 * Keeps one record for each trade point asked about and refreshes it from the server.
 * `getTradeData` answers from the record while it is fresh; otherwise it queues a task. Tasks go
 * out one by one: `onUpdateEnd` takes the first, tells all who waited for it, and starts the next.
 */
#include "bigmap/trade/MapTradeDataManager.h"

#include <algorithm>

#include "bigmap/places/BigMapRegion.h"
#include "engine/core/Log.h"
#include "engine/core/life/Guarded.h"
#include "engine/core/time/Clock.h"
#include "player/PlayerPart.h"
#include "player/PlayerUnit.h"
#include "player/caravans/CaravanRequests.h"
#include "session/ApiCaller.h"

PLAYER_PART(MapTradeDataManager);

void MapTradeDataManager::getTradeData(Vector3 tradePos, std::uint32_t mapID, bool forceUpdate,
                                       const GetDataFunc& getDataFunc) {
    constexpr double fresh = 5;
    if (mapID != PlayerData::Of<PlayerUnit>().MapId) {
        Log::Error("不可跟不同世界的據點互動（企劃要求）");
        return getDataFunc(nullptr);
    }
    // The height is left out. The floats must match exactly, so callers should pass the same
    // coordinates for the same point.
    const std::pair key(tradePos.x, tradePos.z);
    auto known = _dataMap_x_z_data.find(key);
    if (known == _dataMap_x_z_data.end()) {
        auto made = MapTradeFullData::Create(tradePos, mapID);
        if (!made) return getDataFunc(nullptr);
        known = _dataMap_x_z_data.emplace(key, std::make_shared<MapTradeFullData>(std::move(*made))).first;
    }
    const Record record = known->second;
    // A new record has an `updateTime` of minus infinity, so its first call asks in any case.
    if (forceUpdate || Clock::Now() - record->updateTime >= fresh) return addUpdateTask(record, getDataFunc);
    getDataFunc(record->available ? record : nullptr);
}

void MapTradeDataManager::renew(const Data& known, const GetDataFunc& getDataFunc) {
    const MapTradeCoordinateData& place = known->coordinateData;
    const auto tell = [known, getDataFunc](const Data& data) {
        // Null may mean a refusal or silence. Only silence hands back the old data; a refusal is
        // passed on as null.
        const bool isSilent = !data && !ZORProtocol::ApiCaller_Q_QueryTradeMission().wasAnswered();
        getDataFunc(isSilent ? known : data);
    };
    getTradeData(place.tradePos, place.mapRegion->nID, true, {Forever(), tell});
}

void MapTradeDataManager::addUpdateTask(const Record& record, const GetDataFunc& getDataFunc) {
    // Whoever asks for a point that is already queued joins its task, so one answer serves them
    // all.
    auto task = std::ranges::find(_updateTasks, record, &UpdateTask::tradeFullData);
    if (task == _updateTasks.end()) task = _updateTasks.insert(task, UpdateTask{record, {}});
    task->onCallEndFuncs.push_back(getDataFunc);
    checkToStartUpdateTask();
}

/// One question at a time.
void MapTradeDataManager::checkToStartUpdateTask() {
    if (_isUpdating || _updateTasks.empty()) return;
    _isUpdating = true;
    ZORProtocol::Request_Q_QueryTradeMission(
        PlayerData::Of<PlayerUnit>().MapId, _updateTasks.front().tradeFullData->coordinateData.tradeGrid,
        +[](bool isAnswered, OnGetTradeStrongholdInfoSucceed answer) {
            PlayerData::Of<MapTradeDataManager>().onUpdateEnd(isAnswered, answer);
        });
}

void MapTradeDataManager::onUpdateEnd(bool isAnswered, const OnGetTradeStrongholdInfoSucceed& answer) {
    if (_updateTasks.empty()) return;  // another account's question
    // Taken out before anyone is told: a callback that asks for the same point again then makes a
    // new task instead of growing the list being walked.
    const UpdateTask task = std::move(_updateTasks.front());
    _updateTasks.pop_front();
    const bool isTaken = isAnswered && task.tradeFullData->setTradeMissionData(answer);
    if (!isAnswered)
        Log::Error("MapTrade ShowUIMapTrade 取得貿易資料失敗！");
    else if (!isTaken)
        Log::Warning("MapTrade ShowUIMapTrade 設定貿易資料失敗（可能是駐點車隊回家）！");
    for (const GetDataFunc& tell : task.onCallEndFuncs)
        Guarded("telling of a trade point", nullptr, [&] { tell(isTaken ? task.tradeFullData : nullptr); });
    // Still set during the callbacks, so that what they ask for is queued and starts below.
    _isUpdating = false;
    checkToStartUpdateTask();
}
