#pragma once

#include <cstdint>
#include <map>

#include "protocol/records/social/GuildRecords.h"

/// A member's request for things, to which the others give.
class GuildHelpItemData {
public:
    using GuildHelpData = Protocol::Outer::Guild::GuildHelpData;

    explicit GuildHelpItemData(const GuildHelpData& record) { Update(record); }
    void Update(const GuildHelpData& record);

    bool IsSelf() const;  // the player has asked
    bool IsInDate() const;
    bool IsFinish() const { return donateCount >= data.ItemCount; }
    bool CanDonate() const { return IsInDate() && !IsFinish(); }
    bool CanTake() const { return takeCount < donateCount; }

    std::uint32_t helpId = 0;
    GuildHelpData data;
    std::int32_t donateCount = 0;
    std::int32_t takeCount = 0;  // of those, by who asked
};

/// The open requests for help in the guild: `PlayerData::Of<GuildHelp>()`. One that is over stays until the
/// server takes it away: ask whether it is valid.
class GuildHelp {
public:
    const std::map<std::uint32_t, GuildHelpItemData>& guildHelpDataDic() const {
        return _guildHelpItemDataDic;
    }
    /// Null for none.
    const GuildHelpItemData* GetHelpData(std::uint32_t helpId) const;
    /// The player's own, while it is valid.
    const GuildHelpItemData* SelfGuildHelpData() const;

    /// One can give to it; or, to the player's own, there is something left to take.
    static bool CheckHelpDataValid(const GuildHelpItemData& help);
    bool CheckHelpDataValid(std::uint32_t helpId) const;
    /// Whether one can still give to it.
    bool CheckHelpDataTakeFinish(std::uint32_t helpId) const;

    void AddHelpData(const GuildHelpItemData& help);
    void UpdateHelpData(const GuildHelpItemData::GuildHelpData& record);
    void RemoveHelpData(std::uint32_t helpId);
    /// Forgets all but when the player may ask again.
    void initHelpData();

    std::uint32_t selfGuildHelpID = 0;            // 0 for none
    bool requestGuildDataFinish = false;          // all requests are known
    std::uint64_t requestGuildDataCDEndTime = 0;  // server time in milliseconds: the player may ask again
    std::uint32_t requestDonateHelpID = 0;        // to which the player gave last
    /// No gift waits for its answer.
    bool requestDonateHelpFinish() const;

private:
    std::map<std::uint32_t, GuildHelpItemData> _guildHelpItemDataDic;
};
