/*
 * Shows one way to sign in as a row that has either a status text or a button to add it.
 * InitLoginTypeItem sets name and icon, then one of the Update methods chooses between the two.
 */
#include "account/UISettingLoginTypeItem.h"

#include <utility>

#include "account/sdk/BraskData.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Picture.h"
#include "engine/ui/graphics/Text.h"
#include "ui/look/IconManager.h"

COMPONENT(UISettingLoginTypeItem);

void UISettingLoginTypeItem::Bind(Binder& bind) {
    BIND_FIELDS(bind, AccountImg, AccountName, BindStatus, BindBtn);
    BIND_HANDLERS(bind, OnBindClick);
}

void UISettingLoginTypeItem::InitLoginTypeItem(JUX::JUXLoginType type,
                                               const JUX::JUXUserBindingProfile* binding) {
    LoginType = type;
    AccountName->SetText(BraskData::GetBindName(type));
    // Only a JUXAccount shows its name here; a missing one becomes an empty text.
    if (binding && type == JUX::JUXLoginType::JUXAccount)
        BindStatus->SetText(binding->displayName.value_or(""));
    IconManager::GetRawImageIcon(AccountImg, BraskData::GetLoginTypeIconName(type));
}

// Text and button are never shown together. The click is dropped too, so the row no longer holds
// on to its receiver.
void UISettingLoginTypeItem::UpdateBindSetting(const std::string& text) {
    BindStatus->SetText(text);
    BindStatus->object->SetActive(true);
    BindBtn->object->SetActive(false);
    bindClick = nullptr;
}

void UISettingLoginTypeItem::UpdateUnboundSetting(OnBindBtnClick click) {
    BindStatus->SetText("");
    BindStatus->object->SetActive(false);
    BindBtn->object->SetActive(true);
    bindClick = std::move(click);
}
