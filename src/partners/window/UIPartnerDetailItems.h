#pragma once

#include <functional>
#include <optional>
#include <span>

#include "engine/core/Binder.h"

class AutoRawImage;
class Text;
class TipOperate;
class Toggle;

/// A switch with a description. Somebody may have a word against the change.
class UIPartnerCommandItem : public Component {
public:
    void setData(std::string desc, std::function<bool(bool)> onBeforeChangeSelectFunc,
                 Callback<void(bool)> onValueChanged);
    void setDesc(std::string desc);
    bool isOn() const;
    /// Unless it shall `notify`, nobody is asked or told.
    void setIsOn(bool isOn, bool notify = false);
    bool interactable() const;
    void setInteractable(bool isUsable);

    void onChangeSelect(bool select);
    void Bind(Binder& bind) override;

private:
    Ref<Toggle> _toggle;
    Ref<Text> _desc;
    std::function<bool(bool)> _onBeforeChangeSelectFunc;
    Callback<void(bool)> _onValueChanged;
};

/// What a ride can do, as a number.
class UIPartnerAbilityItem : public Component {
public:
    /// The tip is a text; the fraction is dropped.
    void setData(std::int32_t tipText, float number);

    void Bind(Binder& bind) override;

private:
    Ref<TipOperate> tip;
    Ref<Text> value;
};

/// A skill that a level brings.
class UIPartnerSkillItem : public Component {
public:
    /// The tip is a text with these values; 0 for none.
    void setData(const std::string& iconPath, std::int32_t iconTipPKey,
                 std::span<const std::int32_t> iconTipFormatParams, bool isLock);

    void Bind(Binder& bind) override;

private:
    Ref<AutoRawImage> _icon;
    Ref<Object> _lockIcon;
    Ref<TipOperate> _iconTip;
    static inline std::optional<Color> _IconLockColor;  // as the file has it
};
