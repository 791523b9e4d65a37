/*
 * Three small parts of the detail page: a switch that can be refused, a number with a tip, and a
 * skill picture that can be locked. Each is filled through setData by its owner. The switch also
 * reports back, asking one function before it accepts a change and telling another afterwards.
 */
#include "partners/window/UIPartnerDetailItems.h"

#include "common/StringHelper.h"
#include "data/StringReader.h"
#include "engine/ui/controls/Toggle.h"
#include "engine/ui/graphics/Picture.h"
#include "engine/ui/graphics/Text.h"
#include "ui/look/AutoRawImage.h"
#include "ui/tips/TipOperate.h"

COMPONENT(UIPartnerCommandItem);
COMPONENT(UIPartnerAbilityItem);
COMPONENT(UIPartnerSkillItem);

void UIPartnerCommandItem::Bind(Binder& bind) {
    BIND_FIELDS(bind, _toggle, _desc);
    BIND_HANDLERS(bind, onChangeSelect);
}

// Replaces both functions but leaves the switch as it stands, so the owner sets that apart with
// setIsOn.
void UIPartnerCommandItem::setData(std::string desc, std::function<bool(bool)> onBeforeChangeSelectFunc,
                                   Callback<void(bool)> onValueChanged) {
    setDesc(std::move(desc));
    _onBeforeChangeSelectFunc = std::move(onBeforeChangeSelectFunc);
    _onValueChanged = std::move(onValueChanged);
}

void UIPartnerCommandItem::setDesc(std::string desc) {
    _desc->SetText(std::move(desc));
}

bool UIPartnerCommandItem::isOn() const {
    return _toggle->Value();
}
void UIPartnerCommandItem::setIsOn(bool isOn, bool notify) {
    notify ? _toggle->SetValue(isOn) : _toggle->SetValueQuietly(isOn);
}
bool UIPartnerCommandItem::interactable() const {
    return _toggle->IsUsable();
}
void UIPartnerCommandItem::setInteractable(bool isUsable) {
    _toggle->SetUsable(isUsable);
}

void UIPartnerCommandItem::onChangeSelect(bool select) {
    // The switch has already turned when this runs, so a refusal turns it back, quietly, or the
    // way back would be asked about too. With no function to ask, the change is accepted.
    if (_onBeforeChangeSelectFunc && !_onBeforeChangeSelectFunc(select)) return setIsOn(!select);
    // The call runs on a copy, so a listener may call setData and replace the member while it is
    // still running.
    const auto changed = _onValueChanged;
    changed(select);
}

void UIPartnerAbilityItem::Bind(Binder& bind) {
    BIND_FIELDS(bind, tip, value);
}

void UIPartnerAbilityItem::setData(std::int32_t tipText, float number) {
    tip->UpdateTipData(TipType::Text_OnlyContent, "", StringReader::GetString(tipText));
    value->SetText(std::to_string(static_cast<std::int32_t>(number)));
}

void UIPartnerSkillItem::Bind(Binder& bind) {
    BIND_FIELDS(bind, _icon, _lockIcon, _iconTip);
}

void UIPartnerSkillItem::setData(const std::string& iconPath, std::int32_t iconTipPKey,
                                 std::span<const std::int32_t> iconTipFormatParams, bool isLock) {
    auto* picture = _icon->object->Get<Picture>();
    // Taken before the first SetColor below, because an unlocked skill turns its picture white and
    // the colour from the file would be lost. All the items share this one value.
    if (!_IconLockColor) _IconLockColor = picture->GetColor();
    _icon->Reload(iconPath);
    // With 0 the tip keeps its former text.
    if (iconTipPKey != 0) {
        const std::vector<StringHelper::Shown> values(iconTipFormatParams.begin(), iconTipFormatParams.end());
        _iconTip->UpdateTipData(
            TipType::Text_OnlyContent, "",
            StringHelper::Format(StringReader::GetString(iconTipPKey), std::span(values)));
    }
    picture->SetColor(isLock ? *_IconLockColor : Color{1, 1, 1, 1});
    _lockIcon->SetActive(isLock);
}
