/*
 * Fills and hides the two panels of one shared window. The static calls reach it through
 * _instance, which Init sets, and return at once while that is null. Showing one panel leaves the
 * other as it was; CloseTip is what hides both.
 */
#include "farm/tools/UIToolTip.h"

#include "data/StringReader.h"
#include "engine/ui/graphics/Text.h"
#include "ui/look/AutoRawImage.h"

COMPONENT(UIToolTip);

void UIToolTip::Bind(Binder& bind) {
    UIBase::Bind(bind);
    BIND_FIELDS(bind, TypeC, TypeD, typeC_AutoIcon, typeC_count, typeD_name, typeD_Content);
}

void UIToolTip::Init() {
    _instance = this;
    // Works only after _instance is set, since CloseTip goes through it and would otherwise return
    // without hiding anything.
    CloseTip();
}

void UIToolTip::CloseTip() {
    if (!_instance) return;
    _instance->TypeC->SetActive(false);
    _instance->TypeD->SetActive(false);
}

void UIToolTip::UpdateFormatTip(const std::string& address, const std::string& content) {
    if (!_instance) return;
    _instance->TypeC->SetActive(true);
    _instance->typeC_AutoIcon->Reload(address);
    _instance->typeC_count->SetText(content);
}

void UIToolTip::UpdateErrorToolTip(std::int32_t nameID, std::int32_t limitLevel) {
    constexpr std::int32_t neededLevel = 1110000;
    if (!_instance) return;
    _instance->TypeD->SetActive(true);
    _instance->typeD_name->SetText(StringReader::GetString(nameID));
    _instance->typeD_Content->SetText(StringReader::GetString(neededLevel, limitLevel));
}
