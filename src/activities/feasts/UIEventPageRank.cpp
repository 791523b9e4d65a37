/*
 * Draws a race: the score on a slider, the gifts placed along it by the points they need, and
 * buttons for getting points or opening the ranking. SetPageInfo works out nextData, firstGift and
 * canRace, on which the click handlers rely. An updated condition redraws the gifts and shows its
 * reward. The conditions have to be in rising order of Value, since the first is taken as the
 * threshold and the last as the full length.
 */
#include "activities/feasts/UIEventPageRank.h"

#include <algorithm>
#include <exception>

#include "activities/feasts/UIEventPageRankGiftItem.h"
#include "activities/races/UIEvent_Rank.h"
#include "data/StringReader.h"
#include "data/resources/ResData.h"
#include "engine/core/Log.h"
#include "engine/ui/UIRect.h"
#include "engine/ui/controls/Slider.h"
#include "engine/ui/graphics/Text.h"
#include "events/ActivityEvents.h"
#include "events/ZOREvent.h"
#include "player/activities/PlayerActivity.h"
#include "player/reward/UIQuantityReward.h"
#include "ui/UIManager.h"
#include "ui/dialog/UIPromptMessage.h"
#include "ui/tips/UITips.h"

COMPONENT(UIEventPageRank);

void UIEventPageRank::Bind(Binder& bind) {
    UIEventPage::Bind(bind);
    BIND_FIELDS(bind, BtnGo, BtnRace, GoBtnRaceImgBgNormal, GoBtnRaceImgBgGray, GoPrepareText, TxtCurScore,
                SliderScore, GoGiftItem, RTGiftItemParent, RTStandard);
    BIND_HANDLERS(bind, OnBtnClick_TakePartInRace, OnBtnClick_Go);
}

void UIEventPageRank::Shown() {
    // The base registers the listener that leads to SetPageInfo; without this call the page would
    // not be filled when the state arrives.
    UIEventPage::Shown();
    ZOREvent::Register<OnUpdateActivityConditionData>(
        WhileShown(), [this](const auto& event) { Event_OnUpdateActivityConditionData(event); });
}

void UIEventPageRank::Close() {
    UIEventPage::Close();
    UITips::CloseTip();
}

void UIEventPageRank::SetPageInfo() {
    // The base calls this only after State() gave something, hence no check for null.
    const PlayerActivityItemData& race = *State();
    const auto& gifts = race.conditionList;
    if (gifts.empty()) return;
    const bool standBy = race.stage == Protocol::eActivityStage::Standby;
    const std::int64_t score = race.score, top = gifts.back().Value;
    SetGiftPos(race);
    TxtCurScore->SetText(std::to_string(score));
    // With 300 of 1200 points the slider stands at 0.25. A top of 0 would mean dividing by zero,
    // so it shows full instead.
    SliderScore->SetValueQuietly(top > 0 ? static_cast<float>(score) / static_cast<float>(top) : 1);

    // A gift whose Value equals the score is already reached: with gifts at 100, 300 and 600 and a
    // score of 300, the next one is 600. Past the last gift there is none, and BtnGo is hidden.
    const auto next =
        std::ranges::find_if(gifts, [&](const ActivityCondition& gift) { return gift.Value > score; });
    nextData = next == gifts.end() ? std::nullopt : std::optional(*next);
    BtnGo->SetActive(race.stage == Protocol::eActivityStage::Start && nextData && nextData->GuideType > 0);

    firstGift = gifts.front().Value;
    // Outside standby exactly one of the two backgrounds shows, by canRace; in standby both give
    // way to GoPrepareText.
    canRace = score >= firstGift;
    BtnRace->SetActive(!standBy);
    GoBtnRaceImgBgNormal->SetActive(!standBy && canRace);
    GoBtnRaceImgBgGray->SetActive(!standBy && !canRace);
    GoPrepareText->SetActive(standBy);
}

void UIEventPageRank::SetGiftPos(const PlayerActivityItemData& race) {
    const bool standBy = race.stage == Protocol::eActivityStage::Standby;
    RTStandard->SetActive(!standBy);
    if (standBy) return GoGiftItem.clear();
    // At least 1, as it is the divisor for the positions below.
    const auto top = static_cast<float>(std::max(race.conditionList.back().Value, 1));
    // place lives in the lambda and starts at 0 for each fill. It matches a gift to its condition
    // only as long as fill goes through the list in order.
    GoGiftItem.fill(
        race.conditionList, [&, place = std::size_t{0}](UIEventPageRankGiftItem& gift,
                                                        const ActivityCondition& condition) mutable {
            UIRect* rect = gift.object->Rect();
            // A gift at 300 of 1200 points on a parent 800 wide sits at 300 / 1200 * 800 = 200.
            // Only x is changed; y stays as it was laid out.
            const float along = static_cast<float>(condition.Value) / top * RTGiftItemParent->Size().x;
            rect->SetAnchoredPosition({along, rect->AnchoredPosition().y});
            if (place == 0) {
                RTStandard->SetParent(gift.object);
                RTStandard->Rect()->SetAnchoredPosition({0, 0});
            }
            gift.SetInfo(race, place++);
        });
}

void UIEventPageRank::OnBtnClick_TakePartInRace() {
    constexpr std::int32_t tooFew = 1900170;
    if (!canRace) return UIPromptMessage::CenterMsg(StringReader::GetString(tooFew, firstGift));
    if (!State()) return;
    UIManager::OpenUI<UIEvent_Rank>(eRankType{static_cast<std::uint8_t>(Data().RankType)}, State()->score,
                                    Data().RankGroup);
}

void UIEventPageRank::OnBtnClick_Go() {
    if (nextData) Guide(*nextData);
}

void UIEventPageRank::Event_OnUpdateActivityConditionData(const OnUpdateActivityConditionData& event) {
    const PlayerActivityItemData* race = State();
    // The index comes from the event, so it is checked against the list before it is used below.
    if (event.activityListKey != Data().Pkey || !race || event.conditionIdx < 0 ||
        event.conditionIdx >= std::ssize(race->conditionList))
        return;
    SetGiftPos(*race);
    const std::int32_t reward = race->conditionList[static_cast<std::size_t>(event.conditionIdx)].Reward;
    // The gifts are already redrawn here, so a reward list that can't be built or shown costs only
    // the reward window and a log entry.
    try {
        UIQuantityReward::ShowRewards(ResData::NewRewardList(reward));
    } catch (const std::exception& error) {
        Log::Error("活動顯示獲得獎勵時的界面失敗：{}", error.what());
    }
}
