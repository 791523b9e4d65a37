/*
 * Shows one day of a gift window: SetInfo gives it a day, a reward and a title, ChangeState its
 * look and SetSelect its mark, and a tap hands the stored values to the window's callback.
 */
#include "activities/checkin/UICheckInItem.h"

#include "data/StringReader.h"
#include "engine/motion/Animator.h"
#include "engine/ui/graphics/Text.h"
#include "ui/look/AutoRawImage.h"

COMPONENT(UICheckInItem);

void UICheckInItem::Bind(Binder& bind) {
    BIND_FIELDS(bind, textTitile, rawImageItem, rewardIconAni, lightAniObj, expiredObj, finishObj, selectObj);
    BIND_HANDLERS(bind, BtnClick_OnSelect);
}

void UICheckInItem::SetInfo(std::int32_t newRewardId, const std::string& rewardCover, std::int32_t index,
                            bool today, bool tomorrow) {
    constexpr std::int32_t isToday = 1811202, isTomorrow = 1811203, day = 1811204;
    dayPos = index;
    rewardId = newRewardId;
    rawImageItem->Reload(rewardCover);
    // Today goes before tomorrow if both are set. Days count from 0 but are shown from 1, so index
    // 2 reads as day 3.
    textTitile->SetText(today      ? StringReader::GetString(isToday)
                        : tomorrow ? StringReader::GetString(isTomorrow)
                                   : StringReader::GetString(day, index + 1));
}

void UICheckInItem::ChangeState(CheckItemState state) {
    // Kept because the tap tells the window from it whether the day has expired, and
    // UIPersonalCheckIn chooses its buttons by it.
    curState = state;
    const bool isLit = state == CheckItemState::Highlight;
    if (rewardIconAni) rewardIconAni->SetOn(isLit);
    if (lightAniObj) lightAniObj->SetActive(isLit);
    if (expiredObj) expiredObj->SetActive(state == CheckItemState::Expire);
    finishObj->SetActive(state == CheckItemState::Checked);
}

void UICheckInItem::SetSelect(bool select) {
    selectObj->SetActive(select);
}
