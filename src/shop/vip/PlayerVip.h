#pragma once

#include <map>
#include <vector>

#include "data/rows/ItemsRows.h"
#include "protocol/records/VipRecords.h"

/// The player's VIP standing: `PlayerData::Of<PlayerVip>()`.
class PlayerVip {
public:
    using N_Information = Protocol::Outer::VipInfo::N_Information;

    std::uint32_t VIP() const { return _vipInfo.vip; }
    const N_Information& VipInfo() const { return _vipInfo; }
    /// The first has come: the village may open.
    bool isFirstSync() const { return _isFirstSync; }
    /// Whether there is a higher level to reach.
    bool CheckVipCanAddPoint() const { return _vipInfo.vip < maxVip; }
    /// That level's pack. There are bits for 64 of them.
    bool VipBuyGiftPurchased(std::uint32_t vipLv) const {
        return vipLv < 64 && (_vipInfo.hasBuyStatus >> vipLv & 1);
    }
    /// Null for a level that the tables haven't.
    const VipList* FindLevel(std::uint64_t vipLv) const;
    /// Whether a bonus of that `eBuffType` comes with the level.
    bool CheckHaveBuffByVipTable(std::int32_t type) const;
    // From now on there is something to take, for nothing.
    bool CanRewardVipPoint() const;
    bool CanRewardDaily() const;

    /// Asks the server for it.
    static void VipInfoUpdate();
    /// Lit while something can be taken, or a pack up to the player's level bought.
    void UpdateBadge() const;

    // What the server says. What depends on the level is asked for anew.
    void SetVipInfo(const N_Information& info);
    void SetVip(std::uint32_t vip);
    void SetVipPoint(std::uint32_t vippoint);

    std::map<std::uint64_t, VipList> vipData;  // by level
    std::uint64_t maxVip = 0;

    void Init();

private:
    std::vector<std::int32_t> _getNowVipBuff() const;

    N_Information _vipInfo;
    bool _isFirstSync = false;
};
