#include "world/scenes/UITimeline.h"

#include <utility>

#include "engine/core/Binder.h"
#include "engine/core/Object.h"
#include "engine/ui/graphics/Text.h"
#include "events/ShopEvents.h"
#include "session/TimeComponent.h"
#include "shop/UIIngameshop.h"
#include "world/scenes/SignalController.h"

COMPONENT(UITimeline);

void UITimeline::Bind(Binder& bind) {
    UIBase::Bind(bind);
    BIND_FIELDS(bind, text);
    BIND_HANDLERS(bind, Stop);
}

void UITimeline::Init() {
    ZOREvent::Register<OnUpdateTriggerPack>(this, &UITimeline::HandleUpdateTriggerPack);
}

bool UITimeline::Show(bool show, const Opening& open) {
    if (!show) {
        TimeComponent::_Timeline = false;  // the light is the day's again
        checkHasTriggerPack();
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

void UITimeline::HandleUpdateTriggerPack(const OnUpdateTriggerPack& offer) {
    _keepTriggerPackPKey = offer.TriggerPackPKey;
}

void UITimeline::checkHasTriggerPack() {
    if (const std::int32_t pack = std::exchange(_keepTriggerPackPKey, 0); pack > 0)
        UIIngameshop::OpenAt(eInGameShopType::TriggerPack, pack);
}
