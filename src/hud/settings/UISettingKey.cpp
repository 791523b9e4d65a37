#include "hud/settings/UISettingKey.h"

#include <algorithm>
#include <limits>
#include <optional>
#include <type_traits>

#include <fmt/core.h>

#include "engine/system/NumberIn.h"
#include "engine/system/Settings.h"
#include "engine/ui/controls/Dropdown.h"
#include "engine/ui/controls/Slider.h"
#include "engine/ui/controls/TextField.h"
#include "engine/ui/controls/Toggle.h"
#include "engine/ui/graphics/Text.h"
#include "hud/settings/UISetting.h"

COMPONENT(UISettingInt);
COMPONENT(UISettingFloat);
COMPONENT(UISettingString);

UISettingKey::UISettingKey() : onChange(+[](const std::string& key) { UISetting::ResetSetting(key); }) {}

void UISettingKey::Bind(Binder& bind) {
    BIND_FIELDS(bind, key);
    BIND_HANDLERS(bind, ChangeBool, ChangeInt, ChangeFloat, ChangeString);
}

namespace {

// One value as another; a text may be none.

template <class To, class From>
std::optional<To> As(const From& from) {
    if constexpr (std::is_same_v<To, From>) {
        return from;
    } else if constexpr (std::is_same_v<To, std::string>) {
        return fmt::format("{}", from);
    } else if constexpr (std::is_same_v<From, std::string>) {
        return NumberIn<To>(from);
    } else if constexpr (std::is_same_v<To, int>) {
        constexpr auto most = static_cast<double>(std::numeric_limits<int>::max());
        return static_cast<int>(std::clamp(static_cast<double>(from), -most, most));
    } else {
        return static_cast<To>(from);
    }
}

int Stored(const std::string& key, int) {
    return Settings::GetInt(key);
}
float Stored(const std::string& key, float) {
    return Settings::GetFloat(key);
}
std::string Stored(const std::string& key, const std::string&) {
    return Settings::GetText(key);
}

void Store(const std::string& key, int value) {
    Settings::SetInt(key, value);
}
void Store(const std::string& key, float value) {
    Settings::SetFloat(key, value);
}
void Store(const std::string& key, const std::string& value) {
    Settings::SetText(key, value);
}

}  // namespace

template <class Value>
void UISettingOf<Value>::Keep(const Value& changed) {
    value = changed;
    Store(key, value);
    onChange(key);
}

template <class Value>
void UISettingOf<Value>::ChangeBool(bool on) {
    if (on) Keep(value);
}
template <class Value>
void UISettingOf<Value>::ChangeInt(int number) {
    Keep(*As<Value>(number));
}
template <class Value>
void UISettingOf<Value>::ChangeFloat(float number) {
    Keep(*As<Value>(number));
}
template <class Value>
void UISettingOf<Value>::ChangeString(std::string text) {
    const std::optional<Value> read = As<Value>(text);
    if (read)
        Keep(*read);
    else
        value = {};
}

/// A toggle keeps its value, which it is there to offer; all others hold what is stored.
template <class Value>
void UISettingOf<Value>::Load() {
    std::vector<Ref<Object>> controls = uis;
    if (controls.empty()) controls.emplace_back(object);
    const bool isChoice =
        std::ranges::any_of(controls, [](Object* control) { return control && control->Get<Toggle>(); });
    if (!isChoice && Settings::Has(key)) value = Stored(key, value);
    for (Object* control : controls)
        if (control) Show(*control);
}

/// Quietly: what is shown is stored already.
template <class Value>
void UISettingOf<Value>::Show(Object& control) {
    if (auto* toggle = control.Get<Toggle>())
        toggle->SetValueQuietly(Stored(key, value) == value);
    else if (auto* slider = control.Get<Slider>())
        slider->SetValueQuietly(As<float>(value).value_or(slider->Value()));
    else if (auto* field = control.Get<TextField>())
        field->SetValueQuietly(*As<std::string>(value));
    else if (auto* dropdown = control.Get<Dropdown>())
        dropdown->SetValueQuietly(As<int>(value).value_or(dropdown->Value()));
    else if (auto* label = control.Get<Text>())
        label->SetText(*As<std::string>(value));
}

template <class Value>
void UISettingOf<Value>::Bind(Binder& bind) {
    UISettingKey::Bind(bind);
    BIND_FIELDS(bind, value, uis);
}

template class UISettingOf<int>;
template class UISettingOf<float>;
template class UISettingOf<std::string>;
