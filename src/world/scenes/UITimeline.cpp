/*
 * Shows subtitles and turns the stop button into the end of all cut-scenes. Its Stop doesn't close
 * the window itself: ending the last scene leads to Show(false) through SignalController.
 */
#include "world/scenes/UITimeline.h"

#include "engine/core/Binder.h"
#include "engine/core/Object.h"
#include "engine/ui/graphics/Text.h"
#include "events/WorldEvents.h"
#include "events/ZOREvent.h"
#include "session/TimeComponent.h"
#include "world/scenes/SignalController.h"

COMPONENT(UITimeline);

void UITimeline::Bind(Binder& bind) {
    UIBase::Bind(bind);
    BIND_FIELDS(bind, text);
    BIND_HANDLERS(bind, Stop);
}

// Each call that hides the window raises OnCutSceneEnded, before the base class closes it.
bool UITimeline::Show(bool show, const Opening& open) {
    if (!show) {
        TimeComponent::_Timeline = false;  // the light is the day's again
        ShowText("");
        ZOREvent::Raise(OnCutSceneEnded{});
    }
    return UIBase::Show(show, open);
}

void UITimeline::ShowText(const std::string& subtitle) {
    text->object->SetActive(!subtitle.empty());
    if (!subtitle.empty()) text->SetText(subtitle);
}

void UITimeline::Stop() {
    SignalController::Stop();
}
