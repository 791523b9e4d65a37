// The standard controls, one key each. Labels are texts or the numbers of texts; an empty one leaves the
// label out, so that a node may bring its own picture:
//
//     { "name": "buy", "button": 1800010, "click": "ClickBuy" }
//     { "name": "close", "image": "icons/cross", "box": [48, 48], "button": "", "click": "Close" }

#include "engine/assets/Template.h"
#include "engine/core/AtStart.h"
#include "engine/system/Json.h"
#include "engine/ui/UIRect.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/Dropdown.h"
#include "engine/ui/controls/Look.h"
#include "engine/ui/controls/ScrollView.h"
#include "engine/ui/controls/Slider.h"
#include "engine/ui/controls/TextField.h"
#include "engine/ui/controls/Toggle.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Text.h"
#include "engine/ui/layout/Mask.h"
#include "engine/ui/layout/TouchArea.h"

namespace {

/// `"button": "OK", "click": "ClickConfirm true"`
void MakeButton(Object& node, const Json& value, const FieldReader&) {
    Look::UsualSize(node, {180, 60});
    Look::Face(node, "button", Look::Themed("button"));
    node.GetOrAdd<Button>();
    if (value == "") return;
    Text& label = Look::Label(Look::Part(node, "label", {12, 4, 12, 4}), "");
    label.Show(value);
    label.SetAlign(TextAlign::Center);
    label.SetWrap(false);
    label.SetFit(14);
}

/// `"toggle": "Music", "value": true, "change": "HandleMusic"`
void MakeToggle(Object& node, const Json& value, const FieldReader&) {
    Look::UsualSize(node, {200, 44});
    node.GetOrAdd<TouchArea>();
    auto* toggle = node.GetOrAdd<Toggle>();
    const bool isLabelled = value != "";
    Object& box = Look::Part(node, "box");
    Look::Pin(box, {isLabelled ? 0.0f : 0.5f, 0.5f}, {40, 40}, {isLabelled ? 20.0f : 0.0f, 0});
    Look::Picture(box, "check");
    Object& tick = Look::Part(box, "tick", {4, 4, 4, 4});
    Look::Picture(tick, "tick", Look::Themed("on"));
    toggle->tick = &tick;
    if (!isLabelled) return;
    Text& label = Look::Label(Look::Part(node, "label", {50, 0, 0, 0}), "");
    label.Show(value);
    label.SetFit(14);
}

/// `"toggles": false, "chosen": "ShowPage"` makes the toggles below one group; true lets all of them be off.
void MakeToggleGroup(Object& node, const Json& value, const FieldReader&) {
    ReadValue(value, node.GetOrAdd<ToggleGroup>()->allOff);
}

/// `"slider": [0, 10], "whole": true, "value": 5, "change": "HandleVolume"`
void MakeSlider(Object& node, const Json& value, const FieldReader& reader) {
    Look::UsualSize(node, {280, 40});
    node.GetOrAdd<TouchArea>();
    auto* slider = node.GetOrAdd<Slider>();
    if (value.size() == 2)
        slider->SetRange(value[0].get<float>(), value[1].get<float>());
    else
        reader.Error("'slider': expected [least, most]");
    Object& track = Look::Part(node, "track", {0, 12, 0, 12});
    Look::Picture(track, "field");
    Object& filled = Look::Part(track, "filled", {3, 3, 0, 3});
    Look::Picture(filled, "bar", Look::Themed("on"));
    Object& knob = Look::Part(node, "knob");
    Look::Pin(knob, {0, 0.5f}, {40, 40});
    Look::Picture(knob, "knob").touchable = true;  // at either end half of it lies outside
    slider->knob = knob.Rect();
    slider->filled = filled.Rect();
}

/// `"dropdown": ["Red", "Green"], "change": "HandleColour"`
void MakeDropdown(Object& node, const Json& value, const FieldReader&) {
    Look::UsualSize(node, {240, 48});
    Look::Face(node, "field");
    auto* dropdown = node.GetOrAdd<Dropdown>();
    Text& label = Look::Label(Look::Part(node, "label", {14, 2, 44, 2}), "");
    label.SetWrap(false);
    label.SetFit(14);
    dropdown->label = &label;
    Object& arrow = Look::Part(node, "arrow");
    Look::Pin(arrow, {1, 0.5f}, {24, 24}, {-24, 0});
    Look::Picture(arrow, "arrow", Look::Themed("ink"));
    arrow.transform.SetLocalRotation(Rotation::FromEuler({0, 0, -90}));
    std::vector<std::string> entries;
    for (const Json& entry : value)
        entries.push_back(Text::Read(entry));
    dropdown->SetEntries(std::move(entries));
}

/// `"field": "Your name", "longest": 12, "change": "HandleName"`
void MakeField(Object& node, const Json& value, const FieldReader&) {
    Look::UsualSize(node, {320, 48});
    Look::Face(node, "field");
    auto* field = node.GetOrAdd<TextField>();
    Text& placeholder = Look::Label(Look::Part(node, "placeholder", {14, 4, 14, 4}), "");
    placeholder.Show(value);
    placeholder.SetColor(Look::Themed("paleInk"));
    auto* shown = Look::Part(node, "text", {14, 4, 14, 4}).Add<FieldText>();
    shown->SetColor(Look::Themed("ink"));
    shown->touchable = false;
    field->placeholder = placeholder.object;
    field->shown = shown;
}

/// `"scroll": "vertical"`, "horizontal" or "both"; the first node below is the content.
void MakeScroll(Object& node, const Json& value, const FieldReader& reader) {
    const std::string axes = TextOf(value);
    if (axes != "vertical" && axes != "horizontal" && axes != "both")
        return reader.Error("'scroll': expected vertical, horizontal or both");
    if (!node.Get<Graphic>()) node.Add<TouchArea>();
    node.GetOrAdd<Mask>();
    auto* scroll = node.GetOrAdd<ScrollView>();
    scroll->vertical = axes != "horizontal";
    scroll->horizontal = axes != "vertical";
}

const AtStart controlKeys([] {
    RegisterNodeKey("button", MakeButton);
    RegisterNodeKey("toggle", MakeToggle);
    RegisterNodeKey("toggles", MakeToggleGroup);
    RegisterNodeKey("slider", MakeSlider);
    RegisterNodeKey("dropdown", MakeDropdown);
    RegisterNodeKey("field", MakeField);
    RegisterNodeKey("scroll", MakeScroll);
});

}  // namespace
