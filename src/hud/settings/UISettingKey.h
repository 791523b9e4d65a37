#pragma once

#include <string>
#include <vector>

#include "engine/core/Binder.h"

/// Connects controls to one of the stored settings. It sits on a control, whose changes it takes:
///
///     { "slider": [20, 80], "whole": true, "change": "ChangeFloat",
///       "components": { "UISettingInt": { "key": "vol_bg" } } }
///
/// A toggle stands for one value of several, `"value": 2`, and stores it when it is switched on.
class UISettingKey : public Component {
public:
    UISettingKey();

    std::string key;
    /// The setting has been stored. Unless told otherwise it is applied at once.
    Callback<void(const std::string&)> onChange;

    virtual void ChangeBool(bool) { onChange(key); }
    virtual void ChangeInt(int) { onChange(key); }
    virtual void ChangeFloat(float) { onChange(key); }
    virtual void ChangeString(std::string) { onChange(key); }
    /// Shows on the controls what is stored.
    virtual void Load() {}

    void Bind(Binder& bind) override;
};

/// A setting that is stored as a whole number, a float or a text.
template <class Value>
class UISettingOf : public UISettingKey {
public:
    /// What it stands for or holds.
    Value value{};
    /// The controls; without any, that of its own node.
    std::vector<Ref<Object>> uis;

    void ChangeBool(bool on) override;
    void ChangeInt(int number) override;
    void ChangeFloat(float number) override;
    /// What doesn't read as such a value changes nothing that is stored.
    void ChangeString(std::string text) override;
    void Load() override;

    void Bind(Binder& bind) override;

private:
    void Keep(const Value& changed);
    void Show(Object& control);
};

class UISettingInt : public UISettingOf<int> {};
class UISettingFloat : public UISettingOf<float> {};
class UISettingString : public UISettingOf<std::string> {};
