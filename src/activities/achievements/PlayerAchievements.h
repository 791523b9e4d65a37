#pragma once

#include <array>
#include <vector>

#include "data/rows/QuestsRows.h"
#include "player/PlayerData.h"
#include "protocol/records/AchievementRecords.h"

/// An achievement, and how far the player is in it. Each of its stars has a count to reach and a reward.
class AchievementData {
public:
    explicit AchievementData(const AchievementList& configData);
    void UpdateInfo(std::uint32_t count, std::uint32_t rewardInfo);

    AchievementList configData;
    std::int32_t configTotalStarCount = 0;  // stars that it has
    std::int32_t configMaxTotalCount = 0;   // what the last of them asks for

    std::int32_t curStarCount = 0;  // whose reward was taken
    std::int32_t curCount = 0;
    std::int32_t curTotalCount = 0;  // what the next star asks for
    std::int32_t rewardID = 0;       // and what it brings
    bool isStateReceive = false;     // it can be taken

    /// Nothing is left to reach or to take.
    bool IsFinished() const { return curStarCount >= configTotalStarCount && curCount >= curTotalCount; }
};

/// All achievements there are: `PlayerData::Of<PlayerAchievements>()`.
class PlayerAchievements {
public:
    static constexpr std::int32_t MAX_ACHIEVEMENT_STAR_COUNT = 5;

    /// One for each row, in the table's order.
    void InitAchievementData();
    void Init() { InitAchievementData(); }

    /// One of the list that comes at game entry; `isFinish` in its last part.
    void SetAchievementData(const Protocol::Data::AchievementInfo& serverData, bool /*isFinish*/) {
        UpdateAchievementData(serverData);
    }
    void UpdateAchievementData(const Protocol::Data::AchievementInfo& serverData);
    /// What can be taken first, what is finished last.
    void SortAchievementList();

    /// By its place in the list; null for none.
    const AchievementData* GetPlayerAchievementData(std::int32_t index) const;
    std::int32_t GetPlayerAchievementCount() const {
        return static_cast<std::int32_t>(achievementLists.size());
    }

private:
    std::vector<AchievementData> achievementLists;
};
