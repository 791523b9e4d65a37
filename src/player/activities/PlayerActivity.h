#pragma once

#include <cstdint>
#include <optional>
#include <string_view>
#include <vector>

#include "data/rows/QuestsRows.h"
#include "player/PlayerData.h"
#include "protocol/records/ActivityRecords.h"
#include "ui/badges/RedPointBase.h"

/// How far the player is in a feast.
struct PlayerActivityItemData {
    std::int32_t key = 0;  // of `ActivityList`
    std::uint32_t score = 0;
    bool enable = true;
    bool open = false;  // it has been announced, and stays so
    Protocol::eActivityStage stage{};
    std::optional<std::vector<bool>> finish;       // its steps that were claimed; none until they are known
    std::vector<ActivityCondition> conditionList;  // its steps, in the table's order

    bool IsClaimed(std::size_t step) const { return finish && step < finish->size() && (*finish)[step]; }
};

/// The feasts of these days: `PlayerData::Of<PlayerActivity>()`. The server says which there are; their
/// badges hang below the main buttons'.
class PlayerActivity {
public:
    /// There is one, and the player has come to feasts.
    static bool ActivityOpen();
    /// What is in the way of the feasts' window: 0 for nothing, or the text that tells it.
    static std::int32_t WhyNotOpen();

    /// Those that this device has shown before.
    void InitActivityData();
    void Init() { InitActivityData(); }

    // What the server says. A list that belongs to other tables makes the game begin anew, with those.

    void SetActivityDataAndVersion(std::int32_t version,
                                   const std::vector<Protocol::Data::sActivityObj>& activities);
    void SetPlayerActivityData(std::int32_t activityKey, const Protocol::Data::sActivityData& data);
    void UpdatePlayerActivityScore(std::int32_t activityKey, std::uint32_t score);
    void UpdatePlayerActivityFinish(std::int32_t activityKey, std::int32_t conditionKey, bool finish);

    /// The player looks at it: it isn't new any more.
    void See(std::int32_t activityKey);

    // Questions

    std::int32_t ConfigVersion() const { return configVersion; }
    /// In the order in which they came.
    const std::vector<PlayerActivityItemData>& Activities() const { return PlayerActivitDataDic; }
    /// Null for one that there isn't.
    const PlayerActivityItemData* GetPlayerActivitData(std::int32_t activityKey) const;
    /// The step's place; their number for one that the feast hasn't, and 0 without the feast.
    std::int32_t GetConditionIndex(std::int32_t activityKey, std::int32_t conditionKey) const;
    static bool IsActvitiyAvaliable(Protocol::eActivityStage stage);
    /// The day on which it is announced has come.
    static bool CheckActivityOpen(const ActivityList& activity);
    /// What the badge of a step goes by.
    static std::int32_t GetActivityConditionRedPointID(std::int32_t activityKey, std::int32_t conditionKey);

private:
    static constexpr std::string_view saveDataPrefix_ActivityCount = "activityCount",
                                      saveDataPrefix_ActivityID = "activityID";

    PlayerActivityItemData* Find(std::int32_t activityKey);
    /// Whether the player sees one more than before.
    bool Take(const Protocol::Data::sActivityObj& activity);
    void Add(const Protocol::Data::sActivityObj& activity, const ActivityList& row);
    void Drop(std::int32_t activityKey);
    void SaveActvitiyData() const;
    void BeginAnew();

    void SetPlayerActivityDataRedPoint(const RedPoint& mainNode, const PlayerActivityItemData& activity);
    void SetPlayerActivityDataRedPoint();
    void SetNewActivityRedPoint(std::int32_t activityKey);
    void CheckPlayerActivityDataRedPoint(const PlayerActivityItemData& activity);

    std::vector<PlayerActivityItemData> PlayerActivitDataDic;
    std::vector<std::int32_t> LastActivityKeyList;  // seen on this device before
    std::vector<std::int32_t> NewActivityKeyList;   // others, which the player hasn't looked at yet
    std::int32_t configVersion = 0;                 // of the tables that the list belongs to; 0: not known
};
