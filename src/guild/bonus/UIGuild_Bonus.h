#pragma once

#include <vector>

#include "data/resources/Reward.h"
#include "player/guild/GuildBonuses.h"
#include "player/guild/GuildShareRequests.h"
#include "ui/UIBase.h"
#include "ui/lists/LongList.h"

class Animator;
class Slider;
class Text;
class TipOperate;
class UIGuildBonusItem;
struct OnGetBonusResult;

/// The guild's boxes, which are taken one after the other, and what they bring the guild: bonus levels, and
/// miles towards a trunk. The player's copy of both grows with each box.
class UIGuild_Bonus : public UIBase {
public:
    /// A single box is about to be taken. Not while all are.
    void ClearShowRewardItems() { _claim = {}; }
    bool IsTakingAll() const { return _claim.goesOn && ZORProtocol::IsGettingBonus(); }

    void Bind(Binder& bind) override;

protected:
    void Init() override;
    void RegisterEvent() override;

private:
    /// What is being taken: a single box, or all of them, one request after the other.
    struct Claim {
        bool goesOn = false;
        int boxes = 0, bonusExp = 0, mileExp = 0;
        int countedExp = 0;  // how much of `bonusExp` is in the state already
        std::vector<Reward> rewards;
    };

    void AskForBoxes();
    void Reset();
    void HandleSetBonusUIInfo();
    void ShowBonusExp();
    void UpdateLevelUpText();
    void ShowBoxes();
    void OnBonusUpdated(UIGuildBonusItem& row, const GuildBonusSingleData& box);
    void HandleResetBonusScroll();
    void LookAtTimes();

    // Taking boxes
    void BtnClick_TakeAllBonus();
    void HandleGetBonusResult(const OnGetBonusResult& result);
    void HandleRefuseBonus();
    void Collect(const GuildBonusSingleData& box);
    void EndClaim();
    void ShowGain(Text& text, int amount);
    Routine ShowLevelUp();

    // The mile treasure
    void HandleSetMileUIInfo();
    void ShowMiles();
    void ShowTreasureState();
    void CountDownMiles();
    void BtnClick_TakeMileBonus();
    void HandleGetMileBonusResult();

    void BtnClick_Close() { Close(); }

    Ref<Text> BonusLvText, BonusExpText, BonusCountMsg;
    Ref<Slider> BonusExpSlider;
    LongList<UIGuildBonusItem, GuildBonusSingleData> BonusScroll;
    Ref<Object> DefaultBonusItemObj, NoBonusObj, AllTakeBtn;
    // "+10" and the like: shown, they play once
    Ref<Text> AddBonusExpText, AddMileExpText;
    Ref<Animator> LevelUpLightObj, LevelUpTextAnim;

    Ref<Text> MileTreasureName, BonusMileText, MileCountTime;
    Ref<Slider> BonusMileSlider;
    Ref<TipOperate> MileTreasureTip;
    Ref<Object> MileCloseObj, MileGetObj, MileAlreadyObj, MileMaxLightObj, MileCountTimeObj;

    Claim _claim;
};
