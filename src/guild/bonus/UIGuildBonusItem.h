#pragma once

#include <vector>

#include "engine/core/Binder.h"

class Picture;
class Text;
class TipOperate;
class UIItemIcon;
struct GuildBonusReward;
struct GuildBonusSingleData;

/// A bonus box: what is in it, how long it stays, and its button. Only the first one can be taken by itself.
class UIGuildBonusItem : public Component {
public:
    void SetBonusItemData(bool isFirst, const GuildBonusSingleData& bonusData);
    /// Tells how long it stays. One that has run out goes, which the event tells; true then.
    bool UpdateExpiredTime();

    void Bind(Binder& bind) override;

private:
    void ShowContents(const GuildBonusReward& row);
    void ShowTime();
    void BtnClick_TakeBonusReward();

    Ref<Text> TreasureName, CountdownTime;
    Ref<Picture> TreasureImg;
    Ref<Object> CanGetBtn, AlreadyGetObj;
    std::vector<Ref<UIItemIcon>> Rewards;
    std::vector<Ref<TipOperate>> RewardTips;  // one on each
    std::int64_t _tempBonusID = 0;
    std::uint64_t _tempTime = 0;  // server time in milliseconds
};
