/*
 * Writes four help counters and the action points, all in UIUpdate, which reads everything afresh.
 * Init publishes the instance, registers for three events and unfolds the view; the events come
 * back through the static UpdateActionCount, whether the view is folded or not.
 */
#include "hud/UIDailyResources.h"

#include "data/GameDataManager.h"
#include "data/StringReader.h"
#include "data/rows/BuildingsRows.h"
#include "engine/ui/graphics/Text.h"
#include "events/PlayerEvents.h"
#include "events/SocialEvents.h"
#include "events/ZOREvent.h"
#include "farm/FarmInteractService.h"
#include "hud/ActionPtTip.h"

COMPONENT(UIDailyResources);

void UIDailyResources::Bind(Binder& bind) {
    UIBase::Bind(bind);
    BIND_FIELDS(bind, DetailObj, BaseObj, farmingCount, wateringCount, fishingCount, collectingCount,
                ActionPt, APTip);
    BIND_HANDLERS(bind, click_Open, click_Close, click_ActionPt);
}

void UIDailyResources::Init() {
    _instance = this;
    ZOREvent::Register<OnHelpActionNumChange, OnHelpActionNumInfoChange, OnActionPtChanged>(
        this, &UIDailyResources::UpdateActionCount);
    // Starts unfolded, and opening also fills the texts for the first time.
    click_Open();
}

void UIDailyResources::UIUpdate() {
    using Protocol::eHelpActionType;
    constexpr std::int32_t some = 1800113, none = 1800116;
    const std::pair<eHelpActionType, Text*> counts[] = {
        {eHelpActionType::Harvest, farmingCount},
        {eHelpActionType::Watering, wateringCount},
        {eHelpActionType::Fishing, fishingCount},
        {eHelpActionType::Collect, collectingCount},
    };
    for (const auto& [kind, text] : counts) {
        const auto visit = GameDataManager::GetData<PlayerVisit>(static_cast<std::int32_t>(kind), Key::Row);
        // A kind without a row keeps the text it had, and the loop goes on with the next.
        if (!visit) continue;
        // With 2 left of 5 the first string gets 2 and 5; with 0 left the other string gets 0 and
        // 5.
        const std::uint8_t left = FarmInteractService::HelpNumber(kind);
        text->SetText(StringReader::GetString(left != 0 ? some : none, left, visit->Limit));
    }
    const std::string points = ActionPtTip::PointsText();
    for (const auto& text : ActionPt)
        text->SetText(points);
}

void UIDailyResources::click_Open() {
    DetailObj->SetActive(true);
    BaseObj->SetActive(false);
    UIUpdate();
}

void UIDailyResources::click_Close() {
    DetailObj->SetActive(false);
    BaseObj->SetActive(true);
}

void UIDailyResources::click_ActionPt() {
    APTip->Open();
}
