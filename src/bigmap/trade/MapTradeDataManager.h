#pragma once

#include <cstdint>
#include <deque>
#include <map>
#include <memory>
#include <utility>
#include <vector>

#include "bigmap/trade/MapTradeFullData.h"
#include "engine/core/life/Callback.h"

/// What the trade points of the player's region offer: `PlayerData::Of<MapTradeDataManager>()`. Each is
/// refreshed in place, so whoever has one sees the newest:
///
///     PlayerData::Of<MapTradeDataManager>().getTradeData(place, region, true, {this, &UIMapTrade_M6::Open});
class MapTradeDataManager {
public:
    /// A trade point; null for none.
    using Data = std::shared_ptr<const MapTradeFullData>;
    using GetDataFunc = Callback<void(const Data&)>;
    /// What the player reads when there is none.
    static constexpr std::int32_t cantBeReached = 1810346;

    /// The trade point at a place of the map. Asks the server, at most once in five seconds unless
    /// `forceUpdate` is set; `getDataFunc` is called then, or at once with what is known. It gets null when
    /// that is no trade point of the player's region, or the server has nothing to say of it.
    void getTradeData(Vector3 tradePos, std::uint32_t mapID, bool forceUpdate,
                      const GetDataFunc& getDataFunc);
    /// Asks the server once more about one that is known. Without an answer that stays as it is.
    void renew(const Data& known, const GetDataFunc& getDataFunc);

private:
    using Record = std::shared_ptr<MapTradeFullData>;
    struct UpdateTask {
        Record tradeFullData;
        std::vector<GetDataFunc> onCallEndFuncs;
    };

    void addUpdateTask(const Record& record, const GetDataFunc& getDataFunc);
    void checkToStartUpdateTask();
    void onUpdateEnd(bool isAnswered, const OnGetTradeStrongholdInfoSucceed& answer);

    std::map<std::pair<float, float>, Record> _dataMap_x_z_data;
    std::deque<UpdateTask> _updateTasks;  // the first one's question may be out
    bool _isUpdating = false;
};
