/*
 * Shows the countdown to the next action point, or that the points are full, and words the count
 * for other displays. Update reads the shared ActionPoints anew each time, so the tip changes over
 * by itself when the last point arrives.
 */
#include "hud/ActionPtTip.h"

#include "data/StringReader.h"
#include "engine/ui/graphics/Text.h"
#include "player/PlayerData.h"
#include "player/progress/ActionPoints.h"
#include "ui/tips/UITipsBackGround.h"

COMPONENT(ActionPtTip);

void ActionPtTip::Bind(Binder& bind) {
    BIND_FIELDS(bind, APCountdownObj, APCountdownText, APInfoText);
}

void ActionPtTip::Open() {
    if (!object->IsShown()) UITipsBackGround::UpdateTipMaskObj(true, object);
}

void ActionPtTip::Update() {
    constexpr std::int32_t untilNext = 1810256, isFull = 1810331;
    auto& points = PlayerData::Of<ActionPoints>();
    // Having exactly the most counts as full: at 100 of 100 the countdown is hidden.
    const bool isWaiting = points.ActionPt() < ActionPoints::ActionPtMax();
    APCountdownObj->SetActive(isWaiting);
    if (isWaiting) {
        const auto left = static_cast<std::uint64_t>(points.ActionPtRemainTime());
        APCountdownText->SetText(StringReader::GetCountDownTime(left));
    }
    APInfoText->SetText(StringReader::GetString(isWaiting ? untilNext : isFull));
}

std::string ActionPtTip::PointsText() {
    constexpr std::int32_t usual = 1800113, beyondMost = 1800123;
    const std::int32_t points = PlayerData::Of<ActionPoints>().ActionPt();
    const std::int32_t most = ActionPoints::ActionPtMax();
    // Points may exceed the most: 120 of 100 takes the second wording, while 100 of 100 keeps the
    // usual one.
    return StringReader::GetString(points > most ? beyondMost : usual, points, most);
}
