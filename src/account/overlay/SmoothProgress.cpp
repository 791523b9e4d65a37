#include "account/overlay/SmoothProgress.h"

#include <algorithm>

#include <fmt/core.h>

#include "common/StringHelper.h"
#include "common/steps/UpdateEvent.h"
#include "engine/core/time/Clock.h"
#include "engine/ui/controls/Slider.h"
#include "engine/ui/graphics/Text.h"

namespace {

void Show(Slider& bar, Text* caption, const std::string& text, float share) {
    bar.SetValue(share);
    if (caption && !text.empty())
        caption->SetText(StringHelper::Format(text, fmt::format("{:.2f}", share * 100)));
}

}  // namespace

void SetSmoothProgress(Ref<Slider> bar, Ref<Text> caption, std::string text, float rate, float smoothTime) {
    if (!bar) return;
    if (smoothTime == 0) {
        UpdateEvent::Set(bar->object, nullptr);
        if (caption) caption->SetOn(!text.empty());
        return Show(*bar, caption, text, rate);
    }
    UpdateEvent::Set(bar->object, [=, start = bar->Value(), timer = 0.0f]() mutable {
        timer += Clock::Delta();
        const float t = std::min(timer / smoothTime, 1.0f);
        Show(*bar, caption, text, start + (rate - start) * t * t * (3 - 2 * t));
        if (timer > smoothTime) UpdateEvent::Set(bar->object, nullptr);
    });
}
