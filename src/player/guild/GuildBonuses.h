#pragma once

#include <cstdint>
#include <span>
#include <vector>

#include "protocol/records/social/GuildRecords.h"
#include "session/MessageTable.h"

// Both end at a server time in milliseconds.

struct GuildBonusSingleData {
    std::int64_t BonusID = 0;
    std::int32_t BonusPKey = 0;  // `GuildBonusReward`
    std::uint64_t ExpiredTime = 0;
};
struct GuildMileSingleData {
    std::int32_t Index = 0;         // 0: none is open
    std::uint64_t ExpiredTime = 0;  // 0: it doesn't run
};

/// The guild's bonus boxes, which members take one after the other, and the mile treasure that comes of them:
/// `PlayerData::Of<GuildBonuses>()`.
class GuildBonuses {
public:
    /// Nothing is known.
    void initBonusData() { *this = {}; }

    // Boxes: those that can be taken first, in the order of their ids

    std::int32_t GuildBonusVersion = 0;  // of the list
    std::int32_t GuildBonusLv = 1;
    std::int32_t GuildBonusExp = 0;        // within the level
    std::int64_t LastGotGuildBonusId = 0;  // that box and all before it have been taken

    std::int32_t GetGuildBonusCount() const { return static_cast<std::int32_t>(bonusDatas.size()); }
    /// Null for none.
    const GuildBonusSingleData* GetGuildBonusData(std::int32_t index) const;
    const GuildBonusSingleData* GetGuildBonusDataByID(std::int64_t id) const;
    /// There is one that hasn't been taken. It may have expired.
    bool CheckCanGetNextBonus() const;
    /// 0 at the highest level.
    std::int32_t GetNextLevelNeedExp() const;

    void SetKeepBonusData(const Protocol::PktVariableHeader& header,
                          const std::vector<Protocol::Outer::Guild::GuildBonusData>& boxes);
    /// The list that was coming is refused.
    void ClearKeepBonusDatas() { _keepBonusData.Take(); }
    /// The list is complete. Of the version that is known already it changes nothing.
    void SetBonusInfo(std::int64_t lastGotId, std::int32_t version, std::int32_t level, std::int32_t exp);
    void UpdateLastGotBonusId(std::int64_t id) { LastGotGuildBonusId = id; }
    void SetBonusLevel(std::int32_t level) { GuildBonusLv = level; }
    void SetBonusExp(std::int32_t exp) { GuildBonusExp = exp; }
    /// Drops those that have expired, and puts the others in order.
    void ResetBonusData();
    void RemoveOverTimeBonus(std::int64_t id);

    // The mile treasure

    std::int32_t GuildMileExp = 0;
    std::int32_t LastGotGuildMileIndex = 0;

    /// Of the present one; 0 for none.
    std::int32_t GetGuildMileIndex() const;
    std::uint64_t GetGuildMileTime() const;
    /// There are enough miles for one, and none is open: ask for it.
    bool CheckTakeNewMileBonus() const;

    void SetMileInfo(std::int32_t lastGotIndex, std::int32_t exp,
                     std::span<const Protocol::Outer::Guild::GuildMileData> treasures);
    void UpdateLastGotMileIndex(std::int32_t index) { LastGotGuildMileIndex = index; }
    void SetMileExp(std::int32_t exp) { GuildMileExp = exp; }

private:
    void SetBonusDatas(const std::vector<Protocol::Outer::Guild::GuildBonusData>& boxes);

    std::vector<GuildBonusSingleData> bonusDatas;
    MessageList<Protocol::Outer::Guild::GuildBonusData> _keepBonusData;
    std::vector<GuildMileSingleData> guildMileDatas;
};
