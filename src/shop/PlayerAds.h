#pragma once

#include <cstdint>
#include <map>

/// What an advert is watched for.
enum class eAdType : std::uint32_t {
    None,
    Order,
    OrderDouble,
    PersonalCheckIn,
    NpcReward,
    DailyQuest,
    SeedSupply,
    TradeInsurance
};

struct AdMobData {
    std::int32_t AdTablePKey = 0;  // `AdSettingList`
    std::uint32_t UseCount = 0;    // today, as the server counts
};

/// How often the player has watched adverts: `PlayerData::Of<PlayerAds>()`.
class PlayerAds {
public:
    /// The remote configuration says it, whoever plays.
    static inline bool AdMobShowFlag = true;

    const AdMobData* GetAdMobData(eAdType type) const;
    /// Whether the player may be offered such an advert now. There are no adverts yet.
    bool CheckAdMobAllCondition(eAdType /*type*/) const { return false; }
    /// One record for each row of the table, with nothing watched.
    void ResetAdMob();
    void ReSetAdMobCount();
    /// Ignored for a type without a record.
    void UpdateTargetAdModCount(eAdType targetType, std::uint32_t newCount);

    void Init() { ResetAdMob(); }

private:
    std::map<eAdType, AdMobData> _adMobDataDict;
};

namespace ZORProtocol {
void Request_Q_Ad();
}
