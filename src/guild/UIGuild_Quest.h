#pragma once

#include <vector>

#include "ui/UIBase.h"

class AutoRawImage;
class RankPlayerItem;
class Slider;
class Text;

/// What all members do together today: how far they are, who did most, and the treasure at the end.
class UIGuild_Quest : public UIBase {
public:
    void Bind(Binder& bind) override;

protected:
    void RegisterEvent() override;

private:
    void HandleUpdateGuildQuestInfo();
    void HandleUpdateGuildQuestTops();
    void HandleGetGuildQuestRewardResult();
    void ShowTreasure();
    void ShowTimeLeft();

    void BtnClick_Close() { Close(); }
    void BtnClick_TakeQuestReward();

    Ref<Object> QuestCloseObj, QuestGetObj, QuestAlreadyObj;
    Ref<Slider> QuestFinishSlider;
    Ref<Text> QuestFinishText, QuestCountTime, QuestContent;
    std::vector<Ref<RankPlayerItem>> QuestRankTops;
    Ref<AutoRawImage> SelfProfile;
    Ref<Text> SelfName, SelfLevel, SelfScore;
};
