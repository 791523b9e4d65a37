#pragma once

#include "activities/feasts/UIEventPage.h"
#include "ui/look/CloneList.h"

class Slider;
class UIEventPageRankGiftItem;
class UIRect;
struct OnUpdateActivityConditionData;

/// A race: gifts wait along the way, and a ranking tells who is ahead. With the first gift one takes part.
class UIEventPageRank : public UIEventPage {
public:
    void Close() override;
    void Bind(Binder& bind) override;

protected:
    void Shown() override;
    void SetPageInfo() override;

private:
    void SetGiftPos(const PlayerActivityItemData& race);
    void OnBtnClick_TakePartInRace();
    void OnBtnClick_Go();
    void Event_OnUpdateActivityConditionData(const OnUpdateActivityConditionData& event);

    Ref<Object> BtnGo, BtnRace, GoBtnRaceImgBgNormal, GoBtnRaceImgBgGray, GoPrepareText;
    Ref<Text> TxtCurScore;
    Ref<Slider> SliderScore;
    CloneList<UIEventPageRankGiftItem> GoGiftItem;
    Ref<UIRect> RTGiftItemParent;  // as wide as the way to the last gift
    Ref<Object> RTStandard;        // marks the first gift
    std::optional<ActivityCondition> nextData;
    std::int32_t firstGift = 0;  // so many points open the race
    bool canRace = false;
};
