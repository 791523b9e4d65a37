/*
 * Small helpers for placing, turning, wrapping and showing, each independent of the others.
 */
#include "ui/widgets/SmallWidgets.h"

#include <cmath>

#include "engine/ui/graphics/Text.h"

COMPONENT(UILineLayout);
COMPONENT(UIParallelogram);
COMPONENT(UINoBreakingSpaceTextComponent);
COMPONENT(UIGameObjectActive);

void UILineLayout::Bind(Binder& bind) {
    BIND_FIELDS(bind, _start, _end);
}

void UILineLayout::UpdateLayout() {
    const auto children = object->Children();
    for (std::size_t i = 0; i < children.size(); ++i) {
        // The first child is set apart because a lone one would divide zero by zero; it lands on
        // _start. Three children between 0 and 100 stand at 0, 50 and 100.
        const float share = i == 0 ? 0 : static_cast<float>(i) / static_cast<float>(children.size() - 1);
        children[i]->transform.SetLocalPosition(Vector3(_start + (_end - _start) * share, 0));
    }
}

void UIParallelogram::Bind(Binder& bind) {
    BIND_FIELDS(bind, _image, _rotateAngle, _width, _height);
}

void UIParallelogram::UpdateTransform() {
    object->transform.SetLocalScale({_width / 100, _height / 100, 1});
    if (!_image) return;
    const float beyond = std::fmod(std::abs(_rotateAngle), 90.0f);
    // A square turned by an angle needs a box sin + cos times as wide, which equals sin(angle +
    // 45) times the root of 2. At 0 degrees fit is 1, at 45 about 0.707. It repeats every 90
    // degrees and is the same for both directions.
    const float fit = 1 / (std::sin(glm::radians(beyond + 45)) * 1.4142135f);
    _image->transform.SetLocalRotation(Rotation::FromEuler({0, 0, _rotateAngle}));
    _image->transform.SetLocalScale({fit, fit, 1});
}

void UINoBreakingSpaceTextComponent::Created() {
    text = object->Get<Text>();
    if (!text) return;
    text->shapeChanged.Add({this, &UINoBreakingSpaceTextComponent::HandleText});
    // The text may have been set before the handler was there.
    HandleText();
}

void UINoBreakingSpaceTextComponent::HandleText() {
    std::string words = text->GetText();
    // Also ends the circle: should SetText raise shapeChanged again, that call finds no plain
    // space and returns.
    if (words.find(' ') == std::string::npos) return;
    for (std::size_t at; (at = words.find(' ')) != std::string::npos;)
        words.replace(at, 1, no_breaking_space);
    text->SetText(std::move(words));
}

void UIGameObjectActive::Bind(Binder& bind) {
    BIND_HANDLERS(bind, Active, DeActive);
}
