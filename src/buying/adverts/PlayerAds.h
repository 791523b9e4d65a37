#pragma once

#include <cstdint>
#include <map>
#include <vector>

#include "common/enums/EnumList.h"
#include "native/Packed.h"

/// What an advert is watched for.
#define ENUM_LIST "buying/adverts/AdTypes.inc"
#include "common/enums/EnumTypes.inc"

struct AdMobData {
    std::int32_t AdTablePKey = 0;  // `AdSettingList`
    std::uint32_t UseCount = 0;    // today, as the server counts
};

/// The same as the server tells it.
struct AdData {
    eAdType Type{};
    std::uint32_t Count = 0;
};
static_assert(PackedSize<AdData> == 8);

/// How often the player has watched adverts, and whether they may watch one more:
/// `PlayerData::Of<PlayerAds>()`.
class PlayerAds {
public:
    /// The remote configuration says it, whoever plays.
    static inline bool AdMobShowFlag = true;
    static void SetAdMobFlag(bool isShow) { AdMobShowFlag = isShow; }

    const AdMobData* GetAdMobData(eAdType type) const;
    /// So often a day; 0: as often as the player likes.
    std::int32_t GetAdMobMaxCount(eAdType type) const;

    /// Whether the player is to be offered such an advert now.
    bool CheckAdMobAllCondition(eAdType type) const;
    // Its conditions
    static bool CheckAdMobIsReady(eAdType type);
    static bool CheckAdMobTeachFlag();
    bool CheckAdMobHaveCount(eAdType type) const;
    /// Whether such an advert is loaded at all.
    bool CheckAdMobCanInit(eAdType type) const;

    /// Shows what the player got for watching one.
    void ShowAdMobReward(eAdType rewardAdType) const;

    // What the server says

    /// As before the remote configuration came: adverts are allowed, and none was watched.
    void initAdMob() {
        SetAdMobFlag(true);
        ResetAdMob();
    }
    /// One record for each row of the table, with nothing watched.
    void ResetAdMob();
    void LoginAdMobData(const std::vector<AdData>& serverDatas);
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
