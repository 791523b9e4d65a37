/*
 * Shows one gift of a race as out of reach, to be had or taken, and handles the clicks on it.
 * SetInfo copies the keys and the reward, so the handlers don't need the race's data later.
 * Claiming only sends a request; the look changes when SetInfo runs again.
 */
#include "activities/feasts/UIEventPageRankGiftItem.h"

#include "activities/Claims.h"
#include "activities/feasts/UIEvent.h"
#include "data/StringReader.h"
#include "engine/ui/graphics/Text.h"
#include "player/activities/ActivityRequests.h"
#include "player/activities/PlayerActivity.h"
#include "ui/UIManager.h"
#include "ui/tips/UITips.h"
#include "ui/tips/UITipsBackGround.h"

COMPONENT(UIEventPageRankGiftItem);

void UIEventPageRankGiftItem::Bind(Binder& bind) {
    BIND_FIELDS(bind, GoReward1, GoReward2, GoReward3, TxtConditionScore);
    BIND_HANDLERS(bind, OnBtnClick_GetReward, OnBtnClick_ShowTip);
}

void UIEventPageRankGiftItem::SetInfo(const PlayerActivityItemData& race, std::size_t place) {
    const ActivityCondition& gift = race.conditionList[place];
    activityKey = race.key;
    conditionKey = gift.Pkey;
    conditionReward = gift.Reward;
    isThreshold = place == 0;
    TxtConditionScore->SetText(std::to_string(gift.Value));
    using enum eRankGiftItemState;
    // The score decides before the claim does: below Value the gift is eNormal even if claimed,
    // and a score equal to Value is enough. Widening to 64 bits keeps a signed Value from being
    // compared as unsigned.
    SetState(std::int64_t{race.score} < gift.Value ? eNormal : race.IsClaimed(place) ? eChecked : eHighlight);
}

void UIEventPageRankGiftItem::SetState(eRankGiftItemState state) {
    curState = state;
    GoReward1->SetActive(state == eRankGiftItemState::eNormal);
    GoReward2->SetActive(state == eRankGiftItemState::eHighlight);
    GoReward3->SetActive(state == eRankGiftItemState::eChecked);
}

void UIEventPageRankGiftItem::OnBtnClick_GetReward() {
    if (Claims::CheckStorageSizeEnough(
            conditionReward, +[] { UIManager::CloseUI<UIEvent>(); }))
        ZORProtocol::Q_FinishCondition(activityKey, conditionKey);
}

void UIEventPageRankGiftItem::OnBtnClick_ShowTip() {
    constexpr std::int32_t takesPart = 1811354;
    // Only the first gift's tip carries the extra line; the others pass an empty text.
    UITips::ShowTipReward(TipType::Reward, object, conditionReward,
                          isThreshold ? StringReader::GetString(takesPart) : "");
    UITipsBackGround::UpdateTipMaskObj(true, nullptr);
}
